// Tests the small game server's rules for the player's base.
#include "core/Enums.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_BOMB.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_RANK.h"
#include "net/proto/GS_SNIPERMODE.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "net/proto/GS_UNIT.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_BUILDING.h"
#include "net/proto/INFO_ITEM.h"
#include "net/request/GS_ANIMAL.h"
#include "net/request/GS_BATTLE.h"
#include "net/request/GS_BOMB.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_DISTRICT.h"
#include "net/request/GS_EXPLORE.h"
#include "net/request/GS_GUILD.h"
#include "net/request/GS_MACHINEGUN.h"
#include "net/request/GS_PLUNDER.h"
#include "net/request/GS_RANK.h"
#include "net/request/GS_SNIPERMODE.h"
#include "net/request/GS_SUPPRESSION.h"
#include "net/request/GS_TIMEDTASK.h"
#include "net/request/GS_UNIT.h"
#include "net/request/GS_USER.h"
#include "peer/Answer.h"
#include "peer/GameRules.h"
#include "peer/Life.h"
#include "peer/Player.h"
#include "peer/SampleRows.h"
#include "peer/base/Buildings.h"
#include "peer/base/SecretService.h"
#include "peer/base/ShootingRange.h"
#include "peer/battles/Campaign.h"

namespace game {
namespace {

// Adds nothing to GameRules, but gives the tests of the base a suite name of their own.
struct GameRulesOfBase : GameRules {};

// Only the ids and levels are quick to find out, which counts when thousands of orders are replayed.
TEST(Buildings, HaveTheSameLevelsWithoutTheirRecords) {
    // The world is put together by hand here, because Buildings and Levels are called on a player
    // directly and not through requests.
    peer::Accounts accounts;
    peer::Payments payments;
    peer::Faults faults{{}, {}};
    peer::Diary diary;
    peer::GameWorld world{accounts, payments, faults, 1'700'000'000, diary, true, false, {}};
    peer::Player player(world, {1, 1001});
    peer::LiveAgain(player);
    // Maps compare by id, so the two functions may list the buildings in different orders. A
    // building missing from one of them or a different level fails the test.
    std::map<ObjID, int> whole, levels;
    for (const auto& building : peer::Buildings(player)) whole[building.BuildingID] = building.LV;
    for (const auto& building : peer::Levels(player)) levels[building.BuildingID] = building.LV;
    EXPECT_EQ(levels, whole);
}

TEST(SecretService, OffersOthersFreeOfChargeEachDay) {
    peer::SecretService service;
    // Times are in milliseconds. Five changes on the first day use up what is free and drive the
    // price above 20 gold.
    for (int i = 0; i < 5; ++i) service.OfferOthers(0);
    EXPECT_GT(service.PriceOfOthers(1).gold, 20);
    service.OfferOthers(peer::kDayMS);
    // One change has been made on the new day and the next is still free, so the count has started
    // again from the beginning.
    EXPECT_EQ(service.PriceOfOthers(peer::kDayMS + 1).gold, 0);
}

TEST_F(GameRulesOfBase, LetTheWallsRecoverWhileHeIsAway) {
    // Returns the two times from which the recovery of the walls is reckoned. Were they set anew
    // on his return, the hour away would be lost to the walls.
    const auto since = [this] {
        const auto data = Data(eLoaderGroup::ENUM::Building);
        const auto* const castle = Find<proto::INFO_BUILDING_DESC_CASTLE>(eBuildingKind::HEAD_QUARTER,
                                                                          Open<proto::INFO_BASE>(data)->Building());
        return std::pair(castle->LastRepairTime(), castle->FreeRepairTime());
    };
    const auto before = since();
    Wait(60 * 60);
    Come();
    EXPECT_EQ(since(), before);
}

TEST_F(GameRulesOfBase, LetSoldiersLoafAboutUntilTheyAreDrilled) {
    const ObjID barrack(EnumCategory::Building, 200, 200);
    // Tells whether the server accepted the drill; a refused request has no answers.
    const auto drill = [&] { return Does(request::GS_BUILDING_REWARD_REQ{.BuildingID = barrack}).has_value(); };
    // The wait is longer than the half hour between drills, so the refusal below can only come
    // from the barrack's level.
    Wait(31 * 60);
    EXPECT_FALSE(drill());  // a barrack this small has no drills
    EXPECT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = barrack, .RightNow = true}));
    // The upgrade doesn't restart the waiting time: the 31 minutes before it still count.
    EXPECT_TRUE(drill());
    EXPECT_FALSE(drill());
    // 29 minutes are one too few, and coming back must neither shorten nor restart the wait. The
    // further minute completes the 30.
    Wait(29 * 60);
    Come();
    EXPECT_FALSE(drill());
    Wait(60);
    EXPECT_TRUE(drill());
}

TEST_F(GameRulesOfBase, BringDeerAndBombsThatGoAgain) {
    constexpr auto kFood = static_cast<std::int64_t>(EnumResourcePoint::Food);
    const auto found = [this] {  // empty: nothing
        const auto data = Data(eLoaderGroup::ENUM::Etc);
        const auto& all = Open<proto::INFO_BASE>(data)->Emotion();
        return all.empty() ? ObjID() : ObjID(all[0].ObjID());
    };
    const auto isCaught = [this](const ObjID& deer) {
        return Does(request::GS_ANIMAL_REWARD_REQ{.ObjID = deer}).has_value();
    };
    // The first thing appears 20 minutes after the beginning: nothing is there at 19, and the deer
    // is there one minute later.
    Wait(19 * 60);
    EXPECT_TRUE(found().IsEmpty());
    Wait(60);
    const ObjID first = found();
    const std::int64_t food = Assets()[kFood];
    EXPECT_TRUE(isCaught(first));
    // The deer is gone once it is caught. Together with the 500 food below this shows that it pays
    // a single time.
    EXPECT_FALSE(isCaught(first));
    Come();
    EXPECT_TRUE(found().IsEmpty());
    EXPECT_EQ(Assets()[kFood], food + 500);
    // This is minute 50, and the second deer is there. It stays for less than the 10 minutes that
    // follow, so catching it at minute 60 is refused.
    Wait(30 * 60);
    const ObjID second = found();
    EXPECT_FALSE(second.IsEmpty());
    Wait(10 * 60);
    EXPECT_FALSE(isCaught(second)) << "it has gone";
    // At minute 80 the thing found is a bomb, which is removed with a request of its own.
    Wait(20 * 60);
    const auto removed = Does(request::GS_BOMB_REMOVAL_RESULT_REQ{.ObjID = found()});
    ASSERT_TRUE(removed);
    const auto& told = *Open<proto::GS_BOMB_REMOVAL_RESULT_ACK>(removed->front().message);
    EXPECT_TRUE(told.Result());
    // The answer must name the removed bomb with its flag set, as success alone doesn't take it
    // off the client's list.
    EXPECT_TRUE(told.Emotion().size() == 1 && told.Emotion()[0].RemoveFlag()) << "else the client still counts it";
}

TEST_F(GameRulesOfBase, FreeOneDistrictAfterTheOther) {
    const auto isFreed = [this](int district) {
        return Does(request::GS_DISTRICT_BATTLE_COMPLETE_REQ{.KIND = district, .Win = true}).has_value();
    };
    EXPECT_FALSE(isFreed(3)) << "the second isn't open";
    const ObjID headquarters(EnumCategory::Building, 1, 1);
    // Two upgrades at once raise the headquarters from level 3 to 5, which opens what the third
    // district needs.
    for (int level = 4; level <= 5; ++level)
        Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = headquarters, .RightNow = true});
    EXPECT_TRUE(isFreed(3));
    // A district that is free can't be freed again.
    EXPECT_FALSE(isFreed(3));
    EXPECT_FALSE(isFreed(4)) << "there is none";

    std::int64_t plots = 0;  // open now
    // Sums the building plots of all districts. The column also may hold other things, so only
    // those of the category Position count.
    for (const auto& row : peer::SampleRows("COMMON_DISTRICT_INFO", "[DISTRICT]")) {
        plots += std::ranges::count(row.Things("ConstructBuilding"), EnumCategory::Position,
                                    [](const ObjID& place) { return place.Category(); });
    }
    const auto row = peer::SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]", {{"KIND", 1}, {"Level", 5}});
    // The limit in the table for headquarters of level 5 has to match the plots, otherwise some
    // would stay empty or some buildings would have no place.
    EXPECT_EQ(row->Number("ResourceBuildingLimit"), plots) << "he can build on all of them";
}

TEST_F(GameRulesOfBase, HaveAnHourInWhichBuildersAreQuicker) {
    const auto upgrade = [this](int kind) {  // how many seconds it takes; 0: refused
        const auto begun =
            Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = ObjID(EnumCategory::Building, kind, kind)});
        if (!begun) return std::int64_t{0};
        const auto& work = Open<proto::GS_BUILDING_UPGRADE_ACK>(begun->front().message)->TimedTask()[0];
        // The task's times are in milliseconds.
        return (work.EndTime() - work.BeginTime()) / 1'000;
    };
    EXPECT_EQ(upgrade(200), 60);  // a barrack to its third level
    // Long enough for the first upgrade to be finished and for the quicker hour to have begun.
    Wait(25 * 60);
    // Quicker means a higher speed and not a shorter time: 120 / 1.2 = 100 seconds, while taking
    // off 20% would give 96.
    EXPECT_EQ(upgrade(200), 100);  // to its fourth: 20% quicker than the usual 120
    // At minute 85 the hour is over, so the headquarters take the full time that the table gives
    // for level 4.
    Wait(60 * 60);
    const auto headquarters = peer::SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]", {{"KIND", 1}, {"Level", 4}});
    EXPECT_EQ(upgrade(1), headquarters->Number("TimeUpgrade"));
}

TEST_F(GameRulesOfBase, TellOnceThatHeroesAreBackFromASecretMission) {
    // Sends a ping and looks for news about the operation center, where the missions are run.
    // Updates of other buildings don't count.
    const auto isTold = [this] {
        const auto answers = Does(request::GS_USER_PING_REQ{});
        return std::ranges::any_of(*answers, [](const peer::Answer& answer) {
            if (answer.protocol != ePACKET_ID::GS_BASE_ASSET_UPDATE_NFY) return false;
            const auto& buildings = Open<proto::GS_BASE_ASSET_UPDATE_NFY>(answer.message)->Buildings();
            return std::ranges::any_of(buildings, [](const proto::INFO_BUILDING& building) {
                return ObjID(building.BuildingID()).KIND() ==
                       static_cast<std::uint64_t>(eBuildingKind::OPERATIONCENTER);
            });
        });
    };
    constexpr int kShort = 9430, kSeconds = 20;
    ASSERT_TRUE(Does(request::GS_UNIT_MISSION_REQ{.KIND = kShort, .Units = {ObjID(EnumCategory::Hero, 1, 1)}}));
    EXPECT_FALSE(isTold());
    // The news is due as soon as the 20 seconds of the mission are over, and the second ping must
    // not repeat it.
    Wait(kSeconds);
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
}

TEST_F(GameRulesOfBase, FindAnotherPartOfTheWeaponThatHoldsItNeverBack) {
    constexpr int kDepot = 9430, kConvoy = 9431, kSeconds = 44;  // one early: the client's clock may be ahead
    // Keeps the description of the weapon from the latest mission, replacing the one before.
    std::vector<std::uint8_t> weapon;
    int missions = 0;
    for (const int kind : {kConvoy, kDepot, kDepot}) {
        ASSERT_TRUE(Does(request::GS_UNIT_MISSION_REQ{
            .KIND = kind, .Units = {ObjID(EnumCategory::Hero, 1, 1), ObjID(EnumCategory::Hero, 2, 2)}}));
        Wait(kSeconds);
        // A mission's id carries its kind and a running number over all kinds, so the three
        // missions here have the numbers 1, 2 and 3.
        const auto brought = Does(
            request::GS_UNIT_MISSION_REWARD_REQ{.MissionObjID = ObjID(EnumCategory::UnitMission, kind, ++missions)});
        ASSERT_TRUE(brought);
        const auto& told = Open<proto::GS_UNIT_MISSION_REWARD_ACK>(brought->front().message)->Item()[0].Description();
        // The bytes are copied because the answer that holds them ends with this turn of the loop.
        weapon.assign(told.begin(), told.end());
    }
    // Three missions have brought three different parts; a part found twice would leave fewer
    // elements.
    EXPECT_EQ(Open<proto::INFO_ITEM_DESC_TREASURE>(weapon)->Elements().size(), 3);
    EXPECT_EQ(Open<proto::INFO_ITEM_DESC_TREASURE>(weapon)->LV(), 2);
}

TEST_F(GameRulesOfBase, OpenBarrelsForTheOilThatAnOrderTakes) {
    const auto oil = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Oil)]; };
    const ObjID barrel(EnumCategory::Item, 201, 1);
    LeadSoldiers();
    // The stage has to be won once before GS_SUPPRESSION_SWEEP_REQ can repeat it, which is what
    // burns the oil below.
    Does(request::GS_EXPLORE_BATTLE_START_REQ{
        .KIND = 942'001, .SquadIDs = {ObjID(EnumCategory::Squad, 0, 1), ObjID(EnumCategory::Squad, 0, 2)}});
    Does(request::GS_BATTLE_FINISH_REQ{.FieldWorkerID = peer::Campaign::kBattle});
    constexpr int kOilForOne = 20, kMostAtOnce = 99;
    // Spends oil until less than the price of one sweep is left. With 2,500 oil the first request
    // makes 99 sweeps for 1,980, and the second makes 26 for the other 520. A refused sweep ends
    // the test here, as the loop would otherwise never finish.
    while (oil() >= kOilForOne) {
        const std::int64_t count = std::min<std::int64_t>(oil() / kOilForOne, kMostAtOnce);
        ASSERT_TRUE(Does(request::GS_SUPPRESSION_SWEEP_REQ{.Count = count, .Stage = 942'001}));
    }
    request::GS_BUILDING_PRODUCT_REQ missile{
        .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::MISSILE_CENTER, eBuildingKind::MISSILE_CENTER),
        .ProductID = static_cast<std::int64_t>(ObjID(EnumCategory::Missile, 939'001).ContentID()),
        .ProductCount = 1};
    // Fewer than 20 oil are left, so the missile can't be paid for without opening a barrel.
    EXPECT_FALSE(Does(missile));
    const std::int64_t barrels = Held(barrel), before = oil();
    missile.NeedItemIDs = {barrel};
    EXPECT_TRUE(Does(missile));
    // One barrel adds 500 oil and the missile takes 100 of it; the rest stays with him.
    EXPECT_EQ(oil(), before + 500 - 100);
    EXPECT_EQ(Held(barrel), barrels - 1);
}

TEST_F(GameRulesOfBase, SpeedUpNothingButTheWorkThatHeMeans) {
    // Starts the training of one soldier and returns the id of that work.
    const auto trains = [this] {
        const auto begun = Does(request::GS_BUILDING_PRODUCT_REQ{
            .BuildingID = ObjID(EnumCategory::Building, eBuildingKind::BARRACK, eBuildingKind::BARRACK),
            .ProductID = static_cast<std::int64_t>(kRifleman.ContentID()),
            .ProductCount = 1});
        return Open<proto::GS_BUILDING_PRODUCT_ACK>(begun->front().message)->TimedTask()[0].TaskUID();
    };
    // The research begins before the training, so speeding up simply the oldest work would hit the
    // wrong one.
    const auto learned = Does(request::GS_BUILDING_LEARN_REQ{.LearnKIND = 1, .LearnLV = 2});
    ASSERT_TRUE(learned);
    const std::int64_t research =
        Open<proto::GS_BUILDING_LEARN_ACK>(learned->front().message)->TimedTask()[0].TaskUID();
    const auto finishes = [](std::int64_t work) {
        return request::GS_TIMEDTASK_ACCELERATION_REQ{.TaskUID = work,
                                                      .AccelItem = {ObjID(EnumCategory::Item, 959'800, 20)}};
    };
    const auto sped = Does(finishes(trains()));
    ASSERT_TRUE(sped);
    const auto* const done = Open<proto::GS_TIMEDTASK_ACCELERATION_ACK>(sped->front().message);
    EXPECT_EQ(ObjID(done->TimedTask()[0].GameObjID()).KIND(), static_cast<std::uint64_t>(eBuildingKind::BARRACK));
    // The research can still be finished, which shows that the first request left it alone. The
    // second attempt is refused because the work is done.
    EXPECT_TRUE(Does(finishes(research)));
    EXPECT_FALSE(Does(finishes(research)));
}

TEST_F(GameRulesOfBase, RankHimByAllThatHisMachineGunHasHit) {
    constexpr std::int32_t kMachineGun = 46'062, kHeroes = 46'211;
    // Returns his points and by how many places he has risen. A smaller rank is better, so the old
    // rank minus the new one is positive for a rise.
    const auto hitsAndRise = [this](std::int32_t ranking = kMachineGun) {
        const auto ranks = Does(request::GS_RANK_SIMPLE_REQ{.RankKIND = {ranking}});
        const auto& own = Open<proto::GS_RANK_SIMPLE_ACK>(ranks->back().message)->RankInfos()[0];
        return std::pair(int(own.MyRankingPoint()), own.MyOldRank() - own.MyRank());
    };
    EXPECT_EQ(hitsAndRise(), std::pair(0, 0));
    EXPECT_EQ(hitsAndRise(kHeroes).second, 0) << "all begin with them";
    // The hits of both matches add up, 8 + 33 = 41; a ranking by the best match would show 33.
    for (const int match : {8, 33})
        EXPECT_TRUE(Does(request::GS_MACHINEGUN_MODE_REWARD_REQ{.KIND = 1, .KillCnt = match}));
    EXPECT_EQ(hitsAndRise(), std::pair(41, 7)) << "past all of level 3, and of level 4";
    // Points and rise must be the same after his return, so coming back doesn't make the new rank
    // the old one.
    Come();
    EXPECT_EQ(hitsAndRise(), std::pair(41, 7));
}

TEST_F(GameRulesOfBase, LoadTheMachineGunAgainAfterItsLastMatch) {
    // Distinguishes three cases: the gun is ready, it is empty, or the answers say nothing about
    // it.
    const auto tells = [](const std::vector<peer::Answer>& answers) {  // whether the gun can be manned; none: not told
        const auto* const gun = FindNews<proto::INFO_BUILDING_DESC_NANOMODE>(eBuildingKind::MACHINEGUNMODE, answers);
        return gun ? std::optional(static_cast<bool>(gun->State())) : std::nullopt;
    };
    const request::GS_MACHINEGUN_MODE_REWARD_REQ match{.KIND = 1, .KillCnt = 1};
    Data(eLoaderGroup::ENUM::Etc);
    Wait(1);  // the server takes the time 0 for none
    // The first four matches leave the gun usable and bring no news of it. The fifth is the last
    // and reports it as empty.
    for (int i = 0; i < 4; ++i) EXPECT_EQ(tells(*Does(match)), std::nullopt);
    EXPECT_EQ(tells(*Does(match)), false);
    Wait(30 * 60);
    // After half an hour an ordinary ping brings the news, without the client asking for the gun.
    EXPECT_EQ(tells(*Does(request::GS_USER_PING_REQ{})), true);
}

TEST_F(GameRulesOfBase, HoldAPrisonerForADay) {
    const auto works = [this] { return Does(request::GS_PLUNDER_LABOR_REQ{}).has_value(); };
    EXPECT_TRUE(works());
    // 20 hours are within the day, and 5 more make 25. If his return restarted the day, only 5
    // hours would have passed at the end and the prisoner would still work.
    Wait(20 * 60 * 60);
    Come();
    EXPECT_TRUE(works());
    Wait(5 * 60 * 60);
    EXPECT_FALSE(works());
}

TEST_F(GameRulesOfBase, ResearchOneThingOfEachKindAtATime) {
    constexpr std::int64_t kWalls = 947'001, kArmour = 947'003;
    JoinGuild();
    // The two belong to different types, 20 and 21, so both can be open at once.
    for (const auto& [type, kind] : {std::pair(20, kWalls), {21, kArmour}}) {
        ASSERT_TRUE(Does(request::GS_GUILD_RESEARCH_OPEN_REQ{.Type = type, .Kind = kind, .LV = 1}));
    }
    // Contributions take turns, three of 200 food for each. If opening or paying for one closed
    // the other, a later turn would be refused.
    for (const std::int64_t kind : {kWalls, kArmour, kWalls, kArmour, kWalls, kArmour}) {
        const auto given = Does(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{
            .Kind = kind, .AssetKind = static_cast<std::int64_t>(EnumResourcePoint::Food), .AssetAmount = 200});
        ASSERT_TRUE(given) << "neither puts an end to the other";
    }
    // The third contribution completed the walls, so a fourth has nothing left to pay for.
    EXPECT_FALSE(Does(request::GS_GUILD_RESEARCH_CONTRIBUTE_REQ{
        .Kind = kWalls, .AssetKind = static_cast<std::int64_t>(EnumResourcePoint::Food), .AssetAmount = 200}))
        << "it is learned";
}

TEST_F(GameRulesOfBase, RaiseTwoBuildingsWithASecondBuilder) {
    const auto begins = [this](eBuildingKind kind, int place) {
        return Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = ObjID(EnumCategory::Building, kind, place)})
            .has_value();
    };
    EXPECT_TRUE(begins(eBuildingKind::HEAD_QUARTER, 1));
    // The only builder is busy with the headquarters, so the barrack is refused although nothing
    // else stands in its way.
    EXPECT_FALSE(begins(eBuildingKind::BARRACK, 200));
    Buy("builder");
    // The second builder must still be there when he comes back, while the headquarters are being
    // raised.
    Come();
    EXPECT_TRUE(begins(eBuildingKind::BARRACK, 200));
}

TEST(ShootingRange, PaysOnceForEachLevel) {
    peer::ShootingRange range;
    // Just enough for the loop: 50 rounds with two shots each.
    range.AddBullets(100);
    std::size_t rewards = 0;
    for (std::int64_t now = 0; now < 50; ++now) {
        constexpr std::int64_t kRest = 5 * 60 * 1'000;
        // Each round lies five minutes after the one before, and Renew has to come before the
        // shots to set up the range for that time.
        range.Renew(now * kRest);
        constexpr auto kWays = static_cast<EnumCategory>(1);
        // The second part of the target's id is the hit points left, so 0 means that the shot
        // kills.
        const auto shot = range.Shoot(*Open<proto::GS_SNIPERMODE_SHOT_REQ>(ToBytes(request::GS_SNIPERMODE_SHOT_REQ{
                                          .TargetUnit = ObjID(ObjID::MakeContentID(kWays, 1), 0, 0)})),
                                      now * kRest);
        const auto other = range.Shoot(*Open<proto::GS_SNIPERMODE_SHOT_REQ>(ToBytes(request::GS_SNIPERMODE_SHOT_REQ{
                                           .TargetUnit = ObjID(ObjID::MakeContentID(kWays, 2), 0, 1)})),
                                       now * kRest);
        rewards += shot.won.size() + other.won.size();
    }
    // The points gathered are enough for all levels, and each row of the table must have paid
    // once. Further rounds must add nothing.
    EXPECT_EQ(rewards, peer::SampleRows("COMMON_SNIPER_LV_INFO", "[TABLE]").size());
}

TEST(ShootingRange, PaysMoreForKillsWithoutAMissBetweenThem) {
    struct Hit {
        int target, left;  // target 0: a miss; left: hit points
    };
    // Fires the given shots at a new range and returns the points told after the last of them. The
    // parameter combo is the count expected once target 2 is killed.
    const auto pointsFor = [](std::initializer_list<Hit> hits, int combo) {
        peer::ShootingRange range;
        range.AddBullets(10);
        std::int64_t points = 0;
        for (const auto& [target, left] : hits) {
            const ObjID unit(ObjID::MakeContentID(static_cast<EnumCategory>(1), target), left, target - 1);
            // A miss is sent as an empty id, so the unit built above is used for hits alone.
            const auto asked = ToBytes(request::GS_SNIPERMODE_SHOT_REQ{.TargetUnit = target ? unit : ObjID()});
            const auto shot = range.Shoot(*Open<proto::GS_SNIPERMODE_SHOT_REQ>(asked), 0);
            points = shot.answer.Asset[1].Value;
            // A wounding hit leaves the count at 1, a miss sets it to 0, and killing target 1
            // begins it with 1.
            EXPECT_EQ(shot.answer.ComboCnt, left > 0 ? 1 : target == 0 ? 0 : target == 1 ? 1 : combo);
        }
        return points;
    };
    // Both rows have three shots and kill the same two targets. In the first the count goes 1, 1,
    // 2, as wounding doesn't break it; in the second it goes 1, 0, 1. The unbroken row earns 10
    // points more.
    EXPECT_EQ(pointsFor({{1, 0}, {2, 2}, {2, 0}}, 2), pointsFor({{1, 0}, {0, 0}, {2, 0}}, 1) + 10);
}

}  // namespace
}  // namespace game
