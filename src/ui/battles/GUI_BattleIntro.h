// What a battle is about, as it begins. So far only what its openers hand to it.
#pragma once
#include <string>
#include <vector>

#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_BattleIntro : public WindowDisplay {
public:
    struct PARAM {
        std::vector<std::string> TextValues;  // text keys
        float playTime = 0;                   // seconds
    };
};

}  // namespace game
