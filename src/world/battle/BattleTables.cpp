/*
 * Turns the loaded data tables into one block of bytes for the battle library. A family of
 * ToRecord overloads, one for each kind of row, converts single rows, and small helpers above them
 * narrow numbers, drop empty ids and convert positions. TablesWriter picks the rows, passes each
 * through its overload to the shared Writer and keeps the returned offsets, which it then gathers
 * into lists and finally into one record. Offsets have to exist before the list or record that
 * holds them, so the writing goes from the inside out. The order of rows, lists and slots is part
 * of the result, so moving a line can change the bytes.
 */
#include "world/battle/BattleTables.h"

#include <algorithm>
#include <map>

#include "core/QDebug.h"
#include "data/rows/HeroSkills.h"
#include "data/tables/COMMON_BATTLE_ATTACK_INFO.h"
#include "data/tables/COMMON_BATTLE_PUBLIC_INFO.h"
#include "data/tables/COMMON_BATTLE_SKILL_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_MAGIC_OBJECT_INFO.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "data/tables/COMMON_STRUCTURE_INFO.h"
#include "data/tables/COMMON_UNIT_AIRCRAFT_INFO.h"
#include "data/tables/COMMON_UNIT_ARTILLERY_INFO.h"
#include "data/tables/COMMON_UNIT_BOSS_INFO.h"
#include "data/tables/COMMON_UNIT_PUBLIC_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "data/tables/COMMON_UNIT_VEHICLE_INFO.h"
#include "net/messages/BattleSpace.h"
#include "net/messages/RequestWriter.h"
#include "net/request/INFO_QDT.h"

namespace game {

using namespace request;

// Conversion of single values

static std::int32_t Kind(std::int64_t kind) {
    // Keeps the low 32 bits, because the records store a bare KIND in a narrower type than the
    // tables. A KIND of 4294967301 (2^32 + 5) would arrive as 5, so kinds have to stay within the
    // 32-bit range to remain distinct.
    return static_cast<std::int32_t>(kind);
}
template <class Category>
static std::uint64_t ContentID(Category category, std::int64_t kind) {
    // The category is a template parameter so that callers can pass an enum constant or the
    // Category field of a row as it is.
    return ObjID::MakeContentID(category, kind);
}
static INFO_VECTOR_INT ToRecord(const glm::ivec3& vector) {
    return {vector.x, vector.y, vector.z};
}
// Drops the ids whose KIND is 0 and keeps the others in their order. Later entries move up: from
// [A, 0, B] comes [A, B], so an index into the row's list isn't an index into the result.
static std::vector<ObjID> WithKind(List<ObjID> ids) {
    std::vector<ObjID> kept;
    std::ranges::copy_if(ids, std::back_inserter(kept), [](const ObjID& id) { return id.KIND() != 0; });
    return kept;
}
static std::vector<INFO_VECTOR> Positions(List<engine::Vec3> positions) {
    std::vector<INFO_VECTOR> records;
    // Yields one record for each position in the same order, without dropping zero vectors, so
    // indexes stay the same as in the row.
    std::ranges::transform(positions, std::back_inserter(records), ToBattlePosition);
    return records;
}
// To comes first because callers name only that type, as in Numbers<std::int32_t>(list), while
// From is deduced from the argument. Each number goes through a plain cast, without a range check.
template <class To, class From>
static std::vector<To> Numbers(List<From> numbers) {
    std::vector<To> converted;
    for (const From& number : numbers) converted.push_back(static_cast<To>(number));
    return converted;
}

// Data that several units share

static INFO_QDT_PUBLIC_DATA ToRecord(const COMMON_UNIT_PUBLIC_INFO::tagTABLE& row) {
    // Scale is multiplied into both boxes here, since the record has no field for it: a box side
    // of 1.5 at scale 2 goes into ToBattleSize as 3. The designated initializers, here and in the
    // other overloads, must follow the order in which the record declares its fields, or the code
    // doesn't compile.
    INFO_QDT_PUBLIC_DATA unit{.CID = ContentID(row.Category, row.KIND),
                              .MainDim = ToBattleSize(row.Scale * row.CollisionBox),
                              .SubDim = ToBattleSize(row.Scale * row.AlertBox),
                              .UnitType = row.UnitType,
                              .AttributeClass = row.AttributeClass,
                              .PathingLayer = static_cast<std::int16_t>(row.PathingLayer),
                              .PlaceActive = row.PlaceActive,
                              .PlaceRadius = row.PlaceRadius,
                              .HPWeight = row.HPWeight,
                              .AttackLimitCount = row.AttackLimitCount};
    // Added after the initializer because each row entry is rebuilt as a record of its own; the
    // order of AnimList is kept.
    for (const AnimationData& animation : row.AnimList) {
        unit.Animations.push_back({animation.KIND, animation.Period, animation.Link, animation.Actions});
    }
    return unit;
}

// Units. Only bosses have weapons and skills for several phases of a fight.

static std::vector<INFO_UNIQUEID_MAP> Phases(const IQDTBattleUnit& row,
                                             List<ObjID> (IQDTBattleUnit::*list)(int) const) {
    // The list argument is a pointer to a getter that takes the phase number, so weapons and
    // skills share this loop. A boss gets the entries 0, 1 and 2, any other unit just entry 0. An
    // entry is added even if its list of ids turns out empty, so the number of entries depends on
    // the category alone.
    std::vector<INFO_UNIQUEID_MAP> phases;
    const int count = row.GetCategory() == EnumCategory::Boss ? 3 : 1;
    for (int phase = 0; phase < count; ++phase) phases.push_back({phase, WithKind((row.*list)(phase))});
    return phases;
}

// Works through the IQDTBattleUnit interface, so soldiers, vehicles, aircraft, bosses and
// artillery need no overload of their own, and the hero overload below starts from its result.
static INFO_QDT_UNIT_DATA ToRecord(const IQDTBattleUnit& row) {
    // CID carries a fixed 1 in the place where heroes carry their grade level. PublicCID is made
    // without ModSx, in the same way as the CID of the records from COMMON_UNIT_PUBLIC_INFO, so
    // the two numbers match for the same category and KIND.
    return {.CID = ObjID(row.GetCategory(), row.GetKIND()).ModSx(1).ContentID(),
            .PublicCID = ContentID(row.GetCategory(), row.GetPublicKIND()),
            .Tier = static_cast<std::int16_t>(row.GetTier()),
            .MaxHealth = row.GetMaxLife(),
            .IsAcquirableSP = row.GetIsAcquirableSP(),
            .AvailableSP = row.GetAvailableSP(),
            .Defense = row.GetBaseDefense(),
            .DodgeRating = row.GetDodgeRating(),
            .Traction = row.GetTraction(),
            .WalkSpeed = row.GetWalkSpeed(),
            .RunSpeed = row.GetRunSpeed(),
            .RotateRate = row.GetRotateRate(),
            .TurretRate = row.GetTurretRate(),
            .HoveringHeight = row.GetHoveringHeight(),
            .LOS = row.GetLOS(),
            .IsDestroyable = row.GetIsDestroyable(),
            .UseLowHPPose = row.GetUseLowHPPose(),
            .Phase = ToRecord(row.GetPhase()),
            .Weapons = Phases(row, &IQDTBattleUnit::GetWeapons),
            .Skills = Phases(row, &IQDTBattleUnit::GetSkills),
            .OnDestroySkills = WithKind(row.GetOnDestorySkills())};
}

// Lists the skill factors of a hero by ascending level. The position in the result is a rank and
// not the level itself: levels 1, 2 and 4 give three factors, with that of level 4 at index 2.
static std::vector<float> SkillScale(std::int64_t hero) {
    const auto& heroes = COMMON_HERO_INFO::Instance();
    std::map<std::int64_t, float> byLevel;
    // The map sorts the levels, whatever the order of the rows, and merges rows that repeat a
    // level. Such rows can't disagree, as the factor is looked up by hero and level and not read
    // from the row.
    for (const auto& level : heroes.GetContainerTABLE(hero)) byLevel[level.LV] = heroes.GetSkillRevise(hero, level.LV);
    // Only reported: the hero is still written, with an empty scale. As this runs for each grade
    // record of a hero, the message can appear several times for one hero.
    if (byLevel.empty()) QDebug::LogError("HeroLevels is NULL : {0}", hero);
    std::vector<float> scale;
    for (const auto& [level, factor] : byLevel) scale.push_back(factor);
    return scale;
}

// Fills in what heroes share with other units and then replaces the fields that differ. Fields not
// named below, such as PublicCID, health and speeds, keep the values from the general overload.
static INFO_QDT_UNIT_DATA ToRecord(const HeroGradeRow& row) {
    // The cast selects the overload for IQDTBattleUnit. Without it the call would match this very
    // function better, and it would call itself without end.
    INFO_QDT_UNIT_DATA hero = ToRecord(static_cast<const IQDTBattleUnit&>(row));
    // Replaces the fixed 1 of the general overload by the grade level, so that each grade of a
    // hero gets an id of its own.
    hero.CID = ObjID(EnumCategory::Hero, row.KIND).ModSx(row.GradeLV).ContentID();
    hero.Tier = 0;
    // Without explore info the list loses even the entry for phase 0 that Phases has added, so it
    // is empty and doesn't hold an empty entry.
    if (!row.GetExploreInfo()) hero.Weapons.clear();
    // Replaces the result of Phases by a single entry for phase 0, built from the hero's own
    // skills of type BattleSkill. The explore skills go through the same conversion into a
    // separate field.
    hero.Skills = {{0, Util::ConvertHeroSkills(row.Skills, EnumSkillType::BattleSkill)}};
    hero.ExploreBattleSkills = Util::ConvertHeroSkills(row.GetExploreBattleSkills(), EnumSkillType::BattleSkill);
    hero.SkillScale = SkillScale(row.KIND);
    return hero;
}

// Other things on the battlefield

static INFO_QDT_STRUCTURE_DATA ToRecord(const StructureRow& row) {
    // Flags that the table holds as numbers become true only above 0, so a negative value counts
    // as false. IsRewardable says merely whether the row lists rewards for destruction; the
    // rewards themselves aren't written.
    return {.CID = ContentID(EnumCategory::Structure, row.KIND),
            .PublicCID = ContentID(EnumCategory::Structure, row.PublicInfoKIND),
            .MaxHealth = row.MaxLife,
            .AvailableSP = row.AvailableSP,
            .Defense = row.Defense,
            .LOS = row.LOS,
            .SimResult = static_cast<std::int16_t>(row.AttackResult),
            .IsAttackable = row.IsAttackable > 0,
            .IsWeaponBlock = row.IsWeaponBlock > 0,
            .IsScannable = row.IsScannable > 0,
            .IsDestroyable = row.IsDestroyable > 0,
            .IsRemoveCollision = row.IsRemoveCollision > 0,
            .IsRewardable = !row.DestructionRewards.empty(),
            .IsOneDamage = row.IsOneDamage,
            .IsForceTargetedRange = row.IsForceTargetedRange,
            .OnTimerSkills = WithKind(row.OnTimer),
            .OnCollisionSkills = WithKind(row.OnCollision),
            .OnDestroySkills = WithKind(row.OnDestroy)};
}

// Follows the pattern of structures, with numeric flags that are true above 0 and timer skills
// without the ids of KIND 0. MaxLifeRevise is passed on as a flag beside MaxLife and doesn't
// change it here.
static INFO_QDT_MAGICOBJECT_DATA ToRecord(const MagicObjectRow& row) {
    return {.CID = ContentID(EnumCategory::MagicObject, row.KIND),
            .PublicCID = ContentID(EnumCategory::MagicObject, row.PublicInfoKIND),
            .MaxHealth = row.MaxLife,
            .LOS = row.LOS,
            .LifeSpan = row.LifeTime,
            .IsWeaponBlock = row.IsWeaponBlock > 0,
            .IsDestroyable = row.IsDestroyable > 0,
            .IsDeflector = row.IsDefelctor > 0,
            .DeflectionMaxDegree = row.ProjectileDeflectionMaxDegree,
            .OnTimerSkills = WithKind(row.OnTimer),
            .IsReviseMaxHealth = row.MaxLifeRevise};
}

// Flattens a projectile row, with its optional parts, into a record whose parts are always
// present.
static INFO_QDT_PROJECTILE_DATA ToRecord(const COMMON_PROJECTILE_INFO::tagTABLE& row) {
    // The three parts are optional in the row. A missing one is replaced by a default-constructed
    // value, so the code below can read its members without a check and the sub-record is written
    // in any case.
    const CollisionResult hit = row.CollisionResult.value_or(CollisionResult());
    const EmittedInFlight inFlight = row.EmittedInFlight.value_or(EmittedInFlight());
    const EmittedOnCollision onCollision = row.EmittedOnCollision.value_or(EmittedOnCollision());
    // Scale affects MainDim and SubDim but not AngularPivot, which is converted as it stands. The
    // two fade values are battle constants and thus equal in all projectile records. In the nested
    // parts, TYPE becomes Category and the spawn limits become counts.
    return {
        .CID = ContentID(EnumCategory::Projectile, row.KIND),
        .MainDim = ToBattleSize(row.Scale * row.MainDim),
        .SubDim = ToBattleSize(row.Scale * row.SubDim),
        .LifeSpan = row.LifeTime,
        .RunSpeed = row.RunSpeed,
        .AngularPivot = ToBattleSize(row.AngularPivot),
        .AngularSpeed = row.AngularSpeed,
        .MotionType = row.MotionType,
        .ModelRadius = row.ModelRadius,
        .Gravity = row.Gravity,
        .LaunchDelay = row.LaunchDelay,
        .LaunchHeight = row.LaunchHeight,
        .IsTrackingUnit = row.IsTrackingUnit > 0,
        .IsAlertable = row.IsAlertable > 0,
        .IsDeflectable = row.IsDeflectable > 0,
        .DeflectorDeflectionScalar = row.DeflectorDeflectionScalar,
        .BounceDampening = row.BounceDampening,
        .AttachFadeStart = COMMON_BATTLE_VALUE::BATTLE_PROJ_ATTACH_FADE_START,
        .AttachFadeEnd = COMMON_BATTLE_VALUE::BATTLE_PROJ_ATTACH_FADE_END,
        .OneHitbyOneFrame = row.OneHitByOneFrame > 0,
        .OneAlertbyOneFrame = row.OneAlertByOneFrame > 0,
        .MaxObjectCollisions = row.MaxObjectCollisions,
        .MaxTerrainCollisions = row.MaxTerrainCollisions,
        .CollisionResult = INFO_COLLISION_RESULT_DATA{hit.Unit, hit.Object, hit.Terrain, hit.Building, hit.Deflected},
        .EmittedInFlight = INFO_PROJECTILE_EMITTED_INFLIGHT_DATA{.Category = inFlight.TYPE,
                                                                 .KIND = inFlight.KIND,
                                                                 .Cone = inFlight.Cone,
                                                                 .Rate = inFlight.Rate,
                                                                 .MaxCount = inFlight.MaxSpawn,
                                                                 .MinSpeed = inFlight.MinSpeed,
                                                                 .MaxSpeed = inFlight.MaxSpeed,
                                                                 .UnitCount = inFlight.UnitCount,
                                                                 .IsReviseUnitCount = inFlight.ReviseUnitCount > 0},
        .EmittedOnCollision = INFO_PROJECTILE_EMITTED_ONCOLLISION_DATA{.Category = onCollision.TYPE,
                                                                       .KIND = onCollision.KIND,
                                                                       .Cone = onCollision.Cone,
                                                                       .MinCount = onCollision.MinSpawn,
                                                                       .MaxCount = onCollision.MaxSpawn,
                                                                       .MinSpeed = onCollision.MinSpeed,
                                                                       .MaxSpeed = onCollision.MaxSpeed,
                                                                       .UnitCount = onCollision.UnitCount},
        .Is2DCollision = row.Is2DCollision,
        .IsDependency = row.IsDependency};
}

// Attacks and skills

template <class Row>
static std::vector<std::uint32_t> Targetables(const Row& row) {
    // One template serves both attack and skill rows, which have a Targetable list but no common
    // type here.
    return Numbers<std::uint32_t>(row.Targetable);
}

// Holds what attacks can share: ranges, angles, projectiles and alerts. Its CID combines the
// BattleAttack category with the KIND of the public row, which is exactly how an attack record
// builds its PublicCID, so that the one leads to the other.
static INFO_QDT_PUBLIC_ATTACK_DATA ToRecord(const COMMON_BATTLE_PUBLIC_INFO::tagATTACK& row) {
    return {.CID = ContentID(EnumCategory::BattleAttack, row.KIND),
            .WeaponType = row.WeaponType,
            .AnimationKIND = row.AnimKind,
            .CoolTime = row.CoolTime,
            .IsExplosive = row.IsExplosive,
            .IsDivided = row.IsDivided,
            .UseDefense = row.UseDefense,
            .IsPreEffectCreate = row.IsPreEffectCreate,
            .EffectSpeed = row.EffectSpeed,
            .MinRange = row.MinRange,
            .MaxRange = row.MaxRange,
            .AreaRadius = row.AreaRadius,
            .AreaAngleDegree = row.AreaAngleDegree,
            .FireAngleDegree = row.FireAngleDegree,
            .KnockBackRate = row.KnockBackRate,
            .IsAttackGround = row.IsAttackGround,
            .Targetables = Targetables(row),
            .ContentsIDs = WithKind(row.ProjectileKinds),
            .ContentsPos = Positions(row.ProjectileOffsets),
            .ContentsDegree = Numbers<std::int32_t>(row.ProjectileDegrees),
            .LinkAttack = row.LinkAttack,
            .AlertType = row.AlertType,
            .AlertTime = row.AlertTime,
            .AlertScale = ToBattleSize(row.AlertScale),
            .ReactionTime = ToRecord(row.ReactionTime)};
}

static INFO_QDT_ATTACK_DATA ToRecord(const BattleAttackRow& row) {
    // KIND goes out twice: as part of the full CID, and bare and narrowed to 32 bits in
    // AttackKIND. Only damage and hit values are stored here; the rest of the attack is found
    // through PublicCID.
    return {.CID = ContentID(EnumCategory::BattleAttack, row.KIND),
            .PublicCID = ContentID(EnumCategory::BattleAttack, row.PublicKIND),
            .AttackKIND = Kind(row.KIND),
            .BaseDamage = row.BaseDamage,
            .CriticalDamage = row.CriticalDamage,
            .CriticalRate = row.CriticalRate,
            .HitRating = row.HitRating};
}

static INFO_QDT_SKILL_DATA ToRecord(const BattleSkillRow& row) {
    // Skills have no PublicCID, so ranges, targets and alerts are written into each skill record.
    // Uninterrubtable and CancelByDamage are tested against 0, unlike the flags of structures and
    // projectiles: -1 counts as true here and as false there. ApplySquadValueParams is copied
    // through its iterators, because the record wants a container of its own.
    return {.CID = ContentID(EnumCategory::BattleSkill, row.KIND),
            .SkillKIND = Kind(row.KIND),
            .SkillMode = row.ModeType,
            .AnimationKIND = row.AnimKind,
            .DelayTime = row.DelayTime,
            .Interval = row.Interval,
            .Repeat = row.Repeat,
            .SkillPoint = row.SkillPoint,
            .Uninterrubtable = row.Uninterrubtable != 0,
            .CancelByDamage = row.CancelByDamage != 0,
            .CoolTime = row.CoolTime,
            .AttributeClass = row.AttributeClass,
            .IsExplosive = row.IsExplosive,
            .IsDivided = row.IsDivided,
            .UseDefense = row.UseDefense,
            .BaseDamage = row.BaseDamage,
            .BaseDamageDelay = row.BaseDamageDelay,
            .CriticalDamage = row.CriticalDamage,
            .CriticalRate = row.CriticalRate,
            .MinRange = row.MinRange,
            .MaxRange = row.MaxRange,
            .AreaRadius = row.AreaRadius,
            .AreaAngleDegree = row.AreaAngleDegree,
            .FireAngleDegree = row.FireAngleDegree,
            .KnockBackRate = row.KnockBackRate,
            .ApplyTargetSquad = row.ApplyTargetSquad,
            .ApplySquadValues = row.ApplySquadValue,
            .ApplySquadValueParams = {row.ApplySquadValueParams.begin(), row.ApplySquadValueParams.end()},
            .TargetType = row.Target,
            .Targetables = Targetables(row),
            .ContentsID = row.ContentID,
            .ContentsMaxSpawnedCount = row.ContentsMaxSpawnedCount,
            .ContentsLifeSpan = row.ContentsLifeSpan,
            .ContentsRotType = row.ContentRotation,
            .ContentsOffsets = Positions(row.ContentOffsets),
            .ContentsDests = Positions(row.ContentDests),
            .LinkSkill = row.LinkSkill,
            .AlertType = row.AlertType,
            .AlertTime = row.AlertTime,
            .AlertScale = ToBattleSize(row.AlertScale),
            .ReactionTime = ToRecord(row.ReactionTime),
            .IsReviseBaseDamage = row.BaseDamageRevise,
            .IsReviseContentValue1 = row.ReviseContentValue1,
            .IsReviseContentValue2 = row.ReviseContentValue2,
            .EnhanceType = row.EnhanceType,
            .EnhanceValue = row.EnhanceValue};
}

// Constants of all battles

static INFO_QDT_CONST_DATA Constants() {
    using Value = COMMON_BATTLE_VALUE;
    // Keeps the low 16 bits, so a constant above 32767 would change its value: 40000 would become
    // -25536. The explicit cast is needed because braces refuse a narrowing conversion of a value
    // that isn't a compile-time constant.
    constexpr auto low16 = [](std::int32_t value) { return static_cast<std::int16_t>(value); };
    // Makes the conversion explicit for the same reason. Whole numbers up to 2^24 come through
    // exactly.
    constexpr auto real = [](std::int32_t value) { return static_cast<float>(value); };
    // These are factors and not a place on the battlefield, so the components are copied one by
    // one and don't go through ToBattlePosition.
    const engine::Vec3& factor = Value::BATTLE_PID_FACTOR;
    // The two skill point constants are stored in ten-thousandths: 2500 becomes 0.25 and 10000
    // becomes 1. CallForHelpRange is a pair in which the general range comes first and that of
    // monsters second.
    INFO_QDT_CONST_DATA values{
        .ResultDamageFactor = Value::BATTLE_RESULTDAMAGE_FACTOR,
        .DefenseFactor = Value::BATTLE_DEFENSE_FACTOR,
        .CriticalDamageFactor = Value::BATTLE_CRITICAL_DAMAGE_FACTOR,
        .DivisionSquadCount = low16(Value::BATTLE_DIVISION_SQUAD_COUNT),
        .DivisionLineCount = low16(Value::BATTLE_DIVISION_LINE_COUNT),
        .DefaultAutoSkillLimitCount = low16(Value::BATTLE_DEFAULT_AUTO_SKILL_LIMIT_COUNT),
        .DefaultAutoSkillInterval = Value::BATTLE_DEFAULT_AUTO_SKILL_INTERVAL,
        .GlobalPVPAutoSkillLimitCount = low16(Value::BATTLE_GLOBALPVP_AUTO_SKILL_LIMIT_COUNT),
        .GlobalPVPAutoSkillInterval = Value::BATTLE_GLOBALPVP_AUTO_SKILL_INTERVAL,
        .CallForHelpRange = {real(Value::BATTLE_CALL_FOR_HELP_RANGE), real(Value::BATTLE_CALL_FOR_HELP_RANGE_MONSTER)},
        .StopRange = real(Value::BATTLE_STOP_RANGE),
        .StopRangeExploreMonster = real(Value::BATTLE_STOP_RANGE_EXPLORE_MONSTER),
        .PIDFactor = INFO_VECTOR{factor.x, factor.y, factor.z},
        .ReviseMinTier = Value::BATTLE_REVISE_MIN_TIER,
        .AttackSkillPointFactor = real(Value::BATTLE_ATTACK_SKILLPOINT) * 0.0001f,
        .DefenseSkillPointFactor = real(Value::BATTLE_DEFENSE_SKILLPOINT) * 0.0001f,
        .ForceTargetedRangeMin = Value::BATTLE_FORCE_TARGETED_RANGE_MIN,
        .ForceTargetedRangeMax = Value::BATTLE_FORCE_TARGETED_RANGE_MAX,
        .ForceBossTargetedRangeMax = Value::BATTLE_FORCE_BOSS_TARGETED_RANGE_MAX,
        .BaseBattleKnockBackStrength = Value::BATTLE_BASE_KNOCKBACK_STRENGTH,
        .ExploreBattleKnockBackStrength = Value::BATTLE_EXPLORE_KNOCKBACK_STRENGTH,
        .ExploreMonster_AtkRangeScale_Min = Value::BATTLE_EXPLORE_MONSTER_ATK_RANGE_SCALE_MIN,
        .ExploreMonster_AtkRangeScale_Max = Value::BATTLE_EXPLORE_MONSTER_ATK_RANGE_SCALE_MAX,
        .ExploreMonster_MoveSpeedScale_Min = Value::BATTLE_EXPLORE_MONSTER_MOVE_SPEED_SCALE_MIN,
        .ExploreMonster_MoveSpeedScale_Max = Value::BATTLE_EXPLORE_MONSTER_MOVE_SPEED_SCALE_MAX};
    for (const auto& row : Value::Instance().GetUNITATTRIBUTE()) {
        // An attribute class that is better than no other gets no entry, so a class missing from
        // AttributeTable simply has no advantage.
        if (row.BetterThan.empty()) continue;
        values.AttributeTable.push_back({Kind(row.AttributeClass), {row.BetterThan.begin(), row.BetterThan.end()}});
    }
    return values;
}

// Writes all tables: first the rows, table by table, then the lists of these rows.
namespace {
// Meant for a single run: WriteAll is the only entry, and the offsets it collects belong to the
// Writer given to the constructor.
class TablesWriter {
public:
    explicit TablesWriter(Writer& writer) : m_writer(writer) {}

    // Returns the offset of the outermost record. A table that isn't loaded costs only its own
    // rows: its list stays short or empty, and everything else is still written.
    Offset WriteAll() {
        // Kept in a variable until the end, because the rows are written first but their list
        // comes almost last.
        const auto publicUnits = Each<COMMON_UNIT_PUBLIC_INFO>();
        std::vector<Offset> publicAttacks;
        // Written out by hand since these rows come from GetATTACK, while Add reads GetTABLE.
        if (IsLoaded<COMMON_BATTLE_PUBLIC_INFO>()) {
            for (const auto& row : COMMON_BATTLE_PUBLIC_INFO::Instance().GetATTACK()) Push(publicAttacks, row);
        }
        // Heroes and the five unit tables share one list. Each Add appends to it, so the order of
        // these calls is the order of the units in the list.
        std::vector<Offset> units = Heroes();
        Add<COMMON_UNIT_SOLDIER_INFO>(units);
        Add<COMMON_UNIT_VEHICLE_INFO>(units);
        Add<COMMON_UNIT_AIRCRAFT_INFO>(units);
        Add<COMMON_UNIT_BOSS_INFO>(units);
        Add<COMMON_UNIT_ARTILLERY_INFO>(units);
        const auto structures = Each<COMMON_STRUCTURE_INFO>();
        const auto projectiles = Each<COMMON_PROJECTILE_INFO>();
        const auto magicObjects = Each<COMMON_MAGIC_OBJECT_INFO>();
        const auto attacks = Each<COMMON_BATTLE_ATTACK_INFO>();
        const auto skills = Each<COMMON_BATTLE_SKILL_INFO>();

        // The index in this vector becomes the slot in the record, so the constants take slot 0.
        std::vector<Offset> fields{m_writer.Make(Constants())};
        // The order here sets the slots and differs from the order in which the rows were made:
        // units get slot 1, projectiles 2, magic objects 3, structures 4, attacks 5, skills 6,
        // public units 7 and public attacks 8. A new list inserted in the middle would shift all
        // slots after it.
        const std::vector<Offset>* const lists[] = {&units,   &projectiles, &magicObjects, &structures,
                                                    &attacks, &skills,      &publicUnits,  &publicAttacks};
        // An empty list is written too and takes its slot, so the later ones never move up.
        for (const auto* const list : lists) fields.push_back(m_writer.Make(*list));
        const Offset tables = Record(fields);
        // Wraps the tables in an outer record that has them as its only field, in slot 0.
        return Record({tables});
    }

private:
    // Reports a table that isn't loaded and leaves it to the caller to skip it, so one missing
    // table doesn't stop the writing.
    template <class Table>
    static bool IsLoaded() {
        const Table& table = Table::Instance();
        if (!table.Loaded()) QDebug::LogError("{0} is Null, Talk to the battle programmer.", table.Name());
        return table.Loaded();
    }

    template <class Row>
    void Push(std::vector<Offset>& made, const Row& row) {
        // The type of the row chooses the ToRecord overload, so a table with a new type of row
        // needs an overload before it can be passed to Add or Each.
        made.push_back(m_writer.Make(ToRecord(row)));
    }
    template <class Table>
    void Add(std::vector<Offset>& made) {
        // Leaves the list as it was, which matters for units, where rows of earlier tables are
        // already in it.
        if (!IsLoaded<Table>()) return;
        for (const auto& row : Table::Instance().GetTABLE()) Push(made, row);
    }
    // For tables that get a list of their own, in contrast to Add, which extends an existing one.
    template <class Table>
    std::vector<Offset> Each() {
        std::vector<Offset> made;
        Add<Table>(made);
        return made;
    }

    std::vector<Offset> Heroes() {  // grouped by hero; one piece of each grade
        std::vector<Offset> made;
        // An empty result is fine for WriteAll, which goes on to append the other units.
        if (!IsLoaded<COMMON_HERO_INFO>()) return made;
        const auto& heroes = COMMON_HERO_INFO::Instance();
        for (const auto& any : heroes.GetGRADE()) {
            const auto grades = heroes.GetContainerGRADE(any.KIND);
            // Compares addresses: only the first row of a hero opens its group, and the hero's
            // other rows are passed over, as the group has already covered them. This relies on
            // both getters giving access to the same row objects and not to copies.
            if (grades.First() != &any) continue;
            for (const auto& row : grades) {
                // The same test one level down lets each grade through once. A hero with 2 grades
                // of 3 pieces each has 6 rows but yields 2 records.
                if (heroes.GetContainerGRADE(row.KIND, row.GradeLV).First() != &row) continue;
                // The row that passed the tests merely stands for its grade. The one written is
                // that of BATTLE_DEFAULT_PIECE, which may be another row.
                const auto* const grade =
                    heroes.GetGRADE(row.KIND, row.GradeLV, COMMON_HERO_GRADE_INFO::BATTLE_DEFAULT_PIECE);
                if (grade) {
                    Push(made, *grade);
                } else {
                    // The grade is left out of the list, while the hero's other grades are still
                    // written.
                    QDebug::LogError("HeroGrades-Piece Data is NULL : {0}", row.KIND);
                }
            }
        }
        return made;
    }

    // Puts fields[i] into slot i. All the offsets must have been made before Begin, which WriteAll
    // ensures by collecting them first.
    Offset Record(const std::vector<Offset>& fields) {
        m_writer.Begin();
        // Slots are added from the last to the first, for the tables from 8 down to 0. The counter
        // is signed because the loop ends when it falls below 0, which an unsigned one never does.
        for (int slot = static_cast<int>(fields.size()) - 1; slot >= 0; --slot) m_writer.Add(slot, fields[slot]);
        return m_writer.End();
    }

    // Not owned: the Writer has to outlive this object, which MakeBattleTables ensures by using
    // the object only within one call of Write.
    Writer& m_writer;
};
}  // namespace

// Builds everything anew from the tables at each call; nothing is cached here, so the tables
// should be loaded before.
std::vector<std::uint8_t> MakeBattleTables() {
    struct Tables {
        // Tables has no data of its own and exists to give ToBytes an object with a Write method,
        // which returns the offset of the outermost record.
        Offset Write(Writer& writer) const { return TablesWriter(writer).WriteAll(); }
    };
    return ToBytes(Tables());
}

}  // namespace game
