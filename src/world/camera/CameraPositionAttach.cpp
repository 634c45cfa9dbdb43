/*
 * Puts a follower onto an animated object: SetInit names the follower and starts the animation
 * state, then lateUpdate copies the position over each frame.
 */
#include "world/camera/CameraPositionAttach.h"

#include "engine/Named.h"

namespace game {

void CameraPositionAttach::SetInit(engine::SceneObject& follower, std::string_view state) {
    m_follower = follower;
    if (m_Animator) m_Animator->play(state);
}
void CameraPositionAttach::lateUpdate() {
    if (m_follower && m_TagetObject && m_Animator) m_follower->setPosition(m_TagetObject->position());
}

static const engine::Named<CameraPositionAttach> s_named;

}  // namespace game
