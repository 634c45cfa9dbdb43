// Tests the player's base, played with the whole client.
#include "app/SmallWorld.h"
#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/Windows.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/base/DistrictContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/missions/TutorialContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "peer/battles/BattleStandIn.h"
#include "requests/Base.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {
namespace {

// Plays the base as a player does: a test touches orders by a part of their text, then waits until
// a text appears or the client's model has the expected state. Touch, Shows and Until give false
// on failure, so chains with && stop at the first step that fails, and seen, the text shown so
// far, is printed with it. Several tests call ComeBack and check again, so that a result has to
// outlast a return to the game. Requests sent through SendHandle skip the windows where the way
// through them is not what is tested.
struct SmallWorldOfBase : SmallWorld {};

TEST_F(SmallWorldOfBase, OpensTheGroundUnderEachBuilding) {
    int buildings = 0;
    for (const WOViewTerritory* const view : WTerritoryObjContainer::All()) {
        const auto* const building = dynamic_cast<const BuildingCVTO*>(view);
        // Some views are no buildings, and some building views have no building behind them;
        // neither kind is counted.
        if (!building || !building->Building()) continue;
        ++buildings;
        const bool isOpen =
            User::DistrictContainer().CheckUnlockBuilding(building->buildingKind, building->OID().DatabaseID());
        EXPECT_TRUE(isOpen) << EnumText(building->buildingKind.value) << " hears no touch";
    }
    // Without this the test would also pass if the loop found no building.
    EXPECT_GT(buildings, 15);
}

TEST_F(SmallWorldOfBase, TearsDownAFarmUnlessItMayStay) {
    const ObjID farm = BuildingContainer::IDOf(eBuildingKind::FARM, 51);
    // The farm's timed task of whatever sort, or null when nothing is going on there.
    const auto work = [&] { return User::UserTimedTaskManager().First(farm, [](auto&) { return true; }); };
    // Succeeds once the task exists, so work() can be dereferenced after it.
    const auto tearDown = [&] {
        return Touch("FARM") && Touch("Information") && Touch("btn_buildingDestroy") && Touch("Yes") &&
               Until([&] { return work() != nullptr; });
    };
    ASSERT_TRUE(tearDown()) << seen;
    ASSERT_TRUE(Touch("FARM") && Touch("Information") && Touch("btn_buildingDestroyCancel") && Touch("Yes")) << seen;
    EXPECT_TRUE(Until([&] { return !work(); }));
    EXPECT_TRUE(User::BuildingContainer().Contains(farm));

    ASSERT_TRUE(tearDown()) << seen;
    // Asks for the end of the task instead of waiting for its time to run out.
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(work()->MyObjID);
    EXPECT_TRUE(Until([&] { return !User::BuildingContainer().Contains(farm); })) << seen;
    ComeBack();
    EXPECT_FALSE(User::BuildingContainer().Contains(farm));
    EXPECT_FALSE(terminal->Offers("What your fields have brought")) << seen;
}

TEST_F(SmallWorldOfBase, DeliversAtOnceWhatWasSpedUp) {
    const auto missiles = [] {
        const auto center = User::BuildingContainer().MissileCenter();
        return center ? center->HaveMissileCount() : 0;
    };
    // With the pings kept silent, the missile cannot come as news on one of them: speeding up has
    // to deliver it by itself.
    game.Faults().Add("silent:GS_USER_PING_REQ=99");
    ASSERT_TRUE(Touch("MISSILE_CENTER") && Touch("Missiles") && Touch("Build it")) << seen;
    ASSERT_TRUE(Touch("MISSILE_CENTER") && Touch("Speed up") && Touch("Speed up") && Touch("Use")) << seen;
    EXPECT_TRUE(Until([&] { return missiles() == 1; })) << seen;
    EXPECT_TRUE(Shows("Your missile is ready. You have 1 now.")) << seen;
}

TEST_F(SmallWorldOfBase, RefusesNothingAfterItIsDone) {
    for (const char* const touch : {"Barrack", "Upgrade", "Upgrade at once", "Yes", "Back", "Inn", "Units", "Riflemen",
                                    "Train them further", "Train them for"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("have become Grenadiers")) << seen;
    // seen gathers what is shown, so the wait gives a wrong refusal the time to appear before its
    // absence is checked.
    Wait(2);
    EXPECT_EQ(seen.find("Not now: Train them"), seen.npos) << "it is about to close" << seen;
}

TEST_F(SmallWorldOfBase, SpeedsUpWhatHeHasChosen) {
    // Recruiting starts first, so two tasks are running when the order to speed up is touched at
    // the headquarters, and the wrong one could be taken.
    for (const char* const touch :
         {"Barrack", "Train", "Recruit", "Headquarters", "Upgrade", "Upgrade (it takes", "Headquarters", "Speed up"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("5 minutes off the building")) << "not off the training of soldiers" << seen;
    ASSERT_TRUE(Touch("Gold")) << seen;
    EXPECT_TRUE(Shows("Gold 250 | chosen")) << "how much there is to spend" << seen;
}

TEST_F(SmallWorldOfBase, TellsAllThatIsPaidToHaveSomethingAtOnce) {
    ASSERT_TRUE(Touch("Barrack") && Touch("Train")) << seen;
    EXPECT_TRUE(Shows("Recruit at once for Food 2,000 and 2 gold")) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Barrack") && Touch("Upgrade")) << seen;
    EXPECT_TRUE(Shows("Upgrade at once for Food 500 and 6 gold")) << seen;
    // This opens the question whether to pay; it is answered with No below, so nothing is spent
    // before the next price is read.
    ASSERT_TRUE(Touch("Upgrade at once")) << seen;
    EXPECT_TRUE(Shows("It takes Food 500, too.")) << seen;
    ASSERT_TRUE(Touch("No") && Touch("Back") && Touch("Vehicle factory") && Touch("Build vehicles")) << seen;
    EXPECT_TRUE(Shows("Produce (it takes 00:25), Build at once for Food 1,500, Iron 500 and 3 gold")) << seen;
}

TEST_F(SmallWorldOfBase, LeadsToWhatHasToComeFirst) {
    // Needed leads from the tactic to the one it depends on, and one level of that, out of three,
    // is enough to free it.
    for (const char* const touch : {"Commander", "Tactics", "Night raids", "Needed", "Learn one level"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Night raids: you can learn this now, too")) << seen;
    ASSERT_TRUE(Shows("Swift raids | Level 1 / 3") && Touch("Night raids")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("Learn one level"); })) << seen;
    for (const char* const touch : {"Back", "Back", "Back", "To the field", "See it from far away", "Signs on the map",
                                    "Signs of bases and outposts (on)", "See it from nearby", "Rusty colossus"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Defeat level 1 Bear first.") && Touch("Search it")) << seen;
    EXPECT_TRUE(Shows("Your radar has found Bear")) << seen;
}

TEST_F(SmallWorldOfBase, ReadsWhatTheNextLevelBringsAlsoWhereThatIsAsMuchAgain) {
    ASSERT_TRUE(Touch("Barrack") && Touch("Upgrade")) << seen;
    // The case where value and gain are equal: 20 now and 40 on the next level. A text that drops
    // a gain because it looks like the value would fail here.
    EXPECT_TRUE(Shows("Soldiers at a time | 20 | and the next level brings +20")) << seen;
}

TEST_F(SmallWorldOfBase, CleansItsRunwayOnce) {
    const auto isClean = [] {
        return User::TutorialContainer().IsCompleted(COMMON_TUTORIAL_INFO::CONST_RUNWAY_TUTORIAL_KIND);
    };
    EXPECT_FALSE(isClean());
    // These touches raise the farm and take the reward for it; the runway becomes clean as a
    // result, not by an order of its own.
    for (const char* const touch : {"Raise your farm", "Upgrade", "Upgrade at once", "Back", "level 3 (done"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("You get Food")) << seen;
    EXPECT_TRUE(Until(isClean));
    ComeBack();
    EXPECT_TRUE(isClean());
}

TEST_F(SmallWorldOfBase, FreesADistrictThatOthersHold) {
    StandIn::Restart();
    const auto isOpen = [](std::uint64_t district) { return User::DistrictContainer().IsComplete(district); };
    // Read before anything is paid, so the gain from the district has to exceed what the way to it
    // costs.
    const std::int64_t iron = AmountOf(EnumResourcePoint::Iron);
    // The headquarters grow by two levels; level is just a counter. The window that tells of it is
    // left with Back before the next request.
    for (int level = 4; level <= 5; ++level) {
        SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
        ASSERT_TRUE(Shows("Your headquarters has grown")) << seen;
        Wait(3);
        ASSERT_TRUE(Touch("Back")) << seen;
    }
    ASSERT_TRUE(Touch("Go on")) << seen;
    // Until calls this again and again, and a call also presses what is in the way, so asking has
    // a side effect.
    const auto isTold = [this] {  // skips a story first
        for (const char* const touch : {"Go on", "Close"}) {
            if (terminal->Offers(touch)) terminal->Press(touch);
        }
        return terminal->Offers("District 3");
    };
    ASSERT_TRUE(Until(isTold)) << seen;
    Util::ShowAtHome(ObjID(EnumCategory::District, 3));  // the same as the district's mission
    Wait(2);
    terminal->Press("look");
    EXPECT_TRUE(Shows("orders   [")) << seen;
    // Has to be set before the fight, at whose end this request is sent. The connection is then
    // lost just as the victory is reported, and the district must open nevertheless and still be
    // open after ComeBack.
    game.Faults().Add("close-unheard:GS_DISTRICT_BATTLE_COMPLETE_REQ");
    // Skills wait for a touch, so that the client offers them; the text below reads (off) for the
    // same reason.
    LocalData::PauseCombatAutoSkill = true;
    for (const char* const touch : {"District 3", "Fight for it", "Fill the squads", "Attack"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("Use the skill of Ann")) << seen;
    EXPECT_TRUE(Shows("Use skills by themselves (off)")) << seen;
    ASSERT_TRUE(Shows("You have won")) << seen;
    EXPECT_TRUE(Until([&] { return isOpen(3); })) << seen;
    ComeBack();
    EXPECT_TRUE(isOpen(3));
    EXPECT_FALSE(terminal->Offers("District 3")) << seen;
    EXPECT_GT(AmountOf(EnumResourcePoint::Iron), iron);
}

TEST_F(SmallWorldOfBase, TellsWhenTheNextPlaneComes) {
    // The text stops before the last two digits, as these depend on when it is read.
    EXPECT_TRUE(Shows("Air strip 1 | the next plane: 00:")) << seen;
    ASSERT_TRUE(Touch("Air strip")) << seen;
    EXPECT_TRUE(Shows("The next plane is on its way.")) << seen;
}

TEST_F(SmallWorldOfBase, OffersABuildingsOrdersAfterALookAtOtherServers) {
    for (const char* const touch : {"Barrack", "Commander", "Other servers"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Touch("back") && Touch("back")) << seen;
    // Never mind belongs to a building's open menu. It must be gone, or the next touch would meet
    // the old menu instead of opening a new one.
    EXPECT_TRUE(Until([&] { return terminal->Offers("Barrack"); }) && !terminal->Offers("Never mind")) << seen;
    EXPECT_TRUE(Touch("Barrack")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("Upgrade"); })) << seen;
}

TEST_F(SmallWorldOfBase, ReachesItsShipFromAnywhere) {
    ASSERT_TRUE(Touch("Farm 2") && Until([&] { return terminal->Offers("Never mind"); })) << seen;
    ASSERT_TRUE(Touch("The ship")) << seen;  // the farm's open menu hides the mark above the ship
    EXPECT_TRUE(Until([&] { return terminal->Offers("Close"); })) << seen;  // whichever event is in front
}

TEST_F(SmallWorldOfBase, CountsWhatItsBuildingsMakeOfTimesAndGains) {
    const ObjID center = BuildingContainer::IDOf(eBuildingKind::MISSILE_CENTER);
    ASSERT_TRUE(Touch("MISSILE_CENTER") && Touch("Missiles") && Shows("00:29")) << seen;
    ASSERT_TRUE(Touch("Build it")) << seen;
    const auto work = [&] { return User::UserTimedTaskManager().First(center, [](auto&) { return true; }); };
    ASSERT_TRUE(Until([&] { return work() != nullptr; })) << seen;
    // In milliseconds: 30 seconds less the one that the building's level saves.
    EXPECT_EQ(work()->Duration(), 29'000) << "instead of 30, by its first level";
    ASSERT_TRUE(Touch("Speed up: Missile center") && Shows("This saves")) << seen;
    EXPECT_EQ(seen.find("Save time:"), seen.npos) << "there is none for it" << seen;
    ASSERT_TRUE(Touch("Back")) << seen;

    // Read before the touch, so that the sum can be checked exactly: 150 and a tenth more make
    // 165.
    const std::int64_t food = AmountOf(EnumResourcePoint::Food);
    ASSERT_TRUE(Touch("POWCAMP") && Touch("Prisoners") && Touch("Take what this one has earned: Food 165")) << seen;
    EXPECT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Food) == food + 165; })) << "instead of 150" << seen;
    EXPECT_TRUE(Shows("Not now: Take all that they have earned")) << seen;
}

TEST_F(SmallWorldOfBase, AnswersAShotOfTheMachineGunOnceItIsSilent) {
    for (const char* const touch : {"Machine gun", "Start", "Shoot for two seconds"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // Meanwhile the gunner says something, which is no answer.
    ASSERT_TRUE(Until([&] { return terminal->Offers("Shoot for two seconds"); })) << seen;
    EXPECT_LT(MachineGunViewManager::Bullets(), 25) << seen;
    // Ends the match directly, without shooting until it is over.
    MachineGunViewManager::EndMachineGunMode();
    EXPECT_TRUE(Shows("The match is over")) << seen;
    EXPECT_FALSE(terminal->Offers("Use the skill")) << seen;
}

}  // namespace
}  // namespace game
