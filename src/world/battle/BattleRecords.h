// The records that the client and the battle library exchange. Their layout in memory is the library's, as is that of
// ObjID, Vec3, Quat and Color. Times are in milliseconds, angles in radians about the upward axis.
#pragma once
#include <cstddef>
#include <cstdint>
#include <type_traits>

#include "core/ObjID.h"
#include "engine/Math.h"

namespace game {
using engine::Color;
using engine::Quat;
using engine::Vec3;

// The fighting values of a unit, embedded in SQUAD_UNIT_DATA as m_Stat. Members must keep their
// order and width, because the battle library reads and writes the same bytes. The compiler adds 4
// bytes after the seven floats, which end at 36, so that m_AddCriticalDamage starts at 40, and 4
// more at the end to reach 128.
struct UNIT_STATUS_DATA {
    std::int64_t m_AddDamage = 0;
    float m_DamageScale = 0, m_HitRatingScale = 0, m_SkillScale = 0, m_ReduceDamageScale = 0, m_AtkSpeedScale = 0,
          m_AtkRangeScale = 0, m_SkillPointGainScale = 0;
    std::int64_t m_AddCriticalDamage = 0;
    float m_CriticalDamageScale = 0, m_CriticalDefenseScale = 0;
    std::int32_t m_AddCriticalRate = 0;
    float m_AdvantageDamageScale = 0, m_AdvantageCriticalScale = 0, m_AdvantageDefenseScale = 0;
    std::int64_t m_OneHealth = 0, m_TotalHealth = 0, m_MaxHealth = 0;  // total: what the whole unit has left
    std::int32_t m_Defense = 0, m_DodgeRating = 0;
    float m_WalkSpeed = 0, m_RunSpeed = 0;
    std::int64_t m_UnitCount = 0;  // soldiers left
    std::int32_t m_SkillEnhance = 0;
};
// One unit of a squad with its place, goal and values. The 16-bit members come in pairs, so each
// pair fills 4 bytes and no gap arises: 60 and 62, then 68 and 70, with m_Stat at 72.
struct SQUAD_UNIT_DATA {
    ObjID m_UnitID;
    std::int32_t m_Level = 0, m_GradeLevel = 0;
    Vec3 m_Position;
    float m_Rotation = 0;
    Vec3 m_Destination;
    std::int16_t m_IsIncludedHPSum = 0, m_InitialAnimState = 0;
    std::int32_t m_LifeSpan = 0;
    std::int16_t m_IsSummonUnit = 0, m_SummonPosIndex = 0;
    UNIT_STATUS_DATA m_Stat;
};
struct PROJECTILE_DATA {
    ObjID m_ProjID;
    Vec3 m_StartPos, m_DestPos, m_Velocity;
};
struct MAGICOBJECT_DATA {
    ObjID m_MagicID;
    Vec3 m_Position;
    float m_Rotation = 0;
    std::int32_t m_LifeSpan = 0;
};
// The rotation ends at 52 and m_Defense at 76; both are followed by 4 bytes of padding before the
// next 64-bit member.
struct STRUCTURE_DATA {
    ObjID m_StructID;
    Vec3 m_Position;
    Quat m_Rotation{1, 0, 0, 0};
    std::int64_t m_Health = 0, m_MaxHealth = 0;
    std::int32_t m_Defense = 0;
    std::int64_t m_RewardKIND = 0;
};
struct SKILL_STEP_DATA {
    Vec3 m_Position, m_Start, m_Dest;
    std::uint64_t m_Time = 0;
};
// The enums are kept as plain integers because their widths here differ: 32 bits for the notify
// type, 64 for the action.
struct BATTLE_TRIGGER_DATA {
    std::int32_t m_eNotifyType = 0;  // EnumTriggerNotify
    std::int64_t m_InstanceID = 0;
    std::int64_t m_eAction = 0;  // EnumTriggerAction
    std::int32_t m_IsDispatchEvent = 0;
};

// These checks stop the build when a member is added, moved or resized. Otherwise the two sides
// would read each other's fields at wrong offsets without any error. The chosen offsets lie mostly
// behind padding or small members, where a shift would show.
static_assert(sizeof(ObjID) == 24 && std::is_trivially_copyable_v<ObjID> && std::is_standard_layout_v<ObjID>);
static_assert(sizeof(Vec3) == 12 && offsetof(Vec3, z) == 8);
// In memory x comes first and w last.
static_assert(sizeof(Quat) == 16 && offsetof(Quat, x) == 0 && offsetof(Quat, w) == 12);
static_assert(sizeof(Color) == 16 && offsetof(Color, a) == 12);
static_assert(sizeof(UNIT_STATUS_DATA) == 128 && offsetof(UNIT_STATUS_DATA, m_AddCriticalDamage) == 40 &&
              offsetof(UNIT_STATUS_DATA, m_OneHealth) == 72 && offsetof(UNIT_STATUS_DATA, m_UnitCount) == 112);
static_assert(sizeof(SQUAD_UNIT_DATA) == 200 && offsetof(SQUAD_UNIT_DATA, m_InitialAnimState) == 62 &&
              offsetof(SQUAD_UNIT_DATA, m_Stat) == 72);
static_assert(sizeof(PROJECTILE_DATA) == 64 && offsetof(PROJECTILE_DATA, m_Velocity) == 48);
static_assert(sizeof(MAGICOBJECT_DATA) == 48 && offsetof(MAGICOBJECT_DATA, m_LifeSpan) == 40);
static_assert(sizeof(STRUCTURE_DATA) == 88 && offsetof(STRUCTURE_DATA, m_Rotation) == 36 &&
              offsetof(STRUCTURE_DATA, m_Health) == 56 && offsetof(STRUCTURE_DATA, m_RewardKIND) == 80);
static_assert(sizeof(SKILL_STEP_DATA) == 48 && offsetof(SKILL_STEP_DATA, m_Time) == 40);
static_assert(sizeof(BATTLE_TRIGGER_DATA) == 32 && offsetof(BATTLE_TRIGGER_DATA, m_eAction) == 16);

}  // namespace game
