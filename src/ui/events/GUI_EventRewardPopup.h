// Shows who leads an event's ranking, and the reward for each place. Without a ranking it shows the rewards for the
// guild's defence against invaders: those for its rounds, and those for the player's own points.
//     Open<GUI_EventRewardPopup>({.rankingKind = kind, .rewardKind = rewards});
#pragma once
#include "ui/controls/Controls.h"
#include "ui/events/RankRewards.h"
#include "ui/player/RankerView.h"
#include "ui/system/PopupDisplay.h"

namespace game {
namespace proto {
struct GS_RANK_LIST_ACK;
struct GS_RANK_SIMPLE_ACK;
}  // namespace proto

class GUI_EventRewardPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t rankingKind = 0;
        std::int64_t rewardKind = 0;
    };
    Bound<Label> lbl_Title{"lbl_Title"}, lbl_MyRanking{"lbl_MyRanking"};
    Tabs tabs{"btnTab", nullptr, 2, "rdo_Categories"};
    BoundList<Label> lblTab{"lblTab", 2};
    Bound<UISheet> sheet_Ranking{"sheet_Ranking"}, sheet_Reward{"sheet_Reward"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskForRankers();
    void ShowAll();
    void ShowRankers();
    void OnTab(int tab);
    void OnRankers(const proto::GS_RANK_LIST_ACK* answer, const IPACKET_ERROR* error);
    void OnBest(const proto::GS_RANK_SIMPLE_ACK& answer);

    PARAM m_param;
    bool m_hasRankers = false;
};

}  // namespace game
