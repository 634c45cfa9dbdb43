// What a camera sees at this moment, for who asks it about many places: how it stands is worked out once.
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
    Vec2 m_reach;  // of the picture, to the side and up, where it is 1 away
};

}  // namespace engine
