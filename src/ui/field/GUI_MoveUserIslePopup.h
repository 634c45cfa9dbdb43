// Asks the player whether his base is to move to a place on the field map. So far only what its openers hand to it.
#pragma once
#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_MoveUserIslePopup : public PopupDisplay {
public:
    struct PARAM {
        FieldCell cell;
        bool isServerMove = false;  // to the server whose field he sees
        EnumFieldIsleMoveType moveType{};
        ObjID returningMarch = {};  // it asks whether to call that back instead
    };
};

}  // namespace game
