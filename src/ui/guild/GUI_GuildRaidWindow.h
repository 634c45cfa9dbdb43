// The guild's raid: its state, the rewards for its rounds and for the player's own points, and the ranking of members.
// A raid is started at the guild's raid device on the field map; this window leads there.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/system/WindowDisplay.h"

namespace game {
enum class GuildInvaderState;
namespace proto {
struct GS_GUILD_INVADER_EVENT_REWARD_ACK;
}

class GUI_GuildRaidWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    Bound<UIButtonEx> btn_start{"btn_start"}, btn_startdisable{"btn_startdisable"}, btn_reward{"btn_reward"};
    Bound<Label> lblBtnStart{"btn_start/lblBtnStart"}, lblEventStartUnderR4{"btn_startdisable/lblEventStartUnderR4"};
    Bound<Label> lblRewardRemainTime{"lblRewardRemainTime"}, lbl_status_title{"lbl_status_title"},
        lbl_status_remainTimeStart{"lbl_status_remainTimeStart"},
        lbl_status_processing_round{"lbl_status_processing_round"},
        lbl_status_cur_user_point{"lbl_status_cur_user_point"}, lbl_status_desc{"lbl_status_desc"};
    Bound<Label> lblRewardListTitle{"lblRewardListTitle"};
    Bound<UIButtonEx> btnToggleRewards{"btnToggleRewards"};
    BoundList<SceneObject> goToggleReward{"goToggleReward", 2};  // for rounds, for points
    Bound<UISheet> sheetRewards{"goToggleReward0/sheetRewards"},
        sheetPersonalRewards{"goToggleReward1/sheetPersonalRewards"}, sheetRanking{"sheetRanking"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;
    void OnClosed(bool forced) override;

private:
    void ShowStatus();
    void ShowRewards();
    void ShowRanking();
    void PassTime();
    void CloseToolTips();
    void OnClickStart();
    void OnClickReward();
    void OnClickToggle();
    void OnReceived(const proto::GS_GUILD_INVADER_EVENT_REWARD_ACK& answer);

    bool m_showsPersonal = false;
    std::int64_t m_round = 0;     // when its list was last shown
    GuildInvaderState m_state{};  // the raid's state at that time
};

}  // namespace game
