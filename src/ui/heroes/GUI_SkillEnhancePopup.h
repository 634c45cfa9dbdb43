// Lets the player choose which skill of a hero to enhance. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SkillEnhancePopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID heroID;
    };
};

}  // namespace game
