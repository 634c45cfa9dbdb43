// The phone's screen: how large it is, how it is held, how often and how richly it draws. screenSize() of Camera.h is
// the resolution.
#pragma once
#include <string>

#include "engine/Math.h"

namespace engine {

enum class ScreenOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, AutoRotation };
enum class DeviceOrientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight, FaceUp, FaceDown };

struct Screen {
    int displayWidth = 1280;  // its own pixels, whatever the resolution
    int displayHeight = 720;
    float dpi = 320;
    int refreshRate = 60;
    bool fullScreen = true;
    // Where notch and round corners don't reach; in parts of the screen, so that it holds for each resolution.
    Rect safePart{0, 0, 1, 1};

    DeviceOrientation deviceOrientation = DeviceOrientation::LandscapeLeft;
    ScreenOrientation orientation = ScreenOrientation::LandscapeLeft;  // never AutoRotation
    bool mayTurnToPortrait = false;                                    // while it turns by itself
    bool mayTurnToPortraitUpsideDown = false;
    bool mayTurnToLandscapeLeft = false;
    bool mayTurnToLandscapeRight = false;
    bool turnsByItself = false;

    int targetFrameRate = -1;  // -1: the platform's own
    int vSyncCount = 0;
    int sleepTimeout = -2;  // seconds; -1 never, -2 as the phone is set

    int quality = 2;            // 0 the plainest
    int shaderDetail = 400;     // shaders that want more take a plainer form
    float shadowDistance = 50;  // from the camera; nothing farther away throws a shadow
    std::string skybox;         // its material; none: an empty sky
};
Screen& screen();

Rect safeArea();  // in pixels of the resolution
void setScreenOrientation(ScreenOrientation orientation);
void turnDevice(DeviceOrientation orientation);  // as the player does

}  // namespace engine
