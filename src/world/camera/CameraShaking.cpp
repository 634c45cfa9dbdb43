/*
 * Shifts its object by a random offset in each frame until the intensity has run out. m_offset
 * remembers the current shift, so replacing it keeps all other moves.
 */
#include "world/camera/CameraShaking.h"

#include "engine/Frame.h"
#include "world/effects/EffectSlots.h"

namespace game {
using engine::Vec3;

void CameraShaking::ShakeCamera(float intensity, float decay) {
    m_intensity = intensity;
    m_decay = decay;
    if (!IsShaking()) MoveAside(Vec3(0));
}

void CameraShaking::MoveAside(Vec3 offset) {  // from where the object would be without shaking
    // Replacing an offset of 2 by 3 moves the object by 1.
    object().localPosition += offset - m_offset;
    m_offset = offset;
}
void CameraShaking::lateUpdate() {
    if (!IsShaking()) return;
    const auto delta = static_cast<float>(engine::frame().delta);
    Vec3 direction;
    // Draws again beyond length 1, so that diagonals aren't favoured.
    do {
        direction = Util::GetRandomRange(-1, 1);
    } while (engine::length(direction) > 1);
    m_intensity -= m_decay * delta;
    MoveAside(IsShaking() ? direction * m_intensity * delta : Vec3(0));
}

}  // namespace game
