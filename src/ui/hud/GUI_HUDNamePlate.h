// The name over an object of the world. So far only whose it is.
#pragma once
#include "core/ObjID.h"

namespace game {

class GUI_HUDNamePlate {
public:
    static inline ObjID ShowNameObjID;  // of the selected object; empty without one
};

}  // namespace game
