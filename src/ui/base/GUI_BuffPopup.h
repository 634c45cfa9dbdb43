// The items that make the player's life easier for some time, by group. So far only what its openers hand to it.
#pragma once
#include "core/Ptr.h"
#include "ui/system/PopupDisplay.h"

namespace game {
struct FieldObjectData;

class GUI_BuffPopup : public PopupDisplay {
public:
    struct PARAM {
        std::int32_t SelectGroup = 0;
        Ptr<const FieldObjectData> fieldObject = {};  // the base that it is opened from, if it is on the field map
    };
};

}  // namespace game
