// A stage of a suppression. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SuppressionPopup2 : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t stageKind = 0;
        bool forceClientData = false;
    };
};

}  // namespace game
