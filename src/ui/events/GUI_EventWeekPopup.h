// The rewards for coming back each day, of one run. So far only what its openers hand to it.
#pragma once
#include "model/base/AttendanceContainer.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_EventWeekPopup : public PopupDisplay {
public:
    struct PARAM {
        AttendanceToShow attendance;
    };
};

}  // namespace game
