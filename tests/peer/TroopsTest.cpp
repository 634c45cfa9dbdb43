// Tests the small game server's rules for soldiers, machines and their squads.
#include <map>

#include "core/Enums.h"
#include "net/messages/LoaderGroup.h"
#include "net/proto/GS_SQUAD.h"
#include "net/proto/GS_UNIT.h"
#include "net/proto/INFO_BASE.h"
#include "net/proto/INFO_FIRST.h"
#include "net/request/GS_ACHIEVEMENT.h"
#include "net/request/GS_BUILDING.h"
#include "net/request/GS_FIELD.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_UNIT.h"
#include "net/request/GS_USER.h"
#include "peer/GameRules.h"
#include "peer/troops/Veterans.h"

namespace game {
namespace {

// Sends single requests to the game's rules and checks what the player has afterwards: soldiers,
// tanks, iron, squads and improvements. The tests but the last go through Does, whose result is
// empty when a request is refused and otherwise holds the answers. Orders take time, so a test
// gives an order, lets time pass with Wait or LookIn, and then reads the player's data anew. The
// last test needs no player and calls peer::Veterans directly.
struct GameRulesOfTroops : GameRules {};

TEST_F(GameRulesOfTroops, BuildTanksBesideSoldiers) {
    const ObjID tank(EnumCategory::Vehicle, 1), rifleman(EnumCategory::Soldier, 1);
    const auto begins = [this](const ObjID& unit) {
        return Does(request::GS_BUILDING_PRODUCT_REQ{.ProductID = static_cast<std::int64_t>(unit.ContentID()),
                                                     .ProductCount = 2})
            .has_value();
    };
    const auto raise = [this](eBuildingKind kind) {
        const ObjID building(EnumCategory::Building, kind, kind);
        return Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = building, .RightNow = true}).has_value();
    };
    EXPECT_FALSE(begins(tank)) << "his factory is too small";
    // Headquarters come first: && asks for the factory after they have answered, and both are
    // raised at once, so no Wait is needed.
    EXPECT_TRUE(raise(eBuildingKind::HEAD_QUARTER) && raise(eBuildingKind::VEHICLE_FACTORY));
    EXPECT_TRUE(begins(tank) && begins(rifleman));
    EXPECT_FALSE(begins(tank)) << "it is busy";
    Wait(10);
    Does(request::GS_USER_PING_REQ{});
    Come();
    const auto data = Data(eLoaderGroup::ENUM::Building);
    // A map makes the comparison independent of the order in which units are listed, and comparing
    // the whole of it also catches a kind of unit that should not be there.
    std::map<std::uint64_t, int> units;
    for (const auto& unit : Open<proto::INFO_BASE>(data)->Unit())
        units[static_cast<std::uint64_t>(unit.ContentID())] = unit.Count();
    // The 62 riflemen are the 2 ordered here and 60 who were there before; of tanks there were
    // none.
    EXPECT_EQ(units, (std::map<std::uint64_t, int>{{rifleman.ContentID(), 62}, {tank.ContentID(), 2}}));
    Does(request::GS_ACHIEVEMENT_REWARD_REQ{.KIND = 4});
    const ObjID esra(EnumCategory::Hero, 5);
    EXPECT_TRUE(Does(request::GS_BUILDING_PRODUCT_ASSIGN_REQ{.ProductID = static_cast<std::int64_t>(esra.ContentID())}))
        << "who leads them comes for the letter among the rewards";
}

TEST_F(GameRulesOfTroops, LetTanksWinByWhatTheirFactoryAdds) {
    const ObjID tank(EnumCategory::Vehicle, 1);
    for (const auto kind : {eBuildingKind::HEAD_QUARTER, eBuildingKind::VEHICLE_FACTORY}) {
        const ObjID building(EnumCategory::Building, kind, kind);
        ASSERT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = building, .RightNow = true}));
    }
    constexpr int kTanks = 23;  // a little weaker than those whom they attack
    ASSERT_TRUE(Does(request::GS_BUILDING_PRODUCT_REQ{.ProductID = static_cast<std::int64_t>(tank.ContentID()),
                                                      .ProductCount = kTanks}));
    // The tanks have to be finished before the squad is filled with them: 23 at 5 each take 115.
    Wait(5 * kTanks);
    Does(request::GS_USER_PING_REQ{});
    Does(request::GS_SQUAD_AUTO_REQ{
        .RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, 1), .SquadUnits = {tank.ModValue1(kTanks)}}}});
    const auto iron = [this] { return Assets()[static_cast<int>(EnumResourcePoint::Iron)]; };
    // Read after the tanks were ordered, so that their price does not enter the difference.
    const std::int64_t before = iron();
    EXPECT_TRUE(Marches(EnumFieldTaskKind::Move));
    LookIn(6);
    // The iron is the proof of the victory: without the factory's addition 23 tanks would lose and
    // bring none.
    EXPECT_EQ(iron() - before, 200);
}

TEST_F(GameRulesOfTroops, TellOnlyOfTheSquadsThatHeFills) {  // the client sends out all squads in the answer
    const ObjID rifleman(EnumCategory::Soldier, 1);
    // Asks for squads as pairs of squad number and soldiers, and returns the answer in the same
    // form and in its own order. A squad without units is told as 0 soldiers.
    const auto fill = [&](std::vector<std::pair<int, int>> squads) {
        request::GS_SQUAD_AUTO_REQ asked;
        for (const auto& [squad, soldiers] : squads) {
            asked.RegisterSquads.push_back(
                {.SquadID = ObjID(EnumCategory::Squad, 0, squad), .SquadUnits = {rifleman.ModValue1(soldiers)}});
        }
        const auto answers = Does(asked);
        std::vector<std::pair<int, int>> told;
        for (const auto& squad : Open<proto::GS_SQUAD_AUTO_ACK>(answers->front().message)->Squads())
            told.emplace_back(ObjID(squad.GameObjID()).DatabaseID(),
                              squad.Units().empty() ? 0 : squad.Units()[0].Count());
        return told;
    };
    using Squads = std::vector<std::pair<int, int>>;
    EXPECT_EQ(fill({{2, 20}}), (Squads{{2, 20}}));
    EXPECT_EQ(fill({{1, 40}, {2, 20}}), (Squads{{1, 40}, {2, 20}}));
    // All 60 soldiers are in squads by now, so squad 2 can grow from 20 to 40 just if the 20 that
    // squad 1 gives up are free within the same request. The answer keeps the order asked for.
    EXPECT_EQ(fill({{2, 40}, {1, 20}}), (Squads{{2, 40}, {1, 20}})) << "they exchange soldiers";
    ASSERT_TRUE(Sends(EnumFieldTaskKind::Move, ObjID(EnumCategory::Monster, 1, 1)));
    // Squad 1 has left with 20 and keeps them although 40 are asked for; squad 2 is at home and
    // shrinks to 10.
    EXPECT_EQ(fill({{1, 40}, {2, 10}}), (Squads{{1, 20}, {2, 10}})) << "the first is out";
}

TEST_F(GameRulesOfTroops, RepairTanksAndCountThemAmongNoLosses) {
    const ObjID tank(EnumCategory::Vehicle, 1);
    for (const auto kind : {eBuildingKind::HEAD_QUARTER, eBuildingKind::VEHICLE_FACTORY}) {
        const ObjID building(EnumCategory::Building, kind, kind);
        ASSERT_TRUE(Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = building, .RightNow = true}));
    }
    constexpr int kTanks = 4;  // for each of two squads
    for (const int squad : {1, 2}) {
        ASSERT_TRUE(Does(request::GS_BUILDING_PRODUCT_REQ{.ProductID = static_cast<std::int64_t>(tank.ContentID()),
                                                          .ProductCount = kTanks}));
        // The factory refuses an order while it is busy, so the first squad's tanks must be
        // finished before the loop orders the next four.
        LookIn(3);
        Does(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = {{.SquadID = ObjID(EnumCategory::Squad, 0, squad),
                                                            .SquadUnits = {tank.ModValue1(kTanks)}}}});
    }
    const auto sends = [this](int squad) {
        return Does(request::GS_FIELD_TASK_CREATE_REQ{.TargetObjID = ObjID(EnumCategory::Monster, 3, 3),
                                                      .Type = static_cast<int>(EnumFieldTaskKind::Move),
                                                      .Squads = {ObjID(EnumCategory::Squad, 0, squad)}})
            .has_value();
    };
    const auto atHome = [&] {
        const auto data = Data(eLoaderGroup::ENUM::Building);
        int count = 0;
        for (const auto& unit : Open<proto::INFO_BASE>(data)->Unit())
            count += unit.ContentID() == static_cast<std::int64_t>(tank.ContentID()) ? unit.Count() : 0;
        return count;
    };
    ASSERT_TRUE(sends(1));
    LookIn(2);
    // The second squad sets out later, so its tanks are ready later, too: the count is 1 at first
    // and 2 after another look.
    ASSERT_TRUE(sends(2));
    Wait(60 * 60);
    Come();
    Does(request::GS_USER_PING_REQ{});
    EXPECT_EQ(atHome(), 1) << "the first is ready, whatever has happened since";
    LookIn(4);
    EXPECT_EQ(atHome(), 2);
    const auto data = Data(eLoaderGroup::ENUM::Etc);
    const auto* const hunt =
        Open<proto::INFO_FIRST_CONTENT_DESC>(Open<proto::INFO_BASE>(data)->FirstContents()[0].Description());
    // Machines that were hit count as lost in the hunt's record, but not as dead, since they can
    // be repaired.
    EXPECT_GT(hunt->LoseCount(), 0);
    EXPECT_TRUE(hunt->UnitDead().empty());
}

TEST_F(GameRulesOfTroops, ImproveSoldiersForGood) {
    const auto improves = [this](std::uint64_t figure) {  // false: refused, or it has failed
        const auto told = Does(
            request::GS_UNIT_STAT_ENHANCE_REQ{.QDTContentID = {ObjID::MakeContentID(EnumCategory::UnitStat, figure)}});
        // A refusal leaves told empty, so it is tested before the answer is opened; an answer may
        // still say that the attempt has failed.
        return told && Open<proto::GS_UNIT_STAT_ENHANCE_ACK>(told->front().message)->IsSucceed();
    };
    EXPECT_FALSE(improves(10)) << "his headquarters are too small";
    Does(request::GS_BUILDING_UPGRADE_REQ{.BuildingID = ObjID(EnumCategory::Building, 1, 1), .RightNow = true});
    // Both figures reach step 1 here. The next attempt at 10 fails and leaves it there, the one
    // after that reaches 2, its last step. The failure comes at a fixed attempt, so an added or
    // removed call could shift it.
    EXPECT_TRUE(improves(10) && improves(11));
    EXPECT_FALSE(improves(10)) << "what is harder fails now and then";
    EXPECT_TRUE(improves(10));
    EXPECT_FALSE(improves(10)) << "it is as good as it gets";
    Come();
    const auto data = Data(eLoaderGroup::ENUM::Building);
    std::vector<std::uint32_t> steps;
    for (const auto& stat : Open<proto::INFO_BASE>(data)->UnitStat()) steps.push_back(stat.UnitEnhanceLv());
    EXPECT_EQ(steps, (std::vector<std::uint32_t>{2, 1}));
    EXPECT_EQ(Open<proto::INFO_BASE>(data)->UnitSocket().size(), 1u);
}

TEST(Veterans, ExchangeTheBuffsOfAllSockets) {
    peer::Veterans veterans;
    const auto kinds = [&] {
        std::vector<std::int64_t> all;
        for (const auto& socket : veterans.Sockets()) all.push_back(socket.SocketKIND);
        return all;
    };
    for (const std::uint64_t figure : {10, 11, 12, 13, 20, 21, 22, 23, 30, 31}) {
        const auto asked = ToBytes(
            request::GS_UNIT_STAT_ENHANCE_REQ{.QDTContentID = {ObjID::MakeContentID(EnumCategory::UnitStat, figure)}});
        veterans.Improve(*Open<proto::GS_UNIT_STAT_ENHANCE_REQ>(asked));
        veterans.OpenSockets();
        for (int times = 0; times < 3; ++times) {
            const auto before = kinds();
            veterans.Exchange();
            // Each socket must change its kind, not just the set as a whole. While no socket is
            // open this checks nothing, which is why the number of sockets is checked at the end.
            for (std::size_t i = 0; i < before.size(); ++i) EXPECT_NE(kinds()[i], before[i]) << before.size();
        }
    }
    EXPECT_EQ(kinds().size(), 3u);
}

}  // namespace
}  // namespace game
