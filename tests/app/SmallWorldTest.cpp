// What the small servers of ./run let a player do beside what everybody tries first.
#include <chrono>
#include <thread>

#include "app/Road.h"
#include "core/BlockScreen.h"
#include "core/Enums.h"
#include "core/FieldMove.h"
#include "core/Windows.h"
#include "core/system/Gzip.h"
#include "data/shown/Amount.h"
#include "data/tables/COMMON_TUTORIAL_INFO.h"
#include "events/ClientEvents.h"
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/base/DistrictContainer.h"
#include "model/base/ForgottenLabContainer.h"
#include "model/base/LabContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/chat/ChatContainer.h"
#include "model/chat/ChatManager.h"
#include "model/chat/ChatUIHelper.h"
#include "model/events/MissionUserScheduleContainer.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/GuildBuildingContainer.h"
#include "model/guild/GuildGiftContainer.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/GuildMemberWorkerContainer.h"
#include "model/guild/GuildNoticeContainer.h"
#include "model/guild/GuildResearchContainer.h"
#include "model/guild/MyGuild.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "model/items/EquipmentSlotContainer.h"
#include "model/items/InventoryContainer.h"
#include "model/mail/MailContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/CShieldHelper.h"
#include "model/player/ItemUse.h"
#include "model/player/Prices.h"
#include "model/player/ResourcePointContainer.h"
#include "model/player/ShieldLogContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/HelpInFight.h"
#include "model/troops/UnitContainer.h"
#include "model/troops/UnitFigures.h"
#include "net/RuntimeData.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_FIELD.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/GS_MISSION.h"
#include "net/answer/GS_SCHEDULE.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_HERO.h"
#include "net/proto/INFO_HERO.h"
#include "peer/People.h"
#include "peer/battles/BattleStandIn.h"
#include "peer/battles/SampleBattle.h"
#include "peer/field/Muster.h"
#include "peer/player/Power.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Base.h"
#include "requests/Chat.h"
#include "requests/Events.h"
#include "requests/Field.h"
#include "requests/Guild.h"
#include "requests/Heroes.h"
#include "requests/Items.h"
#include "requests/Mail.h"
#include "requests/Player.h"
#include "requests/Shop.h"
#include "requests/Troops.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/battles/GUI_FirstKill.h"
#include "ui/items/GUI_EquipFilterPopup.h"
#include "ui/main/GUI_MainTopMenuBar.h"
#include "ui/messages/MessageBox.h"
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/troops/DepartureMode.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "world/alliances/GuildAlliance.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleReplay.h"
#include "world/battle/BattleSkillManager.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {
namespace {

// Googletest builds this anew for each test, so each one starts as a fresh guest at home. The
// constructor uses `EXPECT_EQ` because the `ASSERT` macros return from the function, which a
// constructor doesn't allow.
struct SmallWorld : Road {
    SmallWorld() { EXPECT_EQ(Go({"Play as a guest"}), "home") << seen; }
    // The terminal is updated before each look at `ready`, so `seen` and the offers are as new as
    // the state that is checked. The comma throws away the result of `Update` and hands on that of
    // `ready`. It gives false when time runs out, and the caller has to check that.
    template <class Ready>
    bool Until(const Ready& ready) {
        return waitUntil([&] { return terminal->Update(), ready(); }, 0.05);
    }
    // Here `Go` gets no touches, so the game must find its way home without asking for "Play as a
    // guest" again. What a test reads afterwards has outlived the restart. References into the
    // containers should be fetched anew after it.
    void ComeBack() {
        Reboot();
        EXPECT_EQ(Go(), "home") << seen;
    }
    // Gives the number as the text that stands between the words and the next space: "Battle power
    // of these squads: 1,533 ..." gives "1,533". The thousands separator stays in, so results are
    // compared as text or put into other expected words, and not reckoned with.
    std::string PowerOfSquads() {  // that are to be sent
        const std::string words = "Battle power of these squads: ";
        const std::size_t at = Shows(words) ? seen.find(words) + words.size() : 0;
        return seen.substr(at, seen.find(' ', at) - at);
    }
};
static std::int64_t AmountOf(EnumResourcePoint kind) {
    return User::ResourcePointContainer().GetAmount(kind);
}
// Counts by kind of item. The 201 that several tests pass here is the barrel of oil.
static std::int64_t CountOf(std::int64_t item) {
    return User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Item, item));
}

// Walks over what stands in the territory and leaves out views that are no building or have none
// behind them. A building in a locked district would take no touch, which is why the district is
// asked with the building's own kind and place.
TEST_F(SmallWorld, OpensTheGroundUnderEachBuilding) {
    int buildings = 0;
    for (const WOViewTerritory* const view : WTerritoryObjContainer::All()) {
        const auto* const building = dynamic_cast<const BuildingCVTO*>(view);
        if (!building || !building->Building()) continue;
        ++buildings;
        const bool isOpen =
            User::DistrictContainer().CheckUnlockBuilding(building->buildingKind, building->OID().DatabaseID());
        EXPECT_TRUE(isOpen) << EnumText(building->buildingKind.value) << " hears no touch";
    }
    // Makes sure that the loop has checked something; with no views at all it would have passed.
    EXPECT_GT(buildings, 15);
}

// Tears the farm down twice. The first time the work is called off and the farm has to stay; the
// second time the work is finished and the farm has to be gone, also after a restart.
TEST_F(SmallWorld, TearsDownAFarmUnlessItMayStay) {
    const ObjID farm = BuildingContainer::IDOf(eBuildingKind::FARM, 51);
    // Gives the timed work on the farm, or null when there is none. The predicate takes whatever
    // work is found first.
    const auto work = [&] { return User::UserTimedTaskManager().First(farm, [](auto&) { return true; }); };
    // Returns true only once the work exists, so that `work()` can be dereferenced after it.
    const auto tearDown = [&] {
        return Touch("FARM") && Touch("Information") && Touch("btn_buildingDestroy") && Touch("Yes") &&
               Until([&] { return work() != nullptr; });
    };
    ASSERT_TRUE(tearDown()) << seen;
    ASSERT_TRUE(Touch("FARM") && Touch("Information") && Touch("btn_buildingDestroyCancel") && Touch("Yes")) << seen;
    EXPECT_TRUE(Until([&] { return !work(); }));
    EXPECT_TRUE(User::BuildingContainer().Contains(farm));

    ASSERT_TRUE(tearDown()) << seen;
    // Finishes the work at once instead of waiting for its time to run out.
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(work()->MyObjID);
    EXPECT_TRUE(Until([&] { return !User::BuildingContainer().Contains(farm); })) << seen;
    ComeBack();
    EXPECT_FALSE(User::BuildingContainer().Contains(farm));
    EXPECT_FALSE(terminal->Offers("What your fields have brought")) << seen;
}

TEST_F(SmallWorld, TellsWhatCoffeeBrings) {
    constexpr auto kPoints = EnumResourcePoint::CommanderHaviorPoint;
    constexpr std::int64_t kCoffee = 959'804;
    for (const char* const touch : {"Bag", "Down the list", "Coffee", "Use"}) ASSERT_TRUE(Touch(touch)) << seen;
    EXPECT_TRUE(Shows("Action points +10")) << seen;
    const std::int64_t before = AmountOf(kPoints);
    // Asks for two by request, without the bag's window. Ten points each make 20. The check takes
    // more than that as well, so points from elsewhere don't disturb it.
    SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(ObjID(EnumCategory::Item, kCoffee), 2, false);
    EXPECT_TRUE(Until([&] { return AmountOf(kPoints) >= before + 20; })) << "he buys two more";
}

TEST_F(SmallWorld, ShowsASocketOnceItIsOpen) {
    // With the first flag true the building has grown at once. Tests that pass false there find a
    // timed work on it instead and have to finish that.
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
    ASSERT_TRUE(Shows("Your headquarters has grown")) << seen;
    Wait(3);
    // Two different improvements, health and damage, are bought here. "Go on" and "Not now" leave
    // what opens after each of them, and without them the next touch would meet the wrong window.
    for (const char* const touch : {"Back", "Barrack", "Train", "Better health", "Improve", "Yes", "Go on", "Not now",
                                    "Better damage", "Improve", "Yes", "Go on", "Not now"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // Two of the five improvements are done now. The line after it makes sure that the count
    // needed isn't mixed up with the count done.
    ASSERT_TRUE(Shows("A bonus opens with 5 improvements, 2 done")) << seen;
    EXPECT_EQ(seen.find("opens with 2 improvements"), seen.npos) << seen;

    const auto& window = *GUIScene::Instance()->GetDisplay<GUI_UnitProductWindow>();
    // Keeps the text of the health bonus before the exchange. Just the change of this text is
    // waited for, since which buff comes instead isn't fixed here.
    const std::string before = window.stats[GUI_UnitProductWindow::MaxLife].lbl_abilityValue_ADD->text;
    ASSERT_TRUE(Touch("About this bonus") && Touch("Exchange the buffs") && Touch("Yes")) << seen;
    EXPECT_TRUE(Until([&] {
        return window.stats[GUI_UnitProductWindow::MaxLife].lbl_abilityValue_ADD->text != before;
    })) << "health has lost its buff";
}

// Uses three things that work in different ways: a buff for a time, something learned for good and
// a shield. Afterwards it restarts and looks for all three again.
TEST_F(SmallWorld, LetsThingsFromTheBagWork) {
    constexpr int kCry = 958'500, kTruce = 958'502, kManual = 958'503;
    const std::int64_t cries = CountOf(kCry), gold = AmountOf(EnumResourcePoint::Gold);
    const auto isAngry = [] { return Util::GetTimedTaskBuff(EnumItemBuffGroup::UnitAttack) != nullptr; };
    Util::UseItem(kCry);
    ASSERT_TRUE(Until(isAngry)) << seen;
    // One less in the bag shows that the thing was taken from there. The unchanged gold further
    // down shows that nothing was bought in its place.
    EXPECT_EQ(CountOf(kCry), cries - 1);
    Util::UseItem(kManual);
    ASSERT_TRUE(Until([] { return User::LabContainer().IsLearned(kManual); })) << seen;
    Util::UseItem(kTruce);
    // The truce asks a question before it works, so unlike the other two it needs a touch after
    // `UseItem`.
    ASSERT_TRUE(Touch("Use")) << "the prisoners go free" << seen;
    ASSERT_TRUE(Until([] { return CShieldHelper::GetShield() != nullptr; })) << seen;
    EXPECT_EQ(AmountOf(EnumResourcePoint::Gold), gold) << "they were his";
    ComeBack();
    EXPECT_TRUE(isAngry());
    EXPECT_TRUE(User::LabContainer().IsLearned(kManual));
    EXPECT_TRUE(CShieldHelper::GetShield());
    EXPECT_EQ(CountOf(kCry), cries - 1);
    // The shield has to be known to the map as well after the restart, since the warning comes
    // from the window that sends the attack.
    ASSERT_TRUE(Touch("To the field") && Touch("Nora") && Touch("Attack")) << seen;
    EXPECT_TRUE(Shows("This ends your shield")) << seen;
}

TEST_F(SmallWorld, GrantsWhatItsEquipmentPromises) {
    // Collects the buffs that help one target of the category Battle and looks for the kind among
    // them. It asks anew at each call, so it can be used before and after the boots are put on.
    const auto grants = [](std::int64_t buff) {
        const auto buffs =
            User::CUserBuffManager().GetBuffs({.target = ObjID::MakeContentID(EnumCategory::Battle, 1006)});
        return std::ranges::find(buffs, buff, &IQDTBuff::GetKIND) != buffs.end();
    };
    for (const char* const touch : {"Commander", "Equipment", "Tier 1 Sentry Boots"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Attack of soldiers +10%")) << seen;
    // The boots lie in the bag and must not help yet. Otherwise the wait after "Put on" would
    // prove nothing.
    EXPECT_FALSE(grants(935'114));
    ASSERT_TRUE(Touch("Put on") && Until([&] { return grants(935'114); })) << seen;
    ASSERT_TRUE(Touch("Tier 1 Sentry Boots | Legendary") && Touch("Awaken it")) << seen;
    EXPECT_TRUE(Shows("now +10% | then +13%")) << seen;
    // One step takes two rounds of "Awaken it". The promise "now +10% | then +13%" must have
    // become "now +13%" after them.
    for (int attempt = 0; attempt < 2; ++attempt) ASSERT_TRUE(Touch("Awaken it") && Touch("Faster") && Touch("Back"));
    EXPECT_TRUE(Shows("now +13%")) << seen;
    // The stronger buff takes the place of the weaker one. If both stayed, the bonus would count
    // twice.
    EXPECT_TRUE(grants(935'141) && !grants(935'114));
}

TEST_F(SmallWorld, PaysForEquipmentWhatItPromises) {
    for (const char* const touch : {"Bag", "Equipment", "Tier 1 Sentry Boots", "Sell"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The number promised before the sale, 7, has to be the one that arrives in the bag.
    ASSERT_TRUE(Shows("Steel | 7") && Touch("Sell")) << seen;
    EXPECT_TRUE(Shows("For your bag: Steel 7")) << seen;
}

TEST_F(SmallWorld, SellsEachKindOfSupplies) {
    using enum EnumResourcePoint;
    // For each resource: the item that brings it, its price in gold and the amount it gives. The
    // first row demands that gold falls by 15 while food rises by 1,000.
    const struct {
        EnumResourcePoint resource;
        int item, price, amount;
    } cases[] = {{Food, 59301, 15, 1'000}, {Iron, 59302, 15, 500}, {Dollar, 59303, 15, 500}, {Oil, 59305, 150, 5'000}};
    for (const auto& c : cases) {
        const std::int64_t held = AmountOf(c.resource), gold = AmountOf(Gold);
        // He asks for a thing that he doesn't have, so the request buys it and uses it in one go.
        // That is why the gold is checked beside the resource.
        SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(ObjID(EnumCategory::Item, c.item), 1, false);
        // Waits for a rise and then checks the exact sums, so a wrong amount fails with its
        // numbers and not with a wait that runs out.
        ASSERT_TRUE(Until([&] { return AmountOf(c.resource) > held; })) << c.item;
        EXPECT_EQ(AmountOf(Gold), gold - c.price);
        EXPECT_EQ(AmountOf(c.resource), held + c.amount);
    }
}

TEST_F(SmallWorld, DeliversAtOnceWhatWasSpedUp) {
    // Before the building is known there is no center to ask, which counts as no missiles.
    const auto missiles = [] {
        const auto center = User::BuildingContainer().MissileCenter();
        return center ? center->HaveMissileCount() : 0;
    };
    // Pings get no answer in this test, so the finished missile has to reach the player without
    // them.
    game.Faults().Add("silent:GS_USER_PING_REQ=99");
    ASSERT_TRUE(Touch("MISSILE_CENTER") && Touch("Missiles") && Touch("Build it")) << seen;
    ASSERT_TRUE(Touch("MISSILE_CENTER") && Touch("Speed up") && Touch("Speed up") && Touch("Use")) << seen;
    EXPECT_TRUE(Until([&] { return missiles() == 1; })) << seen;
    EXPECT_TRUE(Shows("Your missile is ready. You have 1 now.")) << seen;
}

TEST_F(SmallWorld, RefusesNothingAfterItIsDone) {
    for (const char* const touch : {"Barrack", "Upgrade", "Upgrade at once", "Yes", "Back", "Inn", "Units", "Riflemen",
                                    "Train them further", "Train them for"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("have become Grenadiers")) << seen;
    // Gives the window time to fall back to a state where the button can't be used. In these two
    // seconds the terminal must not report it as refused.
    Wait(2);
    EXPECT_EQ(seen.find("Not now: Train them"), seen.npos) << "it is about to close" << seen;
}

TEST_F(SmallWorld, SpeedsUpWhatHeHasChosen) {
    // Two works run at once, recruits and the headquarters. The last touches choose the
    // headquarters, and the speed-up has to stay with it though the training was begun first.
    for (const char* const touch :
         {"Barrack", "Train", "Recruit", "Headquarters", "Upgrade", "Upgrade (it takes", "Headquarters", "Speed up"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("5 minutes off the building")) << "not off the training of soldiers" << seen;
    ASSERT_TRUE(Touch("Gold")) << seen;
    EXPECT_TRUE(Shows("Gold 250 | chosen")) << "how much there is to spend" << seen;
}

TEST_F(SmallWorld, HasPlacesForWhoDefendsTheBase) {
    ASSERT_TRUE(Touch("HEROCAMP") && Touch("Who defends you")) << seen;
    EXPECT_TRUE(Shows("0 of 2 places are taken")) << seen;
}

// Follows one number through the windows: 60 recruits are worth 600 of 2,900. Twenty more at 10
// each make 800, and the whole rises by the same 200 to 3,100.
TEST_F(SmallWorld, CountsBattlePowerFromWhatHeHas) {
    ASSERT_TRUE(Touch("Battle power")) << seen;
    EXPECT_TRUE(Shows("All together: 2,900")) << seen;
    EXPECT_TRUE(Shows("Units | 600")) << "60 recruits of 10 each" << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Barrack") && Touch("Train") && Touch("Write how many")) << seen;
    terminal->Press("7");
    EXPECT_TRUE(Shows("Recruit 7 of them")) << seen;
    ASSERT_TRUE(Touch("Write how many")) << seen;
    // More than is possible is cut down to 20 and not refused, so the order below recruits 20.
    terminal->Press("99");
    EXPECT_TRUE(Shows("20 is the most that is possible here")) << seen;
    ASSERT_TRUE(Touch("Recruit at once")) << seen;
    EXPECT_TRUE(Until([] { return AmountOf(EnumResourcePoint::BattlePowerUnit) == 800; }));
    EXPECT_EQ(AmountOf(EnumResourcePoint::BattlePowerMax), 3'100);
}

// The window of the headquarters comes between "Write how many" and the number. The number still
// goes into the field that he had chosen, which is now covered, and the terminal has to say so.
TEST_F(SmallWorld, SaysWhereANumberIsWrittenThatHeTypesAsAWindowComes) {
    ASSERT_TRUE(Touch("Barrack") && Touch("Train") && Touch("Write how many")) << seen;
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
    ASSERT_TRUE(Shows("Your headquarters has grown")) << seen;
    terminal->Press("7");
    EXPECT_TRUE(Shows("\"7\" is written in the window below this one.")) << seen;
    ASSERT_TRUE(Touch("Back")) << seen;
    SendHandle::SendGS_ROLE_INFO_LIST_REQ();  // which has nothing to do with that
    EXPECT_TRUE(Shows("Recruit 7 of them")) << seen;
}

// Having something at once costs its resources and gold on top. Both must stand on the row, and
// again in the question that follows, since a player who reads just the gold would be surprised.
TEST_F(SmallWorld, TellsAllThatIsPaidToHaveSomethingAtOnce) {
    ASSERT_TRUE(Touch("Barrack") && Touch("Train")) << seen;
    EXPECT_TRUE(Shows("Recruit at once for Food 2,000 and 2 gold")) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Barrack") && Touch("Upgrade")) << seen;
    EXPECT_TRUE(Shows("Upgrade at once for Food 500 and 6 gold")) << seen;
    ASSERT_TRUE(Touch("Upgrade at once")) << seen;
    EXPECT_TRUE(Shows("It takes Food 500, too.")) << seen;
    // "No" answers the question about the price, so nothing is paid before he goes on to the
    // factory.
    ASSERT_TRUE(Touch("No") && Touch("Back") && Touch("Vehicle factory") && Touch("Build vehicles")) << seen;
    EXPECT_TRUE(Shows("Produce (it takes 00:25), Build at once for Food 1,500, Iron 500 and 3 gold")) << seen;
}

// Follows two chains of conditions. Night raids need a level of Swift raids, and "Needed" leads
// there; the colossus needs a beaten Bear, and "Search it" leads to that one.
TEST_F(SmallWorld, LeadsToWhatHasToComeFirst) {
    for (const char* const touch : {"Commander", "Tactics", "Night raids", "Needed", "Learn one level"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Night raids: you can learn this now, too")) << seen;
    ASSERT_TRUE(Shows("Swift raids | Level 1 / 3") && Touch("Night raids")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("Learn one level"); })) << seen;
    // The signs are switched off on the way, and the touch on the colossus from nearby has to work
    // without them.
    for (const char* const touch : {"Back", "Back", "Back", "To the field", "See it from far away", "Signs on the map",
                                    "Signs of bases and outposts (on)", "See it from nearby", "Rusty colossus"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Defeat level 1 Bear first.") && Touch("Search it")) << seen;
    EXPECT_TRUE(Shows("Your radar has found Bear")) << seen;
}

// From far away he may look at a base but not give it orders. The answer names what to do first
// instead of doing nothing.
TEST_F(SmallWorld, SaysThatHeIsTooFarAwayForOrders) {
    for (const char* const touch : {"To the field", "See it from far away", "FortNora"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("FortNora (6 km, you look at it from far away)")) << seen;
    terminal->Press("FortNora");
    EXPECT_TRUE(Shows("\"See it from nearby\" first")) << seen;
    ASSERT_TRUE(Touch("Signs on the map") && Touch("Signs of bases and outposts (on)")) << seen;
    EXPECT_TRUE(Until([this] { return !terminal->Offers("FortNora"); })) << "he sees none of them" << seen;
}

TEST_F(SmallWorld, GoesBackFromAHintToItsWindow) {
    for (const char* const touch : {"Operation center", "Expeditions", "The coast", "What earns stars"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Close the hint"); })) << seen;
    // The key closes the topmost thing, here the hint. The stage below it must be offered again
    // and not be closed along with it.
    terminal->Press("back");
    EXPECT_TRUE(Until([&] { return terminal->Offers("Stage 1-2"); })) << seen;
    EXPECT_FALSE(terminal->Offers("Close the hint")) << seen;
}

// Joins a guild through its windows and takes the gems from the map without sending squads to the
// mine.
TEST_F(SmallWorld, HarvestsTheGuildsMineFromAfar) {
    for (const char* const touch : {"Guild", "Join a guild", "Open Door", "Join", "OK", "Back", "To the field",
                                    "Lighthouse", "Never mind", "Take the gems"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Until([&] { return Shows("Gems from mines today"); })) << seen;
}

TEST_F(SmallWorld, PaysNoHigherPriceThatHeCanHardlyHaveRead) {
    for (const char* const touch : {"Farm 2", "Upgrade", "Upgrade at once"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    // Raises the price behind the player's back after he has asked for the upgrade.
    GUIScene::Instance()->GetDisplay<GUI_BuildingUpgradeWindow>()->m_lblCompleteGold->text = "6";
    terminal->Update();
    // "look" prints the new price, but the touch follows at once. That the price was printed isn't
    // enough; there must have been time to read it, and so the touch is turned away.
    terminal->Press("look");
    terminal->Update();
    terminal->Press("Upgrade at once");
    EXPECT_TRUE(Shows("It costs more by now.")) << seen;
}

TEST_F(SmallWorld, ReadsWhatTheNextLevelBringsAlsoWhereThatIsAsMuchAgain) {
    ASSERT_TRUE(Touch("Barrack") && Touch("Upgrade")) << seen;
    // What the next level adds is the same number as what he has now, 20 and 20. It must not be
    // left out as a repetition.
    EXPECT_TRUE(Shows("Soldiers at a time | 20 | and the next level brings +20")) << seen;
}

TEST_F(SmallWorld, CleansItsRunwayOnce) {
    // Asks the tutorials and not the picture, since that record is what has to last beyond a
    // restart.
    const auto isClean = [] {
        return User::TutorialContainer().IsCompleted(COMMON_TUTORIAL_INFO::CONST_RUNWAY_TUTORIAL_KIND);
    };
    EXPECT_FALSE(isClean());
    // Raising the farm finishes the mission, and touching the finished mission takes its reward.
    // The runway counts as clean only after that.
    for (const char* const touch : {"Raise your farm", "Upgrade", "Upgrade at once", "Back", "level 3 (done"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("You get Food")) << seen;
    EXPECT_TRUE(Until(isClean));
    ComeBack();
    EXPECT_TRUE(isClean());
}

TEST_F(SmallWorld, TakesNoMissionForTheOneThatStoodThere) {
    terminal->Press("look");
    ASSERT_TRUE(Shows("] Train 3 soldiers")) << seen;
    // Cuts the number out of the row. In "[12] Train 3 soldiers" `end` is the place of "]" and
    // `begin` the place after "[", which leaves "12".
    const std::size_t end = seen.find("] Train 3 soldiers"), begin = seen.rfind('[', end) + 1;
    constexpr std::int64_t kBeatMonster = 960'201;
    // Hands the game a message as if the server had sent it. Another mission is completed by it
    // and moves to the place whose number was just read.
    Receive(answer::GS_MISSION_REWARD_NFY{
        .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, kBeatMonster, 1),
                      .State = static_cast<std::int8_t>(EnumMissionState::MissionCompleted)}}});
    Wait(0.1);
    // Presses the number from the old text. Taking it for the new mission would give an order that
    // he never meant, so he is told about it instead.
    terminal->Press(seen.substr(begin, end - begin));
    EXPECT_TRUE(Shows("Another mission stands there by now.")) << seen;
    EXPECT_TRUE(Shows("take its reward")) << seen;
}

// Rows that can't be touched must not be offered: "New soldiers" just informs. In the training
// window rows for kinds of soldiers are a choice, so "Grenadiers" has to be offered there.
TEST_F(SmallWorld, OffersNoRowsThatOnlyTellSomething) {
    ASSERT_TRUE(Touch("Barrack") && Touch("Information")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("The next level"); })) << seen;
    EXPECT_FALSE(terminal->Offers("New soldiers")) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Barrack") && Touch("Train")) << seen;
    EXPECT_TRUE(Shows("Grenadiers")) << seen;
    EXPECT_TRUE(terminal->Offers("Grenadiers")) << "he chooses among them" << seen;
}

// Typing "back" means leaving, even if something on the screen has a name that begins with that
// word. Just the full name would mean the thing.
TEST_F(SmallWorld, GoesBackUnlessAThingIsCalledJustSo) {
    ASSERT_TRUE(Touch("First days")) << seen;
    ASSERT_TRUE(Shows("Army")) << seen;
    // Renames the label wherever it hangs, since the test doesn't know the window's structure. The
    // wait below makes sure that the terminal has taken up the new name before "back" is typed.
    for (const SceneObject* const root : rootObjects()) {
        for (Label* const label : root->getAll<Label>()) {
            if (label->text == "Army") label->text = "Back to your army";
        }
    }
    ASSERT_TRUE(Until([&] { return terminal->Offers("Back to your army"); })) << seen;
    EXPECT_TRUE(Touch("back")) << seen;
    // The barracks are offered again, so the window was really left and the renamed thing wasn't
    // touched.
    EXPECT_TRUE(Until([&] { return terminal->Offers("Barrack"); })) << seen;
}

// Changes the language while the game runs. Names of windows, notices, the shop and the commands
// that he types have to follow, and the words must be taken with small letters and umlauts, as in
// "mehr öl".
TEST_F(SmallWorld, SpeaksTheLanguageOfTheGame) {
    for (const char* const touch : {"Commander", "Settings", "Language", "Deutsch", "OK"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Fenster  Sprache")) << seen;
    EXPECT_TRUE(Shows("Dein Server heißt dich willkommen")) << seen;
    ASSERT_TRUE(Touch("Zurück") && Touch("Zurück")) << seen;
    ASSERT_TRUE(Touch("zurück")) << seen;
    EXPECT_TRUE(Shows("Was deine Felder gebracht haben")) << seen;
    terminal->Press("kaufe");
    EXPECT_TRUE(Shows("Eine Truhe Gold für 4,99 $")) << seen;
    ASSERT_TRUE(Touch("mehr öl")) << seen;
    EXPECT_TRUE(Shows("Du hast: Gold 250")) << seen;
    terminal->Press("zurück");
    EXPECT_TRUE(Shows("Zuhause")) << seen;
    ASSERT_TRUE(Touch("Post")) << seen;
    EXPECT_TRUE(Shows("Willkommen")) << seen;  // a mail that came before
    ASSERT_TRUE(Touch("zurück") && Touch("Laden")) << seen;
    EXPECT_TRUE(Shows("Eine Truhe Gold")) << seen;
}

TEST_F(SmallWorld, NamesItsCountersByWhatTheyBring) {
    // The first pair names its type, and the rows in plain braces take it from there. Whoever
    // reorders them has to leave the name at the first one.
    for (const auto& [counter, goods] : {std::pair("More food", "Sack of food"),
                                         {"More oil", "Barrel of oil"},
                                         {"More iron", "Load of iron"},
                                         {"More gold", "A chest of gold"}}) {
        ASSERT_TRUE(Touch(counter)) << seen;
        EXPECT_TRUE(Shows(goods)) << counter << seen;
        ASSERT_TRUE(Touch("Back")) << seen;
    }
}

TEST_F(SmallWorld, FindsWhatItsRadarSearches) {
    ASSERT_TRUE(Touch("To the field map") && Touch("Search") && Touch("Search now")) << seen;
    EXPECT_TRUE(Shows("Your radar has found Bear, 5 km")) << seen;
    EXPECT_TRUE(Touch("Search again")) << seen;
    EXPECT_TRUE(Touch("Search") && Shows("A used one comes back in")) << "on a new server, too" << seen;
}

// The first victory brings 500 food and a barrel, and the advert brings the same once more. That
// makes 1,000 food and two barrels.
TEST_F(SmallWorld, PaysTwiceForTheFirstMonsterAndAnAdvert) {
    const std::int64_t food = AmountOf(EnumResourcePoint::Food), barrels = CountOf(201);
    SendSquadsToAMonster();
    ASSERT_TRUE(Shows("march    ComebackHome")) << seen;
    // The game restarts before the reward was looked at. The offer of the advert has to be there
    // again afterwards.
    ComeBack();  // before he could read of it
    ASSERT_TRUE(Touch("btn_AdReward") && Touch("Watch")) << seen;
    EXPECT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Food) == food + 2 * 500; })) << seen;
    EXPECT_EQ(CountOf(201), barrels + 2);
}

// A march home is told once, with the name of the hero. The general words about squads that are
// back must not follow it.
TEST_F(SmallWorld, GreetsWhoComesHomeOnce) {
    // His own marches are those the field lists under him; the list is empty when everybody is at
    // home.
    const auto areAway = [] { return !Field::FieldTaskContainer().GetMyData().empty(); };
    const ObjID first(EnumCategory::Squad, 0, 1);
    // The squad has to be registered with its soldiers before the march can name it.
    SendHandle::SendGS_SQUAD_REGISTER_REQ(first, {ObjID(EnumCategory::Soldier, 1, 60)});
    SendHandle::SendGS_FIELD_TASK_CREATE_REQ(
        {.targetID = ObjID(EnumCategory::Monster, 1, 1), .kind = EnumFieldTaskKind::Move, .squadIDs = {first}});
    ASSERT_TRUE(Until(areAway)) << seen;
    EXPECT_TRUE(Shows("Ann has brought your squads home.")) << seen;
    ASSERT_TRUE(Until([&] { return !areAway(); })) << seen;
    EXPECT_EQ(seen.find("Your squads are back."), seen.npos) << seen;
}

// While the connection is lost the marches may vanish for a moment. The game must not take that
// for squads that have come home.
TEST_F(SmallWorld, SendsNobodyHomeWhenTheConnectionBreaks) {
    SendSquadsToAMonster();
    seen.clear();
    const auto isPlaying = [] { return RuntimeData::NetDataStateInfo.GameStarted; };
    NetGame::Instance().Close(NetGame::EnumClose::WithReconnect);
    // First waits for the game to stop and then for it to go on. With the second wait alone the
    // test would be through before the connection has broken.
    ASSERT_TRUE(Until([&] { return !isPlaying(); }));
    ASSERT_TRUE(Until(isPlaying)) << seen;
    EXPECT_EQ(seen.find("Your squads are back."), seen.npos) << seen;
}

TEST_F(SmallWorld, SaysWhatANewHeroWasWonFor) {
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw")) << seen;
    ASSERT_TRUE(Touch("Draw ten times and get a ticket back")) << seen;
    EXPECT_TRUE(Shows("Won for: Shard of Dane 10. You have 12 left.")) << seen;
}

// When the result lies open, one press of the key is enough to get back to the place where he
// draws.
TEST_F(SmallWorld, LeavesWhatWasDrawnByTheKeyAtOnce) {
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw") && Touch("Draw once")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("OK"); })) << seen;
    terminal->Press("back");
    EXPECT_TRUE(Until([&] { return terminal->Offers("Draw once"); })) << seen;
}

TEST_F(SmallWorld, ShowsWhatWasDrawnAlsoToWhoLeavesTooSoon) {
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw") && Touch("Draw once") && Shows("For your bag")) << seen;
    // This press comes earlier than in the test before, while the things are still being shown. It
    // may shorten the show, but the result with its "OK" has to appear all the same.
    terminal->Press("back");
    EXPECT_TRUE(Until([&] { return terminal->Offers("OK"); })) << seen;
}

// While the film runs, another window opens over it. The words spoken in the film belong to the
// film and must not be read out as part of that window.
TEST_F(SmallWorld, LeavesTheWordsOfAFilmToIt) {
    for (const char* const touch : {"Bar", "Hire a hero", "Esra", "The scene of joining"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("A tank without a driver")) << seen;
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
    ASSERT_TRUE(Shows("window   Your headquarters has grown")) << seen;
    // The search for the film's words starts at the heading of the new window, so what was printed
    // before it doesn't count.
    EXPECT_EQ(seen.find("A tank without a driver", seen.find("Your headquarters has grown")), seen.npos) << seen;
}

// The headquarters is finished while a story is being told. Its window opens at once but below the
// story, and the terminal may speak of it only when the story has been left.
TEST_F(SmallWorld, CelebratesHisHeadquartersAfterAStory) {
    const ObjID castle = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER, 1);
    const auto work = [&] { return User::UserTimedTaskManager().First(castle, [](auto&) { return true; }); };
    // False as the first flag starts a timed work, which lets the test choose the moment when it
    // is finished.
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, false, true);
    ASSERT_TRUE(Until([&] { return work() != nullptr; })) << seen;
    for (const char* const touch : {"Bar", "Hire a hero", "Cleo", "The scene of joining"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Go on"); })) << seen;
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(work()->MyObjID);
    // Asks whether the window is open and not whether it is shown, since the story still lies over
    // it.
    ASSERT_TRUE(Until([] { return Windows::IsOpen("GUI_CommandLVPopup"); })) << "below it" << seen;
    Wait(3);  // he reads the story
    ASSERT_TRUE(Touch("Go on")) << seen;
    EXPECT_TRUE(Shows("window   Your headquarters has grown")) << seen;
}

// Tells two cases apart. If he closed the last window himself, "back" finds nothing open; if it
// closed by itself a moment ago, he probably meant that one, and the key must not lead him out of
// the game.
TEST_F(SmallWorld, ExpectsHimToLeaveWhatHasJustGoneByItself) {
    ASSERT_TRUE(Touch("Bag") && Touch("Back")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Barrack"); })) << seen;
    terminal->Press("back");
    EXPECT_TRUE(Shows("Nothing is open")) << "he has closed it" << seen;
    Windows::Open<GUI_ChapterMissionCompletedPopup>({.chapter = 1});
    ASSERT_TRUE(Shows("This chapter is done")) << seen;
    terminal->Press("look");
    // Nobody closes this window; the test waits until it goes by itself.
    ASSERT_TRUE(Until([] { return !Windows::IsOpen("GUI_ChapterMissionCompletedPopup"); })) << seen;
    // A short moment, so that the press still counts as meant for the window that has just gone.
    Wait(0.2);
    terminal->Press("back");
    EXPECT_TRUE(Shows("That window has closed meanwhile.")) << seen;
}

TEST_F(SmallWorld, SaysWhyTheBarracksWindowHasClosed) {
    for (const char* const touch : {"Barrack", "Train", "Recruit", "Barrack", "Train", "Finish for"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    constexpr const char* kWhy = "Barrack: the order is ready, and the window has closed.";
    ASSERT_TRUE(Shows(kWhy)) << seen;
    // Clears the text, so that the reason has to be given a second time. "Less" belonged to the
    // window that has closed, and pressing it must lead to that reason and not to a mere "no such
    // thing".
    seen.clear();
    terminal->Press("Less");
    EXPECT_TRUE(Shows(kWhy)) << seen;
}

// The reason why a skill is locked has to be told, and while that is open the things below it
// can't be touched.
TEST_F(SmallWorld, SaysWhatOpensASkill) {
    for (const char* const touch : {"Heroes", "Raise the grade", "About Smoke Screen"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("A higher grade opens it.")) << seen;
    ASSERT_TRUE(Touch("Weapon Level 1") && Shows("\"Go on\" first.")) << seen;
}

// The guild learns something first and he builds afterwards. The time on the screen, 00:29, and
// the duration of the work, 29,000 milliseconds, have to agree, since the one is reckoned by the
// window and the other comes with the work.
TEST_F(SmallWorld, BuildsFasterWithWhatItsGuildHasLearned) {
    constexpr std::int64_t kCranes = 947'004;
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    constexpr auto kType = static_cast<int>(eLabCategory::GuildFacility);
    // The research has to be opened before anybody can give to it. Three gifts of 200 food then
    // bring it to level 1.
    SendHandle::SendGS_GUILD_RESEARCH_OPEN_REQ(kType, kCranes, 1);
    for (int i = 0; i < 3; ++i) {
        const std::int64_t food = AmountOf(EnumResourcePoint::Food);
        SendHandle::SendGS_GUILD_RESEARCH_CONTRIBUTE_REQ(kType, kCranes,
                                                         static_cast<std::int64_t>(EnumResourcePoint::Food), 200);
        // Waits until the food is gone before the next gift, so that `food` is read afresh in each
        // round.
        ASSERT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Food) < food; })) << i << seen;
    }
    ASSERT_TRUE(Until([] {
        // The entry is missing until the research is known, so the pointer is checked before its
        // level.
        const auto cranes = MyGuild::GuildResearchContainer().GetDataByKIND(kCranes);
        return cranes && cranes->LV == 1;
    })) << seen;
    ASSERT_TRUE(Touch("Farm 2") && Touch("Upgrade")) << seen;
    EXPECT_TRUE(Shows("it takes 00:29")) << seen;
    ASSERT_TRUE(Touch("Upgrade (it takes")) << seen;
    const auto work = [] {
        // "Farm 2" on the screen is the farm at place 51.
        return User::UserTimedTaskManager().First(BuildingContainer::IDOf(eBuildingKind::FARM, 51),
                                                  [](const UserTimedTaskObj&) { return true; });
    };
    ASSERT_TRUE(Until([&] { return work() != nullptr; })) << seen;
    EXPECT_EQ(work()->Duration(), 29'000) << "the server thinks so, too";
}

TEST_F(SmallWorld, ResearchesOtherThingsOnTheServerForWars) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // Travels by the windows and waits for two things: the number of the server and a stage that
    // updates. The number alone changes too early to touch anything.
    const auto travel = [&](const char* server, int id) {
        return Touch("Commander") && Touch("Other servers") && Touch(server) && Touch("Yes") &&
               Until([&] { return RuntimeData::CurrServerID() == id && StageManager::IsUpdateState(); });
    };
    ASSERT_TRUE(travel("War server", 2)) << seen;
    // After the restart he is still on the server he went to, not on the one where he began.
    ComeBack();
    EXPECT_TRUE(Shows("on server 2")) << "he has stayed there" << seen;
    ASSERT_TRUE(Touch("To the field map") && Shows("Wall (")) << seen;
    EXPECT_FALSE(terminal->Offers("Take the gems out of your guild's mine")) << "it lies on his own server" << seen;
    // The wall sends him to the research that it needs. There he can begin just what this server
    // allows, so he goes on to "Pioneers"; "Masonry" can be reached at the end, on server 1.
    ASSERT_TRUE(Touch("Guild") && Touch("Buildings") && Touch("Walls") && Touch("To the research")) << seen;
    ASSERT_TRUE(Shows("Let the guild begin with it") && Touch("Back") && Touch("Pioneers")) << seen;
    ASSERT_TRUE(Touch("Let the guild begin with it") && Touch("Pioneers") && Touch("Give Food 200")) << seen;
    EXPECT_TRUE(Shows("Food 200/600")) << seen;
    ASSERT_TRUE(Touch("Close") && Touch("Back") && Touch("Back") && Touch("Back")) << seen;
    ASSERT_TRUE(travel("Server 1", 1)) << seen;
    EXPECT_TRUE(Touch("Guild") && Touch("Research") && Touch("Masonry")) << seen;
}

// Builds five vehicles, loses with them and follows the one that can be repaired until it is ready
// for use again.
TEST_F(SmallWorld, RepairsWhatADefeatHasDamaged) {
    // An ID can carry a number beside its kind: `tank.ModValue1(5)` in the squad below stands for
    // five vehicles of this kind.
    const ObjID tank(EnumCategory::Vehicle, 1), first(EnumCategory::Squad, 0, 1);
    const auto home = [] { return User::UnitContainer().GetCount(EnumCategory::Vehicle); };
    for (const auto& [building, place] :
         {std::pair(eBuildingKind::HEAD_QUARTER, 1), {eBuildingKind::VEHICLE_FACTORY, 205}}) {
        SendHandle::SendGS_BUILDING_UPGRADE_REQ(building, place, {}, true, true);
    }
    SendHandle::SendGS_BUILDING_PRODUCT_ASSIGN_REQ(eBuildingKind::VEHICLE_FACTORY, EnumCategory::Vehicle, 1, 5);
    ASSERT_TRUE(Until([&] { return home() == 5; })) << seen;
    SendHandle::SendGS_SQUAD_REGISTER_REQ(first, {tank.ModValue1(5)});
    SendHandle::SendGS_FIELD_TASK_CREATE_REQ(
        {.targetID = ObjID(EnumCategory::IsleUser, 1, 1), .kind = EnumFieldTaskKind::Move, .squadIDs = {first}});
    ASSERT_TRUE(Until([&] { return Util::GetUnitCountInHospital(EnumCategory::Vehicle) == 1; })) << seen;
    ComeBack();
    // A vehicle under repair must not be counted as one that can be sent, neither before nor after
    // a restart.
    EXPECT_EQ(home(), 0) << "it isn't ready";
    ASSERT_TRUE(Touch("Speed up: Repair shop") && Touch("Speed up") && Touch("Use them")) << seen;
    EXPECT_TRUE(Shows("Your machines are as good as new: 1")) << seen;
    EXPECT_TRUE(Until([&] { return home() == 1; })) << seen;
}

// Needs a long way to get to the battle: the headquarters grows to level 5, a story follows, and
// only then is the district offered.
TEST_F(SmallWorld, FreesADistrictThatOthersHold) {
    StandIn::Restart();
    const auto isOpen = [](std::uint64_t district) { return User::DistrictContainer().IsComplete(district); };
    const std::int64_t iron = AmountOf(EnumResourcePoint::Iron);
    // The player starts with a headquarters of level 3, so two upgrades lead to 4 and 5. The
    // window after each has to be left, or it would cover the next step.
    for (int level = 4; level <= 5; ++level) {
        SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
        ASSERT_TRUE(Shows("Your headquarters has grown")) << seen;
        Wait(3);
        ASSERT_TRUE(Touch("Back")) << seen;
    }
    ASSERT_TRUE(Touch("Go on")) << seen;
    // Used as a condition that also acts: at each look it presses what leads through the story,
    // until the district is offered. It doesn't need to know how many pages there are.
    const auto isTold = [this] {  // a story
        for (const char* const touch : {"Go on", "Close"}) {
            if (terminal->Offers(touch)) terminal->Press(touch);
        }
        return terminal->Offers("District 3");
    };
    ASSERT_TRUE(Until(isTold)) << seen;
    Util::ShowAtHome(ObjID(EnumCategory::District, 3));  // as its mission does
    Wait(2);
    terminal->Press("look");
    EXPECT_TRUE(Shows("orders   [")) << seen;
    // The connection breaks at the very message that reports the end of the battle. The district
    // has to open nevertheless, and be open after a restart as well.
    game.Faults().Add("close-unheard:GS_DISTRICT_BATTLE_COMPLETE_REQ");
    // Skills don't start by themselves then, so the terminal has to offer them for a touch.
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
    // Freeing the district pays something too. The exact amount isn't fixed here.
    EXPECT_GT(AmountOf(EnumResourcePoint::Iron), iron);
}

// Two rewards are taken, one for the floor and one for the points, with a barrel each. After a
// restart the count must still be two more than at the start.
TEST_F(SmallWorld, PaysForAFloorOfTheForgottenLaboratoryOnce) {
    const std::int64_t barrels = CountOf(201);
    StandIn::Restart();
    for (const char* const touch : {"FORGOTTENLAB", "Go in", "m_btn_Challege", "Attack", "btnOk_Forgotten"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Touch("m_btn_Reward")) << seen;
    EXPECT_TRUE(Until([&] { return CountOf(201) == barrels + 1; })) << seen;
    ASSERT_TRUE(Touch("What your points bring") && Touch("Take")) << seen;
    EXPECT_TRUE(Until([&] { return CountOf(201) == barrels + 2; })) << seen;
    ComeBack();
    EXPECT_EQ(CountOf(201), barrels + 2);
    EXPECT_GT(User::ForgottenLabContainer().GetTotalScore(), 0);
    // Goes to the server without the window, which may hide a reward that was taken. The server
    // itself has to refuse the second one.
    SendHandle::SendGS_FORGOTTENLAB_FIRST_REWARD_REQ(957'101);
    EXPECT_TRUE(Shows("There is no reward here")) << seen;
}

// The day's reward is paid by the points that he has when he takes it. What he earns later may
// raise his score but not what he was paid for.
TEST_F(SmallWorld, SaysWhatTheLaboratorysDayPaysBeforeItIsTaken) {
    StandIn::Restart();
    for (const char* const touch : {"FORGOTTENLAB", "Go in", "m_btn_Challege", "Attack"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Ann | Riflemen lost: 0 | Bob | Riflemen lost: 0")) << "all who were sent" << seen;
    ASSERT_TRUE(Touch("btnOk_Forgotten")) << seen;
    // Tells before the touch that waiting until 200 points would bring more, since he can take it
    // just once a day.
    EXPECT_TRUE(Shows("once a day, now for 90 points; from 200 on it brings more")) << seen;
    for (const char* const touch : {"Take what today brings", "m_btn_Challege", "Attack", "btnOk_Forgotten"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The first floor gave 90 points and the second 88, which makes 178.
    EXPECT_EQ(User::ForgottenLabContainer().GetTotalScore(), 178) << "the second floor is harder";
    EXPECT_EQ(User::ForgottenLabContainer().DailyRewardScore, 90) << "by which he was paid";
    ASSERT_TRUE(Touch("Lower floors")) << seen;
    EXPECT_TRUE(Shows("opens after: Upper floors, Floor 5")) << seen;
}

// Takes the first gift of a guild that he has just joined, and demands both what it holds and the
// points that it adds to the guild's box.
TEST_F(SmallWorld, GivesWhatAGuildsGiftPromises) {
    constexpr int kHalfAMinute = 959'821;
    const std::int64_t before = CountOf(kHalfAMinute);
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // The list is asked for after the guild exists and has at least one gift in it, on which
    // `front` relies.
    const auto gifts = MyGuild::GuildGiftContainer().GetGifts(GIFT_TYPE::GIFT_NORMAL);
    SendHandle::SendGS_GUILD_GIFT_REWARD_REQ(1, {gifts.front()->MyObjID});
    EXPECT_TRUE(Until([&] { return CountOf(kHalfAMinute) == before + 1; })) << seen;
    EXPECT_GT(GuildMemberContainer::MyMember()->GiftBoxBulletPoint, 300);
}

// Two is the limit. An order for three is refused as a whole and not cut down to two, and it
// doesn't count towards the limit, or the order for two would fail. After that even one is too
// much.
TEST_F(SmallWorld, SellsNoMoreThanEachPlayerMayHave) {
    constexpr std::int64_t kPlayer = 77;
    EXPECT_FALSE(payments.GiveForCoins(kPlayer, "limited.chest", 3));
    EXPECT_TRUE(payments.GiveForCoins(kPlayer, "limited.chest", 2));
    EXPECT_FALSE(payments.GiveForCoins(kPlayer, "limited.chest", 1));
}

TEST_F(SmallWorld, FoundsAGuildAndChoosesItsMark) {
    ASSERT_TRUE(Touch("Guild") && Touch("Found")) << seen;
    ASSERT_TRUE(Touch("Write its name")) << seen;
    terminal->Press("Wolves");
    ASSERT_TRUE(Touch("Write its tag of three letters")) << seen;
    terminal->Press("WLV");
    ASSERT_TRUE(Touch("Found it for 100 gold")) << seen;
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // A guild just founded has one gift and no building other than its headquarters.
    EXPECT_EQ(MyGuild::GuildGiftContainer().GetGifts(GIFT_TYPE::GIFT_NORMAL).size(), 1U);
    for (const auto& [id, building] : MyGuild::GuildBuildingContainer().Repository()) {
        EXPECT_EQ(building->Kind(), EnumGuildBuildingKind::Headquarters);
    }
    ASSERT_TRUE(Touch("OK") && Touch("Office") && Touch("Its flag") && Touch("Anchor")) << seen;
    EXPECT_TRUE(Touch("Anchor | chosen")) << seen;
    // Choosing the anchor must take the mark from the lion, since a flag has one sign.
    EXPECT_FALSE(terminal->Offers("Lion | chosen"));
}

TEST_F(SmallWorld, TakesWordsInCapitalsOrWithout) {
    ASSERT_TRUE(Touch("Guild")) << seen;
    terminal->Press("Back");
    ASSERT_TRUE(Touch("Guild") && Touch("Join a guild") && Touch("Write")) << seen;
    // The search must not care about capitals: "gUARD" finds "Old Guard", while "Open Door", which
    // was listed before, has to go.
    terminal->Press("gUARD");
    ASSERT_TRUE(Touch("Search")) << seen;
    EXPECT_TRUE(Until([this] { return !terminal->Offers("Open Door"); })) << seen;
    EXPECT_TRUE(Touch("Old Guard")) << seen;
}

TEST_F(SmallWorld, KeepsTheTimesOfMailsAndEvents) {
    // Asks for the notices and waits for one whose number is at least 1,000; others are passed
    // over. The failure is reported with `EXPECT` because a lambda that returns a number can't use
    // `ASSERT`.
    const auto mailTime = [this] {
        std::int64_t time = 0;
        SendHandle::SendGS_MAIL_INFO_REQ(0, EnumMailCategory::Notice, 10);
        EXPECT_TRUE(Until([&] {
            for (const auto& [id, mail] : User::MailContainer().Repository()) {
                if (id >= 1'000) time = mail->BeginTime;
            }
            return time != 0;
        })) << seen;
        return time;
    };
    // Doesn't wait. Without an event it gives 0, and then the comparison with the time of the mail
    // fails.
    const auto eventEnd = [] {
        const auto& events = User::MissionUserScheduleContainer().Repository();
        return events.empty() ? 0 : events.begin()->second->EndTime;
    };
    SendHandle::SendPurchaseReq({.productID = "week.crates", .isCoin = true, .count = 1});
    // The order matters: `mailTime` waits until the purchase has had its effect, and `eventEnd` is
    // read after that.
    const std::int64_t sent = mailTime(), end = eventEnd();
    EXPECT_GT(end, sent);
    // Longer than a second, so a time that is made anew at the login would differ from the one
    // kept here.
    std::this_thread::sleep_for(std::chrono::milliseconds(1'100));  // these times count seconds
    ComeBack();
    EXPECT_EQ(mailTime(), sent);
    EXPECT_EQ(eventEnd(), end);
}

TEST_F(SmallWorld, KeepsTheMovingVanThatTheArenaPays) {
    constexpr int kVan = 959'820;
    for (const char* const touch : {"Arena", "OK", "Rewards", "By points", "Take it"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The reward has to lie in the bag and stay there over a restart; it must not be used or lost
    // when it is taken.
    EXPECT_TRUE(Until([] { return CountOf(kVan) == 1; })) << seen;
    ComeBack();
    EXPECT_EQ(CountOf(kVan), 1);
}

// He is on the map when the work ends. There a short notice has to do, and the window that
// celebrates it waits until he is home again.
TEST_F(SmallWorld, TellsOnTheMapThatTheHeadquartersHasGrown) {
    const ObjID castle = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER, 1);
    const auto work = [&] { return User::UserTimedTaskManager().First(castle, [](auto&) { return true; }); };
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    ASSERT_TRUE(Touch("HEAD_QUARTER") && Touch("Upgrade") && Touch("Upgrade (it")) << seen;
    ASSERT_TRUE(Until([&] { return work() != nullptr; }) && Touch("To the field map") && Shows("Nora")) << seen;
    SendHandle::SendGS_TIMEDTASK_FINISH_REQ(work()->MyObjID);
    EXPECT_TRUE(Shows("Headquarters has reached level 4")) << seen;
    // The level is held in several places: in his guild, in the strength of his walls and on the
    // map. They are waited for one by one, as the news may reach them at different times.
    EXPECT_TRUE(Until([] { return GuildMemberContainer::MyMember()->CastleLV == 4; })) << "his guild knows it, too";
    const auto walls = [] { return User::BuildingContainer().Castle()->HPMAX; };
    EXPECT_TRUE(Until([&] { return walls() == 1'500; })) << walls();
    // Looks the base up by the ID that the player has for it, so this is what others see on the
    // map.
    const auto base = [] { return Field::FieldObjectContainer().GetData(User::Instance().IsleObjID); };
    EXPECT_TRUE(Until([&] { return base()->Level == 4; })) << "the map knows it, too";
    ComeBack();
    EXPECT_TRUE(Shows("Your headquarters has grown")) << "he is home again" << seen;
}

// A builder hired for a week must not be exchanged for one who stays a day, and one who stays for
// good makes both useless. The two cases have different answers.
TEST_F(SmallWorld, HiresNobodyForADayWhileABuilderStaysLonger) {
    constexpr int kForADay = 959'808, kForAWeek = 959'809;
    Util::UseItem(kForAWeek);
    ASSERT_TRUE(Until([] { return Util::GetTimedTaskBuff(EnumItemBuffGroup::ConstructSlot) != nullptr; })) << seen;
    Util::UseItem(kForADay);
    EXPECT_TRUE(Shows("What works now lasts longer")) << seen;
    // Made up as a message of the server, which saves the way to get such a builder.
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.LV = 1, .Labs = {{.KIND = 39'010, .LV = 1}}});  // one who stays for good
    Util::UseItem(kForADay);
    EXPECT_TRUE(Shows("This works for you already")) << seen;
}

TEST_F(SmallWorld, AsksOnceMoreBeforeALookIsUsedThatHeHas) {
    constexpr int kPalace = 946'001;
    // Two of the same thing in the bag and the look already owned: so it can be used again, but it
    // would bring nothing new.
    const std::vector<answer::INFO_ITEM> two{{.ItemID = ObjID(EnumCategory::Item, kPalace, kPalace), .Count = 2}};
    Receive(answer::GS_INVEN_USE_CUSTOMIZING_ACK{.Item = two, .Customizing = {{.KIND = 46'001}}});
    for (const char* const touch : {"Bag", "Down the list", "Palace", "Use"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("You have this look already. Touch it once more if you want that.")) << seen;
}

// The shield is raised while he is already on the map, so no login has told the map about it. The
// attack window has to know it nevertheless.
TEST_F(SmallWorld, WarnsOfTheShieldThatWasRaisedOnTheMap) {
    constexpr int kTruce = 958'502;
    ASSERT_TRUE(Touch("To the field map") && Shows("Nora")) << seen;
    Util::UseItem(kTruce);
    ASSERT_TRUE(Touch("Use")) << seen;
    // Waits until the map shows the shield on his own base, since the warning depends on that.
    EXPECT_TRUE(Until([] { return Field::IsProtectedByShield(User::Instance().IsleObjID); })) << seen;
    ASSERT_TRUE(Touch("Nora") && Touch("Attack")) << seen;
    EXPECT_TRUE(Shows("This ends your shield")) << seen;
}

TEST_F(SmallWorld, MovesTheBaseIntoTheBlueFromTheBag) {
    // Gives a pair of copies, so `before` and `after` keep their values when the base moves.
    const auto place = [] { return std::pair(User::Instance().PosX, User::Instance().PosY); };
    const auto before = place();
    ASSERT_TRUE(Touch("Bag") && Touch("Down the list")) << seen;
    Wait(2);
    // From here on just new text counts. A word that fits nothing is answered with a line and must
    // not make the terminal print the long list once more.
    seen.clear();
    terminal->Press("nowhere in it");
    ASSERT_TRUE(Shows("There is no such thing here")) << seen;
    Wait(2);
    EXPECT_EQ(seen.find("Up the list"), seen.npos) << "he sees what he saw before: " << seen;
    // Names a thing that isn't on the part of the list shown now. The terminal has to find it and
    // choose it.
    terminal->Press("Into the blue");  // far down the list
    ASSERT_TRUE(Shows("Into the blue 1 | chosen") && Touch("Use")) << seen;
    ASSERT_TRUE(Until([&] { return place() != before; })) << seen;
    const auto after = place();
    ComeBack();
    EXPECT_EQ(place(), after);
}

// His name stands in copies in his guild, in the help that he asked for and in his march. The test
// first makes all three and then changes the name, so that the old one has to be replaced in each
// of them.
TEST_F(SmallWorld, ShowsHisNewNameEverywhereAtOnce) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); }));
    const ObjID castle = BuildingContainer::IDOf(eBuildingKind::HEAD_QUARTER, 1);
    const auto work = [&] { return User::UserTimedTaskManager().First(castle, [](auto&) { return true; }); };
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, false, true);
    ASSERT_TRUE(Until([&] { return work() != nullptr; })) << seen;
    // Keeps the ID and not the work itself, as the request for help is found under the same
    // number.
    const std::uint64_t task = work()->MyObjID;
    SendHandle::SendGS_GUILD_HELP_MEMBER_REQUEST_REQ({static_cast<std::int64_t>(task)});
    const auto asked = [&] { return MyGuild::GuildMemberWorkerContainer().GetData(task); };
    ASSERT_TRUE(Until([&] { return asked() != nullptr; }));
    const ObjID first(EnumCategory::Squad, 0, 1);
    SendHandle::SendGS_SQUAD_REGISTER_REQ(first, {ObjID(EnumCategory::Soldier, 1, 60)});
    // A joint attack waits for others before it leaves, so the march is still there when the new
    // name arrives.
    SendHandle::SendGS_FIELD_TASK_CREATE_REQ({.targetID = ObjID(EnumCategory::IsleUser, 1, 1),
                                              .kind = EnumFieldTaskKind::Move,
                                              .squadIDs = {first},
                                              .rally = EnumFieldTaskRally::RallyLeader,
                                              .rallyWaitTimeType = 1});
    const auto marches = [] { return Field::FieldTaskContainer().GetMyData(); };
    ASSERT_TRUE(Until([&] { return !marches().empty(); })) << seen;
    SendHandle::SendGS_USER_NAME_UPDATE_REQ("Ida", 0);
    EXPECT_TRUE(Until([] {
        const auto me = MyGuild::GuildMemberContainer().GetData(User::ObjID().DatabaseID());
        return me && me->Name == "Ida";
    }));
    EXPECT_TRUE(Until([&] { return asked() && asked()->Name == "Ida"; })) << "at his works";
    // The list is fetched anew at each look and may be empty for a moment, so that is checked
    // before its first entry is read.
    EXPECT_TRUE(Until([&] { return !marches().empty() && marches()[0]->Attacker.Name == "Ida"; })) << "in his attack";
}

TEST_F(SmallWorld, InvitesHimToHisGuildsLandOnce) {
    // That he was asked is kept as a counter among his resources. It has to be 1 also after a
    // restart, so that he isn't asked again.
    const auto wasInvited = [] { return AmountOf(EnumResourcePoint::GuildJoinMovePopup) == 1; };
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); }));
    SendHandle::SendGS_GUILD_BUILDING_JOIN_MEMBER_FIND_AREA_POS_REQ();
    EXPECT_TRUE(Shows("Move your base to the guild's land?") && wasInvited()) << seen;
    // The place in the invitation, on the map and in the question about moving has to be the same,
    // 114 and 63.
    ASSERT_TRUE(Touch("OK") && Shows("X:114, Y:63, you look at it")) << seen;
    ASSERT_TRUE(Touch("Free ground") && Touch("Move here")) << seen;
    EXPECT_TRUE(Shows("It goes to X:114, Y:63")) << seen;
    ComeBack();
    EXPECT_TRUE(wasInvited());
}

// Level 1 and two levels at once make 3. The text of the bonus has to be the new one too, and the
// level has to last over a restart.
TEST_F(SmallWorld, ImprovesWhatAHeroWears) {
    ASSERT_TRUE(Touch("Heroes") && Touch("Weapon Level 1") && Touch("Write how many")) << seen;
    terminal->Press("2");
    ASSERT_TRUE(Shows("levels at once: 2/9") && Touch("Improve")) << seen;
    EXPECT_TRUE(Shows("Weapon Level 3")) << seen;
    EXPECT_EQ(seen.find("then +3%"), seen.npos) << "what it brought before" << seen;
    ComeBack();
    ASSERT_TRUE(Touch("Heroes")) << seen;
    EXPECT_TRUE(Shows("Weapon Level 3")) << seen;
}

TEST_F(SmallWorld, SaysInTheBarWhatTheNextGradeTakes) {
    // Overwrites the hero with a higher grade. `Root` only gives a view into the bytes, so `ann`
    // has to live until `Upsert` has read them.
    const auto ann =
        ToBytes(answer::INFO_HERO{.HeroID = User::HeroContainer().FindHeroByKind(1)->MyObjID, .LV = 1, .AwakenLV = 4});
    User::HeroContainer().Upsert(*static_cast<const proto::INFO_HERO*>(Root(ann)));
    ASSERT_TRUE(Touch("Bar") && Touch("Hire a hero")) << seen;
    EXPECT_TRUE(Shows("yours, grade 4 | the next grade takes (you have / it takes): Training Notes")) << seen;
    // The first and the last place of the words are the same, so they stand there no more than
    // once. Heroes whose grade can't rise by shards must not offer them.
    EXPECT_EQ(seen.find("Draw for shards"), seen.rfind("Draw for shards")) << "only of Dane" << seen;
}

// Training changes the hero and opens a notice. When that has gone, the list of heroes must not be
// printed again as if it were new.
TEST_F(SmallWorld, ShowsAHeroOnceForEachLevel) {
    ASSERT_TRUE(Touch("Heroes") && Touch("Train this hero") && Shows("The new level brings: Leadership 10")) << seen;
    Wait(6);  // till that has gone
    EXPECT_EQ(seen.find("Your heroes:"), seen.rfind("Your heroes:")) << seen;
}

TEST_F(SmallWorld, TellsWhoHasWonEarlierSeasonsOfTheGreatWar) {
    for (const char* const touch : {"Events", "Special events", "The great war", "The season", "Past seasons"})
        ASSERT_TRUE(Touch(touch)) << seen;
    EXPECT_TRUE(Shows("Season 2 (")) << seen;
    // The later season stands above the earlier one, each with its winner below.
    ExpectInOrder({"Season 2 (", "Olga", "Season 1 (", "Olga"});
}

TEST_F(SmallWorld, PaysMoreOnlyForWhatFollowsTheSeasonsPass) {
    const auto points = [] { return AmountOf(EnumResourcePoint{13'001}); };
    // Fetched at each use instead of being kept in a variable.
    const auto season = []() -> auto& {
        return User::SeasonPassHistoryContainer();
    };  // another after coming back
    const std::int64_t before = points(), end = season().SeasonEndTime();
    SendHandle::SendGS_SEASON_PASS_MISSION_REWARD_REQ(1, EnumSeasonPassMissionType::Daily, 1,
                                                      {ObjID(EnumCategory::Mission, 936'001, 936'001)});
    // One daily mission brings 60 points while he has no pass.
    ASSERT_TRUE(Until([&] { return points() == before + 60; })) << points();
    std::this_thread::sleep_for(std::chrono::milliseconds(1'100));  // its times count seconds
    SendHandle::SendPurchaseReq({.productID = "season.pass.plus", .isCoin = true, .count = 1});
    ASSERT_TRUE(Until([&] { return season().BuffState(); })) << seen;
    ComeBack();
    EXPECT_TRUE(season().BuffState());
    // The pass was bought after these points were earned. It may raise what comes later, but must
    // not raise them afterwards.
    EXPECT_EQ(points(), before + 60) << "he had it without the pass";
    EXPECT_EQ(season().SeasonEndTime(), end);
}

// Takes the free row first, then buys the pass and takes the rest. The free barrels must come
// once, though the second request asks for everything.
TEST_F(SmallWorld, BringsWhatANewcomerHasReachedInHisPass) {
    constexpr int kBarrel = 201;
    const auto crates = [] {
        return User::InventoryContainer().GetItemCount(ObjID::MakeContentID(EnumCategory::Package, 1));
    };
    const std::int64_t barrelsBefore = CountOf(kBarrel), cratesBefore = crates();
    ASSERT_TRUE(Touch("First days") && Touch("Take the reward") && Touch("Close")) << seen;
    ASSERT_TRUE(Touch("Newcomer's pass") && Touch("What everybody gets: Barrel of oil 2")) << seen;
    EXPECT_TRUE(Until([&] { return CountOf(kBarrel) == barrelsBefore + 2; })) << seen;
    // The purchase is followed at once by the request for the rewards, without waiting for an
    // answer in between.
    SendHandle::SendPurchaseReq({.productID = "newcomer.pass", .isCoin = true, .count = 1});
    SendHandle::SendGS_PASS_REWARD_ALL_REQ(
        User::MissionUserScheduleContainer().Get_UserScheduleEvent(EnumUserScheduleEvent::NewbiePass));
    EXPECT_TRUE(Until([&] { return crates() == cratesBefore + 1; })) << seen;
    ComeBack();
    ASSERT_TRUE(Touch("Newcomer's pass") && Touch("Take all rewards")) << seen;
    EXPECT_TRUE(Shows("There is no reward to take yet.")) << seen;
    EXPECT_EQ(CountOf(kBarrel), barrelsBefore + 2) << "he has had them";
}

TEST_F(SmallWorld, SendsACardWithALetter) {  // which the second reward for levels brings
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
    ASSERT_TRUE(Shows("Your headquarters has grown")) << seen;
    Wait(3);
    // The same row is touched twice because it offers the next reward once the first is taken. The
    // letter comes with the second.
    for (const char* const touch : {"Back", "Events", "Special events", "The levels of your headquarters",
                                    "What everybody gets (to take)", "What everybody gets (to take)"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("With it comes a letter to Esra")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("OK"); })) << seen;
}

TEST_F(SmallWorld, TakesAButtonThatIsGoneForNoCommand) {
    // The words begin like the command "buy", but name a button that isn't there. They must not be
    // taken for the command, which would lead him into the shop; "buy" alone does that.
    terminal->Press("Buy for 100 gems");
    EXPECT_TRUE(Shows("There is no such thing here")) << seen;
    terminal->Press("buy");
    EXPECT_TRUE(Shows("A chest of gold") && Shows("701 A month's gold at once")) << seen;
}

TEST_F(SmallWorld, TellsWhatCoresHaveGrownTo) {  // they count up to it
    // Four trainings are needed before the core is worth looking at. The text has to show the
    // level that the counter ends at.
    for (const char* const touch :
         {"Heroes", "Bob", "Train this hero", "Train this hero", "Train this hero", "Train this hero", "The cores"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("The hero's own core: Level 1")) << seen;
}

TEST_F(SmallWorld, SellsNothingBehindAQuestion) {
    // The first press just warns, and the second opens the question whether to leave.
    terminal->Press("back");
    ASSERT_TRUE(Shows("once more asks whether to leave")) << seen;
    terminal->Press("back");
    ASSERT_TRUE(Until([] { return MessageBox::Exists(); })) << seen;
    // 701 is on sale otherwise. While a question waits for its answer nothing may be bought behind
    // it.
    terminal->Press("buy 701");
    EXPECT_TRUE(Shows("First answer what this window asks")) << seen;
}

TEST_F(SmallWorld, OffersACouponAlsoToWhoTypesWhatHeBuys) {
    constexpr int kGoldForGems = 6002;
    ASSERT_TRUE(Until([] { return PaymentManager::ReadyStore(); }));
    // Makes the goods accept coupons and gives him one. Whoever types the purchase has to be asked
    // about it as well as whoever touches the button.
    PaymentManager::PackageShop().GetbyKind(kGoldForGems)->UseCoupon = true;
    PaymentManager::Instance().CouponInfos = {{.ItemKind = 1}};
    terminal->Press("buy " + std::to_string(kGoldForGems));
    EXPECT_TRUE(Shows("Use a coupon for Gold for gems?")) << seen;
}

TEST_F(SmallWorld, OffersABargainUntilItIsBought) {
    ASSERT_TRUE(Touch("Market") && Touch("To the market") && Shows("Today's bargain") && Touch("Buy Barrel")) << seen;
    // The same goods are still for sale after the bargain, but at the full price. Both have to
    // change: the higher price comes and the sign of the bargain goes.
    const auto isDear = [&] { return terminal->Offers("Buy Barrel of oil 4, and pay: Food 900"); };
    EXPECT_TRUE(Until([&] { return isDear() && !terminal->Offers("Today's bargain"); })) << seen;
}

TEST_F(SmallWorld, WaitsForTheNextGoodsOfTheMarket) {
    ASSERT_TRUE(Touch("Market") && Touch("To the market") && Touch("Buy Barrel")) << seen;
    ASSERT_TRUE(Shows("For your bag")) << seen;
    // Presses a row by its old words. The terminal has to notice that its price has risen and must
    // not pay it.
    terminal->Press("Buy Barrel of oil 4");  // at the lowered price, which was for one
    EXPECT_TRUE(Shows("It costs more by now")) << seen;
    ASSERT_TRUE(Touch("Buy Barrel") && Shows("For your bag")) << seen;
    // The name of the goods without "Buy" asks what they are and doesn't buy them.
    terminal->Press("Barrel of oil 4");
    EXPECT_TRUE(Shows("500 oil for your base")) << seen;
    // From 12,000 food he has paid the bargain of 500 and once the full 900. Neither the refused
    // touch nor the question has cost anything.
    EXPECT_EQ(AmountOf(EnumResourcePoint::Food), 12'000 - 500 - 900);
}

TEST_F(SmallWorld, KeepsOpenWhatHeTouchesTwice) {
    ASSERT_TRUE(Touch("Shop") && Until([&] { return terminal->Offers("Buy it for 100 gems"); })) << seen;
    terminal->Press("Buy it for 100 gems");
    // Just one step lies between the touches, so the second comes before the new window is there.
    // It must not land in that window and close it.
    engine::step();
    terminal->Press("Buy it for 100 gems");
    EXPECT_TRUE(Until([&] { return terminal->Offers("Less"); })) << seen;
}

TEST_F(SmallWorld, LeavesOutWhoseSignIsOff) {
    ASSERT_TRUE(Touch("To the field") && Touch("See it from far") && Touch("Signs on the map")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Nora"); }) && Touch("Signs of bases")) << seen;
    // The switch takes away bases and leaves monsters: Nora goes and Bear stays.
    EXPECT_TRUE(Until([&] { return terminal->Offers("Bear") && !terminal->Offers("Nora"); })) << seen;
}

// Two buttons with the same words have to be told apart by what belongs to them, like the "x10"
// here or the number of an advert.
TEST_F(SmallWorld, TellsOffersApartThatSayTheSame) {
    ASSERT_TRUE(Touch("Hero camp") && Touch("Draw")) << seen;
    ASSERT_TRUE(Touch("Golden draw")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("Buy: x10"); })) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Back") && Touch("Free gift")) << seen;
    EXPECT_TRUE(Shows("Advert 3 | after advert 2")) << seen;
}

TEST_F(SmallWorld, AnswersAMailWithANewOne) {
    ASSERT_TRUE(Touch("Mail") && Touch("Messages") && Touch("Answer") && Touch("Write your")) << seen;
    terminal->Press("Hello");
    ASSERT_TRUE(Touch("Send")) << seen;
    // The answer comes as a new mail in the same list, where it has to be marked as new before he
    // opens it.
    EXPECT_TRUE(Shows("| new")) << seen;
    ASSERT_TRUE(Touch("From Kim")) << seen;
    EXPECT_TRUE(Shows("How nice to hear from you!")) << seen;
}

TEST_F(SmallWorld, TellsHowAFightHasEnded) {
    for (const char* const touch : {"To the field", "FortNora", "Attack", "Choose your heroes", "Attack"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("New in your mail: You have won")) << seen;
    ASSERT_TRUE(Touch("Mail") && Touch("Reports") && Shows("Your booty:")) << seen;
    ASSERT_TRUE(Touch("More about it")) << seen;
    EXPECT_TRUE(Shows("; Bob | leads soldiers |")) << "each squad has its own words" << seen;
    ASSERT_TRUE(Touch("What helped each side")) << seen;
    // Asks for the sum of what helps his soldiers in battle, so the expected text follows the
    // data. `MUL` counts hundredths of a percent: 1,000 would be shown as +10%.
    const auto attack = User::CUserBuffManager().GetBuffValue(
        {.target = ObjID::MakeContentID(EnumCategory::Battle, EnumCategory::Soldier),
         .effect = ObjID::MakeContentID(EnumBuffCategory::BaseDamage, 0)});
    EXPECT_TRUE(Shows(*Format("Attack of soldiers | +{0}%", attack.MUL / 100))) << "all that he has" << seen;
}

// The bars of the result fill up slowly. The terminal may speak of them only when they have
// reached their end.
TEST_F(SmallWorld, WaitsForTheBarsOfAFightThatIsShownAgain) {
    StandIn::Restart();
    // The number of the fight is the name of its files. One holds the battle and the other the
    // data for it, and the replay needs both.
    const std::string fight = std::to_string(peer::ShownFight{1, 1'520, peer::ShownFight::kOutpost}.Number());
    const auto load = [&](const char* kind) { return *Util::GZipHelper::Decompress(peer::ReplayFile(fight + kind)); };
    PlayBattleReplay(load(".rplbattle"), 1, load(".rplqdt"));
    ASSERT_TRUE(Until([] { return Windows::IsOpen("GUI_ReplayResult"); })) << seen;
    Wait(1);  // what covers the change of place is gone
    seen.clear();
    terminal->Press("look");
    terminal->Update();
    EXPECT_TRUE(Shows("Battle power destroyed: 100%")) << seen;
    // The first mention of the words has to be the one with 100%, so no half-filled bar was read
    // out before.
    EXPECT_EQ(seen.find("Battle power destroyed:"), seen.find("Battle power destroyed: 100%")) << seen;
}

// The headings of the mail and of the windows have to agree with what was really lost. He gets no
// iron, as a defeat brings no booty.
TEST_F(SmallWorld, LosesSoldiersAgainstWhoIsStronger) {
    const std::int64_t iron = AmountOf(EnumResourcePoint::Iron),
                       soldiers = AmountOf(EnumResourcePoint::BattlePowerUnit);
    for (const char* const touch : {"To the field", "Nora", "Attack", "Choose your heroes", "Attack for"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("New in your mail: You have lost") && Shows("Your squads are back")) << seen;
    EXPECT_EQ(AmountOf(EnumResourcePoint::Iron), iron);
    // Soldiers count 10 each, so eleven lost ones make 110.
    EXPECT_EQ(AmountOf(EnumResourcePoint::BattlePowerUnit), soldiers - 110) << "six of one squad, five of the other";
    ASSERT_TRUE(Touch("Mail") && Touch("Reports")) << seen;
    // 46 left the fight and just the eleven are lost, so the other 35 are home again later.
    EXPECT_TRUE(Shows("Soldiers out of the fight: 46, left: 0")) << "most of them recover" << seen;
    EXPECT_TRUE(Shows("Player1001 | Headquarters 3")) << "the main screen tells another level" << seen;
    EXPECT_FALSE(terminal->Offers("Watch the fight")) << "nobody has recorded it" << seen;
}

TEST_F(SmallWorld, CallsNoGiftOfHisATaskOfTheGuild) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    SendHandle::SendGS_GUILD_BUILDING_UPGRADE_REQ(
        ObjID(EnumCategory::GuildBuilding, EnumGuildBuildingKind::Headquarters, 1));
    // What he may give to a building is a chance and not a duty. It has its own words, and just
    // the mine counts under "to do".
    EXPECT_TRUE(Shows("| you may give: 20")) << seen;
    ASSERT_TRUE(Touch("Guild")) << seen;
    EXPECT_TRUE(Shows("Buildings | to do: 1 | you may give: 20")) << "a mine to empty" << seen;
    ASSERT_TRUE(Touch("Buildings")) << seen;
    EXPECT_TRUE(Shows("Gem mines | new")) << seen;
}

TEST_F(SmallWorld, FindsGroundForAGuildsBuildingBesideAnOutpost) {
    SendHandle::SendGS_GUILD_CREATE_REQ("HRS", "Heroes", "", 1, 1, 1, 1);
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    const User& me = User::Instance();  // where the building would stand
    // Blocks the ground where the building would be put at first. The game has to look further and
    // offer a place where it can really stand.
    SendHandle::SendGS_FIELD_CREATE_OUTPOST_REQ(me.PosX + 4, me.PosY - 4, "Plum", 1);
    for (const char* const touch :
         {"OK", "Back", "To the field", "Guild", "Buildings", "Special", "Build one", "Place it"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("(it can be built where it is)")) << seen;
}

TEST_F(SmallWorld, PutsUpAgainWhatAGuildTookBack) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // Looks for a building of the guild that is packed up. This has to be so at the start, and no
    // longer after the wall was put up.
    const auto isAway = [] {
        return !MyGuild::GuildBuildingContainer()
                    .FindAll([](const auto& each) { return each.eStatus == EnumGuildBuildingStatus::Removed; })
                    .empty();
    };
    ASSERT_TRUE(isAway());
    for (const char* const touch : {"To the field", "Guild", "Buildings", "Walls", "All walls", "Those packed up",
                                    "Put it up again", "Place it"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Wall, not built yet")) << seen;
    ASSERT_TRUE(Touch("Build")) << seen;
    EXPECT_TRUE(Until([&] { return !isAway(); })) << seen;
}

TEST_F(SmallWorld, FindsWhatHisScoutsSawAfterComingBack) {
    for (const char* const touch : {"To the field", "Nora", "Send scouts", "Scout"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("New in your mail")) << seen;
    // Without the restart the report could come from memory; after it, it has to come from what
    // was kept.
    ComeBack();
    for (const char* const touch : {"To the field", "Nora", "Send scouts", "The last report"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("What can be taken there:")) << seen;
}

// The victory window is opened first and the menu is built anew after it. Going by the order of
// opening, the menu would lie in front and hide the victory from the terminal.
TEST_F(SmallWorld, ShowsAVictoryBelowMenusThatOpenedLater) {
    GUIScene& scene = *GUIScene::Instance();
    Open<GUI_FirstKill>({.targetOID = ObjID(EnumCategory::Monster, 1)});
    scene.DestroyDisplay<GUI_MainTopMenuBar>();  // as another window does, which hides it for long
    scene.OpenDefaultMainScreenWindows();
    terminal->Press("look");
    terminal->Update();
    EXPECT_TRUE(Shows("window   You have beaten it for the first time")) << seen;
}

TEST_F(SmallWorld, TellsWhenTheNextPlaneComes) {
    EXPECT_TRUE(Shows("Air strip 1 | the next plane: 00:")) << seen;
    // The air strip on the main screen counts down, and touching it has to tell the same: that a
    // plane is coming and there is nothing to take yet.
    ASSERT_TRUE(Touch("Air strip")) << seen;
    EXPECT_TRUE(Shows("The next plane is on its way.")) << seen;
}

TEST_F(SmallWorld, TakesWhatStandsBesideAButtonForPartOfItsName) {
    ASSERT_TRUE(Touch("Arena") && Touch("OK") && Touch("Fight")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Fight Sven"); })) << seen;
    // The name alone is no button. The terminal answers with the button that stands beside it, and
    // both together, "Fight Sven", are taken as one name.
    terminal->Press("Sven");
    EXPECT_TRUE(Shows("Beside it stands:  [4] Fight")) << seen;
    terminal->Press("Fight Sven");
    EXPECT_TRUE(Shows("Before the fight")) << seen;
}

// Opens the arena twice. The second time his defence must not be reported as changed, which would
// happen if the game and the server reckoned it differently.
TEST_F(SmallWorld, ReckonsHisDefenceInTheArenaAsHeDoes) {
    ASSERT_TRUE(Touch("Arena") && Touch("OK") && Shows("Power of your defence")) << seen;
    terminal->Press("Back");
    ASSERT_TRUE(Touch("Arena") && Shows("Power of your defence")) << seen;
    Wait(1);
    EXPECT_EQ(seen.find("strength of your defence"), seen.npos) << seen;
    ASSERT_TRUE(Touch("Best players") && Touch("Player1001")) << seen;
    ASSERT_TRUE(Shows("Battle power of the first line: ")) << seen;
    // A player from the list of the best has a defence too, so its power can't be zero.
    EXPECT_EQ(seen.find("Battle power of the first line: 0"), seen.npos) << seen;
}

TEST_F(SmallWorld, MakesSoldiersStrongerByResearch) {
    // How much research and the like add to the damage of one kind of soldier. Without such a
    // figure it gives 0, so the comparison below still works.
    const auto damage = [] {
        for (const UnitFigure& figure : FiguresOf(ObjID(EnumCategory::Soldier, 1))) {
            if (figure.stat == EnumBuffCategory::BaseDamage) return figure.buffed - figure.base;
        }
        return 0.0;
    };
    const double before = damage();
    SendHandle::SendGS_BUILDING_LEARN_REQ(1, 2, {}, true);
    EXPECT_TRUE(Until([&] { return damage() > before; })) << seen;
}

TEST_F(SmallWorld, AsksItsGuildForHelpOverTheBuilding) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // The notice about the prisoners floats over the building and hides the button for help. It
    // has to be there first, so that the test really covers this case.
    EXPECT_TRUE(Shows("prisoners have earned something")) << "which hides their button" << seen;
    for (const char* const touch : {"HEAD_QUARTER", "Upgrade", "Upgrade (it", "Ask your guild for help"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("Your guild is asked for help.")) << seen;
    EXPECT_TRUE(Until([this] { return !terminal->Offers("Ask your guild for help"); })) << seen;
    ASSERT_TRUE(Touch("Help for the guild")) << seen;
    EXPECT_TRUE(Shows("Help all 2")) << "but himself" << seen;
}

TEST_F(SmallWorld, AnswersInTheGuildsChat) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    SendHandle::SendChatToGuild("Hello", "", eChatSystemType::CHATTYPE_GUILD);
    // His own line and one answer from the guild make two.
    const auto count = [] { return ChatManager::ChatContainer().GetCurrentChatList(EnumChatType::Chat_GUILD).size(); };
    EXPECT_TRUE(Until([&] { return count() == 2; })) << seen;
}

// Takes the lists that speak of members, such as works, notices and the chat, and looks each
// person up in the list of members. Somebody missing there could be seen in one window and not be
// found in another.
TEST_F(SmallWorld, TellsTheSameOfAGuildsMembersEverywhere) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 2));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    const auto member = [](std::uint64_t userID) { return MyGuild::GuildMemberContainer().GetData(userID); };
    const auto workers = MyGuild::GuildMemberWorkerContainer().FindAll([](auto&) { return true; });
    EXPECT_EQ(workers.size(), 2u);
    for (const auto& worker : workers) EXPECT_TRUE(member(worker->UserID())) << worker->Name;
    for (const auto& notice : MyGuild::GuildNoticeContainer().FindAll([](auto&) { return true; })) {
        EXPECT_TRUE(member(static_cast<std::uint64_t>(notice->UserID))) << notice->Notice;
    }
    SendHandle::SendGS_GUILD_MEMBER_DEPOT_INFO_REQ();
    // Holds on to the member objects from before the answer. The answer has to fill in these
    // objects, or the levels read through them would stay 0.
    const auto others = MyGuild::GuildMemberContainer().FindAll(
        [](const GuildMemberObj& each) { return each.MyObjID != std::uint64_t(User::UserID()); });
    EXPECT_TRUE(Until([&] { return std::ranges::all_of(others, [](const auto& each) { return each->DepotLV > 0; }); }))
        << "nothing can be sent to them";
    SendHandle::SendChatToGuild("Hello", "", eChatSystemType::CHATTYPE_GUILD);
    const auto said = [] { return ChatManager::ChatContainer().GetCurrentChatList(EnumChatType::Chat_GUILD); };
    ASSERT_TRUE(Until([&] { return said().size() == 2; })) << seen;
    for (const auto& line : said()) {
        const auto sender = member(static_cast<std::uint64_t>(line->SenderUserID));
        ASSERT_TRUE(sender) << line->SenderUserName;
        // The chat carries its own copy of the level, which has to be the one in the list of
        // members.
        EXPECT_EQ(line->SenderUserLevel, sender->CastleLV) << line->SenderUserName;
    }
}

TEST_F(SmallWorld, CountsHimInHisGuildWhoeverLooksAtIt) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    // Looks at the leader and from there at the guild, which is another way than opening his own
    // guild. He has to be counted in the members and in the power there as well.
    for (const char* const touch : {"Guild", "Members", "Ada", "Guild"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    const std::string power = Util::WholeAmount(MyGuild::BaseInfo().BattlePower);
    EXPECT_TRUE(Shows(power + " | Members 3/30 | All languages | Open to all | Be kind | led by Ada")) << seen;
}

TEST_F(SmallWorld, OpensAGuildOfTheMapAtTheFirstTouch) {
    for (const char* const touch : {"Guild", "Join a guild", "The map of alliances"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The map comes some time after its window. The object has to exist and have places on it, or
    // the touch would test nothing of it.
    const auto isMapThere = [] {
        const auto* const map = engine::findObject("/@AllianceList");
        return map && !map->getAll<GuildAlliance::Place>().empty();
    };
    ASSERT_TRUE(Until(isMapThere)) << seen;
    for (const char* const touch : {"Open Door", "Join", "OK"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(MyGuild::Exists());
}

TEST_F(SmallWorld, LeavesAGuildItsTag) {
    const std::int64_t gold = AmountOf(EnumResourcePoint::Gold);
    // This tag differs from that of "OPN" only in its letters' size and still counts as taken. The
    // refusal must leave his gold alone.
    SendHandle::SendGS_GUILD_CREATE_REQ("opn", "Heroes", "", 1, 1, 1, 1);
    EXPECT_TRUE(Until([this] { return Shows("Another guild has this name or tag."); })) << seen;
    EXPECT_FALSE(MyGuild::Exists());
    EXPECT_EQ(AmountOf(EnumResourcePoint::Gold), gold);
}

TEST_F(SmallWorld, HasAGuildThatLeadsHisOwn) {
    SendHandle::SendGS_GUILD_CREATE_REQ("HRS", "Heroes", "", 1, 1, 1, 1);
    for (const char* const touch : {"OK", "Office", "Settings", "Its alliance"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // The other guild has asked to follow his. When his own begins to follow it, the request makes
    // no sense any more and has to disappear.
    ASSERT_TRUE(Shows("[OPN] | wants to follow yours")) << seen;
    for (const char* const touch : {"Look for a guild that leads", "On the map: a free place below OPN", "Yes"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Your guild belongs to the alliance of OPN.")) << seen;
    ASSERT_TRUE(Touch("Back") && Shows("[OPN] | leads your guild")) << seen;
    EXPECT_EQ(seen.find("wants to follow"), seen.npos) << seen;
}

// Each ranking sorts by its own number, so his guild can be first in one and second in another.
TEST_F(SmallWorld, RanksGuildsByWhatIsAsked) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    ASSERT_TRUE(Touch("Best players") && Touch("Guilds")) << seen;
    EXPECT_TRUE(Shows("Mines held | Yours: 1 | Rank 1")) << seen;
    EXPECT_TRUE(Shows("Cities taken | Yours: 0 | Rank 2")) << seen;
}

TEST_F(SmallWorld, LetsHimWriteToAnyPlayerAlone) {
    constexpr std::int64_t kAda = 501;
    std::int64_t room = 0;
    // The callback writes into `room`, which has to outlive the answer. Until it has come, there
    // is no number under which the messages could be counted.
    SendHandle::SendChatToPersonal("Hello", "", eChatSystemType::CHATTYPE_PERSONAL, 0, kAda,
                                   [&](std::int64_t made) { room = made; });
    ASSERT_TRUE(Until([&] { return room != 0; })) << seen;
    const auto count = [&] { return ChatManager::ChatContainer().GetRoomChatList(room).size(); };
    EXPECT_TRUE(Until([&] { return count() == 2; })) << count();
}

TEST_F(SmallWorld, ShowsWhatWasSaidBefore) {
    ASSERT_TRUE(Touch("Chat") && Touch("Write")) << seen;
    terminal->Press("Hello all");
    ASSERT_TRUE(Shows("| Hello all")) << seen;
    // The words were said before the restart, so they have to come back with the chat's history.
    ComeBack();
    EXPECT_TRUE(Touch("Chat") && Shows("| Hello all")) << seen;
}

TEST_F(SmallWorld, GivesAGuildsGiftsOnce) {
    // Used twice, since he comes back to the same guild. The `ASSERT` inside leaves just this
    // lambda and not the test.
    const auto join = [this] {
        SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
        ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    };
    // Fetches the gift afresh, since leaving and joining may replace the list.
    const auto first = [] { return MyGuild::GuildGiftContainer().GetGifts(GIFT_TYPE::GIFT_NORMAL).front(); };
    join();
    SendHandle::SendGS_GUILD_GIFT_REWARD_REQ(1, {first()->MyObjID});
    ASSERT_TRUE(Until([&] { return first()->RewardFlag; })) << seen;
    SendHandle::SendGS_GUILD_QUIT_REQ();
    ASSERT_TRUE(Until([] { return !MyGuild::Exists(); })) << seen;
    join();
    // Leaving the guild must not make him forget what he has taken, or he could take it again with
    // each return.
    EXPECT_TRUE(first()->RewardFlag);
}

TEST_F(SmallWorld, OffersABuildingsOrdersAfterALookAtOtherServers) {
    for (const char* const touch : {"Barrack", "Commander", "Other servers"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Touch("back") && Touch("back")) << seen;
    // After both windows are closed the barracks have to be offered as a building, with no orders
    // left open from before.
    EXPECT_TRUE(Until([&] { return terminal->Offers("Barrack"); }) && !terminal->Offers("Never mind")) << seen;
    EXPECT_TRUE(Touch("Barrack")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("Upgrade"); })) << seen;
}

TEST_F(SmallWorld, ReachesItsShipFromAnywhere) {
    ASSERT_TRUE(Touch("Farm 2") && Until([&] { return terminal->Offers("Never mind"); })) << seen;
    ASSERT_TRUE(Touch("The ship")) << seen;  // the farm's orders hide what floats over it
    EXPECT_TRUE(Until([&] { return terminal->Offers("Close"); })) << seen;  // whichever event is in front
}

TEST_F(SmallWorld, LeavesTwoWindowsAtOnceWhereHeBuysNothing) {
    for (const char* const touch :
         {"Farm 2", "Upgrade", "m_btnUpgrade", "Barrack", "Upgrade", "m_btnUpgrade", "Buy for 50 gold", "Back", "Back"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("Barrack, level 2")) << seen;
}

TEST_F(SmallWorld, SellsAHeroWhatTheNextLevelLacks) {
    const auto hero = User::HeroContainer().Repository().begin()->second;
    // Grows the hero and waits until his level rises. The flag says whether gems may pay for what
    // is missing.
    const auto asks = [&](bool forGems) {
        const std::int64_t level = hero->Level;
        SendHandle::SendGS_HERO_GROWUP_REQ(hero->MyObjID, forGems);
        return Until([&] { return hero->Level > level; });
    };
    while (Util::GetMissingEXP(*hero) < 1) ASSERT_TRUE(asks(false));
    // Both are read before the purchase: the points still missing for the next level, and the
    // gems. The loop above has stopped at the first level that he can't pay for from his points.
    const std::int64_t missing = Util::GetMissingEXP(*hero), gems = PaymentManager::CurCoin();
    EXPECT_TRUE(asks(true));
    // Gems pay just for the missing points; those he has are used as well and end at 0.
    EXPECT_EQ(PaymentManager::CurCoin(), gems - Util::AssetToGem(EnumResourcePoint::CommanderOfficerExpPoint, missing));
    EXPECT_EQ(AmountOf(EnumResourcePoint::CommanderOfficerExpPoint), 0);
}

TEST_F(SmallWorld, TellsWhichEquipmentHeWantsToSee) {
    Open<GUI_EquipFilterPopup>({.onClosed = [](bool) {}});
    ASSERT_TRUE(Touch("Common")) << seen;
    EXPECT_TRUE(Shows("Common (chosen)")) << seen;
}

TEST_F(SmallWorld, NamesWhatAChapterStillTakes) {
    ASSERT_TRUE(Windows::Open("GUI_ChapterMissionPopup"));
    EXPECT_TRUE(Shows("What the chapter still takes: Train 3 soldiers")) << seen;
}

TEST_F(SmallWorld, HasNoStoryToOpenInAChapterThatIsStillAhead) {
    for (const char* const touch : {"Events", "Chronicle"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("The story")) << seen;
    // Starts one character after the first "The story", so that this place isn't found again. If
    // the words turn up later, they belong to a chapter that has none to open yet.
    const std::string chapters = seen.substr(seen.find("The story") + 1);
    EXPECT_TRUE(chapters.find("The road nobody built") != chapters.npos) << seen;
    EXPECT_TRUE(chapters.find("The story") == chapters.npos) << seen;
}

TEST_F(SmallWorld, TakesTwoLinesAtOnce) {
    ASSERT_TRUE(Until([&] { return terminal->Offers("Barrack") && terminal->Offers("Battle power"); })) << seen;
    // Both lines are given without an update between them. The second has to wait until the first
    // is done and may not be lost.
    terminal->Press("Barrack");
    terminal->Press("Battle power");
    EXPECT_TRUE(Shows("All together: 2,900")) << seen;
    // The line that follows must not hide that the one before it led to nothing.
    terminal->Press("Bananas");
    terminal->Press("Back");
    EXPECT_TRUE(Shows("Nothing came of \"Bananas\"")) << seen;
}

// Sets up equipment, a guild and a joint attack, then follows its battle power from the window
// where he chooses his squads to the window where others may join.
TEST_F(SmallWorld, FindsAJointAttackAgainWhileItGathers) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    const auto& slots = User::EquipmentSlotContainer();
    SendHandle::SendGS_CRAFT_ITEM_REQ(9350, 1, false);
    // The second piece is of the kind that was crafted just before, so it can be put on only once
    // it exists. Each piece has to be in its place before the power is read.
    for (const ObjID& piece : {ObjID(EnumCategory::Equipment, 9351, 300), ObjID(EnumCategory::Equipment, 9350, 301)}) {
        SendHandle::SendGS_COMMANDER_INVEN_EQUIP_REQ(piece, {});
        ASSERT_TRUE(Until([&] { return slots.GetData(piece) != nullptr; })) << piece.ToString() << seen;
    }
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    for (const char* const touch : {"To the field map", "Nora", "Joint attack", "Choose your heroes"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    // Kept as text and looked for again below, so the number has to be written the same way in
    // both windows.
    const std::string power = PowerOfSquads();
    for (const char* const touch :
         {"Call a joint attack", "OK", "Show the opponent on the map", "Joint attack on Nora"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Nora | Level 5")) << seen;
    EXPECT_TRUE(Shows("Battle power " + power)) << "with what he wears" << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Nora")) << seen;
    EXPECT_TRUE(Until([this] { return terminal->Offers("Send scouts"); }))
        << "she has other orders than before" << seen;
    ASSERT_TRUE(Touch("Guild") && Touch("Fights that go on")) << seen;
    EXPECT_TRUE(Shows("[OPN]Player")) << seen;
}

TEST_F(SmallWorld, TurnsBackHomeAsSoonAsHeSeesTheMap) {
    ASSERT_TRUE(Touch("To the field map") && Touch("Raise your farm")) << seen;
    EXPECT_TRUE(Shows("orders   Farm")) << seen;
}

TEST_F(SmallWorld, ShowsAHideoutThatHeHasFoundUntilItIsBeaten) {
    for (const char* const touch : {"To the field map", "Search", "Hideouts", "Search now"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Your radar has found Smugglers")) << seen;
    for (const char* const touch : {"Smugglers", "Choose hero 1", "Fill the squads", "Take these heroes", "Fight"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    ASSERT_TRUE(Shows("You have won the fight")) << seen;
    EXPECT_TRUE(Shows("window   Their hideout\n")) << "it has no other stages" << seen;
    ASSERT_TRUE(Touch("Leave the battle")) << seen;
    // The mammoth is offered and the hideout is not, so he is on the map and the beaten one has
    // gone from it.
    EXPECT_TRUE(Until([this] { return terminal->Offers("Iron mammoth") && !terminal->Offers("Smugglers"); })) << seen;
}

// Holds the warning that the player sees against the rule by which the server decides. They have
// to agree on both sides of the limit, above all at 899, 900 and a little more.
TEST_F(SmallWorld, ForecastsFightsAsTheyEnd) {
    constexpr std::int64_t kColossus = 14, kPower = 900;
    for (const std::int64_t power : {300, 600, 850, 899, 900, 950, 1'400}) {
        const bool isWarned = Predict(power, kColossus).find("UNDER") != std::string_view::npos;
        // Either he is warned or he wins; both or neither would be a wrong forecast.
        EXPECT_NE(isWarned, peer::Wins(power, 1, kPower)) << power << ": " << Predict(power, kColossus);
    }
}

TEST_F(SmallWorld, CountsInItsForecastsWhatHelpsHisTroops) {
    // Of his 60 recruits 14 are left, so the first forecast is a defeat.
    constexpr int kTooMany = 46;  // he has a little too few then
    const ObjID rifleman(EnumCategory::Soldier, 1);
    const auto chooses = [this] { return Touch("Bear") && Touch("Choose your heroes"); };
    SendHandle::SendGS_BUILDING_FIRE_REQ(rifleman, kTooMany);
    ASSERT_TRUE(Touch("To the field map") && chooses()) << seen;
    EXPECT_TRUE(Shows("They are stronger: you lose")) << seen;
    ASSERT_TRUE(Touch("Back to the map")) << seen;
    SendHandle::SendGS_BUILDING_TREASURE_BUFF_USE_REQ(ObjID(EnumCategory::Treasure, 9430, 943'000));
    SendHandle::SendGS_BUILDING_LEARN_REQ(1, 2, {}, true);
    // The help must have arrived before he chooses, since it is what turns the same fight into a
    // victory.
    ASSERT_TRUE(Until([&] { return HelpInFight(std::vector{rifleman.ModValue1(1)}) > 1.05; })) << seen;
    // The first fight is won with help and brings 300 iron, but costs soldiers. So the second
    // against the same opponent is lost again and brings nothing.
    for (const auto& [forecast, iron] :
         {std::pair("You win, but it costs soldiers", 300), {"They are stronger: you lose", 0}}) {
        const std::int64_t before = AmountOf(EnumResourcePoint::Iron);
        ASSERT_TRUE(chooses()) << seen;
        EXPECT_TRUE(Shows(forecast)) << seen;
        // A fight that is forecast as lost asks for a second touch, so the first one here sends
        // nobody.
        if (iron == 0) {
            ASSERT_TRUE(Touch("Attack for") && Shows("You lose this fight. Touch it once more")) << seen;
        }
        ASSERT_TRUE(Touch("Attack for") && Shows("Your squads are back")) << seen;
        EXPECT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Iron) == before + iron; })) << seen;
        if (iron > 0) {
            ASSERT_TRUE(Touch("Close")) << "what the first victory brings: " << seen;
        }
    }
}

// The same squads go to a monster and to an outpost. What helps them counts both times, so the two
// texts have to be equal.
TEST_F(SmallWorld, CountsWhatHelpsHisTroopsWhereverTheyGo) {
    SendHandle::SendGS_BUILDING_TREASURE_BUFF_USE_REQ(ObjID(EnumCategory::Treasure, 9430, 943'000));
    ASSERT_TRUE(Until([] { return HelpInFight(std::vector{ObjID(EnumCategory::Soldier, 1).ModValue1(1)}) > 1; }));
    ASSERT_TRUE(Touch("To the field map") && Touch("Bear") && Touch("Choose your heroes")) << seen;
    const std::string toMonster = PowerOfSquads();
    for (const char* const touch : {"Back to the map", "Free ground", "Build an outpost", "Build it", "Choose your"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_EQ(PowerOfSquads(), toMonster) << seen;
}

TEST_F(SmallWorld, AsksHimToLeadAHardFight) {
    // The first "Attack" is the order, the next sends the squads in spite of the forecast and the
    // last confirms that.
    for (const char* const touch : {"To the field map", "Iron mammoth", "Attack", "Choose your heroes", "Attack",
                                    "Attack", "Go there", "Lead the battle yourself"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Use the skill of Ann") && Shows("Use the skill of Bob")) << seen;
    EXPECT_TRUE(Shows("You have lost the fight")) << "he is a newcomer" << seen;
    EXPECT_TRUE(Shows("Riflemen lost: 6")) << "as his mail says" << seen;
    ASSERT_TRUE(Touch("Leave the battle")) << seen;
    EXPECT_TRUE(Shows("How to grow stronger") && Touch("Back")) << seen;
    EXPECT_TRUE(Until([this] { return terminal->Offers("Iron mammoth"); })) << "nothing tells it twice" << seen;
    ASSERT_TRUE(Touch("What squads have brought")) << seen;
    EXPECT_TRUE(Shows("Fights: 1")) << "also where the guide lies over it" << seen;
}

TEST_F(SmallWorld, OffersNoOrdersToSquadsThatHaveLeft) {
    for (const char* const touch :
         {"To the field map", "Iron mammoth", "Attack", "Choose your heroes", "Attack", "Attack", "Go there"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([this] { return terminal->Offers("Call back"); })) << seen;
    // Calls the marches back by request and not through the terminal. So the orders have to
    // disappear because the squads leave, and not because he has pressed something.
    for (const auto& march : Field::FieldTaskContainer().GetMyData())
        SendHandle::SendGS_FIELD_TASK_CANCEL_REQ(march->MyObjID);
    EXPECT_TRUE(Until([this] { return !terminal->Offers("Call back") && !terminal->Offers("Lead the battle"); }))
        << seen;
}

TEST_F(SmallWorld, AsksHimAgainToLeadAFightOnceHeIsBack) {
    for (const char* const touch :
         {"To the field map", "Iron mammoth", "Attack", "Choose your heroes", "Attack", "Attack"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([this] { return terminal->Offers("Go there"); })) << seen;
    // Everything told before the restart is forgotten here, so the search below finds only what is
    // said after it.
    seen.clear();
    ComeBack();
    ASSERT_TRUE(Until([this] { return terminal->Offers("Go there"); })) << seen;
    for (const char* const told : {"Your squads: ", "Your squads are there"})
        EXPECT_EQ(seen.find(told), seen.npos) << "he knows where they are" << seen;
    EXPECT_TRUE(Touch("Go there") && Touch("Lead the battle yourself")) << seen;
    // He restarts once more, this time after he has begun to lead. The fight isn't over by that,
    // and he has to be asked again.
    ComeBack();
    EXPECT_TRUE(Until([this] { return terminal->Offers("Go there"); })) << "also where he has led it" << seen;
}

TEST_F(SmallWorld, TellsNewsOnceWhileItWaitsForAnAnswer) {
    seen.clear();
    ToastMessage::Show("Ready.");
    ASSERT_TRUE(Shows("*        Ready.")) << seen;
    // Cleared after the notice was told once. The block screen then covers it and uncovers it
    // again, which must not make it look like news.
    seen.clear();
    Util::ShowWaitingBlockScreen("an answer");
    Wait(0.2);
    Util::HideWaitingBlockScreen("an answer");
    Wait(0.2);
    EXPECT_EQ(seen.find("*        Ready."), seen.npos) << seen;
}

// After a touch just the orders of the building are printed, since he knows the rest. "look" asks
// for everything, so the headquarters is named again.
TEST_F(SmallWorld, RepeatsTheBaseOnlyWhenHeLooksAtIt) {
    ASSERT_TRUE(Touch("Barrack") && Shows("Train  ")) << seen;
    EXPECT_EQ(seen.find("Headquarters"), seen.npos) << seen;
    terminal->Press("look");
    EXPECT_TRUE(Shows("Headquarters") && Shows("Train  ")) << seen;
}

TEST_F(SmallWorld, KeepsFreeGroundWhereItIs) {
    constexpr const char* kGround = "Free ground (5 km, X:123, Y:75)";
    ASSERT_TRUE(Touch("To the field map") && Shows(kGround)) << seen;
    ASSERT_TRUE(Touch("Iron mammoth")) << seen;
    // The same words, with place and distance, have to be offered again. Ground that was reckoned
    // anew from where he looks would have moved.
    EXPECT_TRUE(Until([&] { return terminal->Offers(kGround); })) << "whatever else he looks at" << seen;
}

TEST_F(SmallWorld, OffersGroundWhereHeGoes) {
    // Writes both numbers through the windows and stops with false at the first step that fails.
    // It clears `seen` first, so the caller can check what is missing from the text after the
    // journey.
    const auto goTo = [this](const char* x, const char* y) {
        seen.clear();
        if (!Touch("Remembered places") || !Touch("Any place") || !Touch("Write X")) return false;
        terminal->Press(x);
        if (!Touch("Write Y")) return false;
        terminal->Press(y);
        return Touch("Go there");
    };
    ASSERT_TRUE(Touch("To the field map") && Touch("Free ground") && Shows("] Move here")) << seen;
    ASSERT_TRUE(goTo("106", "96") && Shows("X:106, Y:96, you look at it")) << seen;
    EXPECT_EQ(seen.find("Move here"), seen.npos) << "that would be elsewhere" << seen;
    ASSERT_TRUE(Touch("Free ground") && Shows("X:106, Y:96 | nearest to it: ")) << seen;
    ASSERT_TRUE(Touch("Move here") && Shows("It goes to X:106, Y:96")) << seen;
    seen.clear();
    ASSERT_TRUE(Touch("Back") && Shows("X:106, Y:96, you look at it")) << seen;
    // At this place nothing can be built. The ground offered lies beside it, and the words have to
    // say so.
    ASSERT_TRUE(goTo("135", "70")) << seen;
    EXPECT_TRUE(Shows("close to where you look")) << "a city stands there" << seen;
}

TEST_F(SmallWorld, FindsFreeGroundAlsoBesideACity) {
    ASSERT_TRUE(Touch("To the field map")) << seen;
    SendHandle::SendGS_FIELD_TASK_ISLE_MOVE_REQ({128, 77}, {}, 0, {});
    // Waits until the base has really moved, because free ground is looked for from there.
    ASSERT_TRUE(Until([] { return User::Instance().PosX == 128; })) << seen;
    ASSERT_TRUE(Touch("Free ground")) << seen;
    EXPECT_TRUE(Shows("Build an outpost")) << "not the lighthouse" << seen;
}

TEST_F(SmallWorld, MarksOnTheMapWhereAMissionGoesOn) {
    // Two missions are begun by messages made up here. The one for the outpost marks free ground
    // and the one for the monster marks the colossus.
    for (const std::uint64_t kind : {960'502, 960'601}) {  // to beat a monster, to build an outpost
        Receive(answer::GS_SCHEDULE_UPDATE_NFY{
            .Missions = {{.MissionObjID = ObjID(EnumCategory::Mission, kind, kind),
                          .State = static_cast<std::int8_t>(EnumMissionState::MissionProcessing)}}});
    }
    ASSERT_TRUE(Touch("To the field map")) << seen;
    EXPECT_TRUE(Shows("Free ground (5 km, X:123, Y:75) | for your mission")) << seen;
    EXPECT_TRUE(Shows("Rusty colossus (12 km) | for your mission")) << seen;
    seen.clear();
    ASSERT_TRUE(Touch("Search") && Shows("Rusty colossus")) << seen;
    EXPECT_TRUE(Shows("| for your mission")) << seen;
    ASSERT_TRUE(Touch("Back")) << seen;
    // Now the place for the outpost is chosen. The mark has to go from free ground to the outpost,
    // since the mission waits for squads there.
    SendHandle::SendGS_FIELD_CREATE_OUTPOST_REQ(124, 76, "Plum", 1);
    ASSERT_TRUE(Until([this] { return terminal->Offers("Plum"); })) << seen;
    terminal->Press("look");
    EXPECT_TRUE(Shows("stands once your squads are there | for your mission")) << seen;
}

TEST_F(SmallWorld, TellsWhereOthersFightBeforeHeChoosesHisHeroes) {
    ASSERT_TRUE(Touch("To the field map") && Shows("Iron mammoth (8 km)")) << seen;
    // Puts another player's joint attack on the map, still waiting for others. The march is packed
    // into bytes within the message, as the field expects it.
    Receive(answer::GS_FIELD_TASK_UPDATE_NFY{
        .CompFieldTaskInfos =
            ToBytes(answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 9),
                                            .OwnerID = ObjID(EnumCategory::User, 0, peer::kBen),
                                            .RallyType = static_cast<int>(EnumFieldTaskRally::RallyLeader),
                                            .State = static_cast<int>(EnumFieldTaskState::WaitRally),
                                            .DefenderID = peer::Muster::kTarget})});
    terminal->Press("look");
    terminal->Update();
    EXPECT_TRUE(Shows("Iron mammoth (8 km) | Others fight there now")) << seen;
}

TEST_F(SmallWorld, CallsOthersToAJointAttackOnACity) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    SendHandle::SendGS_BUILDING_LEARN_REQ(1, 2, {}, true);  // which helps his soldiers
    const ObjID rifleman(EnumCategory::Soldier, 1, 1);
    // The expected 1,533 includes the help from research, so that has to have arrived first. It is
    // asked for one rifleman, where more than 1 means that something helps.
    ASSERT_TRUE(Until([&] { return MyGuild::Exists() && HelpInFight(std::vector{rifleman}) > 1; })) << seen;
    for (const char* const touch : {"To the field map", "Small Milltown", "Joint attack", "OK", "Choose your heroes"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("Battle power of these squads: 1,533")) << seen;
    EXPECT_TRUE(Shows("Their defenders have a battle power of 1,980\n")) << seen;
    ASSERT_TRUE(Touch("Call a joint attack") && Shows("How long you wait for others")) << seen;
    ASSERT_TRUE(Touch("OK")) << seen;
    // Others may have joined by now, but this row speaks of his squads and must not grow with
    // them.
    EXPECT_TRUE(Shows("Battle power 1,533")) << "that of his squads alone, as before" << seen;
    for (const char* const touch : {"Show the opponent on the map", "Guild", "Fights that go on"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    EXPECT_TRUE(Shows("1,533") && Shows("1,980")) << "the power of his squads, and of its defenders" << seen;
}

TEST_F(SmallWorld, ChoosesWhatATowerDoesThatHeHasTaken) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    SendHandle::SendGS_BUILDING_LEARN_REQ(1, 2, {}, true);  // which helps his soldiers
    const ObjID rifleman(EnumCategory::Soldier, 1, 1);
    ASSERT_TRUE(Until([&] { return MyGuild::Exists() && HelpInFight(std::vector{rifleman}) > 1; })) << seen;
    for (const char* const touch :
         {"To the field map", "Windmill", "Joint attack", "OK", "Choose your heroes", "Call a joint attack", "OK"}) {
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    }
    // Waits until somebody from the guild has joined and starts then, instead of waiting for the
    // whole time to pass.
    ASSERT_TRUE(Shows("[OPN]Ada") && Touch("Start now")) << seen;
    ASSERT_TRUE(Touch("Fire at the city") && Shows("Your tower fires at the city!")) << seen;
    ASSERT_TRUE(Touch("Windmill") && Touch("Information")) << seen;
    EXPECT_TRUE(Shows("The city is weakened: 10 % (chosen)")) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Windmill") && Touch("Troops in it")) << seen;
    // The squads in the tower keep the power with which they were sent: the same 1,533 as in the
    // test before.
    EXPECT_TRUE(Shows("[OPN] Player1001 | Battle power 1,533 | Heroes: 2")) << "as before they left" << seen;
    ASSERT_TRUE(Touch("Call yours home")) << seen;
    EXPECT_TRUE(Shows("Your squads come home.")) << seen;
}

TEST_F(SmallWorld, TellsThatThereIsNoBoxToOpenAlsoWhileTheGunFires) {
    SendHandle::SendGS_GUILD_JOIN_REQ(ObjID(EnumCategory::Guild, 0, 1));
    ASSERT_TRUE(Until([] { return MyGuild::Exists(); })) << seen;
    for (const char* const touch : {"Guild", "Gifts", "Open a burst box"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([this] { return terminal->Offers("Close the opened box"); })) << seen;
    ASSERT_TRUE(Touch("Close the opened box")) << seen;
    // A shot takes a while. The order to open another box comes half a second after it and must be
    // answered all the same.
    terminal->Press("Shoot at the box");
    engine::pass(0.5);
    terminal->Press("Open a burst box");
    EXPECT_TRUE(Until([this] { return Shows("There is none to open"); })) << seen;
}

TEST_F(SmallWorld, TakesEachRewardByTheNumberThatHeHasRead) {
    ASSERT_TRUE(Touch("Events") && Touch("Special events") && Shows("The last reward")) << seen;
    // Finds the last printing of the row, goes on to the next "] Take the reward" and takes what
    // stands in the brackets before it: "[7] Take the reward" gives "7".
    const auto numberOf = [this](std::string_view row) {  // of its "Take the reward"
        const std::size_t at = seen.find("] Take the reward", seen.rfind(row));
        return seen.substr(seen.rfind('[', at) + 1, at - seen.rfind('[', at) - 1);
    };
    // Both numbers are read before the first is pressed. Taking the first reward changes the list,
    // and the second number still has to mean the row where he read it.
    const std::string first = numberOf("Come to your base"), second = numberOf("See what stands there");
    ASSERT_NE(first, second) << seen;
    const std::int64_t oil = AmountOf(EnumResourcePoint::Oil);
    for (const std::string& number : {first, second}) {
        terminal->Press(number);
        Wait(1);
        EXPECT_NE(seen.find("| Taken"), seen.npos) << "though what he has won still flies to its counter" << seen;
    }
    EXPECT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Oil) == oil + 200; })) << seen;
}

TEST_F(SmallWorld, GoesByNewNumbersAsSoonAsHeSeesThem) {
    ASSERT_TRUE(Touch("To the field map") && Shows("] Bear")) << seen;
    // The number is taken from the text that has just been printed and is pressed at once. New
    // numbers have to count from the moment he can see them.
    const std::size_t end = seen.find("] Bear"), begin = seen.rfind('[', end) + 1;
    terminal->Press(seen.substr(begin, end - begin));
    EXPECT_TRUE(Shows("Choose your heroes")) << seen;
}

TEST_F(SmallWorld, LetsAGuestPlayOn) {
    engine::pass(1);
    // Nothing is open, so the first press is answered with a line. Just the second one asks
    // whether he wants to leave.
    terminal->Press("back");
    EXPECT_TRUE(Shows("Nothing is open")) << seen;
    EXPECT_FALSE(terminal->Offers("Play on as a guest")) << "he may have meant a window that has just closed";
    terminal->Press("back");
    ASSERT_TRUE(Touch("Play on as a guest")) << seen;
    EXPECT_TRUE(Touch("Mail")) << seen;
}

TEST_F(SmallWorld, SaysThatAListIsEmpty) {
    ASSERT_TRUE(Touch("Mail") && Touch("Reports")) << seen;
    EXPECT_TRUE(Shows("Reports: The list is empty")) << seen;
    ASSERT_TRUE(Touch("Rewards") && Touch("Take what it brings") && Touch("Delete")) << seen;
    EXPECT_TRUE(Shows("Rewards: The list is empty")) << seen;
}

TEST_F(SmallWorld, AnswersInAGroupForEachOfItsMembers) {
    ASSERT_TRUE(Touch("Chat") && Touch("Start a new chat") && Touch("With several players")) << seen;
    std::int64_t room = 0;
    // The condition also stores the number of the room, since the requests below need it.
    ASSERT_TRUE(Until([&] { return (room = ChatUIHelper::Instance().CurrRoomID) > 0; })) << seen;
    for (const auto& [id, name] : {std::pair(1, "Nora"), {2, "Kim"}}) {
        SendHandle::SendInviteChatRoom(room, static_cast<std::uint8_t>(eCHATROOM_TYPE::CHATROOM_GROUP), id, "", name, 0,
                                       0);
    }
    SendHandle::SendChatToGroup("Hello", "", eChatSystemType::CHATTYPE_GROUP, room);
    // His own line and one answer from each of the two invited players make three.
    EXPECT_TRUE(Until([&] { return ChatManager::ChatContainer().GetRoomChatList(room).size() == 3; })) << seen;
}

TEST_F(SmallWorld, CountsWhatItsBuildingsMakeOfTimesAndGains) {
    const ObjID center = BuildingContainer::IDOf(eBuildingKind::MISSILE_CENTER);
    ASSERT_TRUE(Touch("MISSILE_CENTER") && Touch("Missiles") && Shows("00:29")) << seen;
    ASSERT_TRUE(Touch("Build it")) << seen;
    const auto work = [&] { return User::UserTimedTaskManager().First(center, [](auto&) { return true; }); };
    ASSERT_TRUE(Until([&] { return work() != nullptr; })) << seen;
    EXPECT_EQ(work()->Duration(), 29'000) << "instead of 30, by its first level";
    ASSERT_TRUE(Touch("Speed up: Missile center") && Shows("This saves")) << seen;
    EXPECT_EQ(seen.find("Save time:"), seen.npos) << "there is none for it" << seen;
    ASSERT_TRUE(Touch("Back")) << seen;

    // The prisoner's 150 food and a tenth more make 165. The button shows this sum before he takes
    // it, and the same sum has to arrive.
    const std::int64_t food = AmountOf(EnumResourcePoint::Food);
    ASSERT_TRUE(Touch("POWCAMP") && Touch("Prisoners") && Touch("Take what this one has earned: Food 165")) << seen;
    EXPECT_TRUE(Until([&] { return AmountOf(EnumResourcePoint::Food) == food + 165; })) << "instead of 150" << seen;
    EXPECT_TRUE(Shows("Not now: Take all that they have earned")) << seen;
}

TEST_F(SmallWorld, KeepsALogOfShields) {
    ASSERT_TRUE(Touch("HEAD_QUARTER") && Touch("Buffs") && Touch("Use") && Touch("Use")) << seen;
    EXPECT_TRUE(Shows("since 2")) << seen;
    ComeBack();
    // The shield raised before the restart is in the log once; logging in must not add it a second
    // time.
    EXPECT_EQ(User::ShieldLogContainer().Repository().size(), 1u);
}

// This hero has no film, so the story is told in words. After "Go on" he has to be back at the
// hero, with neither the story nor an excuse for the missing film left.
TEST_F(SmallWorld, TellsHowCleoCameToHim) {
    for (const char* const touch : {"Bar", "Hire a hero", "Cleo", "The scene of joining"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("Then a fire burned on the beach.")) << seen;
    ASSERT_TRUE(Shows("I have drawn the way home.")) << seen;
    ASSERT_TRUE(Touch("Go on") && Shows("Draws maps of places")) << seen;
    EXPECT_EQ(seen.find("A story"), seen.npos) << "nothing of it is left" << seen;
    EXPECT_EQ(seen.find("Nobody has filmed this"), seen.npos) << seen;
}

// The first practice fight pays food and teaches something, and a later one does neither. So the
// food stands 500 higher after both.
TEST_F(SmallWorld, TeachesWeakSpotsInTheFirstPracticeFight) {
    const auto practises = [this] { return Touch("A practice fight") && Shows("You have won"); };
    StandIn::Restart();
    const std::int64_t food = AmountOf(EnumResourcePoint::Food);
    ASSERT_TRUE(practises() && Shows("Raiders' camp: you know its weak spots")) << seen;
    EXPECT_EQ(AmountOf(EnumResourcePoint::Food), food + 500);
    ASSERT_TRUE(Until([&] { return terminal->Offers("Back"); })) << seen;
    const std::size_t leave = seen.find("] Leave the battle");
    // Takes the single digit before "]", from a text in which the window about the weak spots
    // already lies over the battle.
    terminal->Press(seen.substr(leave - 1, 1));
    EXPECT_TRUE(Shows("First leave this window")) << "it stays until he has read it" << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Leave the battle")) << seen;
    ComeBack();
    ASSERT_TRUE(practises() && Touch("Leave the battle")) << "without it" << seen;
    EXPECT_EQ(AmountOf(EnumResourcePoint::Food), food + 500);
}

TEST_F(SmallWorld, HasTimeInAFightForSkillsWhichEndItSoonerWithTheSameLosses) {
    enum Skills { Unused, Touched, ByThemselves };
    // Plays the same fight in one of three ways and gives its length: frames times milliseconds
    // per frame, by 0.001. Say 300 frames of 50 milliseconds make 15 seconds. The text about 90 %
    // of health is checked each time, so skills may shorten the fight but not change its losses.
    const auto fight = [this](Skills skills) {  // how many seconds it takes
        StandIn::Restart();
        // Skills start by themselves only in the last of the three ways.
        LocalData::PauseCombatAutoSkill = skills != ByThemselves;
        EXPECT_TRUE(Touch("A practice fight")) << seen;
        if (skills == Touched) {
            EXPECT_TRUE(Touch("Use the skill of Ann: Rally the troops (ready)")) << seen;
            EXPECT_TRUE(Shows("The skill strikes.")) << seen;
            EXPECT_TRUE(Shows("Use the skill of Ann: Rally the troops (not ready yet)")) << seen;
        }
        EXPECT_TRUE(Shows("You have won the fight. The attackers have 90 % of their health left")) << seen;
        const auto& battle = StandIn::Instance();
        return 0.001 * static_cast<double>(battle.frame * battle.frameMS);
    };
    const double alone = fight(Unused);
    EXPECT_NEAR(alone, 15, 2);
    // After the first victory the window about the weak spots comes first and needs its own
    // "Back". The later fights don't have it.
    ASSERT_TRUE(Shows("you know its weak spots") && Touch("Back") && Touch("Leave the battle")) << seen;
    // One skill used by hand has to save more than two seconds, and skills that start by
    // themselves more than four.
    EXPECT_LT(fight(Touched), alone - 2);
    ASSERT_TRUE(Touch("Leave the battle")) << seen;
    EXPECT_LT(fight(ByThemselves), alone - 4);
}

TEST_F(SmallWorld, TellsOfARepeatedFightOnlyWhatHappensInIt) {
    StandIn::Restart();
    for (const char* const touch : {"Operation center", "Expeditions", "The coast", "Choose hero 1", "Bob",
                                    "Take these heroes", "Fight", "To battle"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("You have lost the fight.")) << seen;
    // Counts a skill after the fight has ended, as if it had been used too late. The second fight
    // must not begin by telling of it with the health left from the first.
    ++BattleSkillManager::UsedSkills;  // too late
    ASSERT_TRUE(Touch("Try again") && Shows("You have lost the fight.")) << seen;
    EXPECT_EQ(seen.find("strikes. The attackers have 0 %"), seen.npos) << seen;
}

TEST_F(SmallWorld, LetsTheChosenLeaderUseASkillForFree) {
    StandIn::Restart();
    // He makes Ann the leader in place of another one. The free skill belongs to whoever leads, so
    // it has to move to her, and Bob's then costs points.
    for (const char* const touch : {"Operation center", "Expeditions", "The coast", "Choose hero 1", "Fill the squads",
                                    "Let another one lead", "Ann", "Confirm", "Take these heroes", "Fight"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("Use the skill of Ann: Rally the troops | costs the leader nothing")) << seen;
    EXPECT_TRUE(Shows("Use the skill of Bob: Rally the troops | costs 100 skill points")) << seen;
}

// Tells the same defeat in three places: in the fight itself, in the list of past fights and when
// it is shown again from its files.
TEST_F(SmallWorld, LosesInTheArenaToWhoIsStronger) {
    StandIn::Restart();
    for (const char* const touch : {"Arena", "OK", "Fight", "Fight Sven", "Fill the squads", "Fight", "Fight"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    EXPECT_TRUE(Shows("GUI_hero_skillcut")) << "heroes use their skills there" << seen;
    EXPECT_TRUE(Shows("You have lost the fight.") && Shows("Leave the battle")) << seen;

    ComeBack();
    for (const char* const touch : {"Arena", "Past fights", "You attacked"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Touch("Watch it again") && Shows("soldiers 23/104")) << seen;
    EXPECT_TRUE(terminal->Offers("Watch again")) << seen;
    EXPECT_FALSE(terminal->Offers("Points")) << "what Sven has won" << seen;

    // The list of past fights was filled when he opened it above. `at` throws if it is empty, so a
    // missing fight fails the test instead of reading beyond the end.
    const std::string fight = std::to_string(GlobalPvpBattleManager::Instance().replays.at(0).replayID);
    const auto load = [&](const char* kind) { return *Util::GZipHelper::Decompress(peer::ReplayFile(fight + kind)); };
    BattleManager::Info().ReplayHostUserID = User::UserID();
    PlayBattleReplay(load(".rplbattle"), 1, load(".rplqdt"));
    EXPECT_TRUE(Shows("You have lost the fight. The attackers have 0 % of their health left, the defenders 77 %"))
        << seen;
}

TEST_F(SmallWorld, GivesNoAdviceAboutAPastFightThatWentAsWellAsItCan) {
    StandIn::Restart();
    for (const char* const touch : {"Arena", "OK", "Fight", "Fight Pavel", "Fill the squads", "Fight"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("Leave the battle")) << seen;
    ComeBack();
    for (const char* const touch : {"Arena", "Past fights", "You attacked", "Watch it again"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    // With three of three stars there is nothing to do better, so no advice may be offered.
    EXPECT_TRUE(Shows("You have won, with 3 of 3 stars")) << seen;
    EXPECT_FALSE(terminal->Offers("How to do better")) << seen;
}

TEST_F(SmallWorld, SellsTheHonourThatReceivesAllGifts) {
    constexpr int kMedal = 938'001;
    const auto receivesAll = [] {
        return BuffContents::Commander.ExistsBuff(
            BuffContents::EffectID(EnumBuffCategory::ExistReceiveAll, EnumCategory::GuildGift));
    };
    // He needs 13 medals and has some of them. Just the missing ones are bought, at 20 gold each:
    // with 3 in the bag it would be 10, for 200 gold.
    const std::int64_t gold = AmountOf(EnumResourcePoint::Gold), lacked = 13 - CountOf(kMedal);
    // If he had them all, nothing would be bought and the price below would go untested.
    ASSERT_GT(lacked, 0);
    const std::int64_t barrels = CountOf(201);
    SendHandle::SendGS_INVEN_USE_RESOURCE_REQ(ObjID(EnumCategory::Item, kMedal), 13, false);
    ASSERT_TRUE(Until(receivesAll)) << seen;
    // Thirteen medals lift him by two levels, which bring 2 and 5 barrels. If one were left out,
    // the sum would be smaller.
    EXPECT_EQ(CountOf(201), barrels + 2 + 5) << "for two levels";
    EXPECT_EQ(AmountOf(EnumResourcePoint::Gold), gold - 20 * lacked);
    ComeBack();
    EXPECT_TRUE(receivesAll());
    EXPECT_EQ(CountOf(kMedal), 0);
}

// When the last barrel is used, the bag chooses the next thing by itself, and "Use" would now work
// on that. The first press is therefore turned away with a word about it, and just a second one
// counts.
TEST_F(SmallWorld, UsesNothingElseForWhoTouchesAgainWhatIsUsedUp) {
    for (const char* const touch : {"Bag", "Barrel of oil", "Use"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("Oil +6,000")) << seen;
    Wait(5);  // he may have read by now what the bag has chosen in its place
    terminal->Press("Use");
    EXPECT_TRUE(Shows("is about the next thing.")) << seen;
    ASSERT_TRUE(Touch("Use") && Shows("Zoom in")) << "he wants to" << seen;
}

}  // namespace
}  // namespace game
