// Who leads a ranking, and how far the player is in it. So far only what its openers hand to it.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_RankDetailWindow : public WindowDisplay {
public:
    enum Tab { REWARD, RANKING, GLOBAL_PVP_HALL_OF_FAME };
    struct PARAM {
        std::int64_t ranking = 0;  // a kind of COMMON_RANKING_INFO
        Tab tab = RANKING;
        bool showTabButtons = false, showRewardButton = false;
        std::int64_t rewardGroup = 0;  // of its points, for the first tab
    };
};

}  // namespace game
