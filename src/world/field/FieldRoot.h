// The parent of everything that the player sees of the field map. It exists while the game is on the field.
#pragma once
#include "engine/Bound.h"
#include "world/field/FieldMapManager.h"

namespace game {

class FieldRoot final : public Component {
public:
    static FieldRoot* Instance() { return s_instance; }  // null outside of the field

    Bound<FieldMapManager> Map{"map"};
    static void ShowGround(bool show) {  // hidden during cutscenes
        if (s_instance && s_instance->m_ground) s_instance->m_ground->setActive(show);
    }

    void awake() override;
    void update() override;

private:
    static inline Ref<FieldRoot> s_instance;
    Ref<SceneObject> m_ground;  // the visible ground
};

}  // namespace game
