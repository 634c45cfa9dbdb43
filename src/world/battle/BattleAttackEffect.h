// Shows one step of an attack or of a hero's skill: at the attacker, on the way, and where it hits.
//     BattleAttackEffect{.WeaponID = ObjID(EnumCategory::BattleAttack, kind), .ActorID = unit, .Step = …}.PlayEffect();
#pragma once
#include <cstdint>
#include <optional>
#include <span>

#include "core/ObjID.h"
#include "engine/Math.h"
#include "engine/Object.h"

namespace game {
class BattleObject;
class EffectEntity;

struct BattleAttackEffect {
    enum EnumStep { AttackBegins, HitsUnit, HitsPlace, SkillBefore, SkillFires, SkillAfter };

    ObjID WeaponID;  // a BattleAttack or a BattleSkill
    ObjID ActorID, TargetID;
    engine::Vec3 StartPosition{0, 0, 0}, TargetPosition{0, 0, 0};
    float ActionTime = 0;  // seconds
    std::int32_t Step = 0;
    bool Missed = false;

    void PlayEffect() const;
};

// Plays an effect on the unit or at a place. A repeating one isn't returned; it ends with the unit's attack or skill.
engine::Ref<EffectEntity> PlayUnitEffect(const ObjID& effect, BattleObject& unit,
                                         std::optional<engine::Vec3> place = {});
// Plays the ordinary effects of a list, and skips those of other types.
void PlayAttackEffects(std::span<const ObjID> effects, BattleObject& unit, std::optional<engine::Vec3> place = {});

}  // namespace game
