/*
 * Checks how building records change the player's buildings and what follows from them: buffs,
 * events, harvests, castle repair, data handed to other containers, and requests to the server.
 * Most tests send records through the local Receive and then look at the shared BuildingContainer,
 * while the clock and the sample tables fix the numbers. A record replaces what was known of its
 * building, so the outcome often depends on the state left by the record before it. The last
 * fixture adds a connected session, because its test is about a request that goes out.
 */
#include "core/time/GameTimer.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/AttendanceContainer.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/PlunderContainer.h"
#include "model/buffs/BuffContents.h"
#include "net/SessionFixture.h"
#include "net/answer/GS_BUILDING.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_LOGIN.h"
#include "requests/Session.h"
#include "tools/TableWriter.h"

namespace game {
namespace {

using Record = answer::INFO_BUILDING;

Record BuildingRecord(eBuildingKind kind, int level, eBuildingStatus status = eBuildingStatus::Enable) {
    return {.BuildingID = BuildingContainer::IDOf(kind),
            .LV = level,
            .SubLV = 1,
            .Status = static_cast<std::int8_t>(status)};
}
template <class Description>
Record Described(eBuildingKind kind, const Description& description) {
    Record record = BuildingRecord(kind, 1);
    // The description is written as a message of its own and carried as bytes, so its type has to
    // be the one that belongs to the kind of building.
    record.Description = ToBytes(description);
    return record;
}
// The repair acknowledgement serves as a carrier for a list of any buildings. This overload hides
// the one in game, so other messages need the qualified name.
void Receive(std::vector<Record> buildings) {
    game::Receive(answer::GS_BUILDING_CASTLE_REPAIR_ACK{.Building = std::move(buildings)});
}

struct PlayersBuildings : LocalStore {
    PlayersBuildings() {
        // The clock takes milliseconds, while the times in the records are seconds: this is second
        // 10,000.
        GameTimer::Instance().Set(10'000'000);
        LoadSample<COMMON_BUFF_INFO>(R"(
            [TABLE]
            KIND  Type     Recipient  BuffTarget  Properties
            10    Passive  Own        (Soldier)   (MaxLife.0:ADD:7)
            11    Passive  Own        (Soldier)   (MaxLife.0:ADD:20)
        )");
        // A level can have several sublevels, each with its own row. Kind 200 has a row for 3 and
        // 2 as well, but no way leads there from 3 and 1, because 3 is its MaxLevel.
        LoadSample<COMMON_BUILDING_INFO>(R"(
            [CONST]
            DEFAULT_SUBLEVEL  1
            [TABLE]
            KIND  Level  SubLevel  Skills     Products      Properties
            200   1      1         (Buff.10)  (Soldier.5)   -
            200   2      1         (Buff.11)  -             -
            200   2      2         (Buff.11)  -             -
            200   3      1         -          -             -
            200   3      2         -          -             -
            300   1      1         -          (Resource.1)  (OutTurnPerTime.601:1:100)(Capacity.601:1:250)
            202   1      1         -          -             (Capacity.1006:1:40)
            [DEFAULT]
            KIND  MaxLevel
            200   3
        )");
    }
    template <class Event>
    void Hear(const std::function<void(const Event&)>& listener) {
        // The wrapper outlives this call, so it keeps a copy of the listener. What the listener
        // itself captured by reference must last as long as events can reach it.
        const auto listen = [listener](std::string_view, const EventParam& param) {
            if (const auto* const event = param.As<Event>()) listener(*event);
        };
        GameEventHandler::Instance().Dispatcher().AttachListener(listen, eEventPriority::Normal, {Event::ID});
    }
    BuildingContainer& buildings = User::BuildingContainer();
};

TEST_F(PlayersBuildings, GrantTheBuffsOfTheirStepWhileTheyWork) {
    const auto life = [] {
        const std::uint64_t soldier = ObjID::MakeContentID(EnumCategory::Soldier, 1);
        return User::CUserBuffManager()
            .GetBuffValue({.target = soldier, .effect = BuffContents::EffectID(EnumBuffCategory::MaxLife)})
            .ADD;
    };
    struct Step {
        int level;
        eBuildingStatus status;
        int life;
    };
    // The order matters, as each step starts from the one before. A repeated record must not stack
    // 7 to 14, level 2 replaces 7 by 20 instead of adding up to 27, and a locked or disabled
    // building grants nothing.
    for (const auto& [level, status, expected] : {Step{1, eBuildingStatus::Locked, 0},
                                                  {1, eBuildingStatus::Enable, 7},
                                                  {1, eBuildingStatus::Enable, 7},
                                                  {2, eBuildingStatus::Enable, 20},
                                                  {2, eBuildingStatus::Disable, 0},
                                                  {1, eBuildingStatus::Enable, 7}}) {
        Receive({BuildingRecord(eBuildingKind::BARRACK, level, status)});
        EXPECT_EQ(life(), expected) << level;
    }
    // The last step left a bonus of 7, so this shows that clearing the buildings withdraws their
    // buffs too.
    buildings.Clear();
    EXPECT_EQ(life(), 0);
}

TEST_F(PlayersBuildings, TellWhatABatchDidToEach) {
    using enum eBuildingKind;
    const ObjID barrack = BuildingContainer::IDOf(BARRACK), inn = BuildingContainer::IDOf(INN);
    // Comes before the listener is attached, so that the barrack has a previous state and its own
    // arrival isn't counted.
    Receive({BuildingRecord(BARRACK, 1)});
    int heard = 0;
    Hear<DATA_BASE_INFO_BUILDING>([&](const DATA_BASE_INFO_BUILDING& event) {
        ++heard;
        EXPECT_EQ(event.updatedBuildingDic.size(), 2u);
        EXPECT_EQ(event.GetSimpleInfoPrev(barrack).Level, 1);
        EXPECT_EQ(event.GetSimpleInfoCurr(barrack).Level, 2);
        // The barrack changed its level but not its status, so it is missing here. The inn is new,
        // which counts as a change of status.
        EXPECT_FALSE(event.updatedStatusBuildingDic.contains(barrack));
        EXPECT_FALSE(event.GetSimpleInfoPrev(inn).isDataExist);
        EXPECT_TRUE(event.updatedStatusBuildingDic.contains(inn));
        // The farm wasn't in the batch, so even asking for its previous state gives an invalid
        // answer.
        EXPECT_FALSE(event.GetSimpleInfoPrev(BuildingContainer::IDOf(FARM)).IsValid());
    });
    Receive({BuildingRecord(BARRACK, 2), BuildingRecord(INN, 1)});
    // The checks above run only inside the listener. The count proves that they ran, and that two
    // buildings share one event.
    EXPECT_EQ(heard, 1);
}

TEST_F(PlayersBuildings, KnowTheirNextStep) {
    struct Case {
        int level, subLevel;
        std::pair<int, int> next;  // {}: none
    };
    // Sublevels are used up before the level rises: 2 and 1 leads to 2 and 2, and then to 3 and 1.
    // A level with one sublevel, like 1, goes straight to the next level.
    for (const auto& [level, subLevel, next] : {Case{1, 1, {2, 1}}, {2, 1, {2, 2}}, {2, 2, {3, 1}}, {3, 1, {}}}) {
        Record record = BuildingRecord(eBuildingKind::BARRACK, level);
        record.SubLV = subLevel;
        Receive({record});
        const BuildingRow* const row = buildings.FindBuilding(eBuildingKind::BARRACK)->GetNextStepQDT();
        using Step = std::pair<int, int>;
        EXPECT_EQ(row ? Step(row->Level, row->SubLevel) : Step(), next) << level;
    }
}

TEST_F(PlayersBuildings, AreFoundByKindAndPlace) {
    const auto farm = [](int position, int level) {
        return Record{.BuildingID = BuildingContainer::IDOf(eBuildingKind::FARM, position), .LV = level};
    };
    Receive({farm(31, 4), farm(32, 9), farm(33, 2), BuildingRecord(eBuildingKind::INN, 1)});
    // A search by kind doesn't find farms that stand on numbered places, although there are three.
    // They are found by place, or through the highest level, which looks at all of them: 9 out of
    // 4, 9 and 2.
    EXPECT_EQ(buildings.FindBuilding(eBuildingKind::FARM), nullptr);
    EXPECT_EQ(buildings.FindBuilding(33)->BuildingLevel, 2);
    EXPECT_EQ(buildings.GetBuildingHighestLevel(eBuildingKind::FARM), 9);
    EXPECT_EQ(buildings.GetBuildingHighestLevel(eBuildingKind::BANK), 0);
    // The 40 is the Capacity of the row for kind 202 at level 1.
    EXPECT_EQ(buildings.GetBuildingUnitProductLimit(EnumCategory::Soldier), 40);
}

TEST_F(PlayersBuildings, FillAndAreHarvested) {
    // Seconds count from the harvest time in the record, 10,000.
    const auto at = [&](std::int64_t seconds) { GameTimer::Instance().Set((10'000 + seconds) * 1000); };
    Receive({Described(eBuildingKind::FARM, answer::INFO_BUILDING_DESC_HARVEST{.HarvestTime = 10'000})});
    const auto farm = buildings.GetData<ResourceBuildingObj>(BuildingContainer::IDOf(eBuildingKind::FARM));
    struct Case {
        std::int64_t seconds;
        float value, rate;
    };
    // At 100 an hour, 4500 seconds give 125, half of the capacity of 250. A clock 60 seconds
    // behind gives a negative value but a rate of 0, and 99,999 seconds would give over 2,700,
    // which is cut to 250.
    for (const auto& [seconds, value, rate] : {Case{-60, -60 * 100 / 3600.f, 0}, {4500, 125, 0.5f}, {99'999, 250, 1}}) {
        at(seconds);
        EXPECT_FLOAT_EQ(farm->GetCurrentHarvestValue(), value);
        EXPECT_EQ(farm->GetHarvestRate(), rate);
    }

    std::int64_t food = 0;
    Hear<DATA_BASE_INFO_BUILDING_HARVEST>(
        [&](const DATA_BASE_INFO_BUILDING_HARVEST& event) { food = event.nFoodValue; });
    at(4500);
    // The second id belongs to no building the player has, and it must neither fail nor add to the
    // sum. UpdateTime is the clock's present second, so filling starts again from 0.
    game::Receive(answer::GS_BUILDING_HARVEST_ACK{.BuildingID = {farm->MyObjID, ObjID(EnumCategory::Building, 301, 9)},
                                                  .UpdateTime = 14'500,
                                                  .UseAdBonus = true});
    EXPECT_EQ(food, 250) << "an advert shows twice the 125";
    // The object was fetched before the harvest and still shows the new state.
    EXPECT_EQ(farm->GetCurrentHarvestValue(), 0);
}

TEST_F(PlayersBuildings, MendTheCastleAsTimeGoesBy) {
    LoadSample<COMMON_BUILDING_CASTLE_INFO>(R"(
        [CONST]
        CASTLE_RECOVERY_HP  5
        [TABLE]
        LV  RegenTime
        1   60
    )");
    const auto castle = [&](std::int64_t hp) {
        Receive({Described(eBuildingKind::HEAD_QUARTER,
                           answer::INFO_BUILDING_DESC_CASTLE{
                               .HP = hp, .HPMAX = 100, .LastRepairTime = 9'880, .Attendance = {{.KIND = 3}}})});
        return buildings.Castle()->GetNowHP();
    };
    // From 9,880 to 10,000 are 120 seconds, two periods of 60 at 5 points each, so 50 becomes 60.
    // From 97 the same gain would reach 107 and stops at HPMAX.
    EXPECT_EQ(castle(50), 60) << "two minutes";
    EXPECT_EQ(castle(97), 100);
    // The castle's description carries attendance runs, which end up in their own container. The
    // record came twice, yet its run is held once.
    EXPECT_EQ(User::AttendanceContainer().Count(), 1);
}

TEST_F(PlayersBuildings, BringWhatTheyKeepForOtherContents) {
    const ObjID prisoner(EnumCategory::Hero, 5, 8);
    Receive({Described(eBuildingKind::POWCAMP,
                       answer::INFO_BUILDING_DESC_POWCAMP{.Plunders = {{.PlunderID = prisoner, .NextLaborTime = 1}}}),
             Described(eBuildingKind::FORGOTTENLAB,
                       answer::INFO_BUILDING_DESC_FORGOTTENLAB{.Records = {{.KIND = 2, .ClearScore = 30}}}),
             Described(eBuildingKind::GUILD_MARKET,
                       answer::INFO_BUILDING_DESC_GUILD_MARKET{.GoodsList = {ObjID(1), ObjID(2)},
                                                               .PurchaseIndexList = {1, -1, 9}})});
    EXPECT_EQ(User::PlunderContainer().GetPlunderCount(), 1);
    EXPECT_EQ(User::ForgottenLabContainer().GetTotalScore(), 30);
    // Purchases are indexes into the goods, counted from 0, so 1 marks the second. The -1 and the
    // 9 point at nothing and are ignored.
    const std::vector<std::pair<ObjID, bool>> goods = {{ObjID(1), false}, {ObjID(2), true}};
    EXPECT_EQ(buildings.GuildMarket()->itemList, goods);

    int icons = 0;
    GameEventHandler::Instance().Dispatcher().AttachListener([&](std::string_view, const EventParam&) { ++icons; },
                                                             eEventPriority::Normal,
                                                             {GameEvent::ID::UI_CHANGE_PLUNDER_ICON_STATE});
    const auto camp = buildings.FindBuilding(eBuildingKind::POWCAMP);
    // This query has a side effect: the first call that finds labor due raises the icon event,
    // while the second gives the same answer silently. The labor time of 1 is long past at second
    // 10,000.
    EXPECT_TRUE(camp->CanShowHarvestIcon() && camp->CanShowHarvestIcon());
    EXPECT_EQ(icons, 1);

    // A description that can't be read changes nothing.
    Record broken = BuildingRecord(eBuildingKind::FORGOTTENLAB, 2);
    broken.Description = std::vector<std::uint8_t>{1, 2, 3};
    Receive({broken});
    EXPECT_EQ(User::ForgottenLabContainer().GetTotalScore(), 30);
    // The rest of the record still applies: the level rises to 2, while the lab keeps its earlier
    // score.
    EXPECT_EQ(buildings.GetBuildingHighestLevel(eBuildingKind::FORGOTTENLAB), 2);
}

struct BuildingRequests : SessionFixture {
    BuildingRequests() {
        Connect();
        // The login is sent and read here, so that a test begins with no request of its own
        // outstanding.
        SendHandle::SendGS_LOGIN_REQ();
        EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
    }
};

TEST_F(BuildingRequests, HandOverGoodsThatWereSpedUp) {
    const auto barrack = [](int soldiers) {
        return Described(eBuildingKind::BARRACK,
                         answer::INFO_BUILDING_DESC_BARRACK{.Goods = std::vector<ObjID>(soldiers, ObjID(1006, 3, 50))});
    };
    auto& buildings = User::BuildingContainer();
    // The barrack has to exist before Modify can reach it, and it starts without goods so that the
    // next record brings new ones.
    Receive({barrack(0)});
    // The permission is good for one handover. Goods that appear next ask for an assignment and
    // use it up, so the same change from 0 to 1 later asks for nothing.
    buildings.Modify(BuildingContainer::IDOf(eBuildingKind::BARRACK),
                     [](BuildingObj& building) { building.AllowAutoAssign = true; });
    Receive({barrack(1)});
    Receive({barrack(0)});
    Receive({barrack(1)});  // these weren't sped up
    // This login marks the end of the requests: it is expected right after a single assignment,
    // which leaves no place for a second one.
    SendHandle::SendGS_LOGIN_REQ();
    const auto* const request = Asked<proto::GS_BUILDING_ASSIGN_REQ>();
    // Stops the test here, as the next line reads through the pointer.
    ASSERT_TRUE(request);
    EXPECT_EQ(ObjID(request->BuildingID()), BuildingContainer::IDOf(eBuildingKind::BARRACK));
    EXPECT_TRUE(Asked<proto::GS_LOGIN_REQ>());
}

}  // namespace
}  // namespace game
