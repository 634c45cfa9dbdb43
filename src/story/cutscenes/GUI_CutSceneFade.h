// One colour over the whole picture of a cutscene.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_CutSceneFade final : public WindowDisplay {
public:
    Bound<Sprite> m_Sprite_Fade{"Sprite_Fade"};
};

}  // namespace game
