/*
 * Builds a district's battle on the client and hands it to the battle stage. CreateAutoSquad
 * proposes squads, and Start passes them to CreateData, which nests them as squads in a troop,
 * troops in a battle and the battle in serialized enter data. Each unit stack is split into
 * several battlefield units on the way. The district is stored as the battle's StoryID, from which
 * the tutorial functions find its row again while the battle runs.
 */
#include "world/battle/DistrictBattle.h"

#include <algorithm>
#include <utility>

#include "core/GameFlow.h"
#include "core/Param.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/time/GameTimer.h"
#include "data/loading/QdtManager.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "model/troops/AutoSquads.h"
#include "net/proto/BT_BATTLE.h"
#include "net/request/BT_BATTLE.h"
#include "story/tutorial/TutorialManager.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleDataManager.h"
#include "world/battle/BattleManager.h"

namespace game {

using namespace request;
using DistrictRow = COMMON_DISTRICT_INFO::tagDISTRICTBATTLE;

static const DistrictRow* RowOf(std::int64_t district) {
    return COMMON_DISTRICT_INFO::Instance().GetDISTRICTBATTLE(district);
}

// Enter data

static std::uint64_t CreateBattleSecondID() {
    // The serial fills the lower six digits and the last nine digits of the time in seconds stand
    // above it. Second 1,700,000,123 with serial 7 gives 700000123000007. Ids made within the same
    // second differ as long as there are fewer than a million of them.
    static std::uint32_t s_serial = 0;
    s_serial = (s_serial + 1) % 1'000'000;
    const std::int64_t seconds = GameTimer::Now() / std::chrono::seconds(1);
    return static_cast<std::uint64_t>(seconds % 1'000'000'000 * 1'000'000 + s_serial);
}

// The number of pieces grows with the digits of the count: one more per digit, or two for
// soldiers, who get another when the first digit is 5 or higher. So 600 soldiers become 6 pieces
// of 100, but 600 of another category become 3 of 200. A hero is always a single unit, whatever
// the count, and other counts below 1 give no units.
std::vector<std::int64_t> DistrictBattle::SplitUnitCount(EnumCategory category, std::int64_t count) {
    if (category == EnumCategory::Hero) return {1};
    if (count < 1) return {};
    std::int64_t pieces = 1, digits = 1;
    const bool isSoldier = category == EnumCategory::Soldier;
    // Comparing with count / 10 keeps digits from growing past count, so it can't overflow.
    for (; digits <= count / 10; digits *= 10) pieces += isSoldier ? 2 : 1;
    if (isSoldier && count / digits >= 5) ++pieces;
    pieces = std::min<std::int64_t>(pieces, 12);
    std::vector<std::int64_t> counts(pieces, count / pieces);
    // The last piece takes the remainder, so the sum stays exact: 1234 vehicles become 308, 308,
    // 308 and 310.
    counts.back() += count % pieces;
    return counts;
}

// The value is a bonus on top of 1: 2500 gives 1.25.
static float BaseStat(std::int32_t tenThousandths) {
    return 1 + static_cast<float>(tenThousandths) / 10000;
}

// The health fields cover the whole piece: 3 units with 200 health each start with 600 of 600. A
// unit without a row gets a health and defense of 1 and can't move, since its speeds are 0.
static INFO_UNIT_STATUS_DATA Status(const ObjID& unitID, std::int64_t count) {
    const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(unitID);
    const std::int64_t health = row ? row->GetMaxLife() : 1;
    return {.DamageScale = 1,
            .HitRatingScale = 1,
            .SkillScale = 1,
            .ReduceDamageScale = 1,
            .AtkSpeedScale = 1,
            .AtkRangeScale = 1,
            .SkillPointGainScale = 1,
            .CriticalDamageScale = 1,
            .CriticalDefenseScale = BaseStat(COMMON_BATTLE_VALUE::BATTLE_STAT_BASE_CRITICAL_DEFENSE),
            .AdvantageDamageScale = BaseStat(COMMON_BATTLE_VALUE::BATTLE_STAT_BASE_ADVANTAGE_DAMAGE),
            .AdvantageCriticalScale = BaseStat(COMMON_BATTLE_VALUE::BATTLE_STAT_BASE_ADVANTAGE_CRITICAL),
            .AdvantageDefenseScale = BaseStat(COMMON_BATTLE_VALUE::BATTLE_STAT_BASE_ADVANTAGE_DEFENSE),
            .OneHealth = health,
            .TotalHealth = health * count,
            .MaxHealth = health * count,
            .Defense = row ? row->GetBaseDefense() : 1,
            .DodgeRating = row ? row->GetDodgeRating() : 0,
            .WalkSpeed = row ? row->GetWalkSpeed() : 0,
            .RunSpeed = row ? row->GetRunSpeed() : 0,
            .UnitCount = count};
}

// Each piece of a stack gets an id of its own but keeps the stack's content id, level and grade.
// Squad numbers start at 1, one above their place in the list.
static INFO_COMBAT_SQUAD_DATA Squad(std::size_t place, const std::vector<ObjID>& units) {
    INFO_COMBAT_SQUAD_DATA squad{.SquardID = ObjID(EnumCategory::Squad, place + 1, CreateBattleSecondID())};
    for (const ObjID& unit : units) {
        for (const std::int64_t count : DistrictBattle::SplitUnitCount(unit.Category(), unit.Value2())) {
            const ObjID unitID(unit.ContentID(), CreateBattleSecondID());
            squad.EngagedUnits.push_back({.UnitID = unitID,
                                          .Level = unit.GetUnitLevel(),
                                          .GradeLevel = unit.GetUnitGradeLevel(),
                                          .Position = INFO_VECTOR(),
                                          .StatusData = Status(unitID, count)});
        }
    }
    return squad;
}

// The flag goes into the second byte of CombatAIState. An empty list of squads gives a troop
// without units, as the defender has here.
static INFO_COMBAT_TROOP_DATA Troop(TeamSide side, const ObjID& player, bool pauseSkillAI,
                                    const DistrictBattle::Squads& squads) {
    const ObjID troopID(EnumCategory::Troop, 1, CreateBattleSecondID());
    const ObjID teamID(ObjID::MakeContentID(EnumCategory::Team, side, 1, 0), CreateBattleSecondID());
    INFO_COMBAT_TROOP_DATA troop{.TeamID = teamID,
                                 .UserID = player,
                                 .TroopID = troopID,
                                 .CommonSkillPoint = INFO_COMBAT_COMMON_SKILLPOINT_DATA(),
                                 .CombatAIState = std::vector<std::uint8_t>{0, pauseSkillAI}};
    for (std::size_t place = 0; place < squads.size(); ++place) troop.SquardData.push_back(Squad(place, squads[place]));
    return troop;
}

std::vector<std::uint8_t> DistrictBattle::CreateData(std::int32_t district, const Squads& squads) {
    const DistrictRow* const row = RowOf(district);
    const auto* const map = row ? COMMON_BATTLE_MAP_INFO::Instance().GetTABLE(row->BattleMapKind) : nullptr;
    // An empty result is how Start learns that the district or its map is unknown. Returning here
    // also leaves the battle data manager untouched.
    if (!map) return {};
    BattleDataManager::Instance().InitializeBattleData();  // the client's own, unless a battle has brought others
    const ObjID fieldWorkerID(EnumCategory::FieldTask, 0, CreateBattleSecondID());
    const ObjID storyID(EnumCategory::District, district, CreateBattleSecondID());
    const ObjID combatID(ObjID::MakeContentID(EnumCategory::Combat, EnumBattle::BATTLE_DISTRICT, 0, map->KIND),
                         CreateBattleSecondID());
    INFO_COMBAT_BATTLE_DATA battle{
        .BattleEngineVersion = BattleAPI::EngineVersion(),
        .BattleMapFileVersion = map->MapVersion,
        .FieldWorkerID = fieldWorkerID,
        .CombatID = combatID,
        .StoryID = storyID,
        .SkillPointRatio = static_cast<float>(COMMON_BATTLE_VALUE::BATTLE_BEGIN_SKILLPOINT_RATIO) * 0.0001f,
        .Success_AND = {row->Success_AND.begin(), row->Success_AND.end()},
        .Fail_OR = {row->Fail_OR.begin(), row->Fail_OR.end()},
        .Revise_Attacker = INFO_COMBAT_REVISE{1, 1},
        .Revise_Defender = INFO_COMBAT_REVISE{1, 1}};
    battle.Attacker.push_back(Troop(TeamSide::TEAM_SIDE_ATTACKER, User::UserBaseData().MyObjID, true, squads));
    // The defender has no player, so the district's story id stands in as its UserID.
    battle.Defender.push_back(Troop(TeamSide::TEAM_SIDE_DEFENDER, storyID, false, {}));

    const std::vector<std::uint8_t> none;
    return ToBytes(BT_BATTLE_ENTER_DATA{.InitData = ToBytes(BT_BATTLE_INIT_DATA{std::move(battle)}),
                                        .SaveData = none,
                                        .QDTData = none,
                                        .AutoData = none});
}

// Starting the battle

DistrictBattle::Squads DistrictBattle::CreateAutoSquad(std::int32_t district) {
    const DistrictRow* const row = RowOf(district);
    if (!row) return {};
    Squads squads;
    for (const SquadElementInfo& proposed : Util::MakeAutoSquad({.hostID = User::UserBaseData().MyObjID,
                                            .maxCount = row->SlotCount,
                                            .virtualMode = true,
                                            .requireHeroIDs = {row->RequireHero.begin(), row->RequireHero.end()}})) {
        const ObjID hero(EnumCategory::Hero, proposed.HeroKind);
        std::vector<ObjID>& squad = squads.emplace_back();
        squad.push_back(hero.ModUnitGradeLevel(proposed.GradeLevel).ModUnitLevel(proposed.HeroLevel));
        // SplitUnitCount gets its count from Value2, so the proposal's Value1 is passed on as the
        // second value.
        for (const ObjID& unit : proposed.Units) squad.push_back(unit.ModValues(1, unit.Value1()));
    }
    return squads;
}

void DistrictBattle::Start(std::int32_t district, const Squads& squads) {
    BattleEntry entry{.PlayerDBID = User::UserID()};
    entry.EnterData = Nested<proto::BT_BATTLE_ENTER_DATA>(CreateData(district, squads));
    // The check comes before the fade, so a failure leaves the player in the current scene.
    if (!entry.EnterData) return QDebug::LogError("CreateDistrictBattleData is Failed");
    // The entry is captured by value because the callback may run after Start has returned.
    SceneChangeManager::PlayScreenFadeInOut({.m_MiddleCB = [entry] { GameFlow::GoTo(StageType::StageBattle, entry); }});
}

// Both tutorial functions look the kind up from the running battle, so nothing has to be
// remembered between play and stop. Outside a district battle the result is 0 and they do nothing.
static std::int64_t Tutorial() {  // 0: none
    const ObjID& story = BattleManager::Info().StoryID;
    const bool isDistrict = BattleManager::IsDistrict() && story.Category() == EnumCategory::District;
    const DistrictRow* const row = isDistrict ? RowOf(static_cast<std::int64_t>(story.KIND())) : nullptr;
    return row ? row->TutorialKind : 0;
}
void DistrictBattle::PlayDistrictTutorial() {
    if (const std::int64_t kind = Tutorial()) TutorialManager::PlayFreeTutorial(kind);
}
void DistrictBattle::StopDistrictTutorial() {
    if (const std::int64_t kind = Tutorial()) TutorialManager::StopFreeTutorial(kind);
}

}  // namespace game
