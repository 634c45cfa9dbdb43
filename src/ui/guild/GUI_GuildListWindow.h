// Lists guilds that a player can join: some that the server offers, or those that he searches for.
#pragma once
#include <set>

#include "model/guild/GuildBaseInfo.h"
#include "ui/guild/GuildCard.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"

namespace game {
namespace proto {
// Declared only, as the methods below take these messages by reference. The .cpp includes their
// full definitions.
template <class T>
class List;
struct GS_GUILD_APPLY_INFO_BY_USER_ACK;
struct GS_GUILD_BASE_INFO_ACK;
struct GS_GUILD_LIST_ACK;
struct GS_GUILD_LIST_SEARCH_ACK;
}  // namespace proto

class GUI_GuildListWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct PARAM {
        std::string searchWord;  // initial search text
    };
    // A row owns its copy of the guild and does not depend on the answer it came from. hasApplied
    // is copied from m_applied when the row is built, so a change to the set must also be written
    // to the rows.
    struct ItemData {
        GuildBaseInfoObj guild;
        bool hasApplied = false;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        BoundGroup<GuildCard> guild{""};
        Bound<SceneObject> go_Applied{"go_Applied"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };

    Bound<Input> ipt_Search{"ipt_Search"};
    Bound<UIButtonEx> btn_Search{"btn_Search"}, btn_Alliance{"btn_Alliance"};
    Bound<UISheet> sheetGuilds{"sheetGuilds"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void Begin();
    void AskForGuilds();
    void OnClickSearch();
    void OnClickAlliance();
    void OnGuild(ItemData& item);
    void OnListed(const proto::GS_GUILD_LIST_ACK& answer);
    void OnFound(const proto::GS_GUILD_LIST_SEARCH_ACK& answer);
    void OnApplications(const proto::GS_GUILD_APPLY_INFO_BY_USER_ACK& answer);
    void OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer);
    void ShowGuilds(const proto::List<proto::INFO_GUILD_LIST>& guilds);

    // Not just what the caller passed: OnClickSearch overwrites the search word, and the window
    // hands this on when it leaves for another one.
    PARAM m_param;
    // Replaced as a whole by each answer about applications.
    std::set<ObjID> m_applied;  // guilds that the player has applied to
};

}  // namespace game
