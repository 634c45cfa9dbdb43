// Shows the shots of an attack on their way, and their effects where they hit. Tracers draw their flight by themselves;
// projectiles are moved in each frame.
#pragma once
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "engine/Bound.h"
#include "world/effects/EffectManager.h"

namespace game {
class BattleObject;
struct BattleAttackRow;

// A component of a projectile's template.
class InstancingBulletObject final : public engine::Component {
public:
    engine::Setting<float> _rotValue{"_rotValue"};  // degrees by which the projectile turns in each frame
};

// Shoots at the target, or at the place if there is no target. False: the attack has no visible shots, so its hit has
// to be shown at once.
bool PlayTrajectoryEffects(const BattleAttackRow& attack, BattleObject& actor, BattleObject* target, engine::Vec3 place,
                           bool isMissed);

// Plays an effect and its sounds in the given size until it is stopped.
Ref<EffectEntity> PlayUntilStopped(const CLIENT_EFFECT_INFO::tagTABLE& row, Vec3 scale, const EffectPlay& play);

}  // namespace game
