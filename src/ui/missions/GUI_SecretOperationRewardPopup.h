// What a secret operation has brought. So far only what its openers hand to it.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SecretOperationRewardPopup : public PopupDisplay {
public:
    struct PARAM {
        std::uint64_t nKIND = 0;
        std::vector<ObjID> listReward, bonusRewards, listJoinUnit;
    };
};

}  // namespace game
