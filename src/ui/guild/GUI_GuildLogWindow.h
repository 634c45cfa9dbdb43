// Lists what has happened in the player's guild, newest first. Older entries are loaded as he reaches the end. A touch
// leads to the place that an entry names.
//     Open<GUI_GuildLogWindow>({.LogType = EnumGuildLogType::FESTIVAL});
#pragma once
#include "core/Enums.h"
#include "core/Ptr.h"
#include "ui/guild/GuildLogInfo.h"
#include "ui/guild/OwnGuildWindow.h"
#include "ui/sheets/UISheet.h"

namespace game {
namespace proto {
struct GS_GUILD_LOG_ACK;
}
struct DATA_BASE_INFO_GUILD_ADD_LOG;

class GUI_GuildLogWindow final : public OwnGuildWindow {
public:
    struct PARAM {
        EnumGuildLogType LogType{};
    };
    struct ItemData {
        Ptr<const GuildLogObj> log;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        BoundGroup<GuildLogLine> info{""};
        Bound<SceneObject> go_Alert{"go_Alert"};  // a red background

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetLogs{"sheetLogs"};

protected:
    void OnBuilt() override;

private:
    void AskForLogs();
    void ShowLogs();
    void AskForMore(std::int64_t before);  // seconds since 1970; 0: from the newest on
    void OnClickLog(ItemData& item);
    void OnStopped();
    void OnAnswer(const proto::GS_GUILD_LOG_ACK& answer);
    void OnAdded(const DATA_BASE_INFO_GUILD_ADD_LOG& added);

    PARAM m_param;
    bool m_hasAll = false;
};

}  // namespace game
