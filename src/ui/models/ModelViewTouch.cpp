// Lets the player turn a model, look up and down at it, and come closer.
#include <algorithm>
#include <cmath>

#include "core/GameFlow.h"
#include "core/scene/TransformExtensionMethods.h"
#include "engine/Frame.h"
#include "engine/Touch.h"
#include "ui/models/GUI_ModelView.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"

namespace game {

// The model's frame lies among the windows, so touches on it are found with their camera.
bool GUI_ModelView::IsTouched(Vec2 point) const {
    const GUIWorkspace* const workspace = GUIScene::Instance() ? GUIScene::Instance()->Workspace() : nullptr;
    const Camera* const camera = workspace ? workspace->MainCamera() : nullptr;
    if (!camera) return false;
    const Ray ray = camera->screenPointToRay(point);
    // In portrait mode any collider under the finger will do; otherwise it must be the frame's
    // TouchArea.
    return m_isPortrait ? static_cast<bool>(castRay(ray)) : m_root->TouchArea->hit(ray).has_value();
}

// Compares the touches of this frame with those of the last one to learn how far each finger
// moved, then hands the movement to Turn for one finger or to Zoom for two. Three or more do
// nothing.
void GUI_ModelView::update() {
    // Fingers are forgotten while touch is off, so one that is still down when it comes on again
    // counts as new and doesn't make the model jump.
    if (!m_root || !(m_isPortrait ? m_touchInPortrait : m_param.touchEnable)) return m_fingers.clear();
    std::vector<Finger> fingers;
    for (const Touch& touch : activeTouches()) {
        const auto known = std::ranges::find(m_fingers, touch.id, &Finger::id);
        const bool isNew = known == m_fingers.end();
        // A finger seen for the first time has no earlier place, so its movement is zero. One that
        // was at (100, 50) and is now at (104, 50) has moved (4, 0).
        fingers.push_back({touch.position, isNew ? Vec2(0) : touch.position - known->at, isNew, touch.id});
    }
    const std::vector<Finger> before = std::exchange(m_fingers, fingers);
    if (fingers.empty()) {
        const bool isTap = before.size() == 1 && std::abs(before[0].moved.x) < 1 && std::abs(before[0].moved.y) < 1;
        m_isTouched = false;
        m_axis = Axis::None;
        if (isTap) onClick();
        return;
    }
    // Where the first finger lands decides for the whole gesture: the answer holds until all
    // fingers are lifted, even if they slide off the model.
    if (fingers[0].began) m_isTouched = IsTouched(fingers[0].at);
    // Returns after m_fingers is updated, so movement during a cutscene isn't made up for when it
    // ends.
    if (!m_isTouched || GameFlow::IsInCutscene()) return;
    if (fingers.size() == 1) {
        Turn(fingers[0].moved);
    } else if (fingers.size() == 2) {
        const Finger &a = fingers[0], &b = fingers[1];
        // `at - moved` is where a finger was in the last frame. Fingers that were 200 pixels apart
        // and are now 180 apart give 20, which widens the view.
        Zoom(length(a.at - a.moved - b.at + b.moved) - length(a.at - b.at));
    }
}

// A finger keeps to the axis on which it began to move.
void GUI_ModelView::Turn(Vec2 moved) {
    // The first movement that isn't zero settles the axis, and a tie such as (3, 3) goes to Y. It
    // stays until update sees no more fingers, even if m_controlMode doesn't allow that axis.
    if (m_axis == Axis::None && moved != Vec2(0)) m_axis = std::abs(moved.x) > std::abs(moved.y) ? Axis::X : Axis::Y;
    if (m_axis == Axis::X && m_controlMode & ROTATE_X) {
        // 100 pixels turn the model by 30 degrees. Multiplying on the right turns it about its own
        // Y axis, however it is tilted.
        m_model->localRotation = m_model->localRotation * fromEuler({0, moved.x * -0.3f, 0});
    } else if (m_axis == Axis::Y && m_controlMode & MOVE_Y) {
        // The model stays where it is; the camera moves against the finger.
        ModelCamera().object().localPosition.y -= moved.y;
    }
}
void GUI_ModelView::Zoom(float pixels) {  // pixels: how much closer together the fingers are
    if (!(m_controlMode & ZOOM)) return;
    Camera& camera = ModelCamera();
    if (camera.orthographic) {
        // The size must stay above zero, so it stops at 0.1. There is no upper limit.
        camera.orthographicSize = std::max(camera.orthographicSize + pixels * orthoZoomSpeed, 0.1f);
        return;
    }
    const float nearest = m_isPortrait ? m_nearestInPortrait : m_param.zoomMax;
    const float farthest = m_isPortrait ? m_farthestInPortrait : m_param.zoomMin;
    const float wanted = camera.fieldOfView + pixels * perspectiveZoomSpeed;
    // From 30 degrees, 100 pixels at a speed of 0.01 make 31. With farthest at 25 the added term
    // is min(5, 0) = 0 and the result is 31; with 18 it is -2 and the result is 29.
    camera.fieldOfView = wanted < nearest ? nearest : wanted + std::min(farthest - 20, 0.0f);
}

void GUI_ModelView::RotateXModel(bool toTheLeft) {
    if (!(m_controlMode & ROTATE_X)) return;
    // Scaled by the length of the frame, so the speed doesn't depend on the frame rate: 900
    // degrees a second make 18 in a frame of 0.02 seconds.
    const float degrees = rotate_spd * static_cast<float>(frame().delta);
    m_model->localRotation = m_model->localRotation * fromEuler({0, toTheLeft ? degrees : -degrees, 0});
}

// Close to the face

void GUI_ModelView::SetPortraitMode() {
    // Switches between both modes. Leaving puts back model and camera; entering turns the model
    // and moves the camera but leaves the model's position.
    if (m_isPortrait) {
        ResetModelTransform();
        ResetCameraTransform();
    } else {
        ResetPortraitTransform();
    }
    m_isPortrait = !m_isPortrait;
}
void GUI_ModelView::ResetPortraitTransform() {
    // `y` is a part of the quaternion, not an angle. It is 0 for a model that isn't turned about
    // Y, which then gets 0 degrees; any other gets 180.
    m_model->localRotation = fromEuler({0, m_model->localRotation.y == 0 ? 0 : 180, 0});
    // Must come before lookAt, which aims from where the camera stands. Lights without a GUI_Light
    // are given one with its default position.
    ModelCamera().object().localPosition = m_lights->getOrAdd<GUI_Light>().camPosition;
    const SceneObject* const body = FindChildRecursive(m_model, "Bip001");
    // A model without this part keeps the camera's rotation and field of view as they were.
    if (!body) return;
    ModelCamera().object().lookAt(body->position());
    if (!ModelCamera().orthographic) SetPerspective(20);
}
void GUI_ModelView::ResetModelTransform() {
    m_model->localPosition = m_param.modelPosition;
    m_model->localRotation = m_param.modelRotation;
}
void GUI_ModelView::ResetCameraTransform() {
    // Undoes the turn that lookAt gave the camera in portrait mode.
    ModelCamera().object().localRotation = {1, 0, 0, 0};
    ApplyLight();
}

}  // namespace game
