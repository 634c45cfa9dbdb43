// All that the player sees of the field map hangs below it. It is there while the game is in the field.
#pragma once
#include "engine/Bound.h"
#include "world/field/FieldMapManager.h"

namespace game {

class FieldRoot final : public Component {
public:
    static FieldRoot* Instance() { return s_instance; }  // null elsewhere

    Bound<FieldMapManager> Map{"map"};
    static void ShowGround(bool show) {  // not during a cutscene
        if (s_instance && s_instance->m_ground) s_instance->m_ground->setActive(show);
    }

    void awake() override;
    void update() override;

private:
    static inline Ref<FieldRoot> s_instance;
    Ref<SceneObject> m_ground;  // as it looks
};

}  // namespace game
