// Lets one object follow another one that is moved by an animation, as the machine gun's view follows its helicopter.
#pragma once
#include <string>

#include "engine/Animator.h"
#include "engine/Bound.h"

namespace game {

class CameraPositionAttach final : public engine::Component {
public:
    engine::Link<engine::SceneObject> m_TagetObject{"m_TagetObject"};  // the animated one
    engine::Link<engine::Animator> m_Animator{"m_Animator"};

    void SetInit(engine::SceneObject& follower, std::string_view state);
    void lateUpdate() override;
    void onEnable() override { m_follower = nullptr; }

private:
    engine::Ref<engine::SceneObject> m_follower;
};

}  // namespace game
