/*
 * Turns finger movements over the globe into events: drags become turns, and a far or quick
 * release becomes a swipe.
 */
#include "world/camera/CameraComponent_Earth.h"

#include "engine/Frame.h"
#include "engine/Touch.h"

namespace game {

float CameraComponent_Earth::Strength() const {
    if (!WorldMapEarth) return 0;
    const float farthest = BasePos.z - Tuning.zoomMax;
    // Full strength at the farthest place, none at the globe: with the farthest at -100 and the
    // globe at 0, a view at -50 gets half.
    return (1 - inverseLerp(farthest, WorldMapEarth->position().z, object().position().z)) * Tuning.dragSmoothTime;
}

bool CameraComponent_Earth::OnPress(bool, const Ray&, unsigned) {
    m_pressPoint = pointerPosition();
    m_pressTime = frame().realTime;
    return true;
}
void CameraComponent_Earth::OnDragEnd(bool) {
    constexpr float kFar = 70, kQuick = 3;
    const float distance = length(pointerPosition() - m_pressPoint);
    const auto milliseconds = static_cast<float>((frame().realTime - m_pressTime) * 1000);
    const float speed = milliseconds > 0 ? distance / milliseconds : 0;
    // Either is enough: 40 pixels in 10 ms are too short, but at 4 pixels per millisecond quick
    // enough.
    if (distance > kFar || speed > kQuick) onSwipe(Tuning.dragSmoothTime, speed);
}

}  // namespace game
