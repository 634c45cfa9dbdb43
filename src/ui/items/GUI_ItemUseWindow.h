// Lists what gives the player more of a resource. So far only what its openers hand to it.
#pragma once
#include "core/ObjID.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_ItemUseWindow : public WindowDisplay {
public:
    enum class OpenType { RESOURCE_CHARGE, RESOURCE_LACK, USER_POINT };  // to have more, or for what he couldn't pay
    struct PARAM {
        OpenType eOpenType = OpenType::RESOURCE_CHARGE;
        EnumResourcePoint eTabCategory = EnumResourcePoint::Food;  // food, oil, iron or dollars
        ObjID requirement = {};                                    // what he couldn't pay; how many in Value2
        int nHistoryCount = 0;                                     // of the windows before, without the last
    };
};

}  // namespace game
