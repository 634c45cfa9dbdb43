// A kind of monster has been beaten for the first time. So far only what its openers hand to it.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_FirstKill : public WindowDisplay {
public:
    struct PARAM {
        ObjID targetOID;
        std::vector<ObjID> rewards;
    };
};

}  // namespace game
