// Covers the whole picture of a cutscene with one colour.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_CutSceneFade final : public WindowDisplay {
public:
    Bound<Sprite> m_Sprite_Fade{"Sprite_Fade"};
};

}  // namespace game
