// Shows the raid of the player's guild while it runs: its round, and the points of each member. Afterwards the player
// takes his rewards for both here.
//     Open<GUI_GuildRaidInfoPopup>({.tab = GUI_GuildRaidInfoPopup::Tab::Reward});
#pragma once
#include "ui/controls/Controls.h"
#include "ui/guild/GuildRanking.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {
enum class GuildInvaderState;
namespace proto {
struct GS_GUILD_INVADER_EVENT_REWARD_ACK;
}

class GUI_GuildRaidInfoPopup final : public PopupDisplay {
public:
    enum class Tab { Status, Reward };
    struct PARAM {
        Tab tab = Tab::Status;
    };
    Tabs tabs{"btn_Tab", "go_Page", 2};
    Bound<UIButtonEx> btn_info{"btn_info"};

    Bound<Label> lbl_Round{"go_Page0/lbl_Round"}, lbl_RoundRemainedTime{"go_Page0/lbl_RoundRemainedTime"},
        lbl_MyRank{"go_Page0/lbl_MyRank"}, lbl_MyRaidPoint{"go_Page0/lbl_MyRaidPoint"};
    Bound<UISheet> sheet_Rank{"go_Page0/sheet_Rank"};
    Bound<SceneObject> go_EmptyRank{"go_Page0/go_EmptyRank"};

    Bound<UISheet> sheetRoundReward{"go_Page1/sheetRoundReward"}, sheetPointReward{"go_Page1/sheetPointReward"};
    Bound<UIButtonEx> btnReceive{"go_Page1/btnReceive"};
    Bound<Label> lblCantReceive{"go_Page1/lblCantReceive"}, lblRemainedTime{"go_Page1/lblRemainedTime"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ChooseTab();
    void OnTab(int tab);
    void ShowRound();
    void ShowRanking();
    void ShowRewards();
    void ShowReceive();
    void ShowReceiveTime();
    void PassTime();
    void OnClickReceive();
    void OnReceived(const proto::GS_GUILD_INVADER_EVENT_REWARD_ACK& answer);
    void LetFly(const proto::GS_GUILD_INVADER_EVENT_REWARD_ACK& answer) const;

    PARAM m_param;
    GuildInvaderState m_state{};
};

// Shows the ranking of a raid, or `none` if it is empty.
void ShowRaidRanking(UISheet& sheet, SceneObject* none, std::vector<GuildRankingRow> rows);

}  // namespace game
