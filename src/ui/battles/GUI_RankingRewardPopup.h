// Lists what the places of a ranking get. For a ranking of an event, the event's current run decides.
//     Open<GUI_RankingRewardPopup>({.ranking = kind, .eventGroup = EnumEventCategory::EventNormal});
#pragma once
#include "ui/battles/RewardSheet.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_RankingRewardPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t ranking = 0;  // kind in COMMON_RANKING_INFO
        EnumEventCategory eventGroup{};
    };
    Bound<Label> m_lblTitle{"m_lblTitle"};
    Bound<UISheet> m_sheetReward{"m_sheetReward"};
    Bound<UIButtonEx> m_btnOK{"m_btnOK"};

protected:
    void OnBuilt() override;
    void OnClosed(bool forced) override;

private:
    void ShowAll();

    PARAM m_param;
};

}  // namespace game
