// Asks the player whether he takes part in a fight that has begun. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_BattleInterventionPopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID MonsterID, AttackerID;
        int MonsterLevel = 0;
    };
};

}  // namespace game
