// The phone's screen: its size, its orientation, and how often and in what quality it draws. The resolution is
// screenSize() of Camera.h.
#pragma once
#include <string>

#include "engine/Math.h"

namespace engine {

enum class ScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation };
enum class DeviceOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown };

struct Screen {
    int displayWidth = 1280;  // physical pixels, whatever the resolution
    int displayHeight = 720;
    float dpi = 320;
    int refreshRate = 60;
    bool fullScreen = true;
    // The part without the notch and round corners, in fractions of the screen, so that it fits any resolution.
    Rect safePart{0, 0, 1, 1};

    DeviceOrientation deviceOrientation = DeviceOrientation::LandscapeLeft;
    ScreenOrientation orientation = ScreenOrientation::LandscapeLeft;  // never AutoRotation
    bool mayTurnToPortrait = false;  // this and the next three: only used while turnsByItself
    bool mayTurnToPortraitUpsideDown = false;
    bool mayTurnToLandscapeLeft = false;
    bool mayTurnToLandscapeRight = false;
    bool turnsByItself = false;

    int targetFrameRate = -1;  // -1: the platform's default
    int vSyncCount = 0;
    int sleepTimeout = -2;  // seconds; -1: never, -2: the phone's own setting

    int quality = 2;            // 0 is the lowest
    int shaderDetail = 400;     // shaders that need more use a simpler variant
    float shadowDistance = 50;  // from the camera; objects farther away throw no shadow
    std::string skybox;         // material of the sky; empty: there is none
};
Screen& screen();

Rect safeArea();  // in pixels of the resolution
void setScreenOrientation(ScreenOrientation orientation);
void turnDevice(DeviceOrientation orientation);  // as if the player turned the phone

}  // namespace engine
