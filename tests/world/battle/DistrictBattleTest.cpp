/*
 * Checks a district battle from its squads to what it leaves behind. The first two tests call
 * DistrictBattle directly, once for how a count is split and once for the exact bytes of
 * CreateData, which are rebuilt with Hand and compared as a whole. The fixture tests run a battle
 * through the stages instead. Tables, clock, user and LocalData are shared state, so they have to
 * be set before the battle is made.
 */
#include <gtest/gtest.h>

#include <functional>

#include "core/time/GameTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_BATTLE_MAP_INFO.h"
#include "data/tables/COMMON_BATTLE_VALUE.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "data/tables/COMMON_UNIT_SOLDIER_INFO.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"
#include "net/messages/Nested.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/GS_DISTRICT.h"
#include "net/proto/INFO_COMBAT.h"
#include "tools/TableWriter.h"
#include "world/battle/BattleDataManager.h"
#include "world/battle/BattleFixture.h"
#include "world/battle/DistrictBattle.h"
#include "world/battle/Hand.h"

namespace game {
namespace {

// The count is spread evenly and the last unit takes what is left over: 50 soldiers make three
// units of 12 and one of 14. Category and count together decide how many units there are.
TEST(DistrictBattles, DivideSquadsIntoUnits) {
    using enum EnumCategory;
    // A hero is one unit of 1 even with a count of 3, and a count of 0 gives no units at all, not
    // an empty one.
    const struct {
        EnumCategory category;
        std::int64_t count;
        std::vector<std::int64_t> units;
    } cases[] = {
        {Soldier, 1, {1}},
        {Soldier, 5, {2, 3}},
        {Soldier, 10, {3, 3, 4}},
        {Soldier, 50, {12, 12, 12, 14}},
        {Soldier, 100, {20, 20, 20, 20, 20}},
        {Soldier, 999'999, {83333, 83333, 83333, 83333, 83333, 83333, 83333, 83333, 83333, 83333, 83333, 83336}},
        {Vehicle, 7, {7}},
        {Vehicle, 12, {6, 6}},
        {Aircraft, 150, {50, 50, 50}},
        {Hero, 3, {1}},
        {Vehicle, 0, {}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(DistrictBattle::SplitUnitCount(c.category, c.count), c.units)
            << static_cast<int>(c.category) << " x " << c.count;
    }
}

TEST(DistrictBattles, TellTheLibraryWhoFightsWhere) {
    // District 4 points at map 9, which the map table below lacks. The conditions of district 3
    // end up as ID lists near the end of the message.
    LoadSample<COMMON_DISTRICT_INFO>(R"(
        [DISTRICTBATTLE]
        KIND  BattleMapKind  Success_AND                 Fail_OR
        3     8              (Structure.5)(Structure.6)  (Hero.5)
        4     9              -                           -
    )");
    LoadSample<COMMON_BATTLE_MAP_INFO>("[TABLE]\nKIND MapVersion\n8 6");
    LoadSample<COMMON_UNIT_SOLDIER_INFO>(
        "[TABLE]\nKIND MaxLife Defense DodgeRating WalkSpeed RunSpeed\n1 500 3 4 1.5 2.5");
    LoadSample<COMMON_BATTLE_VALUE>(
        "[CONST]\nBATTLE_BEGIN_SKILLPOINT_RATIO 3000\nBATTLE_STAT_BASE_ADVANTAGE_DAMAGE 5000");
    User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 77);
    // The 5 in Value2 is the number of soldiers, so this one ID becomes two units of 2 and 3, both
    // with grade 2 and level 9.
    const ObjID soldiers = ObjID(EnumCategory::Soldier, 1).ModValue2(5).ModUnitGradeLevel(2).ModUnitLevel(9);
    const DistrictBattle::Squads squads{{ObjID(EnumCategory::Hero, 5, 1, 1)}, {soldiers}};
    EXPECT_TRUE(DistrictBattle::CreateData(4, squads).empty());  // its map is missing

    // With no instance left, CreateData has to set up the tables itself. The instance goes again
    // after the check, so no later test finds it already filled.
    BattleDataManager::DestroyInstance();
    GameTimer::Instance().Set(12'345'000);
    const std::vector<std::uint8_t> bytes = DistrictBattle::CreateData(3, squads);
    EXPECT_TRUE(BattleDataManager::Instance().IsInitialized()) << "no server sends tables for it";
    BattleDataManager::DestroyInstance();
    const Nested<proto::BT_BATTLE_ENTER_DATA> enter(bytes);
    ASSERT_TRUE(enter);
    const Nested<proto::BT_BATTLE_INIT_DATA> init(enter->InitData());
    ASSERT_TRUE(init);
    // Ids start from the clock: 12,345,000 on the timer gives 12,345 above the last six digits.
    // The lower digits aren't checked, so the first id is read from the message and the expected
    // ones count on from it.
    std::int64_t id = ObjID(init->InitData()->FieldWorkerID()).Value1();
    EXPECT_EQ(id / 1'000'000, 12'345);

    // Ids are numbered in the order in which they are made up.
    Hand hand;
    using Made = Hand::Made;
    // If the first id is n, the story has n+1 and the combat n+2. The attacking troop and its team
    // get n+3 and n+4, the first squad and its hero n+5 and n+6, the second squad and its two
    // units n+7 to n+9, the defender n+10 and n+11.
    const std::int64_t fieldWorkerID = id++, storyID = id++, combatID = id++;
    const auto unit = [&](std::int64_t content, const std::vector<Hand::Field>& known, std::int64_t health,
                          std::int64_t count, bool isSoldier) {
        // FlatBuffers lays data out in the order in which it is built, so moving one of these
        // calls changes the bytes even if the values stay the same.
        const Made unitID = hand.ID(content, id++), position = hand.Vector(0, 0, 0), enhanced = hand.Nothing();
        std::vector<Hand::Field> status;
        for (int scale = 1; scale <= 7; ++scale) status.push_back({scale, 1.0f});
        for (const int scale : {9, 10}) status.push_back({scale, 1.0f});
        status.insert(status.end(), {{12, 1.5f}, {13, 1.0f}, {14, 1.0f}});
        // The first is the health of one head, the next two that of the whole unit: three soldiers
        // of 500 give 1500. Record takes the width from the type, so these must stay 64-bit.
        status.insert(status.end(),
                      {{15, health}, {16, health * count}, {17, health * count}, {18, isSoldier ? 3 : 1}});
        if (isSoldier) status.insert(status.end(), {{19, 4}, {20, 1.5f}, {21, 2.5f}});
        status.insert(status.end(), {{22, count}, {24, enhanced}});
        std::vector<Hand::Field> fields{{0, unitID}};
        fields.insert(fields.end(), known.begin(), known.end());
        fields.push_back({3, position});
        fields.push_back({5, hand.Record(status)});
        return hand.Record(fields);
    };
    // The units come as a function because the squad must draw its id before they draw theirs,
    // while their records must be written before the list that refers to them. A troop does the
    // same with its squads.
    const auto squad = [&](std::int64_t place, const std::function<std::vector<Made>()>& makeUnits) {
        const std::int64_t squadID = id++;
        const std::vector<Made> units = makeUnits();
        const Made own = hand.ID(Content(1000, 0, place), squadID), engaged = hand.List(units);
        const Made damaged = hand.Nothing(), scale = hand.List<float>({}), buffs = hand.Nothing();
        return hand.Record({{0, own}, {1, engaged}, {2, damaged}, {3, scale}, {4, buffs}});
    };
    const auto troop = [&](std::int64_t side, std::int64_t user, std::int64_t userID, std::uint8_t pausesSkills,
                           const std::function<std::vector<Made>()>& makeSquads) {
        const std::int64_t troopID = id++, teamID = id++;
        const std::vector<Made> made = makeSquads();
        const Made team = hand.ID(Content(1004, side, 100'000), teamID), player = hand.ID(user, userID);
        const Made own = hand.ID(Content(1001, 0, 1), troopID), points = hand.Record({}), scale = hand.List<float>({});
        const Made ai = hand.List<std::uint8_t>({0, pausesSkills}), list = hand.List(made);
        return hand.Record({{0, team}, {1, player}, {2, own}, {3, points}, {4, scale}, {5, ai}, {6, list}});
    };
    const std::int64_t story = Content(504, 0, 3);
    const Made attacker = troop(1, User::UserBaseData().MyObjID.ContentID(), 77, 1, [&] {
        const Made first = squad(1, [&] { return std::vector{unit(Content(1005, 0, 5), {{1, 1}}, 1, 1, false)}; });
        const Made second = squad(2, [&] {
            const Made two = unit(Content(1006, 0, 1), {{1, 9}, {2, 2}}, 500, 2, true);
            return std::vector{two, unit(Content(1006, 0, 1), {{1, 9}, {2, 2}}, 500, 3, true)};
        });
        return std::vector{first, second};
    });
    const Made defender = troop(2, story, storyID, 0, [] { return std::vector<Made>(); });
    const Made five = hand.ID(Content(1060, 0, 5)), six = hand.ID(Content(1060, 0, 6)),
               hero = hand.ID(Content(1005, 0, 5));
    const Made fieldWorker = hand.ID(Content(106, 0, 0), fieldWorkerID);
    const Made combat = hand.ID(Content(1002, 9, 8), combatID), district = hand.ID(story, storyID);
    const Made attackers = hand.List<Made>({attacker}), defenders = hand.List<Made>({defender});
    const Made success = hand.List<Made>({five, six}), fail = hand.List<Made>({hero});
    const Made revised = hand.Record({{0, 1.0f}, {1, 1.0f}}), revisedToo = hand.Record({{0, 1.0f}, {1, 1.0f}});
    const Made battle = hand.Record({{0, BattleAPI::EngineVersion()},
                                     {1, std::int64_t{6}},
                                     {2, fieldWorker},
                                     {3, combat},
                                     {4, district},
                                     {6, 3000 * 0.0001f},
                                     {8, attackers},
                                     {9, defenders},
                                     {10, success},
                                     {11, fail},
                                     {12, revised},
                                     {13, revisedToo}});
    // The finished inner message is a byte list inside the outer one, so it needs a builder of its
    // own. Comparing whole buffers also catches a field that is written where it should be left
    // out.
    Hand whole;
    const Made data = whole.List(hand.Finish(hand.Record({{0, battle}}))), save = whole.List<std::uint8_t>({});
    const Made tables = whole.List<std::uint8_t>({}), automatic = whole.List<std::uint8_t>({});
    EXPECT_EQ(bytes, whole.Finish(whole.Record({{0, data}, {1, save}, {2, tables}, {3, automatic}})));
}

// The server takes no part in the battle until it is over.
TEST_F(BattleFixture, ADistrictIsFoughtForFromSquadsToResult) {
    LoadSample<COMMON_DISTRICT_INFO>("[DISTRICTBATTLE]\nKIND BattleMapKind\n3 1");
    Login();
    StageManager::ChangeStage<InGame>();
    Pass(1);
    // A step that does nothing is in place while the running battle is looked at; it is taken out
    // again before the wait for the result.
    StandIn::Instance().onStep = [] {};
    DistrictBattle::Start(3, {{ObjID(EnumCategory::Hero, 5, 1, 1), ObjID(EnumCategory::Soldier, 1, 1, 5)}});
    Pass(4);
    EXPECT_EQ(BattleManager::CombatState(), EnumCombatState::Update);
    EXPECT_TRUE(BattleManager::IsDistrict());
    // One hero and two units from five soldiers, split into 2 and 3, account for the 3.
    EXPECT_EQ(BattleContainer::Instance().GetAllUnits().size(), 3U + 12) << "who holds it stands there, too";
    StandIn::Instance().onStep = {};
    Pass(12);
    EXPECT_EQ(Asked<proto::GS_DISTRICT_BATTLE_COMPLETE_REQ>()->KIND(), 3);
    EXPECT_FALSE(StageManager::IsCurrentStage(StageType::StageBattle));
    EXPECT_TRUE(BattleContainer::Instance().GetAllUnits().empty());
    EXPECT_EQ(frame().scale, 1);
}

TEST_F(BattleFixture, ADistrictsRulesForSkillsEndWithItsBattle) {
    LoadSample<COMMON_DISTRICT_INFO>("[DISTRICTBATTLE]\nKIND BattleMapKind AutoSkill\n3 1 1");
    Login();
    StageManager::ChangeStage<InGame>();
    Pass(1);
    StandIn::Instance().onStep = [] {};
    // Both start as the opposite of what is expected in the battle, so it has to change them and
    // leaving it has to put them back.
    LocalData::PauseCombatAutoSkill = false;
    LocalData::BattleSkillCommandable = true;
    DistrictBattle::Start(3, {{ObjID(EnumCategory::Hero, 5, 1, 1), ObjID(EnumCategory::Soldier, 1, 1, 5)}});
    Pass(4);
    EXPECT_TRUE(LocalData::PauseCombatAutoSkill);
    EXPECT_FALSE(LocalData::BattleSkillCommandable);
    // The stage changes in mid-battle, so the values must come back without a result.
    StageManager::ChangeStage<InGame>();
    Pass(1);
    EXPECT_FALSE(LocalData::PauseCombatAutoSkill);
    EXPECT_TRUE(LocalData::BattleSkillCommandable);
}

}  // namespace
}  // namespace game
