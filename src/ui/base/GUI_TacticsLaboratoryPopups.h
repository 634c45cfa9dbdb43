// One research of the laboratory: what its next level takes, and that it has reached the last one. So far only what
// their openers hand to them.
#pragma once
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_TacticsLaboratoryInfoPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t kind = 0;
        std::string title;
    };
};
class GUI_TacticsLaboratoryCompletePopup : public PopupDisplay {
public:
    using PARAM = GUI_TacticsLaboratoryInfoPopup::PARAM;
};

}  // namespace game
