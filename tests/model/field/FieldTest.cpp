/*
 * Checks how the client follows the part of the map that the player sees, and how it asks for the
 * daily rewards of cities. Field turns the looked-at cell into a sector and asks the server for
 * the sectors around it; FieldSectorManager remembers when each of them was last told of, so that
 * known ones aren't asked for again. The tests play the server by calling Upsert or Receive, and
 * move the clock with pass. The reward tests combine the holder of a city, the player's guild and
 * the time of the next reset.
 */
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/tables/COMMON_FIELD_SECTOR_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "model/User.h"
#include "model/events/AlarmManager.h"
#include "model/field/CityRewardContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldSectorManager.h"
#include "model/field/FieldSight.h"
#include "model/guild/GuildPlayer.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_FIELD.h"
#include "net/proto/INFO_GAMEOBJECT.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "world/WorldObjectManager.h"

namespace game {
namespace {

using enum EnumLODType;
using Sectors = std::vector<FieldSector>;

// Sectors of LOD_1 are 100 cells wide, so a cell's sector can be read off its hundreds.
void LoadSectors() {
    LoadSample<COMMON_FIELD_SECTOR_INFO>(R"(
        [CONST]
        DEFAULT_SECTOR_VOLUME  100
        [LODTABLE]
        LODKIND  SectorVolume
        1        100
        2        300
        3        1024)");
}

TEST(FieldSector, CoversTheMapAndHasItsNeighbours) {
    LoadSectors();
    // The ID packs x, y and LOD into decimal places: 3 * 10'000'000'000 + 5 * 100'000 + 2.
    EXPECT_EQ(FieldSector(3, 5, LOD_2).ID, 30'000'500'002u);
    // The map has 1024 cells a side. Cell 1023 lies in sector 10, which is cut off at the edge;
    // cell 1024 and sector 11 are outside.
    EXPECT_EQ(FieldSector::Of({1023, 1023}), FieldSector(10, 10, LOD_1));
    EXPECT_FALSE(FieldSector::Of({1024, 0}).IsValid() || FieldSector(11, 0, LOD_1).IsValid() ||
                 FieldSector().IsValid());
    // The margin of 5 is clipped to the map: x runs from 995 to the edge at 1024, so 29 cells, and
    // y from 0 to 105.
    EXPECT_EQ(FieldSector(10, 0, LOD_1).Cells(5), (CellRect{{995, 0}, 29, 105}));
    // A corner sector has three neighbours, and the list starts with the sector itself. One of
    // LOD_3 covers the whole map and so has none.
    EXPECT_EQ(FieldSector(0, 0, LOD_1).Around(), (Sectors{{0, 0, LOD_1}, {0, 1, LOD_1}, {1, 1, LOD_1}, {1, 0, LOD_1}}));
    EXPECT_EQ(FieldSector(1, 1, LOD_1).Around().size(), 9u);
    EXPECT_EQ(FieldSector(0, 0, LOD_3).Around().size(), 1u);
}

// Starts with the player looking at cell (150, 150), in sector (1, 1), and with all nine sectors
// around it known to the client.
struct Eyesight : GameFixture {
    Field& field = (Field::DestroyInstance(), Field::Instance());

    Eyesight() {
        LoadSectors();
        // Must be set before the eyesight is turned on below; the destructor sets it back, as it
        // is static and would reach into other tests.
        WorldObjectManager::ViewServerID = 1;
        field.InitFieldLookup({150, 150}, LOD_1);
        field.TurnOnEyesight();
        const auto* const first = Asked<proto::GS_FIELD_EYESIGHT_UPDATE_REQ>();
        EXPECT_EQ(first->OnOff(), 1);
        EXPECT_EQ(first->FieldObjectSectorIDs().size(), 9u);
        // Stands in for the server's answer. Without it the nine sectors would count as not yet
        // told of.
        Field::FieldSectorManager().Upsert(field.EyesightSector().Around());
    }
    ~Eyesight() override { WorldObjectManager::ViewServerID = 0; }
};

TEST_F(Eyesight, AsksForWhatIsNewToTheClient) {
    // Sector (1, 1) ends at 200 and a third of a sector is about 33 cells. So 230 still keeps the
    // old sector, while 235 further down moves on to (2, 1).
    field.SetFieldLookup({230, 150}, LOD_1);  // less than a third of a sector beyond the edge
    EXPECT_EQ(field.EyesightSector(), FieldSector(1, 1, LOD_1));
    EXPECT_TRUE(HasAskedNothing());  // also sets the clock, by the answer to its ping

    pass(1);
    field.UpdateCurrentEyesightRegion(false);
    EXPECT_TRUE(field.SetFieldLookup({235, 150}, LOD_1));
    // Around (2, 1) the sectors have x from 1 to 3, and the client already had those from 0 to 2.
    const auto* const request = Asked<proto::GS_FIELD_EYESIGHT_UPDATE_REQ>();
    EXPECT_EQ(request->PosX(), 235);
    EXPECT_EQ(request->FieldObjectSectorIDs().size(), 3u);  // the column of sectors that the client didn't have
    EXPECT_EQ(request->FieldTaskSectorIDs().size(), 6u);
}

TEST_F(Eyesight, AsksAtMostFiveTimesASecondAndLosesNoMove) {
    // A quarter of a second is just longer than the 0.2 seconds that must lie between two
    // requests.
    pass(0.25);
    EXPECT_TRUE(field.SetFieldLookup({350, 150}, LOD_1));
    EXPECT_EQ(Asked<proto::GS_FIELD_EYESIGHT_UPDATE_REQ>()->PosX(), 350);
    // Comes too soon after the last request and is held back.
    field.SetFieldLookup({550, 150}, LOD_1);
    EXPECT_TRUE(HasAskedNothing());
    pass(1);
    // The same cell again: the move that was held back must not count as done, or the server would
    // never hear of it.
    EXPECT_TRUE(field.SetFieldLookup({550, 150}, LOD_1));
    EXPECT_EQ(Asked<proto::GS_FIELD_EYESIGHT_UPDATE_REQ>()->PosX(), 550);

    field.TurnOffEyesight();
    EXPECT_EQ(Asked<proto::GS_FIELD_EYESIGHT_UPDATE_REQ>()->OnOff(), 0);
    // Enough time for a request, so the silence that follows is due to the eyesight being off.
    pass(1);
    field.SetFieldLookup({150, 150}, LOD_1);
    EXPECT_TRUE(HasAskedNothing());
}

TEST_F(Eyesight, AsksAgainWhenNoAnswerComes) {
    constexpr ePACKET_ID kRequest = ePACKET_ID::GS_FIELD_EYESIGHT_UPDATE_REQ;
    // Runs 48 frames of a quarter second and returns the number of requests. CountAsked starts
    // anew with each call, so the three results don't add up.
    const auto lookAt = [&](FieldCell cell) {  // for twelve seconds
        for (int i = 0; i < 48; ++i) {
            pass(0.25);
            // The update is told whether the lookup has just sent a request of its own.
            field.UpdateCurrentEyesightRegion(!field.SetFieldLookup(cell, LOD_1));
        }
        return CountAsked(kRequest);
    };
    EXPECT_EQ(lookAt({150, 150}), 0) << "the client knows what is there";
    // Nothing is upserted for the new place, so the request goes out once more within the twelve
    // seconds.
    EXPECT_EQ(lookAt({750, 750}), 2) << "the first answer was lost";
    Field::FieldSectorManager().Upsert(field.EyesightSector().Around());
    EXPECT_EQ(lookAt({750, 750}), 0);
}

TEST_F(Eyesight, GoesAheadOfACameraThatMovesForward) {
    const engine::Quat straight{1, 0, 0, 0};
    field.RefreshEyesight({100, 0, 100}, {110, 0, 100}, straight, LOD_1, 0);
    // The cell lies ahead of the second point by the last argument: 120 + 25 = 145.
    field.RefreshEyesight({110, 0, 100}, {120, 0, 100}, straight, LOD_1, 25);
    EXPECT_EQ(field.LookupCoord(), (FieldCell{145, 100}));
    // Going backward, the 25 is ignored and the cell is that of the second point.
    field.RefreshEyesight({100, 0, 100}, {90, 0, 100}, straight, LOD_1, 25);
    EXPECT_EQ(field.LookupCoord(), (FieldCell{90, 100}));
    // At LOD_2 just the eyesight follows the camera; the lookup cell stays where LOD_1 left it.
    field.RefreshEyesight({100, 0, 100}, {200, 0, 100}, straight, LOD_2, 0);
    EXPECT_EQ(field.LookupCoord(), (FieldCell{90, 100})) << "not from afar";
    EXPECT_EQ(field.EyesightCoord(), (FieldCell{200, 100}));
}

TEST_F(Eyesight, SectorsAreFreshForHalfASecondOrWhileThePlayerLooks) {
    auto& sectors = Field::FieldSectorManager();
    EXPECT_TRUE(sectors.FindAllExpiredSectorsBy(field.EyesightSector()).empty());
    pass(0.4);
    // Renews the four sectors around the corner while they are still fresh. After another 0.4
    // seconds the other five of the nine are 0.8 seconds old and have expired.
    sectors.RefreshValidSectorsLifecycle({0, 0, LOD_1});
    pass(0.4);
    EXPECT_EQ(sectors.FindAllExpiredSectorsBy(field.EyesightSector()).size(), 5u);
    EXPECT_EQ(sectors.Verify(), 5);
    sectors.RefreshSectorsAsExpired({0, 0, LOD_1});
    // Renewing works only on sectors that haven't expired, so all four stay expired until the
    // server tells of them again.
    sectors.RefreshValidSectorsLifecycle({0, 0, LOD_1});  // looking there doesn't make old sectors fresh
    EXPECT_EQ(sectors.FindAllExpiredSectorsBy({0, 0, LOD_1}).size(), 4u);
}

TEST_F(Eyesight, KnowsWhatIsWhereThePlayerLooks) {
    // Sector (1, 1) covers cells 100 to 199 and its neighbours 0 to 299. Lookup and eyesight
    // agree, as the fixture sets both to the same place.
    const struct {
        FieldCell cell;
        bool isIn, isAround;
    } cases[] = {
        {{199, 100}, true, true}, {{200, 100}, false, true}, {{300, 100}, false, false}, {{-1, 0}, false, false}};
    for (const auto& c : cases) {
        for (const Sight sight : {Sight::Lookup, Sight::Eyesight}) {
            EXPECT_EQ(IsInSight(c.cell, sight), c.isIn) << c.cell.x;
            EXPECT_EQ(IsAroundSight(c.cell, sight), c.isAround) << c.cell.x;
        }
    }
}

TEST_F(Eyesight, TellsOnceWhatTheServerHasLongNotToldOf) {
    auto& sectors = Field::FieldSectorManager();
    const ObjID near(EnumCategory::Monster, 1, 1), far(EnumCategory::Monster, 1, 2);
    for (const ObjID& id : {near, far}) {
        const int place = id == near ? 150 : 900;
        const auto bytes = ToBytes(answer::INFO_GAMEOBJECT{.GameObjID = id, .Pos_X = place, .Pos_Y = place});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    }
    pass(20);
    // News of a sector also counts for the objects in it, so the near monster is no longer idle,
    // while the far one hasn't been told of for 20 seconds.
    sectors.Upsert({FieldSector::Of({150, 150})});
    const auto idle = [&](const Sectors& except) {
        std::string names;
        for (const ObjID& id : sectors.TakeIdle(LOD_1, TimeSpan(10000), 20, except)) {
            names += id == near ? "near" : id == far ? "far" : "";
        }
        return names;
    };
    EXPECT_EQ(idle({}), "far");
    // Taking an object restarts its wait, so it isn't reported again at once.
    EXPECT_EQ(idle({}), "");
    // Now both have waited 11 seconds, more than the 10 allowed, but the far one is left out by
    // its sector.
    pass(11);
    EXPECT_EQ(idle({FieldSector::Of({900, 900})}), "near");
}

// City 5 has a daily reward in the table, and the player is in guild 50. Who holds the city is
// told by the object record that Show sends.
struct CityRewards : GameFixture {
    const ObjID city{EnumCategory::City, 5}, guild{EnumCategory::Guild, 0, 50};

    CityRewards() {
        Field::DestroyInstance();
        User::Instance().GuildID = guild;
        LoadSample<COMMON_SIEGE_INFO>(R"(
            [TABLE]
            KIND  DailyReward
            5     (Resource.5:500))");
    }
    ~CityRewards() override { Field::DestroyInstance(); }
    void Show(EnumSiegeWarStatus status) { Show(status, guild); }
    void Show(EnumSiegeWarStatus status, const ObjID& holder) {
        const auto bytes = ToBytes(answer::INFO_GAMEOBJECT{
            .GameObjID = city,
            .Description = answer::INFO_GAMEOBJECT_DESC_CITY{
                .ScheduleStatus = static_cast<int>(status), .SiezeGuildID = holder, .PreSiezeGuildID = holder}});
        Field::FieldObjectContainer().Upsert(*Nested<proto::INFO_GAMEOBJECT>(bytes));
    }
};

TEST_F(CityRewards, AreAskedForOnceADayWhileTheGuildHoldsACity) {
    auto& rewards = User::CityRewardContainer();
    EXPECT_FALSE(rewards.CheckRequestCondition_DailyReward());
    // While the siege runs, the guild can't claim the city's reward, though it is named as the
    // holder.
    Show(EnumSiegeWarStatus::Run);
    EXPECT_FALSE(rewards.CheckRequestCondition_DailyReward());
    EXPECT_TRUE(HasAskedNothing());
    Show(EnumSiegeWarStatus::None);
    // The check itself sends the request when the rewards are unknown, and returns false until the
    // answer has come.
    EXPECT_FALSE(rewards.CheckRequestCondition_DailyReward());
    EXPECT_TRUE(Asked<proto::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ>());
    // With the next reset still 100 seconds ahead the rewards count as known, until news of a
    // siege makes them out of date.
    rewards.SetRequestCondition_DailyReward(Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow()) + 100);
    EXPECT_TRUE(rewards.CheckRequestCondition_DailyReward());
    Receive(answer::GS_FIELD_CITY_SIEGEWAR_INFO_NFY{.CityKind = 5});
    EXPECT_FALSE(rewards.CheckRequestCondition_DailyReward()) << "a siege has ended";
    User::Instance().GuildID = ObjID(EnumCategory::Guild, 0, 60);
    EXPECT_FALSE(CityRewardContainer::HaveDailyRewardInGuild(User::Instance().GuildID));
}
// So a window that is already open at midnight shows the new rewards, too.
TEST_F(CityRewards, AreAskedForAgainAtMidnightAndAfterALostConnection) {
    constexpr ePACKET_ID kRequest = ePACKET_ID::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_REQ;
    Show(EnumSiegeWarStatus::None);
    const std::int64_t midnight = Util::ConvertDateTimeToUTCSeconds(RealTimer::UtcNow()) + 100;
    const auto answer = [&] {
        Receive(answer::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_ACK{.Infos = {{.CityID = city}},
                                                                 .NextDailyResetRealTime = midnight});
    };
    answer();
    // The server start time is the one already stored, so this is a new connection to the same
    // server. The rewards are asked for again even though their reset is still ahead.
    Receive(answer::GS_BASE_GAMESTART_ACK{.ServerStartTime = LocalData::ServerStartTime.Value()});
    EXPECT_EQ(CountAsked(kRequest), 1);
    answer();
    AlarmManager::Instance().Reset();
    // Nothing happens a second before the reset; 3 seconds after it one request goes out, and a
    // second later no other follows.
    for (const int seconds : {-1, 3, 4}) {
        RealTimer::Instance().Set(Util::ConvertUTCSecondsToDateTime(midnight + seconds));
        AlarmManager::Instance().Update();
        EXPECT_EQ(CountAsked(kRequest), seconds == 3) << seconds;
    }
    AlarmManager::DestroyInstance();
}
TEST_F(CityRewards, AreOfTheGuildThatThePlayerIsIn) {
    JoinGuild(50, {Member(7, Rank::R1)});
    Show(EnumSiegeWarStatus::None);
    Receive(answer::GS_FIELD_CITY_SIEGEWAR_REWARD_VERIFY_ACK{.Infos = {{.CityID = city, .CanDailyReward = true}}});
    // Counts anew at each call, since the holder and the player's guild change between the checks.
    const auto count = [] { return User::CityRewardContainer().GetNewMarkCount_CItyDailyReward(false); };
    EXPECT_EQ(count(), 1);
    Show(EnumSiegeWarStatus::None, ObjID(EnumCategory::Guild, 0, 60));
    EXPECT_EQ(count(), 0) << "the guild has lost the city";
    // The reward comes back without a new answer from the server: it stays stored, and the holder
    // of the city decides whether it counts.
    Show(EnumSiegeWarStatus::None);
    EXPECT_EQ(count(), 1);
    // Now the player has left while guild 50 keeps the city, so the reward is no longer theirs.
    JoinGuild(60, {Member(7, Rank::R1)});
    EXPECT_EQ(count(), 0);
}

}  // namespace
}  // namespace game
