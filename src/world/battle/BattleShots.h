// Shots of an attack that are seen on their way: tracers, which draw their flight by themselves, and projectiles, which
// are moved. What is seen where they hit comes with them.
#pragma once
#include "engine/Bound.h"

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

}  // namespace game
