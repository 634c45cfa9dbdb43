// Shots of an attack that are seen on their way: tracers, which draw their flight by themselves, and projectiles, which
// are moved. What is seen where they hit comes with them.
#pragma once
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "engine/Bound.h"
#include "world/effects/EffectManager.h"

namespace game {
class BattleObject;
struct BattleAttackRow;

// On the template of a projectile.
class InstancingBulletObject final : public engine::Component {
public:
    engine::Setting<float> _rotValue{"_rotValue"};  // degrees that it turns in each frame
};

// At the target, or without one at the place. False: the attack has none, and its hit is to be shown at once.
bool PlayTrajectoryEffects(const BattleAttackRow& attack, BattleObject& actor, BattleObject* target, engine::Vec3 place,
                           bool isMissed);

// An effect in a size of its own, heard as its row says, until it is stopped.
Ref<EffectEntity> PlayUntilStopped(const CLIENT_EFFECT_INFO::tagTABLE& row, Vec3 scale, const EffectPlay& play);

}  // namespace game
