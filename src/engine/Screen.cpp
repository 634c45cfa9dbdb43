/*
 * Keeps the one Screen and turns it. Both setScreenOrientation and turnDevice store their part of
 * the state and then let FollowDevice decide whether the picture follows the device.
 */
#include "engine/Screen.h"

#include <utility>

#include "engine/Camera.h"

namespace engine {

Screen& screen() {
    static Screen ours;
    return ours;
}

// A safe part of {0.1, 0, 0.8, 1} at 1280 x 720 gives {128, 0, 1024, 720}.
Rect safeArea() {
    const Vec2 size = screenSize();
    const Rect& part = screen().safePart;
    return {part.x * size.x, part.y * size.y, part.width * size.x, part.height * size.y};
}

static bool IsUpright(ScreenOrientation orientation) {
    return orientation == ScreenOrientation::Portrait || orientation == ScreenOrientation::PortraitUpsideDown;
}

static void Turn(ScreenOrientation orientation) {
    Screen& ours = screen();
    // Only a change between upright and sideways swaps width and height; turning from left to
    // right landscape keeps them.
    if (IsUpright(orientation) != IsUpright(ours.orientation)) {
        std::swap(ours.displayWidth, ours.displayHeight);
        setScreenSize({screenSize().y, screenSize().x});
    }
    ours.orientation = orientation;
}

static void FollowDevice() {
    const Screen& ours = screen();
    // Indexed by DeviceOrientation. Its values 1 to 4 match those of ScreenOrientation, which
    // allows the cast below; lying flat or unknown never turns the picture.
    const bool mayTurn[] = {false,
                            ours.mayTurnToPortrait,
                            ours.mayTurnToPortraitUpsideDown,
                            ours.mayTurnToLandscapeLeft,
                            ours.mayTurnToLandscapeRight,
                            false,
                            false};
    const int held = static_cast<int>(ours.deviceOrientation);
    if (ours.turnsByItself && mayTurn[held]) Turn(static_cast<ScreenOrientation>(held));
}

void setScreenOrientation(ScreenOrientation orientation) {
    if (orientation == ScreenOrientation::Unknown) return;
    screen().turnsByItself = orientation == ScreenOrientation::AutoRotation;
    if (!screen().turnsByItself) Turn(orientation);
    // With automatic turning, the picture takes up at once how the device is held; with a fixed
    // orientation this does nothing.
    FollowDevice();
}

void turnDevice(DeviceOrientation orientation) {
    screen().deviceOrientation = orientation;
    FollowDevice();
}

}  // namespace engine
