// The attacks of units, heroes and skills. Values that many attacks share are read from a public row; they are 0 or
// empty for an attack without one.
//     attack->BaseDamage, attack->MaxRange()
#pragma once
#include "data/tables/COMMON_BATTLE_PUBLIC_INFO.h"
#include "data/tables/base/COMMON_BATTLE_ATTACK_INFO.h"

namespace game {

struct BattleAttackRow final : gen::COMMON_BATTLE_ATTACK_INFO_TABLE {
    using PublicRow = COMMON_BATTLE_PUBLIC_INFO::tagATTACK;

    const PublicRow* GetPublicInfo() const { return COMMON_BATTLE_PUBLIC_INFO::Instance().GetATTACK(PublicKIND); }

#define SHARED(column)                                            \
    decltype(PublicRow::column) column() const {                  \
        const PublicRow* const row = GetPublicInfo();             \
        return row ? row->column : decltype(PublicRow::column)(); \
    }
    SHARED(WeaponType)
    SHARED(Targetable)
    SHARED(AnimKind)
    SHARED(CoolTime)
    SHARED(IsExplosive)
    SHARED(IsDivided)
    SHARED(UseDefense)
    SHARED(MinRange)
    SHARED(MaxRange)
    SHARED(AreaRadius)
    SHARED(AreaAngleDegree)
    SHARED(FireAngleDegree)
    SHARED(ProjectileKinds)
    SHARED(ProjectileOffsets)
    SHARED(ProjectileDegrees)
    SHARED(LinkAttack)
    SHARED(IsAttackGround)
    SHARED(AlertType)
    SHARED(AlertTime)
    SHARED(AlertScale)
    SHARED(ReactionTime)
    SHARED(BeginEffects)
    SHARED(ActionEffects)
    SHARED(GetHitEffects)
    SHARED(SpotEffects)
    SHARED(GetMissEffects)
    SHARED(SpotMissEffects)
#undef SHARED
};

class COMMON_BATTLE_ATTACK_INFO final : public gen::COMMON_BATTLE_ATTACK_INFO<BattleAttackRow> {};

}  // namespace game
