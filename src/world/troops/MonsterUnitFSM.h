// One unit of a monster on the field map. Left alone, it stands about, turns, wanders a little or fires into the air.
// When it is attacked, it turns to the attacker and fires back.
#pragma once
#include "core/ObjID.h"
#include "engine/Bound.h"
#include "engine/Routine.h"
#include "world/UnitAnimator.h"

namespace game {

class MonsterUnitFSM final : public Component {
public:
    Bound<SceneObject> Center{"Center"};  // what turns and moves
    Bound<UnitAnimator> animator{""};
    Setting<bool> randomAttack{"randomAttack"}, randomRotate{"randomRotate"}, randomMove{"randomMove"};
    Setting<float> moveSpeed{"moveSpeed", 0.25f}, rotateSpeed{"rotateSpeed", 1};  // rotateSpeed in radians
    Setting<float> boundMin{"boundMin", 0.1f}, boundMax{"boundMax", 1.9f};        // the square where it wanders
    std::int64_t unitID = 0;

    void Fight(const ObjID& march);  // until the march stops fighting
    void Die();
    void Appear();
    std::string_view Animation() const { return m_animation; }

    void onEnable() override;

private:
    Routine Idle();
    Routine Battle(ObjID march);
    Routine Summon();
    Routine Turn(Vec3 direction);
    Routine Wander();
    void Shoot(const ObjID& march);
    void Play(std::string_view animation);

    std::string m_animation;
    RoutineHandle m_doing;
};

}  // namespace game
