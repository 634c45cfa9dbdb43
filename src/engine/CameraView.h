// Converts world points for a camera as it stands now. For many points this is faster than asking the camera itself,
// because its position and rotation are computed only once:
//     const CameraView view(camera);
//     for (const Vec3& place : places) shown += view.toViewport(place).z > 0;
#pragma once
#include <glm/mat3x3.hpp>

#include "engine/Math.h"

namespace engine {

class Camera;

class CameraView {
public:
    explicit CameraView(const Camera& camera);
    const Quat& rotation() const { return m_rotation; }
    Vec3 toViewport(Vec3 point) const;  // as Camera::worldToViewport
    Vec3 toScreen(Vec3 point) const;

private:
    const Camera& m_camera;
    Vec3 m_place;
    Quat m_rotation;
    glm::mat3 m_back;
    Vec2 m_reach;  // half the picture's width and height, at distance 1
};

}  // namespace engine
