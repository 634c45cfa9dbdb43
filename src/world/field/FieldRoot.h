// All that the player sees of the field map hangs below it. It is there while the game is in the field.
#pragma once
#include "engine/Bound.h"
#include "world/field/FieldMapManager.h"

namespace game {

class FieldRoot final : public Component {
public:
    static FieldRoot* Instance() { return s_instance; }  // null elsewhere

    Bound<FieldMapManager> Map{"map"};

    void awake() override;
    void update() override;

private:
    static inline Ref<FieldRoot> s_instance;
};

}  // namespace game
