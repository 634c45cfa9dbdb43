// A kind of monster has been beaten with all stars for the first time. So far only what its openers hand to it.
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_RankRecordPopup : public PopupDisplay {
public:
    struct PARAM {
        ObjID monster;
        std::vector<ObjID> rewards;
    };
};

}  // namespace game
