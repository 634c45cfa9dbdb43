// Tests the text view, played with the whole client.
#include "app/SmallWorld.h"
#include "core/BlockScreen.h"
#include "core/Enums.h"
#include "core/Windows.h"
#include "core/time/RealTimer.h"
#include "handlers/Receive.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/answer/GS_MAIL.h"
#include "peer/battles/BattleStandIn.h"
#include "requests/Base.h"
#include "requests/Player.h"
#include "terminal/Choices.h"
#include "terminal/Names.h"
#include "terminal/Screen.h"
#include "ui/base/GUI_BuildingUpgradeWindow.h"
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"
#include "ui/system/GUIScene.h"
#include "ui/troops/GUI_UnitProductWindow.h"

namespace game {
namespace {

// Adds nothing to SmallWorld but a name for the suite. The steps that lead to a place are
// asserted, so a broken path ends the test there with the seen text as its message, and in a chain
// with && the later touches are not tried after a failure.
struct TerminalView : SmallWorld {};

// The upgrade window arrives between "Write how many" and the number. The 7 still goes to the
// field that was asked for, and he is told so, since he can't see it; after "Back" the recruit
// button shows it.
TEST_F(TerminalView, SaysWhereANumberIsWrittenThatHeTypesAsAWindowComes) {
    ASSERT_TRUE(Touch("Barrack") && Touch("Train") && Touch("Write how many")) << seen;
    SendHandle::SendGS_BUILDING_UPGRADE_REQ(eBuildingKind::HEAD_QUARTER, 1, {}, true, true);
    ASSERT_TRUE(Shows("Your headquarters has grown")) << seen;
    terminal->Press("7");
    EXPECT_TRUE(Shows("\"7\" is written in the window below this one.")) << seen;
    ASSERT_TRUE(Touch("Back")) << seen;
    SendHandle::SendGS_ROLE_INFO_LIST_REQ();  // a request that has nothing to do with the number
    EXPECT_TRUE(Shows("Recruit 7 of them")) << seen;
}

// The same base is told differently at each distance. From far away it can be named but takes no
// orders, so he is told which step comes first; with its sign switched off it is no longer offered
// at all.
TEST_F(TerminalView, SaysThatHeIsTooFarAwayForOrders) {
    for (const char* const touch : {"To the field", "See it from far away", "FortNora"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Shows("FortNora (6 km, you look at it from far away)")) << seen;
    terminal->Press("FortNora");
    EXPECT_TRUE(Shows("\"See it from nearby\" first")) << seen;
    ASSERT_TRUE(Touch("See it from farther still")) << seen;
    EXPECT_TRUE(Shows("FortNora (6 km, you look at it from the farthest)")) << seen;
    ASSERT_TRUE(Touch("Signs on the map") && Touch("Signs of bases and outposts (on)")) << seen;
    EXPECT_TRUE(Until([this] { return !terminal->Offers("FortNora"); })) << "he sees none of them" << seen;
}

// The hint lies over the window of the stages. One "back" must close the hint alone, which the
// offer of "Stage 1-2" proves.
TEST_F(TerminalView, GoesBackFromAHintToItsWindow) {
    for (const char* const touch : {"Operation center", "Expeditions", "The coast", "What earns stars"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Close the hint"); })) << seen;
    terminal->Press("back");
    EXPECT_TRUE(Until([&] { return terminal->Offers("Stage 1-2"); })) << seen;
    EXPECT_FALSE(terminal->Offers("Close the hint")) << seen;
}

// The new price is told by "look", but no time passes between that and the touch. Having been
// printed is not enough: he must have had time to read it, or the touch is refused.
TEST_F(TerminalView, PaysNoHigherPriceThatHeCanHardlyHaveRead) {
    for (const char* const touch : {"Farm 2", "Upgrade", "Upgrade at once"}) ASSERT_TRUE(Touch(touch)) << touch << seen;
    GUIScene::Instance()->GetDisplay<GUI_BuildingUpgradeWindow>()->m_lblCompleteGold->text = "6";
    terminal->Update();
    terminal->Press("look");
    terminal->Update();
    terminal->Press("Upgrade at once");
    EXPECT_TRUE(Shows("It costs more by now.")) << seen;
}

// Both windows have rows of soldiers. In the information they merely tell something and are not
// offered; in the training window a row is a choice, so it must be.
TEST_F(TerminalView, OffersNoRowsThatOnlyTellSomething) {
    ASSERT_TRUE(Touch("Barrack") && Touch("Information")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("The next level"); })) << seen;
    EXPECT_FALSE(terminal->Offers("New soldiers")) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("Barrack") && Touch("Train")) << seen;
    EXPECT_TRUE(Shows("Grenadiers")) << seen;
    EXPECT_TRUE(terminal->Offers("Grenadiers")) << "he chooses among them" << seen;
}

// The renamed label begins with the word he types. Only a thing called exactly "back" may take it
// from the command, so he has to end up at the base, where "Barrack" is offered.
TEST_F(TerminalView, GoesBackUnlessAThingIsCalledJustSo) {
    ASSERT_TRUE(Touch("First days")) << seen;
    ASSERT_TRUE(Shows("Army")) << seen;
    // The label can hang in any scene, so the search runs through all root objects; it changes
    // labels whose whole text is "Army" and no longer ones that contain it.
    for (const SceneObject* const root : rootObjects()) {
        for (Label* const label : root->getAll<Label>()) {
            if (label->text == "Army") label->text = "Back to your army";
        }
    }
    ASSERT_TRUE(Until([&] { return terminal->Offers("Back to your army"); })) << seen;
    EXPECT_TRUE(Touch("back")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("Barrack"); })) << seen;
}

TEST_F(TerminalView, NamesItsCountersByWhatTheyBring) {
    // The first pair is spelled out because the braces after it take their type from it.
    for (const auto& [counter, goods] : {std::pair("More food", "Sack of food"),
                                         {"More oil", "Barrel of oil"},
                                         {"More iron", "Load of iron"},
                                         {"More gold", "A chest of gold"}}) {
        ASSERT_TRUE(Touch(counter)) << seen;
        EXPECT_TRUE(Shows(goods)) << counter << seen;
        ASSERT_TRUE(Touch("Back")) << seen;
    }
}

// Two kinds of "back" with no window left: after he has closed the bag himself, nothing is open;
// right after a popup has gone by itself, he most likely meant that popup and is told that it has
// closed.
TEST_F(TerminalView, ExpectsHimToLeaveWhatHasJustGoneByItself) {
    ASSERT_TRUE(Touch("Bag") && Touch("Back")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Barrack"); })) << seen;
    terminal->Press("back");
    EXPECT_TRUE(Shows("Nothing is open")) << "he has closed it" << seen;
    Windows::Open<GUI_ChapterMissionCompletedPopup>({.chapter = 1});
    ASSERT_TRUE(Shows("This chapter is done")) << seen;
    terminal->Press("look");
    // The popup is left to its own end. The 0.2 s after it are too short for him to have taken in
    // the change.
    ASSERT_TRUE(Until([] { return !Windows::IsOpen("GUI_ChapterMissionCompletedPopup"); })) << seen;
    Wait(0.2);
    terminal->Press("back");
    EXPECT_TRUE(Shows("That window has closed meanwhile.")) << seen;
}

// "Back" as a command and "gUARD" as a search text both have to work in any case. "Open Door"
// vanishing shows that the search did filter, so "Old Guard" is a result and not a leftover.
TEST_F(TerminalView, TakesWordsInCapitalsOrWithout) {
    ASSERT_TRUE(Touch("Guild")) << seen;
    terminal->Press("Back");
    ASSERT_TRUE(Touch("Guild") && Touch("Join a guild") && Touch("Write")) << seen;
    terminal->Press("gUARD");
    ASSERT_TRUE(Touch("Search")) << seen;
    EXPECT_TRUE(Until([this] { return !terminal->Offers("Open Door"); })) << seen;
    EXPECT_TRUE(Touch("Old Guard")) << seen;
}

// A line that starts like the command "buy" but names a button that isn't here must be refused as
// a whole. Otherwise a late touch would open the list of goods.
TEST_F(TerminalView, TakesAButtonThatIsGoneForNoCommand) {
    terminal->Press("Buy for 100 gems");
    EXPECT_TRUE(Shows("There is no such thing here")) << seen;
    terminal->Press("buy");
    EXPECT_TRUE(Shows("A chest of gold") && Shows("701 A month's gold at once")) << seen;
}

// One frame lies between the two touches, so the second falls while the window opened by the first
// is coming in. It must neither close that window nor act in it; "Less" shows that it is still
// open.
TEST_F(TerminalView, KeepsOpenWhatHeTouchesTwice) {
    ASSERT_TRUE(Touch("Shop") && Until([&] { return terminal->Offers("Buy it for 100 gems"); })) << seen;
    terminal->Press("Buy it for 100 gems");
    engine::step();
    terminal->Press("Buy it for 100 gems");
    EXPECT_TRUE(Until([&] { return terminal->Offers("Less"); })) << seen;
}

// Bases and the rest have separate signs: without those of bases Nora is no longer offered, while
// Bear still is. The touches use shortened names, which Touch accepts as well.
TEST_F(TerminalView, LeavesOutWhoseSignIsOff) {
    ASSERT_TRUE(Touch("To the field") && Touch("See it from far") && Touch("Signs on the map")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Nora"); }) && Touch("Signs of bases")) << seen;
    EXPECT_TRUE(Until([&] { return terminal->Offers("Bear") && !terminal->Offers("Nora"); })) << seen;
}

// A name beside a button is no button itself. "Sven" alone gets a pointer to the number of the
// button next to it, while "Fight Sven", the button and its neighbour together, is a touch.
TEST_F(TerminalView, TakesWhatStandsBesideAButtonForPartOfItsName) {
    ASSERT_TRUE(Touch("Arena") && Touch("OK") && Touch("Fight")) << seen;
    ASSERT_TRUE(Until([&] { return terminal->Offers("Fight Sven"); })) << seen;
    terminal->Press("Sven");
    EXPECT_TRUE(Shows("Beside it stands:  [4] Fight")) << seen;
    terminal->Press("Fight Sven");
    EXPECT_TRUE(Shows("Before the fight")) << seen;
}

// No update lies between the two lines, so the second has to wait for the first and then still
// reach its own target. In the second pair the failure of "Bananas" must be told although "Back"
// already follows it.
TEST_F(TerminalView, TakesTwoLinesAtOnce) {
    ASSERT_TRUE(Until([&] { return terminal->Offers("Barrack") && terminal->Offers("Battle power"); })) << seen;
    terminal->Press("Barrack");
    terminal->Press("Battle power");
    EXPECT_TRUE(Shows("All together: 2,900")) << seen;
    terminal->Press("Bananas");
    terminal->Press("Back");
    EXPECT_TRUE(Shows("Nothing came of \"Bananas\"")) << seen;
}

// The waiting screen covers the view and goes again, which makes the terminal look afresh. The
// toast it has told before must not come up as news a second time.
TEST_F(TerminalView, TellsNewsOnceWhileItWaitsForAnAnswer) {
    seen.clear();
    ToastMessage::Show("Ready.");
    ASSERT_TRUE(Shows("*        Ready.")) << seen;
    seen.clear();
    Util::ShowWaitingBlockScreen("an answer");
    Wait(0.2);
    // The text names the block, so it has to be the same as in the call that showed it.
    Util::HideWaitingBlockScreen("an answer");
    Wait(0.2);
    EXPECT_EQ(seen.find("*        Ready."), seen.npos) << seen;
}

// The menu of the barrack opens over the base, which he has read already. A touch tells him the
// menu alone; "look" asks for everything that is there.
TEST_F(TerminalView, RepeatsTheBaseOnlyWhenHeLooksAtIt) {
    ASSERT_TRUE(Touch("Barrack") && Shows("Train  ")) << seen;
    EXPECT_EQ(seen.find("Headquarters"), seen.npos) << seen;
    terminal->Press("look");
    EXPECT_TRUE(Shows("Headquarters") && Shows("Train  ")) << seen;
}

// Both numbers are read before the first reward is taken. Taking it changes the list, and the
// second number must go on meaning its own row; 200 more oil at the end shows that both were
// received.
TEST_F(TerminalView, TakesEachRewardByTheNumberThatHeHasRead) {
    ASSERT_TRUE(Touch("Events") && Touch("Special events") && Shows("The last reward")) << seen;
    const auto numberOf = [this](std::string_view row) {  // of its "Take the reward"
        // Looks for the row's last appearance, then for the next "] Take the reward" after it, and
        // returns what stands between the brackets: from "[12] Take the reward" it cuts "12". The
        // row has to be in the text already.
        const std::size_t at = seen.find("] Take the reward", seen.rfind(row));
        return seen.substr(seen.rfind('[', at) + 1, at - seen.rfind('[', at) - 1);
    };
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

// The number is typed as soon as its line appears, without a wait. It must count as read from that
// moment, not after some further update.
TEST_F(TerminalView, GoesByNewNumbersAsSoonAsHeSeesThem) {
    ASSERT_TRUE(Touch("To the field map") && Shows("] Bear")) << seen;
    // end is set first, as begin searches backwards from it: in "[12] Bear" it finds the bracket
    // before the 12.
    const std::size_t end = seen.find("] Bear"), begin = seen.rfind('[', end) + 1;
    terminal->Press(seen.substr(begin, end - begin));
    EXPECT_TRUE(Shows("Choose your heroes")) << seen;
}

// An empty list is told in words, both where it was empty from the start and where he has just
// deleted its last entry.
TEST_F(TerminalView, SaysThatAListIsEmpty) {
    ASSERT_TRUE(Touch("Mail") && Touch("Reports")) << seen;
    EXPECT_TRUE(Shows("Reports: The list is empty")) << seen;
    ASSERT_TRUE(Touch("Rewards") && Touch("Take what it brings") && Touch("Delete")) << seen;
    EXPECT_TRUE(Shows("Rewards: The list is empty")) << seen;
}

// What a terminal sends is more than a phone's keyboard would: the sequence of an arrow key is
// dropped from the middle of the word, and a character that the field doesn't take is refused with
// an answer.
TEST_F(TerminalView, WritesOnlyWhatAPhoneWould) {
    const struct {
        const char *typed, *answer;
    } cases[] = {{"Hel\x1b[Dlo", "Hello"},
                 {"\xE4\xBB\xAC", "isn't possible here."}};  // an arrow key; simplified Chinese
    ASSERT_TRUE(Touch("Chat")) << seen;
    for (const auto& c : cases) {
        ASSERT_TRUE(Touch("Write")) << seen;
        terminal->Press(c.typed);
        EXPECT_TRUE(Shows(c.answer)) << seen;
    }
}

// The number typed differs from the one proposed, so "Used at once: 1" can only come from the
// typing.
TEST_F(TerminalView, WritesHowManyAcceleratorsHeUses) {
    for (const char* const touch : {"Headquarters", "Upgrade", "Upgrade (it takes", "Headquarters", "Speed up",
                                    "Accelerator (30 s)", "Write how many"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    terminal->Press("1");  // the game proposes more, even if the test has taken a minute
    EXPECT_TRUE(Shows("Used at once: 1")) << seen;
}

TEST_F(TerminalView, TypesACommandWithASlashToo) {  // as "/DebugOn" has one
    terminal->Press("/help");
    EXPECT_NE(seen.find("this list"), seen.npos) << seen;
}

// Mail 901 begins at a thousand times the present time, 902 at the present. The impossible one
// must not keep the other from being told.
TEST_F(TerminalView, HearsOfNewMailThoughOneHasAnImpossibleTime) {
    const auto now = std::int64_t{RealTimer::UtcNow().time_since_epoch().count() / 1000};
    // Both mails come in one answer, so the terminal has to judge them together.
    Receive(answer::GS_MAIL_INFO_ACK{
        .Mail = {{.MailID = 901, .BeginTime = now * 1000}, {.MailID = 902, .BeginTime = now}}});
    EXPECT_TRUE(Shows("New in your mail")) << seen;
}

// After "Recruit" the path leads back into the same window, which now shows the work in progress.
// Coming home has to succeed from that state too.
TEST_F(TerminalView, ComesHomeAgainFromAFactoryAtWork) {
    for (const char* const touch : {"Barrack", "Train", "Recruit", "Barrack", "Train"})
        ASSERT_TRUE(Touch(touch)) << touch << seen;
    const auto isWorking = [] {
        const auto* const factory = GUIScene::Instance()->GetDisplay<GUI_UnitProductWindow>();
        // The display may not exist yet while Until asks again and again, so the pointer is
        // checked first.
        return factory && factory->IsOpened() && factory->IsWorking();
    };
    ASSERT_TRUE(Until(isWorking)) << seen;
    ComeBack();
}

// Finds the last "] " before the thing and returns the number in front: "[7] Bag" gives "7". The
// beginning of a name is enough, so "Down" finds "Down the list". A thing that isn't there gives
// "none", which no line has as its number.
static std::string NumberOf(const std::string& thing, const std::string& page) {  // as it stood there last
    const std::size_t end = page.rfind("] " + thing), begin = page.rfind('[', end) + 1;
    return end == page.npos ? "none" : page.substr(begin, end - begin);
}
// Clearing the object pointers makes the same screen look as if each thing had been built anew.
// The numbers must come out equal and in the same order, so they can't hang on the identity of the
// objects.
TEST_F(TerminalView, KeepsTheNumbersOfWhatIsMadeAnew) {  // such as bars after each window, or the base after a battle
    ASSERT_TRUE(Until([this] { return terminal->Offers("The free laboratory"); })) << seen;
    Seen screen = LookAround();
    Choices choices;
    // Takes screen and choices by reference: the second call reads the changed things with the
    // memory of the first.
    const auto numbers = [&] {
        choices.Read(screen);
        std::vector<std::string> all;
        for (const Thing* const thing : ThingsIn(screen)) all.push_back(choices.Numbered(*thing));
        return all;
    };
    const std::vector<std::string> before = numbers();
    for (SeenPart& part : screen.parts) {
        for (Thing& thing : part.things) thing.object = nullptr;
    }
    EXPECT_EQ(numbers(), before);
}

// Using the last chests removes their row and the token moves up into its place. Its number
// belongs to the thing, not to the position, and must stay.
TEST_F(TerminalView, KeepsTheNumberOfWhatFollowsAThingThatIsUsedUp) {
    ASSERT_TRUE(Touch("Bag") && Shows("] Trader's Token")) << seen;
    const std::string token = NumberOf("Trader's Token", seen);
    ASSERT_TRUE(Touch("Treasure Chest") && Touch("Use") && Touch("OK") && Shows("Trader's Token 20 | chosen")) << seen;
    EXPECT_EQ(NumberOf("Trader's Token", seen), token) << seen;
}

// The second line comes one update after the first, before its effect has been read. Three effects
// are tried: a row becomes chosen, "OK" closes its window, and "Send scouts" opens another. In
// none may he hear that the number now means something else or can't be reached.
TEST_F(TerminalView, HearsNoUntruthOfANumberThatHeTypesTwice) {
    const auto touchTwice = [this](const std::string& thing) {
        ASSERT_TRUE(Shows("] " + thing)) << seen;
        // Empties seen while the number is read from its old content, so the checks that follow
        // cover what the two touches have brought.
        const std::string number = NumberOf(thing, std::exchange(seen, {}));
        for (int i = 0; i < 2; ++i) terminal->Press(number), terminal->Update();
    };
    ASSERT_TRUE(Touch("Bag")) << seen;
    touchTwice("Treasure Chest");
    EXPECT_TRUE(Shows("Treasure Chest 2 | chosen")) << seen;
    EXPECT_EQ(seen.find("something else"), seen.npos) << seen;
    ASSERT_TRUE(Touch("Use")) << seen;
    touchTwice("OK");
    EXPECT_TRUE(Shows("Trader's Token 20 | chosen")) << seen;
    EXPECT_EQ(seen.find("something else"), seen.npos) << seen;
    ASSERT_TRUE(Touch("Back") && Touch("To the field map") && Touch("FortNora")) << seen;
    touchTwice("Send scouts");
    EXPECT_TRUE(Shows("] Scout")) << seen;
    EXPECT_EQ(seen.find("You can't reach it"), seen.npos) << seen;
}

// The numbers are read once, before the bag scrolls, and the cases depend on their order. A row
// keeps its number while it is in view; once it is out of view the number means nothing, instead
// of passing to the row that took its place. The numbers of the tabs outlast the scrolling.
TEST_F(TerminalView, GivesNoNumberToAnotherThingWhileHisBagScrolls) {
    ASSERT_TRUE(Touch("Bag") && Shows("] Down the list")) << seen;
    const std::string chest = NumberOf("Treasure Chest", seen), down = NumberOf("Down", seen),
                      materials = NumberOf("Materials", seen);
    const struct {
        const char* name;
        std::string number;
        const char* answer;
    } cases[] = {{"a row", chest, "Treasure Chest 2 | chosen"},
                 {"the same row", chest, "It is chosen already."},
                 {"down the list", down, "] Coffee"},
                 {"farther down", down, "] Parcel from home"},
                 {"at its end", down, "Nothing has the number"},
                 {"the row that is out of view", chest, "Nothing has the number"},
                 {"a tab", materials, "Materials (3) (chosen)"},
                 {"the same tab", materials, "It is chosen already."}};
    for (const auto& c : cases) {
        Wait(3);  // an earlier touch would only show again what the last one has brought
        seen.clear();
        terminal->Press(c.number);
        EXPECT_TRUE(Shows(c.answer)) << c.name << seen;
        // Had a number passed to the button that uses an item, this text would betray it.
        EXPECT_EQ(seen.find("For your bag"), seen.npos) << "he has used something: " << c.name << seen;
    }
}

}  // namespace
}  // namespace game
