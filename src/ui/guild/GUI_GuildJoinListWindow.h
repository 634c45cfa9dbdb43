// Lists the players who want to join the player's guild, with their messages. Leaders accept or refuse them.
#pragma once
#include "ui/guild/OwnGuildWindow.h"
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"

namespace game {

class GUI_GuildJoinListWindow final : public OwnGuildWindow {
public:
    // One applicant as shown in the list, holding copies of the values that the block draws. The
    // userID is the row's key and also what the requests are made from.
    struct ItemData {
        std::uint64_t userID = 0;
        std::string name, guildNick, message;
        std::uint64_t portrait = 0;
        std::int32_t level = 0, commanderRank = 0;
        std::int64_t battlePower = 0;
        // Compares all fields, and a field added later takes part without further work.
        bool operator==(const ItemData&) const = default;
    };
    class Block final : public UISheetBlock<ItemData> {
    public:
        // Codes that a block reports for its buttons. OnClickButton takes anything but kAccept as
        // a refusal, so a third code needs a branch of its own there.
        enum { kAccept, kRefuse };
        BoundGroup<PlayerTag> player{""};
        Bound<Label> lbl_Level{"lbl_Level"}, lbl_BattlePower{"lbl_BattlePower"}, lbl_Message{"lbl_Message"};
        Bound<Button> btn_Accept{"btn_Accept"}, btn_Refuse{"btn_Refuse"};

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheetApplicants{"sheetApplicants"};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickButton(ItemData& item, int button);
};

}  // namespace game
