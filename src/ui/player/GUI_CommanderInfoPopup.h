// Who another player is. So far only what its openers hand to it.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CommanderInfoPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t userID = 0;
        std::int64_t chatID = 0;  // the message that led here; 0 for none
    };
};

}  // namespace game
