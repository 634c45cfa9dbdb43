// Tells how much of the screen the phone's keyboard covers.
#pragma once
#include <algorithm>

#include "engine/Device.h"
#include "engine/Screen.h"

namespace game::MobileUtils {

enum class KeyboardPart { Keys, KeysAndInput };  // the phone may show the typed text above its keys

inline int GetKeyboardHeight(KeyboardPart part) {  // pixels of the display
    const engine::OnScreenKeyboard& keyboard = engine::device().keyboard;
    if (!keyboard.open) return 0;
    return keyboard.height + (part == KeyboardPart::KeysAndInput ? keyboard.inputHeight : 0);
}

inline float GetKeyboardHeightRatio(KeyboardPart part) {  // as a share of the screen's height, as it is held
    using enum engine::ScreenOrientation;
    const engine::Screen& screen = engine::screen();
    const auto orientation = screen.orientation;
    if (orientation == Unknown || orientation == AutoRotation) return 0;
    const auto [shortSide, longSide] = std::minmax(screen.displayWidth, screen.displayHeight);
    const int height = orientation == Portrait || orientation == PortraitUpsideDown ? longSide : shortSide;
    return height > 0 ? static_cast<float>(GetKeyboardHeight(part)) / static_cast<float>(height) : 0;
}

}  // namespace game::MobileUtils
