// Shakes the objects below it, less and less.
#pragma once
#include "engine/SceneObject.h"

namespace game {

class CameraShaking final : public engine::Component {
public:
    void ShakeCamera(float intensity, float decay);       // replaces the previous shaking
    void Settle() { object().localPosition = m_offset; }  // takes back all moves but the shaking
    bool IsShaking() const { return m_intensity > 0; }
    void lateUpdate() override;

private:
    void MoveAside(engine::Vec3 offset);

    engine::Vec3 m_offset{0, 0, 0};
    float m_intensity = 0, m_decay = 1;
};

}  // namespace game
