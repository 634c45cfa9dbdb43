// Turns the camera to the target of a departure, follows the target when it moves, and then restores the old view.
//     m_view.emplace(*this, target.view, target.followed);  // when the window opens
//     m_view->Follow();                                     // in each frame
//     m_view.reset();                                       // when it closes
#pragma once
#include "core/ObjID.h"
#include "engine/Math.h"
#include "ui/system/GUIDisplay.h"

namespace game {

class TargetView {
public:
    TargetView(const GUIDisplay& window, const ObjID& target, const ObjID& followed);
    TargetView(const TargetView&) = delete;
    ~TargetView();
    void Follow();

private:
    struct Before {
        float zoom = 0, minZoom = 0, maxZoomSpeed = 0;
        Vec3 place{0, 0, 0};
    };
    const std::string m_window;
    const ObjID m_followed;
    Before m_before;
    Ref<Component> m_camera;  // the camera that was active at the beginning
    const std::shared_ptr<bool> m_hasArrived = std::make_shared<bool>(false);
};

}  // namespace game
