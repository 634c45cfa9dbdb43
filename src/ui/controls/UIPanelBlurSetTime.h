// Starts the blur behind a panel when the panel is shown.
#pragma once
#include "engine/Widgets.h"

namespace game {

class UIPanelBlurSetTime final : public Component {
public:
    Link<TextureWidget> _uiTexture{"_uiTexture"};  // its material is the blur
    void onEnable() override;
};

}  // namespace game
