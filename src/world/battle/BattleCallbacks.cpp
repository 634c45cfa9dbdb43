/*
 * Connects the battle library to the game: the library computes the fight and calls these
 * functions, which carry its news to the game's state and screen. RegisterBattleCallbacks hands
 * the library a wrapped pointer for the entries listed in BattleCallbacks.def, and has to run
 * before the library can reach them. A unit can exist twice, as a record in BattleContainer and as
 * a view in WBattleObjContainer, and the callbacks keep the two in step. Other callbacks play
 * effects, raise events for the interface, or pass the library's orders and state on to the
 * server.
 */
#include "world/battle/BattleCallbacks.h"

#include <optional>
#include <span>

#include "core/QDebug.h"
#include "core/events/Raise.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_PROJECTILE_INFO.h"
#include "engine/Log.h"
#include "events/BattleEvents.h"
#include "requests/Battles.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleAttackEffect.h"
#include "world/battle/BattleHeadUPManager.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleOrders.h"
#include "world/battle/BattleScreen.h"
#include "world/battle/DamageText.h"
#include "world/battle/DistrictBattle.h"
#include "world/battle/ExploreStage.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/battle/WProjectileObjContainer.h"
#include "world/camera/Picking.h"
#include "world/effects/EffectManager.h"

namespace game {

// Wraps a callback. Exceptions are logged, because they must not pass through the library. Calls for a battle that is
// being ended are ignored.
template <auto Callback>
struct Reported;
// Takes the callback's signature apart, so that Call gets exactly the same parameters. A bool
// result is widened to 32 bits for the library, as a C++ bool would fill only one byte of the
// answer; a void callback stays void.
template <class R, class... A, R (*Callback)(A...)>
struct Reported<Callback> {
    using Answer = std::conditional_t<std::is_void_v<R>, void, std::int32_t>;
    // Belongs to one instantiation, not to one name. Ignored entries with the same answer and
    // argument types share an instantiation, so here they share the name registered last.
    static inline const char* what = nullptr;

    static Answer Call(A... arguments) {
        // Starts as false, so the library gets 0 both when the battle is ending and when the
        // callback throws before it has answered.
        std::int32_t answer = false;
        engine::guarded(what, [&] {
            if (BattleAPI::IsEnding()) return;
            if constexpr (std::is_void_v<R>) {
                Callback(arguments...);
            } else {
                answer = Callback(arguments...);
            }
        });
        // For a void callback this casts to void, which lets one return statement serve both
        // kinds.
        return static_cast<Answer>(answer);
    }
    static void Register(const char* name) {
        // Set before the pointer is handed over, so that even a call made at once would find its
        // name for the log.
        what = name;
        const std::string entry = std::string("Unity_Regist") + name;
        // The compiler can't check this cast. The argument types in BattleCallbacks.def must agree
        // with what the library's entry point expects, or the arguments arrive garbled. For
        // CreateUnit the entry is "Unity_RegistCreateUnit".
        reinterpret_cast<std::int32_t (*)(Answer(*)(A...))>(BattleAPI::Entry(entry.c_str()))(&Call);
    }
};

// Stands in for a callback the game has no use for: it drops the arguments and gives a fixed
// answer. Passing the signature as the function type bool(A...) lets the macro hand over a whole
// argument list as one template argument.
template <bool answer, class Function>
struct Ignored;
template <bool answer, class... A>
struct Ignored<answer, bool(A...)> {
    static bool Call(A...) { return answer; }
};

// The list is included twice with different macros. This first pass declares the functions, so
// that their addresses can be taken before they are defined further down. A definition whose
// parameters differ from the list becomes an overload, and leaves the registered function without
// a body. Ignored entries need no declaration.
#define CALLBACK(name, ...) static bool name(__VA_ARGS__);
#define IGNORED(name, answer, ...)
#define NOTICE(name, ...) static void name(__VA_ARGS__);
#include "world/battle/BattleCallbacks.def"
#undef CALLBACK
#undef IGNORED
#undef NOTICE

// The second pass turns each entry of the list into a registration. A new callback therefore needs
// a line in the list and a definition here, but no change to this function.
void RegisterBattleCallbacks() {
#define CALLBACK(name, ...) Reported<&name>::Register(#name);
#define IGNORED(name, answer, ...) Reported<&Ignored<answer, bool(__VA_ARGS__)>::Call>::Register(#name);
// Notices register just as callbacks do, because Reported sees from the signature that nothing is
// returned.
#define NOTICE(name, ...) CALLBACK(name)
#include "world/battle/BattleCallbacks.def"
#undef CALLBACK
#undef IGNORED
#undef NOTICE
}

// The records of the battle. They are kept apart from the views, so a record may exist for a unit
// that has nothing on screen.
static BattleContainer& Units() {
    return BattleContainer::Instance();
}
// Gives the view, or null if the unit isn't on screen. Callers must check it, since a unit that
// was dead on creation never got a view from CreateUnit.
static BattleObject* Find(const ObjID& id) {
    return WBattleObjContainer::FindBattleObject(id);
}
// The side is held in the team's id, so no lookup is needed.
static TeamSide SideOf(const ObjID& teamID) {
    return static_cast<TeamSide>(teamID.Sx());
}

// Units come and go

static Ptr<BattleUnitData> Record(const ObjID& teamID, const ObjID& playerID, const ObjID& squadID, int squadIndex,
                                  const SQUAD_UNIT_DATA& unit, std::int64_t maxCount) {
    // A unit that is already known keeps its record, and the other arguments are ignored.
    // CreateUnit and NotifyUnit may thus come in either order, but each must itself bring the old
    // record up to date.
    if (const auto known = Units().FindUnitData(unit.m_UnitID)) return known;
    const UNIT_STATUS_DATA& stat = unit.m_Stat;
    return Units().PushUnit({.PlayerID = playerID,
                             .TeamID = teamID,
                             .SquadID = squadID,
                             .SquadIndex = squadIndex,
                             .UnitID = unit.m_UnitID,
                             .Level = unit.m_Level,
                             .AwakenLevel = unit.m_GradeLevel,
                             .Health = {stat.m_TotalHealth, stat.m_MaxHealth, stat.m_UnitCount, maxCount},
                             .SkillEnhance = stat.m_SkillEnhance,
                             .IsSummonUnit = unit.m_IsSummonUnit != 0,
                             .SummonPosIndex = unit.m_SummonPosIndex});
}
static BattleHealth HealthOf(const SQUAD_UNIT_DATA& unit, std::int64_t maxCount) {
    return {unit.m_Stat.m_TotalHealth, unit.m_Stat.m_MaxHealth, unit.m_Stat.m_UnitCount, maxCount};
}

// Makes the record and, if the unit lives, its view. A dead unit still gets a record and is still
// noted as success-related, but the answer is false.
static bool CreateUnit(const ObjID& teamID, const ObjID& playerID, const ObjID& squadID,
                       const SQUAD_UNIT_DATA& unitData) {
    const TeamSide side = SideOf(teamID);
    const auto record =
        Record(teamID, playerID, squadID, Units().FindSquadIndex(side, squadID), unitData, unitData.m_Stat.m_UnitCount);
    // Keeps the largest count already on record, because the library sends only the present one
    // here. If NotifyUnit gave 100 before and the unit now has 60, the record says 60 of 100; a
    // unit not known before starts with 60 of 60.
    record->Health = HealthOf(unitData, record->Health.maxCount);
    const bool lives = !record->IsDead();
    if (lives) Units().PushAliveUnit(side, playerID, squadID, unitData.m_UnitID);
    Units().PushSuccessRelatedUnitID(side, unitData.m_UnitID);
    if (lives) WBattleObjContainer::PushBattleObject(teamID, playerID, squadID, unitData);
    return lives;
}

// Brings a unit's record up to date without creating a view. Only for a controlled unit may the
// squad be given a new index, and only then are the health bar and the squad's display refreshed.
static bool NotifyUnit(const ObjID& teamID, const ObjID& playerID, const ObjID& squadID,
                       const SQUAD_UNIT_DATA& unitData, std::int64_t maxUnitCount, std::uint8_t isControl,
                       std::uint8_t isInit) {
    const TeamSide side = SideOf(teamID);
    const int index = isControl ? Units().TryAddSquadIndex(side, squadID) : Units().FindSquadIndex(side, squadID);
    const auto record = Record(teamID, playerID, squadID, index, unitData, maxUnitCount);
    if (isInit) Units().PushInitUnit(record);
    record->Health = HealthOf(unitData, maxUnitCount);
    if (!record->IsDead()) Units().PushAliveUnit(side, playerID, squadID, unitData.m_UnitID);
    if (!isControl) return true;
    // Record ignores the index when the unit is already known, so it has to be written here as
    // well.
    record->SquadIndex = index;
    if (auto* const view = Find(unitData.m_UnitID)) view->RefreshHPBar(record->Health);
    BattleHeadUPManager::ReserveRecalcHUD(squadID, 1);
    return true;
}

// Takes a unit off the battlefield. Its orders are dropped first, even when there is no view, and
// a missing view still counts as success.
static bool DeleteUnit(const ObjID& unitID) {
    BattleOrders::RemovePlayerUnit(unitID);
    auto* const view = Find(unitID);
    if (!view) return true;
    // A unit that leaves alive isn't removed here but only starts its disappearing animation. One
    // without health that isn't dying has nothing left to play, and goes at once.
    if (view->CurHealth >= 1) {
        view->SetAnimState(EnumUnitAnimState::ANIMSTATE_DISAPPEAR);
    } else if (!view->IsDying()) {  // a dying unit plays its death to the end
        WBattleObjContainer::RemoveBattleObject(unitID);
    }
    return true;
}

// Movement

static void Fog(BattleObject& view, std::int32_t isFoged) {
    // With the debug switch on, the view's visibility isn't touched at all, rather than being
    // forced to visible.
    if (!LocalData::BattleDebug_TurnOffBattleWarFog) view.ShowByWarFog(isFoged == 0);
}
static Quat Yaw(float radians) {
    return engine::angleAxis(radians / engine::kDegrees, {0, 1, 0});
}
// Like Find, but also gives null while a script controls the unit. The callbacks that only turn a
// unit use it, so that the library doesn't disturb the script and gets false as its answer. Those
// that set a position use Find, and so move scripted units too.
static BattleObject* FindFree(const ObjID& unitID) {
    auto* const view = Find(unitID);
    return view && !view->IsScriptState() ? view : nullptr;
}
static bool SetPosAndRotUnit(const ObjID& unitID, const Vec3& worldPosition, float rotYRadian, std::int32_t isFoged) {
    auto* const view = Find(unitID);
    if (!view) return false;
    view->SetPosition(worldPosition);
    view->SetRotation(Yaw(rotYRadian));
    Fog(*view, isFoged);
    return true;
}
// Unlike the other two setters of positions, this one passes an extra offset to the view, and a
// sign for the turn along with the rotation.
static bool SetPosAndQuatUnit(const ObjID& unitID, const Vec3& worldPosition, const Quat& worldRotation,
                              std::int32_t turnSign, std::int32_t isFoged, const Vec3& fakeOffset) {
    auto* const view = Find(unitID);
    if (!view) return false;
    view->SetFakePosition(worldPosition, fakeOffset);
    view->SetRotation(worldRotation, turnSign);
    Fog(*view, isFoged);
    return true;
}
static bool SetPositionUnit(const ObjID& unitID, const Vec3& worldPosition, std::int32_t isFoged) {
    auto* const view = Find(unitID);
    if (!view) return false;
    view->SetPosition(worldPosition);
    Fog(*view, isFoged);
    return true;
}
static bool SetRotationUnit(const ObjID& unitID, float rotYRadian, std::uint8_t) {
    auto* const view = FindFree(unitID);
    if (view) view->SetRotation(Yaw(rotYRadian));
    return view;
}
static bool SetQuaternionUnit(const ObjID& unitID, const Quat& worldRotation, std::uint8_t) {
    auto* const view = FindFree(unitID);
    if (view) view->SetRotation(worldRotation);
    return view;
}
static bool SetRotationUnitHead(const ObjID& unitID, float rotYRadian) {
    auto* const view = FindFree(unitID);
    if (view) view->SetHeadRotation(rotYRadian);
    return view;
}
static bool SetUnitAnimPose(const ObjID& unitID, std::int32_t pose) {
    auto* const view = Find(unitID);
    if (view) view->SetUnitPose(static_cast<EnumUnitPose>(pose));
    return view;
}
// The count is reduced to whether the state repeats: 1 and 5 have the same effect, while 0 or less
// plays it without repeating.
static bool SetUnitAnimState(const ObjID& unitID, std::int32_t state, std::int32_t repeatCount) {
    auto* const view = Find(unitID);
    if (view) view->SetAnimState(static_cast<EnumUnitAnimState>(state), repeatCount > 0);
    return view;
}
static bool SetUnitAnimSpeed(const ObjID& unitID, float speedRate) {
    auto* const view = Find(unitID);
    if (view) view->SetAnimSpeed(speedRate);
    return view;
}

// The fight. Only the value 1 means a miss.

static BattleHit Hit(const ObjID& attackerID, const ObjID& defenderID, std::int32_t weaponType,
                     std::int32_t weaponKIND) {
    // Bundles the four values with which the library describes a blow. AttackPosition leaves the
    // defender empty, because its target is a place.
    return {attackerID, defenderID, static_cast<WeaponTypes>(weaponType), weaponKIND};
}
static bool AttackObjectBegin(const ObjID& attackerID, const ObjID& defenderID, std::int32_t engagedKIND,
                              const Vec3& targetPosition, std::int64_t actionTime) {
    BattleObject::AttackObjectBegin(attackerID, defenderID, engagedKIND, targetPosition, actionTime);
    return true;
}
static bool AttackObject(const ObjID& attackerID, const ObjID& defenderID, std::int32_t weaponType,
                         std::int32_t weaponKIND, std::int32_t isMissed) {
    BattleObject::AttackObject(Hit(attackerID, defenderID, weaponType, weaponKIND), isMissed == 1);
    return true;
}
static bool AttackPosition(const ObjID& attackerID, const Vec3& worldPosition, std::int32_t weaponType,
                           std::int32_t weaponKIND, std::int32_t isMissed) {
    BattleObject::AttackPosition(Hit(attackerID, {}, weaponType, weaponKIND), worldPosition, isMissed == 1);
    return true;
}
// Shows a blow and stores the health that remains. The library sends final values, so nothing is
// subtracted here; damage is only for show. Without a view it stops before the record, whose
// health then stays as it was.
static bool GetHitObject(const ObjID& attackerID, const ObjID& defenderID, std::int32_t weaponType,
                         std::int32_t weaponKIND, std::int64_t damage, std::int64_t curHealth, std::int64_t maxHealth,
                         std::int64_t curUnitCount, std::int64_t maxUnitCount) {
    auto* const view = Find(defenderID);
    if (!view) return false;
    const BattleHit hit = Hit(attackerID, defenderID, weaponType, weaponKIND);
    const BattleHealth health{curHealth, maxHealth, curUnitCount, maxUnitCount};
    BattleObject::CreateHitEffect(hit);
    Units().SetHealth(defenderID, health);
    view->GetDamage(hit, damage, health);
    view->ShowObjectKillReward();
    return true;
}
// Only explore battles use this notice. In others it answers true without looking for the unit, so
// that the library doesn't take it for a failure.
static bool GetHitDamage(const ObjID& attackerID, const ObjID& defenderID, std::int32_t weaponType,
                         std::int32_t weaponKIND, std::int64_t damage, std::int32_t damageType, std::int64_t curHealth,
                         std::int64_t maxHealth) {
    if (!BattleManager::IsExploreBattle()) return true;
    auto* const view = Find(defenderID);
    if (!view) return false;
    view->RefreshDamageProc(Hit(attackerID, defenderID, weaponType, weaponKIND), damage, {curHealth, maxHealth},
                            static_cast<EnumDamageType>(damageType));
    return true;
}
static bool GetMissedObject(const ObjID& attackerID, const ObjID& defenderID, std::int32_t weaponType,
                            std::int32_t weaponKIND) {
    if (!Find(defenderID)) return false;
    BattleObject::CreateMissEffect(Hit(attackerID, defenderID, weaponType, weaponKIND));
    CreateDamageText(defenderID, 0, EnumDamageType::Miss);
    return true;
}
// The counterpart of GetHitObject, again with final values. The healed amount is shown through
// RefreshDamageProc in every kind of battle, not just in explore battles as in GetHitDamage.
static bool HealObject(const ObjID& attackerID, const ObjID& defenderID, std::int32_t weaponType,
                       std::int32_t weaponKIND, std::int64_t heal, std::int64_t curHealth, std::int64_t maxHealth,
                       std::int64_t curUnitCount, std::int64_t maxUnitCount) {
    auto* const view = Find(defenderID);
    if (!view) return false;
    const BattleHit hit = Hit(attackerID, defenderID, weaponType, weaponKIND);
    const BattleHealth health{curHealth, maxHealth, curUnitCount, maxUnitCount};
    BattleObject::CreateHitEffect(hit);
    view->Heal(hit, heal, health);
    Units().SetHealth(defenderID, health);
    view->RefreshDamageProc(hit, heal, {curHealth, maxHealth}, EnumDamageType::Recovery);
    return true;
}
static bool GiveBuff(const ObjID& attackerID, const ObjID& defenderID, std::int32_t weaponType, std::int32_t weaponKIND,
                     std::int32_t buffKIND, std::int64_t periodTime, std::int64_t buffValue) {
    auto* const view = Find(defenderID);
    if (view) view->GiveBuff(Hit(attackerID, defenderID, weaponType, weaponKIND), buffKIND, periodTime, buffValue);
    return view;
}
static bool RemoveBuff(const ObjID& unitID, std::int32_t buffKIND, std::int64_t buffValue) {
    auto* const view = Find(unitID);
    if (view) view->RemoveBuff(buffKIND, buffValue);
    return view;
}
static bool NotifyBuff(const ObjID& unitID, std::int32_t buffKIND, std::int64_t buffValue) {
    auto* const view = Find(unitID);
    if (view) view->NotifyBuff(buffKIND, buffValue);
    return view;
}

// Projectiles and effects

static Quat YawOf(const engine::SceneObject& object) {
    // Keeps only the turn about the vertical axis, so that an effect stands upright even if the
    // projectile was tilted: angles of (30, 90, 0) become (0, 90, 0).
    return engine::fromEuler({0, engine::toEuler(object.rotation()).y, 0});
}
static const COMMON_PROJECTILE_INFO::tagTABLE* ProjectileRow(const ObjID& id) {
    return COMMON_PROJECTILE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(id.KIND()));
}
// Plays the effects for what a projectile has struck. The place comes from the library but the
// direction from the projectile's view, so this must be called before DeleteProjectile; afterwards
// it finds nothing and answers false.
static bool Collisioned(const ObjID& projectileID, const ObjID& defenderID, std::int32_t collisionTarget,
                        std::int32_t collisionValue, const Vec3& worldPosition) {
    if (projectileID.Category() != EnumCategory::Projectile) {
        QDebug::LogError("COLLISIONED_FUNC {0}", projectileID.Category());
        return false;
    }
    const auto* const projectile = WProjectileObjContainer::FindProjectile(projectileID);
    const auto* const row = ProjectileRow(projectileID);
    if (!projectile || !row) return false;
    using Row = COMMON_PROJECTILE_INFO::tagTABLE;
    // Indexed by the library's collisionTarget, so the order matters. Entry 0 is only a filler,
    // which the check below never lets through: 1 picks UnitCollision, 5 picks DeflectedCollision,
    // and 0 or 6 is logged and refused.
    constexpr List<ObjID> Row::*kEffects[] = {nullptr,
                                              &Row::UnitCollision,
                                              &Row::ObjectCollision,
                                              &Row::TerrainCollision,
                                              &Row::BuildingCollision,
                                              &Row::DeflectedCollision};
    if (collisionTarget < 1 || collisionTarget >= std::ssize(kEffects)) {
        QDebug::LogError("COLLISIONED_FUNC CollisionTarget: {0}", collisionTarget);
        return false;
    }
    EnumCategory category = EnumCategory::Effect;
    // When a unit is struck, the effect is played for that unit's category, or for the zero
    // category if the unit has no view. Other targets use the plain Effect category.
    if (collisionTarget == 1) category = Find(defenderID) ? defenderID.Category() : EnumCategory();
    const EffectPlay play{.position = worldPosition, .rotation = YawOf(*projectile)};
    for (const ObjID& id : row->*kEffects[collisionTarget]) {
        // An effect with Value1 of 0 suits every result. With a collisionValue of 2, effects
        // marked 0 and 2 are played and one marked 1 is skipped.
        if (id.Value1() != 0 && id.Value1() != collisionValue) continue;  // of another result
        const auto effect = EffectManager::PlayEffect(id, category, nullptr, play);
        if (effect) Util::EffectCameraShaking(&effect->object());
    }
    return true;
}
// Plays the effects of a projectile that ran out of time. Both place and direction come from its
// view, so this too must come before DeleteProjectile.
static bool LifeTimePassed(const ObjID& objID) {
    if (objID.Category() != EnumCategory::Projectile) return false;
    const auto* const projectile = WProjectileObjContainer::FindProjectile(objID);
    const auto* const row = ProjectileRow(objID);
    if (!projectile || !row) return false;
    EffectManager::PlayEffects(row->LifeTimeOverEffects, EnumCategory::Effect, nullptr,
                               {.position = projectile->position(), .rotation = YawOf(*projectile)});
    return true;
}
static bool CreateProjectile(const ObjID& teamID, const ObjID& playerID, const PROJECTILE_DATA& projData) {
    WProjectileObjContainer::CreateProjectile(teamID, playerID, projData);
    return true;
}
static bool DeleteProjectile(const ObjID& projID) {
    WProjectileObjContainer::RemoveProjectile(projID);
    return true;
}
static bool SetPositionProjectile(const ObjID& projID, const Vec3& worldPosition) {
    if (!WProjectileObjContainer::FindProjectile(projID)) return false;
    WProjectileObjContainer::SetPosition(projID, worldPosition);
    return true;
}
// The lifetime arrives in milliseconds and is passed on in seconds, so 1500 becomes 1.5.
static bool CreateEffect(const char* effectName, const Vec3& worldPosition, const Quat& worldRotation,
                         std::uint64_t lifeTimeMilli) {
    if (!effectName) return false;
    EffectManager::PlayEffect(effectName, nullptr, {.lifeTime = static_cast<float>(lifeTimeMilli) * 0.001f},
                              {.position = worldPosition, .rotation = worldRotation});
    return true;
}

// Structures and magic objects

static bool CreateMagicObject(const ObjID& teamID, const ObjID& playerID, const MAGICOBJECT_DATA& magicData) {
    WBattleObjContainer::PushBattleObject(teamID, playerID, {}, magicData);
    return true;
}
static bool DeleteMagicObject(const ObjID& magicID) {
    WBattleObjContainer::RemoveBattleObject(magicID);
    return true;
}
// Shares the units' animation states; the count of 1 makes the state repeat. The last two
// arguments are unused.
static bool StateMagicObject(const ObjID& magicID, std::int32_t state, std::int32_t, std::int32_t) {
    return SetUnitAnimState(magicID, state, 1);
}
static bool CreateStructure(const ObjID& teamID, const ObjID& playerID, const STRUCTURE_DATA& structData) {
    WBattleObjContainer::PushBattleObject(teamID, playerID, {}, structData);
    // A structure has no number of troops, so it counts as one of one.
    Units().SetHealth(structData.m_StructID, {structData.m_Health, structData.m_MaxHealth, 1, 1});
    return true;
}
static bool StateStructure(const ObjID& structID, std::int32_t state, std::int32_t, std::int32_t) {
    return SetUnitAnimState(structID, state, 1);
}

// Messages to the server. The bytes belong to the library, and are gone after the call.

static std::span<const std::uint8_t> Payload(const std::uint8_t* bytes, std::int32_t size) {
    // A null pointer or a size of 0 or less gives an empty span. Without the check, a negative
    // size would turn into a huge one in the cast.
    return bytes && size > 0 ? std::span(bytes, static_cast<std::size_t>(size)) : std::span<const std::uint8_t>();
}
// Queues an order and then has the queue sent. In a replay nothing is sent, but the answer is
// still true, so that the library carries on.
static bool SendOrder(const ObjID& fieldWorkerID, std::int64_t turnFrame, const std::uint8_t* orders,
                      std::int32_t size) {
    if (BattleManager::IsReplayMode()) return true;
    const auto bytes = Payload(orders, size);
    // The bytes are copied into the queue's own storage, as an order may not refer to the
    // library's memory once this call has returned.
    BattleManager::Info().OpenOrders.push_back({fieldWorkerID, turnFrame, {bytes.begin(), bytes.end()}});
    BattleManager::SendOrders();
    return true;
}
static bool SendSync(const ObjID& fieldWorkerID, std::int64_t turnFrame, const std::uint8_t* state, std::int32_t size) {
    // Here the request gets a view of the library's memory instead of a copy, so it must be done
    // with the bytes before it returns.
    SendHandle::SendGS_BATTLE_SYNC_REQ(fieldWorkerID, turnFrame, Payload(state, size));
    return true;
}

// Skills

using CutIn = SkillCutIn::Look;

// Chooses the look of a hero's cut-in, or none. Global PvP is tested first, so there the side
// decides even in a replay, and both sides get one. In any other replay only the player's heroes
// do; in any other live battle only those that aren't his.
static std::optional<CutIn> CutInOf(const ObjID& heroID) {
    const bool isPlayer = Units().IsEqualPlayer(heroID, BattleManager::Info().PlayerID);
    if (BattleManager::IsGlobalPVP()) {
        const auto hero = Units().FindUnitData(heroID);
        if (!hero) return {};
        return hero->Side() == TeamSide::TEAM_SIDE_ATTACKER ? CutIn::EngageAttacker : CutIn::EngageDefender;
    }
    if (BattleManager::IsReplayMode()) return isPlayer ? std::optional(CutIn::Replay) : std::nullopt;
    return isPlayer ? std::nullopt : std::optional(CutIn::EngageMonster);
}
// Lifts only a position below the offset. With an offset of 0.1, a y of 0 is moved to the ground
// while a y of 2 stays in the air. If no ground is found, the position is left alone.
static void PutOnGround(Vec3& position) {
    const float offset = CLIENT_EFFECT_INFO::BATTLE_GROUND_OFFSETY;
    if (position.y < offset) position = Util::GetGroundPos(position, offset).value_or(position);
}
static bool HeroSkillStep(const ObjID& unitID, const ObjID& targetID, std::int32_t skillKind, std::int32_t step,
                          const SKILL_STEP_DATA& skillStepData) {
    constexpr std::int32_t kFires = 3;
    // The cut-in belongs to step 3 of a hero's skill. Other steps, and units that aren't heroes,
    // only play the effect below.
    const auto look = step == kFires && unitID.Category() == EnumCategory::Hero ? CutInOf(unitID) : std::nullopt;
    if (look) {
        BattleScreen::ShowSkill({unitID, *look, Units().IsEqualPlayer(unitID, BattleManager::Info().PlayerID)});
    }
    // Copied because the library's data is const and both ends may have to be moved.
    SKILL_STEP_DATA data = skillStepData;
    PutOnGround(data.m_Start);
    PutOnGround(data.m_Dest);
    BattleAttackEffect{.WeaponID = ObjID(EnumCategory::BattleSkill, skillKind),
                       .ActorID = unitID,
                       .TargetID = targetID,
                       .StartPosition = data.m_Start,
                       .TargetPosition = data.m_Dest,
                       .ActionTime = static_cast<float>(data.m_Time) * 0.001f,
                       .Step = step}
        .PlayEffect();
    return true;
}
// Stores the points of any unit, but tells the interface only about the player's own. The maximum
// and whether the bar is full come from the record, as the library doesn't send them.
static bool HeroSkillPoint(const ObjID& unitID, std::int32_t skillKind, std::int64_t totalPoint, std::int64_t incPoint,
                           std::int32_t isSpecial) {
    const auto change = Units().SetSkillPoint(unitID, totalPoint);
    if (Units().IsEqualPlayer(unitID, BattleManager::Info().PlayerID)) {
        Raise(BATTLE_SKILL_POINT_CHANGED{unitID, skillKind, change.max, totalPoint, incPoint, change.isFull,
                                         isSpecial != 0});
    }
    return true;
}
// Here the library does send the maximum, so fullness is worked out on the spot: 10 of 10 is full,
// 9 of 10 isn't.
static bool CommonSkillPoint(const ObjID& playerID, std::int64_t curPoint, std::int64_t maxPoint, std::int64_t incPoint,
                             std::int32_t isSpecial) {
    Units().SetPlayerCommonSkillPoint(playerID, {curPoint, maxPoint});
    if (playerID == BattleManager::Info().PlayerID) {
        Raise(BATTLE_COMMON_SKILL_POINT_CHANGED{playerID, curPoint, maxPoint, incPoint, curPoint >= maxPoint,
                                                isSpecial != 0});
    }
    return true;
}

// Notices

static bool TriggerNotify(const BATTLE_TRIGGER_DATA& triggerData) {
    using Trigger = BATTLE_TRIGGER_NOTIFY;
    using Mission = BATTLE_MISSION_NOTIFY;
    const std::int64_t id = triggerData.m_InstanceID;
    // Types not listed here are ignored, and still answered with true.
    switch (static_cast<EnumTriggerNotify>(triggerData.m_eNotifyType)) {
        case EnumTriggerNotify::NOTIFY_COMPLETE:
            // The trigger's own event is raised only on request, but the completed goal is
            // reported either way.
            if (triggerData.m_IsDispatchEvent) Raise(Trigger{id, Trigger::EnumNotifyType::Complete});
            Raise(Mission{Mission::EnumMissionType::SubGoal, Mission::EnumNotifyType::Complete, {}, id});
            break;
        case EnumTriggerNotify::NOTIFY_DOACTION: {
            const auto action = static_cast<EnumTriggerAction>(static_cast<std::int32_t>(triggerData.m_eAction));
            // Raised before the trigger's event, so listeners to that one come after the news that
            // the player's squads have changed.
            if (action == EnumTriggerAction::ACTION_CONTROL_SET) Raise(GameEvent::ID::BATTLE_PLAYER_SQUAD_CHANGED);
            Raise(Trigger{id, Trigger::EnumNotifyType::DoAction, action});
            break;
        }
        case EnumTriggerNotify::NOTIFY_STOP:
            DistrictBattle::StopDistrictTutorial();
            break;
    }
    return true;
}
// The side comes as a plain number here, and isn't read from a team's id as elsewhere.
static bool NotifyHPSum(std::int32_t side, const ObjID& playerID, const ObjID& squadID, std::int64_t curHP,
                        std::int64_t maxHP) {
    Units().SetSquadHealthInfo(static_cast<TeamSide>(side), playerID, squadID, {curHP, maxHP});
    return true;
}
static bool WaitingPlayer(const ObjID& teamID, const ObjID& playerID) {
    Units().EnqueueWaitingPlayer(SideOf(teamID), playerID.DatabaseID());
    return true;
}
// Returns nothing, so the library learns of no failure; an exception only reaches the log.
static void NotifyStageJobStart(std::int32_t waveIdx, std::uint8_t state, std::int32_t posGroupIdx) {
    ExploreStage::NotifyStageJobStart(waveIdx, static_cast<EnumStageState>(state), posGroupIdx);
}
static void NotifyStageJobEnd(std::int32_t waveIdx, std::uint8_t state, std::int32_t posGroupIdx) {
    ExploreStage::NotifyStageJobEnd(waveIdx, static_cast<EnumStageState>(state), posGroupIdx);
}
static bool UnityLog(std::int32_t type, const char* message) {
    constexpr std::int32_t kError = 3;
    // Only errors are logged. The message is passed as an argument and not as the format, so
    // braces within it do no harm.
    if (type == kError && message) QDebug::LogError("{0}", message);
    return true;
}

}  // namespace game
