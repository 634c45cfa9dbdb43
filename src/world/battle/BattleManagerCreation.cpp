// Begins a battle: passes its data to the battle library, and keeps what the client itself needs of it.
#include <ranges>

#include "core/QDebug.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "engine/Frame.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/player/Requirements.h"
#include "net/messages/BattleFiles.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/INFO_TERRAIN.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleCameraTracer.h"
#include "world/battle/BattleContainer.h"
#include "world/battle/BattleDataManager.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleObstacle.h"
#include "world/battle/BattlePreload.h"
#include "world/battle/BattleResultAniObj.h"
#include "world/battle/BattleSkillManager.h"
#include "world/battle/BattleUsers.h"
#include "world/battle/ExploreStage.h"
#include "world/battle/WBattleObjContainer.h"
#include "world/graphics/BattleEnvironment.h"

namespace game {

// An entry without enter data gives a root over empty bytes, which BeginCombat tests before it
// reads anything from it.
Nested<proto::BT_BATTLE_INIT_DATA> BattleManager::GetBattleInitData(const BattleEntry& entry) {
    return Nested<proto::BT_BATTLE_INIT_DATA>(entry.EnterData ? entry.EnterData->InitData() : proto::Bytes());
}
const COMMON_BATTLE_MAP_INFO::tagTABLE* BattleManager::GetCommonBattleMapInfo(const ObjID& combatID) {
    if (combatID.IsEmpty()) {
        QDebug::LogError("combatID.IsEmpty() == true");
        return nullptr;
    }
    const auto* const map = COMMON_BATTLE_MAP_INFO::Instance().GetTABLE(combatID.Sz());
    if (!map) QDebug::LogError("Invalid Battle Map Kind : {0}", combatID.Sz());
    return map;
}

// The tables that the battle is computed with: the server's, the replay's, or the client's own.
static proto::Bytes BattleTables(const BattleEntry& entry) {
    // A replay is computed with the tables that came with it, and BattleDataManager is left alone.
    // If they are empty, that is only logged here; InitTables turns the empty bytes into a
    // failure.
    if (entry.ReplayMode) {
        if (!entry.ReplayQDT) QDebug::LogError("Replay QDT Data Length is 0!!");
        return entry.ReplayQDT.Bytes();
    }
    auto& tables = BattleDataManager::Instance();
    const proto::Bytes sent = entry.EnterData->QDTData();
    // Tables that were sent must be accepted: if SetDataString refuses them, the battle fails even
    // when older tables are still loaded. If none were sent, those that BattleDataManager already
    // holds are used, provided that it is initialized.
    if ((!sent.empty() && !tables.SetDataString(sent)) || !tables.IsInitialized()) {
        QDebug::LogError("BattleDatamanager Is Not Initialized...");
        return {};
    }
    return tables.GetBattleDataBuffer();
}
static bool InitTables(const BattleEntry& entry) {
    const proto::Bytes tables = BattleTables(entry);
    // Empty bytes mean that BattleTables has failed and has already written the reason to the log.
    if (tables.empty()) return false;
    const bool taken = BattleAPI::Battle_InitDataManager(tables.data(), 0);
    if (!taken) QDebug::LogError("Battle_InitDataManager Failed");
    return taken;
}

// The map

static IntroCameraData IntroOf(const proto::INFO_TERRAIN_CAMERA_DATA& record) {
    // Pairs the position and the zoom at the same index without checking the sizes, so a record
    // must have at least two of both. ApplyMap passes on only such records.
    const auto place = [&](std::size_t i) {
        const auto& at = record.Position()[i];
        return IntroCameraTransform{{at.X(), at.Y(), at.Z()}, record.Zoom()[i]};
    };
    IntroCameraData intro;
    intro.DirectionType = static_cast<EnumIntroDirection>(record.DirectionType());
    for (const auto& id : record.TargetUniqueID()) intro.TargetObjectIDs.emplace_back(id);
    intro.AnimationData.keys.clear();
    for (const auto& key : record.AnimationKeys()) {
        intro.AnimationData.keys.push_back({key.Time(), key.Value(), key.InTangent(), key.OutTangent()});
    }
    intro.Duration = record.Duration();
    intro.From = place(0);
    intro.To = place(1);
    return intro;
}
static void ApplyMap(std::uint32_t kind, std::string_view file) {
    const auto terrain = Util::LoadBattleMapInfoFromFBFile(file);
    // Neither a missing file nor a refusal by the library stops the battle here: ApplyMap returns
    // nothing, and BeginCombat goes on to look for the player's troop.
    if (!terrain) {
        QDebug::LogError("LoadBattleMapInfoFromFBFile({0})", file);
        return;
    }
    BattleInfo& battle = BattleManager::Info();
    battle.MapWidth = terrain->MapWidth();
    battle.MapHeight = terrain->MapHeight();
    for (const auto& record : terrain->IntroCameraDatas()) {
        // IntroOf reads index 0 as the start and index 1 as the end, so a record with a single
        // position or zoom is left out.
        if (record.Position().size() > 1 && record.Zoom().size() > 1)
            battle.IntroCameraDatas.push_back(IntroOf(record));
    }
    if (!BattleAPI::Battle_LoadBattleMapFlat(static_cast<std::int32_t>(kind), terrain.Bytes().data(), 0)) {
        QDebug::LogError("Failed to Battle_LoadBattleMapFlat");
    }
}

// Troops

static const proto::INFO_COMBAT_TROOP_DATA* FindTroop(const proto::INFO_COMBAT_BATTLE_DATA& combat, std::int64_t user) {
    // Attackers are searched before defenders, so a user with troops on both sides gets the
    // attacking one. A user with none gives null, which BeginCombat treats as a failure.
    for (const auto& troops : {combat.Attacker(), combat.Defender()}) {
        for (const auto& troop : troops) {
            if (ObjID(troop.UserID()).Value1() == user) return &troop;
        }
    }
    return nullptr;
}

// Completes a record in which AddTroops has set only the IDs and the leader flag. It is taken by
// value, filled in and then moved into the container, so everything that reads it, such as the
// lookup of the squad's index, must come before the move.
static void AddUnit(const proto::INFO_SQUAD_UNIT_DATA& unit, BattleUnitData record) {
    auto& units = BattleContainer::Instance();
    // A unit without status data gets an empty one, so the reads below need no null checks.
    const auto& status = proto::OrEmpty(unit.StatusData());
    record.SquadIndex = units.TryAddSquadIndex(record.Side(), record.SquadID);
    record.Level = unit.Level();
    record.AwakenLevel = unit.GradeLevel();
    record.Health = {0, status.MaxHealth(), status.UnitCount(), status.UnitCount()};
    record.SkillEnhance = status.SkillEnhance();
    record.IsSummonUnit = unit.IsSummonUnit() == 1;
    record.SummonPosIndex = unit.SummonPosIndex();
    units.PushInitUnit(units.PushUnit(std::move(record)));
}
static void AddTroops(const proto::List<proto::INFO_COMBAT_TROOP_DATA>& troops, TeamSide side) {
    BattleTeam& team = BattleManager::Info().Teams[side];
    team.TroopCount = static_cast<int>(troops.size());
    for (const auto& troop : troops) {
        // TroopCount is assigned, but SquadCount is a sum over the troops: two troops with 3 and 2
        // squads add 5 to what the team had before. Squads count even if all their units are
        // skipped below.
        team.SquadCount += static_cast<int>(troop.SquardData().size());
        for (const auto& squad : troop.SquardData()) {
            const ObjID squadID(squad.SquardID());
            for (const ObjID buff : squad.BuffValues()) {
                // Only the attackers' buffs are kept, filed by squad and by the category that the
                // buff's ID carries.
                if (side != TeamSide::TEAM_SIDE_ATTACKER || buff.IsEmpty()) continue;
                BattleContainer::Instance().AddBuffValue(squadID, buff.Category<EnumBuffCategory>(), buff);
            }
            for (const auto& unit : squad.EngagedUnits()) {
                const ObjID unitID(unit.UnitID());
                if (unitID.IsEmpty()) continue;
                AddUnit(unit, {.PlayerID = ObjID(troop.UserID()),
                               .TeamID = ObjID(troop.TeamID()),
                               .SquadID = squadID,
                               .UnitID = unitID,
                               .IsLeaderSquad = squad.IsLeader()});
            }
        }
    }
}
static void SetInitialInfo(const proto::INFO_COMBAT_BATTLE_DATA& combat) {
    using enum TeamSide;
    AddTroops(combat.Attacker(), TEAM_SIDE_ATTACKER);
    AddTroops(combat.Defender(), TEAM_SIDE_DEFENDER);
    auto& units = BattleContainer::Instance();
    // What success depends on is filed under the defenders, and what means failure under the
    // attackers. Whoever asks for these units by side must keep to the same assignment.
    for (const ObjID id : combat.Success_AND()) units.PushSuccessRelatedContentID(TEAM_SIDE_DEFENDER, id.ContentID());
    for (const ObjID id : combat.Fail_OR()) units.PushSuccessRelatedContentID(TEAM_SIDE_ATTACKER, id.ContentID());
}

BattleObject* BattleManager::FindSuccessRelatedBattleObject(TeamSide side) {
    // Units that have no object in the scene at the moment are passed over, so the result can
    // change during a battle. It is null when none of them has one.
    for (const ObjID& unit : BattleContainer::Instance().GetRelatedSuccessUnitIDs(side)) {
        if (auto* const view = WBattleObjContainer::FindBattleObject(unit)) return view;
    }
    return nullptr;
}

// What the player may control

static void SetSpeed(float speed) {
    // Both are needed: SetModeAndUsers runs later and sets the time scale from the stored value
    // again, which would undo a speed that was set only in the engine.
    LocalData::BattleTimeScale = speed;
    setTimeScale(speed);
}
static void SetExploreRules(BattleInfo& battle) {
    const auto isMet = [](std::int32_t kind) {
        return Util::VerifyRequirement(ObjID(EnumCategory::ExploreBattle, kind));
    };
    battle.IsAutoSkillBlocked = !isMet(COMMON_EXPLOREBATTLE_INFO::AUTO_SKILL_REQUIREMENT_EXPLORE_KIND);
    // This writes the setting directly and not through Replace, so GiveBackSettings doesn't
    // restore it. When the requirement is met, the setting stays as it was.
    if (battle.IsAutoSkillBlocked) LocalData::PauseCombatAutoSkill_ExploreBattle = true;
    battle.IsBattleSpeedControlBlocked =
        !isMet(COMMON_EXPLOREBATTLE_INFO::BATTLE_SPEED_CONTROL_REQUIREMENT_EXPLORE_KIND);
    constexpr int kStandsStill = 0;  // the slowest speed while the table isn't loaded
    const int slowest = COMMON_BATTLE_VALUE::BATTLE_TIME_MIN_SCALE;
    if (battle.IsBattleSpeedControlBlocked && slowest > kStandsStill) SetSpeed(static_cast<float>(slowest));
}
// Replaces a setting of the player's for this battle. What he chooses during the battle stays.
static void Replace(BattleInfo& battle, CacheValue<bool>& setting, bool rule) {
    // Must be read before the next line overwrites it, because this copy is what is given back
    // later.
    const bool own = setting;
    setting = rule;
    // Each call wraps the function that was there before, so one call of GiveBackSettings undoes
    // every replacement, the earliest first. A setting is given back only while it still equals
    // the rule. With own true and rule false, an untouched setting returns to true; with both
    // false, a player who turned it on keeps true. The setting is held by reference and must
    // outlive the battle's info.
    battle.GiveBackSettings = [others = battle.GiveBackSettings, &setting, own, rule] {
        if (others) others();
        if (setting.Value() == rule) setting = own;
    };
}
static void SetDistrictRules(BattleInfo& battle) {
    const auto* const district =
        COMMON_DISTRICT_INFO::Instance().GetDISTRICTBATTLE(static_cast<std::int64_t>(battle.StoryID.KIND()));
    battle.ViewSkillItemBlocked = false;
    // With a missing row or a value above 2 nothing is replaced, so there is nothing to give back
    // either.
    if (!district || district->AutoSkill > 2) return;  // the player's own settings apply
    // A value of 0 lets skills run automatically, 1 begins with them paused, and 2 pauses them and
    // also blocks the control. In all three cases BattleSkillCommandable is off.
    Replace(battle, LocalData::PauseCombatAutoSkill, district->AutoSkill > 0);
    Replace(battle, LocalData::BattleSkillCommandable, false);
    battle.IsAutoSkillBlocked = district->AutoSkill == 2;
}
static void SetAutoCombatAIInfo() {
    // Reads the battle's type and StoryID, so BeginCombat must have filled in the battle's info
    // before. Types not listed keep their rules as they are.
    BattleInfo& battle = BattleManager::Info();
    switch (BattleManager::BattleType()) {
        case EnumBattle::BATTLE_EXPLORE:
            return SetExploreRules(battle);
        case EnumBattle::BATTLE_GLOBAL_PVP:
            BattleSkillManager::IsForceAutoSkillBattle = true;
            battle.IsAutoSkillBlocked = battle.ViewSkillItemBlocked = true;
            return;
        case EnumBattle::BATTLE_DISTRICT:
            return SetDistrictRules(battle);
        default:
            return;
    }
}

static bool CheckIsClearedBefore() {
    const ObjID& story = BattleManager::Info().StoryID;
    // Test battles are answered before any record of the player is looked up.
    if (BattleManager::BattleType() == EnumBattle::BATTLE_TEST) return false;
    if (story.Category() != EnumCategory::ForgottenLab) return User::FirstContentsContainer().DidFirstKill(story);
    const auto stage = User::ForgottenLabContainer().GetData(story.KIND());
    // A stage of the lab without a record, or with a grade of 0, counts as not cleared.
    return stage && stage->ClearGrade > 0;
}

static void SetModeAndUsers(const BattleEntry& entry) {
    BattleInfo& battle = BattleManager::Info();
    if (entry.ReplayMode) {
        // Needs the count that AddTroops stored, so SetInitialInfo has to run first. A team of one
        // troop gives Normal, a team of two or more Simple.
        const int troops = BattleManager::GetTeam(BattleManager::GetPlayerTeamSide()).TroopCount;
        battle.ReplayMode = troops < 2 ? EnumReplayMode::Normal : EnumReplayMode::Simple;
        if (!BattleUsers::SetReplay(entry.Replay)) {
            QDebug::LogError("UserData Setting Failed, CombatID: {0}, MailID: {1}", battle.CombatID,
                             battle.ReplayMailID);
        }
    } else if (BattleManager::IsGlobalPVP()) {
        BattleUsers::SetGlobalPVP(battle.StoryID);
    } else if (BattleManager::IsExploreBattle()) {
        ExploreStage::InitStage();
        ExploreStage::CutScenePlay();
    } else {
        // Only this branch resets the stored speed itself. The last line then applies whatever is
        // stored, including the slowest speed that SetExploreRules may have chosen.
        LocalData::BattleTimeScale = 1;
        BattleUsers::SetEngage(battle.StoryID);
    }
    setTimeScale(LocalData::BattleTimeScale);
}

// Returns false, after writing to the log, if the battle can't be fought.
bool BattleManager::BeginCombat(const BattleEntry& entry) {
    // The library's manager is made anew for each battle, and this has to come before InitTables
    // and ApplyMap hand their data to the library.
    BattleAPI::DestroyManager();
    BattleAPI::Battle_CreateManager(1, entry.ReplayMode);
    // Kept as a local to the end of the function, since combat points into it.
    const auto init = GetBattleInitData(entry);
    const auto* const combat = init ? init->InitData() : nullptr;
    if (!combat) {
        QDebug::LogError("InitData == null");
        return false;
    }
    const auto* const map = GetCommonBattleMapInfo(combat->CombatID());
    // The map and the tables are checked before anything is written to Info(), so a failure up to
    // here leaves the battle's info unchanged.
    if (!map || !InitTables(entry)) return false;
    BattleInfo& battle = Info();
    // These IDs come first because the steps below read them: the environment and the district
    // rules use StoryID, and ApplyMap uses CombatID.
    battle.CombatID = ObjID(combat->CombatID());
    battle.FieldWorkID = ObjID(combat->FieldWorkerID());
    battle.StoryID = ObjID(combat->StoryID());
    BattleEnvironment::Apply(map->EnvData, battle.StoryID);
    ApplyMap(battle.CombatID.Sz(), map->BattleMapInfoFilename);
    const auto* const troop = FindTroop(*combat, entry.PlayerDBID);
    if (!troop) {
        QDebug::LogError("Can't find a valid troop data.");
        return false;
    }
    battle.PlayerID = ObjID(troop->UserID());
    battle.PlayerTeamID = ObjID(troop->TeamID());
    battle.IsFromSavedData = !entry.EnterData->SaveData().empty();
    // The order matters: SetInitialInfo counts the troops, SetAutoCombatAIInfo may store a speed,
    // and SetModeAndUsers uses both.
    SetInitialInfo(*combat);
    SetAutoCombatAIInfo();
    SetModeAndUsers(entry);
    battle.IsCleardBefore = CheckIsClearedBefore();
    if (auto* const result = BattleResultAniObj::Instance()) result->ShowCamera(false);
    return true;
}

// The entry is taken by value so that the routine has its own copy while it waits; its buffers are
// still needed after the preload.
Routine BattleManager::CreateCombat(BattleEntry entry) {
    if (!entry.EnterData || !BattleAPI::IsAvailable()) co_return;
    WBattleObjContainer::ResetBattle();
    BattleObstacle::SetActive(true);
    ChangeCombatState(EnumCombatState::Prepare);
    // On failure the state goes back to None, so that the battle doesn't remain in Prepare.
    if (!BeginCombat(entry)) {
        ChangeCombatState(EnumCombatState::None);
        co_return;
    }
    // The init data is wrapped again, because the one in BeginCombat ended with that function.
    co_await PreloadBattle(GetBattleInitData(entry));
    co_await nextFrame();
    // The library gets the whole enter data, not just the init data inside it. It can call back
    // into the client before it returns, which is why CombatID is read again afterwards.
    const bool created = BattleAPI::Battle_CreateCombat(&Info().CombatID, entry.EnterData.Bytes().data(), 0);
    if (Info().CombatID.IsEmpty()) co_await nextFrame();  // a callback left the battle: this routine ends here
    if (!created) {
        QDebug::LogError("Failed to BattleAPI.Battle_CreateCombat");
        Info().CombatID = {};
        ChangeCombatState(EnumCombatState::None);
        co_return;
    }
    // Skills and the camera are set up only once the library has made the battle. The tracer is
    // added at most once, since getOrAdd reuses one left from an earlier battle.
    BattleSkillManager::Init();
    if (!IsGlobalPVP()) Instance().object().getOrAdd<BattleCameraTracer>();
}

}  // namespace game
