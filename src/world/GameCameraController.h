// Moves the cameras of the world.
#pragma once
#include "engine/Callable.h"

namespace game {

struct CameraZoom {    // distances: the smaller, the nearer
    float target = 1;  // to which the camera moves
    float start = 1;   // where the stage began
    float min = 1, max = 1;
};

class GameCameraController {
public:
    static void HideController(bool hide);  // while anyone hides it, the player can't move the camera
    static CameraZoom Zoom();

    static inline engine::Event<void(bool isDragging)> OnDragStartProceEvent;  // at each step of one finger
};

}  // namespace game
