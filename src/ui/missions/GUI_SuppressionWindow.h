// The stages of suppressions. So far only what its openers hand to it.
#pragma once
#include "core/EnumsFwd.h"
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_SuppressionWindow : public WindowDisplay {
public:
    struct PARAM {
        EnumExploreBattleType ExploreBattleType{};
    };
};

}  // namespace game
