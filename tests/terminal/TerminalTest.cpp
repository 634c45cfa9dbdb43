/*
 * Runs a Terminal, which tells the game's windows as lines of text and turns typed lines into
 * touches, on top of a fixture that steps the client frame by frame. A test opens windows or hands
 * in server answers, lets time pass through Watch so that the terminal can tell what is there,
 * types through Press, and then checks the collected text or the state of the game. The length of
 * a Watch is part of the case: what has been on the screen for two seconds counts as read, what
 * came a tenth of a second ago does not. The text keeps growing until a test clears it, so a check
 * that something is absent covers the time since the last clear.
 */
#include "core/InputBlock.h"
#include "core/jobs/Held.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_COMMANDER_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_MISSION_GROUP_INFO.h"
#include "engine/Device.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_BASE.h"
#include "net/answer/GS_INVEN.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_ITEM.h"
#include "net/answer/INFO_PATH.h"
#include "net/answer/INFO_UNIT.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_INVEN.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_UNIT.h"
#include "terminal/Terminal.h"
#include "tools/TableWriter.h"
#include "ui/GameFixture.h"
#include "ui/base/GUI_CommandLVPopup.h"
#include "ui/guides/GUI_StoryTelling.h"
#include "ui/items/GUI_InventoryWindow.h"
#include "ui/main/GUI_AlertBgScreen.h"
#include "ui/main/GUI_RollingSystemMessageGadget.h"
#include "ui/messages/GUI_WaitingBlockScreen.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/MessageBoxDisplay.h"
#include "ui/messages/ToastMessage.h"
#include "ui/missions/GUI_ChapterMissionCompletedPopup.h"
#include "ui/settings/GUI_SystemPopup.h"
#include "ui/video/GUI_VideoBack.h"
#include "ui/video/GUI_VideoClose.h"

namespace game {
namespace {

// The terminal's callback holds this and writes to told, so told is declared first: it is then
// built before the terminal and destroyed after it.
struct Typed : GameFixture {
    std::string told;
    Terminal terminal{[this](const std::string& line) { told += line + "\n"; }};

    // Time is that of the frames, not of the wall clock: the end is fixed once, and step() moves
    // realTime towards it. The terminal is updated after the step, so it sees what that frame has
    // changed. A Press before Watch therefore still meets the terminal's knowledge from the last
    // update.
    void Watch(double seconds) {
        for (const double end = frame().realTime + seconds; frame().realTime < end;) {
            step();
            terminal.Update();
        }
    }
    // The limit of 10 lies above the five in the bag, so it is the bag that bounds the choice. The
    // count is set directly on the window, not typed, and the last Watch lets the terminal tell it
    // as "2/5" before a test goes on.
    void ChooseTwoBreads() {  // of five in his bag
        LoadSample<COMMON_CONST_INFO>("[CONST]\nPACKAGE_USE_COUNT_MAX 10");
        // KIND 1 is the kind in the ObjID given below; both have to agree, or the item has no row.
        LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Name Function Properties\n1 RESOURCE Bread 2 (Resource.1:50)");
        Give(ObjID(EnumCategory::Item, 1, 101), 5);
        Open<GUI_InventoryWindow>()->count.Select(2);
        Watch(2);
    }
};

// Once the bread is used up, another item takes its place under the same button. A "btn_Use" typed
// too early still means the bread and must not spend what has moved there.
TEST_F(Typed, MeansWhatHeHasSeen) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nPACKAGE_USE_COUNT_MAX 10");
    LoadSample<CLIENT_ITEM_INFO>("[TABLE]\nKIND SpritePortraitKey\n1 bread\n2 beer");
    // By sorting group beer (2) lies between bread (3) and cake (1), so it is the neighbour that
    // follows when the bread is gone.
    LoadSample<COMMON_ITEM_INFO>(R"(
        [TABLE]
        KIND  Type      Name   Function  ITEM_SORTING_GROUP  Properties
        1     RESOURCE  Bread  2         3                   (Resource.1:50)
        2     RESOURCE  Beer   2         2                   (Resource.1:50)
        3     RESOURCE  Cake   2         1                   (Resource.1:50))");
    const ObjID bread(EnumCategory::Item, 1, 101), beer(EnumCategory::Item, 2, 102), cake(EnumCategory::Item, 3, 103);
    Give(bread, 3);
    Give(beer, 3);
    Give(cake, 3);
    Open<GUI_InventoryWindow>({.item = bread});
    Watch(2);
    // Plays the server as well: count is what is left after the use, not what was used, so 0
    // removes the item. The short Watch shows the change to the terminal but leaves no time to
    // read it.
    const auto useAndLeave = [&](std::int32_t count, const ObjID& used) {
        terminal.Press("btn_Use");
        Answer(answer::GS_INVEN_USE_RESOURCE_ACK{.Consumption = used, .Item = {{.ItemID = used, .Count = count}}});
        Watch(0.1);
    };
    useAndLeave(2, bread);
    useAndLeave(0, bread);
    terminal.Press("btn_Use");  // before he can know that all is gone
    // Two requests from three touches: the third came 0.1 s after the bread had run out and was
    // held back.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_INVEN_USE_RESOURCE_REQ), 2);
    Watch(2);
    EXPECT_NE(told.find("the next thing"), told.npos) << told;
    useAndLeave(0, beer);
    // After two seconds and the news of the next thing, the same button does mean the beer.
    EXPECT_EQ(ObjID(Asked<proto::GS_INVEN_USE_RESOURCE_REQ>()->ItemID()), beer);
    Watch(1.5);
    terminal.Press("btn_Use");  // he could know, but has hardly read it
    // Counts since the requests looked at above. Only 1.6 s have passed since the beer ran out, so
    // the cake behind the button is not yet taken as meant.
    EXPECT_EQ(CountAsked(ePACKET_ID::GS_INVEN_USE_RESOURCE_REQ), 0);
}

// The toast is the news, and the new amount must be read along with it although nobody asks for
// the page again. Give sets the amount instead of adding to it: 777 is expected, not 782.
TEST_F(Typed, ReadsTheNumbersThatChangeWithNews) {  // such as the next price, once a level is reached
    ChooseTwoBreads();
    terminal.Press("look");
    Watch(2);
    told.clear();
    ToastMessage::Show("Fresh from the oven");
    Give(ObjID(EnumCategory::Item, 1, 101), 777);
    Watch(2);
    EXPECT_NE(told.find("2/777"), told.npos) << told;
}

// The cases build on each other in one window: 2 becomes 3, 3 is there already, 9 is cut down to
// the 5 he owns, and "12" and "many" are refused as a whole, which leaves 5. Their order must
// stay.
TEST_F(Typed, LearnsWhichNumberIsTaken) {
    ChooseTwoBreads();
    const struct {
        const char *typed, *answer;
    } cases[] = {{"3", ""},
                 {"3", "*        It was 3 already.\n"},
                 {"9", "*        5 is the most that is possible here.\n"},
                 {"12", "*        \"12\" isn't possible here: it stays 5.\n"},
                 {"many", "*        \"many\" isn't possible here: it stays 5.\n"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.typed);
        terminal.Press("Write");
        // Drops the prompt that "Write" brings, since the comparison below is exact. No Watch
        // stands between Press and the check, so the answer has to come from Press itself; a
        // number that is simply taken gets none at that moment.
        told.clear();
        terminal.Press(c.typed);
        EXPECT_EQ(told, c.answer);
        Watch(2);
    }
}

// Both the limit of 5000 and the 3000 in the bag lie above 1000, so a wrong count can only come
// from reading the comma, for example as 1.
TEST_F(Typed, WritesANumberAsTheGameDoes) {
    LoadSample<COMMON_CONST_INFO>("[CONST]\nPACKAGE_USE_COUNT_MAX 5000");
    LoadSample<COMMON_ITEM_INFO>("[TABLE]\nKIND Type Name Function Properties\n1 RESOURCE Bread 2 (Resource.1:50)");
    Give(ObjID(EnumCategory::Item, 1, 101), 3000);
    const auto& count = Open<GUI_InventoryWindow>()->count;
    Watch(2);
    terminal.Press("Write");
    terminal.Press("1,000");
    EXPECT_EQ(count.Count(), 1000) << told;
}

// "Write" makes the next line the content of the field. When the window goes in between, that line
// has no field left, and the terminal must not claim success.
TEST_F(Typed, WritesNothingIntoAClosedWindow) {
    ChooseTwoBreads();
    terminal.Press("Write");
    scene->CloseDisplay<GUI_InventoryWindow>();
    Watch(1);
    told.clear();
    terminal.Press("3");
    EXPECT_EQ(told.find("is written"), told.npos) << told;
}

// A typed word can be both a command and the start of a button's name. "Buy" and "help all" reach
// buttons, while "help" and "look" alone stay commands unless a button is called just so: "Help |
// to do: 2" counts as "Help". With a price in dollars, the bare "buy" touches nothing.
TEST_F(Typed, TouchesWhatHeSeesBeforeACommandHasIt) {
    const struct {
        const char* typed;
        int answer;  // the number of the touched button; 0: none
        // The second button comes before the first in this struct so that a case can replace it
        // alone; {"buy", 0, "No", "Buy it for $ 4.99"} therefore has "No" as its second button.
        const char* second = "Help all 3";
        const char* first = "Buy for 5 gold";
    } cases[] = {{"Buy", 1},
                 {"help all", 2},
                 {"help al", 2},
                 {"help", 0},
                 {"look", 0, "Look at it"},
                 {"help", 2, "Help | to do: 2"},
                 {"buy", 0, "No", "Buy it for $ 4.99"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.typed);
        int answer = 0;
        // The result counts buttons from 1, which leaves 0 free to mean that none was touched.
        MessageBox::Show("Offer", "What do you want?",
                         [&](const MessageBox::Feedback& touched) { answer = touched.result; }, {c.first, c.second});
        Watch(2);
        terminal.Press(c.typed);
        Watch(1);
        EXPECT_EQ(answer, c.answer) << told;
    }
}

// "train" fits the grey "Train" exactly and "Trainers" only by its beginning. The exact name must
// win even though it can't be touched, or he would get something he didn't ask for.
TEST_F(Typed, DoesNotTakeALongerWordForAGreyOne) {
    int answer = 0;
    MessageBox::Show("Offer", "What do you want?",
                     [&](const MessageBox::Feedback& touched) { answer = touched.result; }, {"Train", "Trainers"});
    // The box needs a frame before its buttons can be reached. The button is then greyed before
    // the first Watch, so the terminal has never seen it enabled.
    step();
    Opened<MessageBoxDisplay>()->btnResults[0].button->setIsEnabled(false);
    Watch(2);
    terminal.Press("train");
    Watch(1);
    EXPECT_EQ(answer, 0) << told;
    EXPECT_NE(told.find("\"Train\" can't be touched now."), told.npos) << told;
}

// Both windows can be left, and number 1 was read as the "Back" of the upper one. The popup closes
// without an update before the Press, so the terminal has to notice by itself that the number's
// owner is gone and leave the settings alone.
TEST_F(Typed, LeavesNothingElseThanHeSaw) {
    const auto& settings = *Open<GUI_SystemPopup>();
    auto& chapter = *Open<GUI_ChapterMissionCompletedPopup>({.chapter = 1});
    Watch(1);
    ASSERT_NE(told.find("[1] Back"), told.npos) << told;
    chapter.Close();  // by itself, which he can't know yet
    terminal.Press("1");
    Watch(1);
    EXPECT_TRUE(settings.IsOpened()) << told;
}

// The box comes 0.1 s before the line is typed. "back" would leave it and "Notices" exists both as
// a tab below and as a button in it; neither may touch the box, which has to be shown first.
TEST_F(Typed, TouchesNothingThatHasComeUnseen) {
    Open<GUI_SystemPopup>();
    for (const char* const typed : {"back", "Notices"}) {
        SCOPED_TRACE(typed);
        Watch(2);
        int answer = 0;
        MessageBox::Show("Offer", "By itself.", [&](const MessageBox::Feedback& touched) { answer = touched.result; },
                         {"Notices", "Beer"});
        Watch(0.1);
        told.clear();
        terminal.Press(typed);
        Watch(2);
        const Ref<MessageBoxDisplay> offer = Opened<MessageBoxDisplay>();
        EXPECT_TRUE(offer && offer->IsOpened() && answer == 0) << answer;
        EXPECT_NE(told.find("] Beer"), told.npos) << told;
        // Proves that the box does answer once it has been read, and removes it before the next
        // round.
        terminal.Press("Beer");
        Watch(1);
        EXPECT_EQ(answer, 2) << told;
    }
}

// The popup comes unasked and is told with its numbers. Asking again must give the very same text,
// so that a number read from the first telling still holds.
TEST_F(Typed, FindsTheNumbersUnchangedOfAWindowThatHasComeByItself) {
    ChooseTwoBreads();
    terminal.Press("look");
    Watch(2);
    told.clear();
    Open<GUI_SystemPopup>();
    Watch(2);
    // Takes the text and empties told in one step, so that the second telling is collected alone.
    const std::string read = std::exchange(told, {});
    terminal.Press("look");
    Watch(2);
    EXPECT_EQ(told, read);
}

// Follows one mission through a reconnect: told when it is completed, silent while the container
// is emptied and filled again, silent after that, and then a second mission is told as new.
TEST_F(Typed, HearsOnceOfEachSecretMissionThatIsOver) {
    const auto end = [](int kind) {
        const auto record =
            ToBytes(answer::INFO_UNIT_MISSION{.MissionObjID = ObjID(EnumCategory::UnitMission, kind, 1),
                                              .KIND = kind,
                                              .State = static_cast<std::int8_t>(EnumMissionState::MissionCompleted)});
        // The message is read in place from record, which therefore has to live until Upsert has
        // returned.
        User::UnitMissionContainer().Upsert(*static_cast<const proto::INFO_UNIT_MISSION*>(Root(record)));
    };
    const auto isTold = [&] {
        told.clear();
        Watch(0.1);
        return told.find("Heroes are back") != told.npos;
    };
    end(1);
    EXPECT_TRUE(isTold());
    // The flag covers both the clearing and the refilling. It falls before the next look, so that
    // look meets mission 1 as completed and must know it as already told.
    GameEventHandler::Instance().Updater().skipUpdate = true;  // his data comes again, after a lost connection
    User::UnitMissionContainer().Clear();
    EXPECT_FALSE(isTold());
    end(1);
    GameEventHandler::Instance().Updater().skipUpdate = false;
    EXPECT_FALSE(isTold());
    end(2);
    EXPECT_TRUE(isTold());
}

// The task has the same GameObjID at each call, so a second call changes the one march, for
// example from GoToTarget to WaitRally, and adds no other. bytes must outlive the Upsert, since
// the nested message points into it.
static void March(std::int64_t player, const ObjID& target, EnumFieldTaskState state = EnumFieldTaskState::GoToTarget) {
    const auto bytes =
        ToBytes(answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, 1),
                                        .OwnerID = ObjID(EnumCategory::User, 0, player),
                                        .State = static_cast<std::int32_t>(state),
                                        .DefenderID = target,
                                        .Path = answer::INFO_PATH{},
                                        .PosTarget = answer::INFO_POINT{.X = 5}});
    Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(bytes));
}
// The march belongs to player 7 in both rounds; what changes is who looks at it. As 7 he hears of
// his squads, as 8 he doesn't.
TEST_F(Typed, HearsNothingOfTheMarchesOfAnotherCommander) {
    for (const int commander : {7, 8}) {
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, commander);
        March(7, ObjID(EnumCategory::Monster, 1, 9));
        told.clear();
        Watch(0.1);
        EXPECT_EQ(told.find("Your squads") != told.npos, commander == 7) << told;
    }
    // Field and User are shared by the whole process, so the march and the commander would
    // otherwise reach later tests.
    Field::DestroyInstance();
    User::DestroyInstance();
}

// The march is told once, stays silent when the edge closes and opens again, and is told in other
// words when its state changes to a rally. The news has to hang on the march and its state, not on
// the opening of the edge.
TEST_F(Typed, HearsOnceOfEachAttackThoughHeWatchesABattle) {  // the red edge of the screen closes for the battle
    const ObjID base(EnumCategory::IsleUser, 0, 7);
    User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
    // The march names the base as its target, not the player, so both ids are needed for it to
    // count as an attack on him.
    User::Instance().IsleObjID = base;
    March(8, base);
    const auto isTold = [&] {
        // Opens the edge if an attack calls for it, so that the check runs with the edge on the
        // screen again after it was closed.
        GUI_AlertBgScreen::CheckOpenAlertScreen();
        told.clear();
        Watch(0.1);
        return told.find("marches against you") != told.npos;
    };
    ChooseTwoBreads();
    EXPECT_TRUE(isTold());
    terminal.Press("look");
    Watch(2);
    EXPECT_NE(told.find("2/5"), told.npos) << "the edge covers nothing: " << told;
    scene->CloseDisplay<GUI_AlertBgScreen>();
    Watch(0.1);
    EXPECT_FALSE(isTold());
    March(8, base, EnumFieldTaskState::WaitRally);
    EXPECT_FALSE(isTold());
    EXPECT_NE(told.find("gathers others for a joint attack on you."), told.npos) << told;
    Field::DestroyInstance();
    User::DestroyInstance();
}

// Looking needs no touch, so it must be answered within 0.1 s even while touches are held. held
// lasts to the end of the test.
TEST_F(Typed, LooksWhileAFilmPlays) {
    Open<GUI_SystemPopup>();
    Watch(2);
    const Held held{Hold::Touches};
    told.clear();
    terminal.Press("look");
    Watch(0.1);
    EXPECT_NE(told.find("[1]"), told.npos) << told;
}

// Number 1 has to mean the button of the upper window, although the one below was read first.
TEST_F(Typed, EndsAFilmAlsoOnceAnotherWindowLiesAboveIt) {
    Open<GUI_VideoBack>();
    Watch(1);
    const auto& end = *Open<GUI_VideoClose>();
    Watch(1);
    terminal.Press("1");
    Watch(1);
    EXPECT_FALSE(end.IsOpened()) << told;
}

// "Notices" belongs to the settings, which the popup still covers. The terminal keeps the wish for
// a while instead of refusing it, and carries it out once the popup is gone.
TEST_F(Typed, ReachesWhatLiesBelowAWindowThatCloses) {
    const auto& settings = *Open<GUI_SystemPopup>();
    auto& chapter = *Open<GUI_ChapterMissionCompletedPopup>({.chapter = 1});
    Watch(0.6);
    ASSERT_TRUE(chapter.IsOpened());
    terminal.Press("Notices");
    Watch(0.1);
    chapter.Close();  // by itself
    Watch(1);
    EXPECT_EQ(settings.tabs.Selected(), 1) << told;
    EXPECT_EQ(told.find("no such thing"), told.npos) << told;
    // Shows that the refusal does come, in these words, for something that exists nowhere;
    // otherwise the check above could pass merely because the wording had changed.
    terminal.Press("Bananas");
    Watch(2);
    EXPECT_NE(told.find("no such thing"), told.npos) << told;
}

// Nothing lies below here that could be meant instead, so the answer names the reason, not a
// missing thing.
TEST_F(Typed, HearsThatItsWindowHasClosedBeforeHisTouch) {
    auto& settings = *Open<GUI_SystemPopup>();
    Watch(1);
    settings.Close();
    terminal.Press("Notices");
    Watch(2);
    EXPECT_NE(told.find("That window has closed meanwhile."), told.npos) << told;
}

// He has asked to leave, and the window then goes while input is held. Its closing is what he
// wanted, so he is shown the settings without any word of a window that closed.
TEST_F(Typed, SeesOnlyWhereHeIsWhenAWindowClosesWhileHeLeavesIt) {
    Open<GUI_SystemPopup>();
    auto& chapter = *Open<GUI_ChapterMissionCompletedPopup>({.chapter = 1});
    Watch(1);
    {
        const InputHold hold("Its end plays");
        terminal.Press("1");
        Watch(0.3);
        told.clear();
        chapter.Close();
        Watch(2);
    }
    Watch(2);
    EXPECT_NE(told.find("window   Settings"), told.npos) << told;
    EXPECT_EQ(told.find("closed"), told.npos) << told;
}

// The comparison is exact: one line of explanation, no second telling of the page, and no touch on
// the settings.
TEST_F(Typed, HearsOnceThatAWindowHasClosedByItself) {
    Open<GUI_SystemPopup>();
    auto& chapter = *Open<GUI_ChapterMissionCompletedPopup>({.chapter = 1});
    Watch(1);
    chapter.Close();
    Watch(2);
    told.clear();
    terminal.Press("1");  // "Back" in the closed window; he has read the one below since
    Watch(2);
    EXPECT_EQ(told, "*        That window closes by itself.\n");
}

// The final chapter comes from the table: with 6 there, chapter 5 must not be called the last and
// chapter 6 must.
TEST_F(Typed, HearsWhichChapterIsTheLast) {
    LoadSample<COMMON_MISSION_GROUP_INFO>("[CONST]\nCHAPTER_MISSION_FINAL_KIND 6");
    for (const int number : {5, 6}) {
        auto& chapter = *Open<GUI_ChapterMissionCompletedPopup>({.chapter = number});
        told.clear();
        Watch(1);
        EXPECT_EQ(told.find("the last chapter") != told.npos, number == 6) << told;
        chapter.Close();
    }
}

// A touch typed during a block is kept, not dropped: the tab stays at 0 for 1.5 s and changes
// within 0.1 s of the release. Both calls need the same text, as it names the block.
TEST_F(Typed, WaitsUntilTouchesCount) {
    const auto& popup = *Open<GUI_SystemPopup>();
    Watch(2);
    Util::BlockInput("a window that comes in", true);
    terminal.Press("Notices");
    Watch(1.5);
    EXPECT_EQ(popup.tabs.Selected(), 0);
    Util::BlockInput("a window that comes in", false);
    Watch(0.1);
    EXPECT_EQ(popup.tabs.Selected(), 1) << told;
}
// The second "Notices" changes nothing. The toast that still shows is older than the touch and
// must not pass for its result.
TEST_F(Typed, IsAnsweredByItsOwnReasonNotByAnOlderTip) {
    Open<GUI_SystemPopup>();
    Watch(2);
    terminal.Press("Notices");
    Watch(1);
    ToastMessage::Show("Copied");
    Watch(0.5);
    told.clear();
    terminal.Press("Notices");
    Watch(2);
    EXPECT_NE(told.find("It is chosen already."), told.npos) << told;
    EXPECT_EQ(told.find("Copied"), told.npos) << told;
}

// Since no request is under way, there is no server to wait for, and the reason has to come within
// 0.6 s.
TEST_F(Typed, IsAnsweredAsSoonAsThereIsAnAnswer) {
    Open<GUI_SystemPopup>();
    Watch(2);
    terminal.Press("Notices");
    Watch(2);
    told.clear();
    terminal.Press("Notices");  // sends no request
    Watch(0.6);
    EXPECT_NE(told.find("It is chosen already."), told.npos) << told;
}
// "More" raises the count from 2 to 3, and the new number has to be told within 0.7 s, without
// another "look".
TEST_F(Typed, SeesChangedNumbersAtOnce) {
    ChooseTwoBreads();
    told.clear();
    terminal.Press("look");
    Watch(2);
    told.clear();
    terminal.Press("More");
    Watch(0.7);
    EXPECT_NE(told.find("3"), told.npos) << told;
}
// The page below is told as soon as the box has gone, but the effect of the payment arrives a
// second later. The terminal must still be watching then, and tell the changed page again.
TEST_F(Typed, SeesWhatHeHasPaidForWhenItComesAMomentLater) {
    const auto& window = *Open<GUI_SystemPopup>();
    MessageBox::Show("Pay with gold", "Go on?", {}, {"Yes"});
    Watch(2);
    terminal.Press("Yes");
    Watch(1);
    ASSERT_NE(told.find("Notices"), told.npos) << told;
    window.object().getAll<Label>().front()->text = "Another level";
    Watch(1);
    EXPECT_NE(told.find("Another level"), told.npos) << told;
}

// After five seconds the window has long been told, and no touch is being answered. The toast
// alone has to make the terminal look at the window again.
TEST_F(Typed, SeesWhatNewsIsAboutInItsWindow) {
    const auto& window = *Open<GUI_SystemPopup>();
    Watch(5);
    told.clear();
    ToastMessage::Show("You have learned it.");
    window.object().getAll<Label>().front()->text = "Another level";
    Watch(2);
    EXPECT_NE(told.find("Another level"), told.npos) << told;
}

// Touches are held while the popup comes in, as during its movement. It must be read within a
// second all the same, and the "look" typed before must not leave the settings.
TEST_F(Typed, ReadsWhatStillMovesIntoItsPlace) {
    const auto& settings = *Open<GUI_SystemPopup>();
    Watch(2);
    told.clear();
    terminal.Press("look");
    const Held held{Hold::Touches};
    Open<GUI_ChapterMissionCompletedPopup>({.chapter = 1});
    Watch(1);
    EXPECT_NE(told.find("] Back"), told.npos) << told;
    EXPECT_TRUE(settings.IsOpened());
}
// A price that rises after it was read stops the touch, 500 to 900 as well as free to 900. A
// countdown changes by itself, so 00:01:03 turning into 00:00:58 stops nothing, not even when he
// types the old text in full.
TEST_F(Typed, PaysNoMoreThanHeHasRead) {
    const struct {
        const char *read, *now, *typed;
        bool isTouched;
    } cases[] = {{"Buy for 500 gold", "Buy for 900 gold", "Buy", false},
                 {"Buy for free", "Buy for 900 gold", "Buy", false},
                 {"Wait for it: 00:01:03", "Wait for it: 00:00:58", "Wait", true},
                 {"Wait for it: 00:01:03", "Wait for it: 00:00:58", "wait for it: 00:01:03", true}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.now);
        int answer = 0;
        MessageBox::Show("Offer", "What do you want?",
                         [&](const MessageBox::Feedback& touched) { answer = touched.result; }, {c.read, "Nothing"});
        Watch(2);
        // Changes the label of the same button, so the terminal can't tell the new price by a new
        // box.
        Opened<MessageBoxDisplay>()->btnResults[0].lblTitle->text = c.now;
        Watch(0.1);
        terminal.Press(c.typed);
        Watch(1);
        EXPECT_EQ(answer != 0, c.isTouched) << told;
        // A box that was not touched is still open and would cover that of the next case.
        MessageBox::RemoveAll();
        Watch(1);
    }
}
// Once the alert is answered, the box covers the settings, so "Notices" exists but can't be
// reached. In the second half two buttons of the upper box contain that word; they go before the
// tab below, and he is asked to choose.
TEST_F(Typed, HearsThatWhatHeCallsLiesBelowAWindow) {
    Open<GUI_SystemPopup>();
    Watch(2);
    MessageBox::Show("Offer", "By itself.", [](const MessageBox::Feedback&) {}, {"Bread", "Beer"});
    Watch(2);
    engine::showAlert({"Advert", "Buy boats.", {{"Watched"}}});
    Watch(2);
    terminal.Press("Watched");
    Watch(2);
    terminal.Press("Notices");
    Watch(2);
    EXPECT_NE(told.find("First leave this window: \"Notices\""), told.npos) << told;
    MessageBox::RemoveAll();
    MessageBox::Show("Offer", "By itself.", [](const MessageBox::Feedback&) {}, {"Old notices", "New notices"});
    Watch(2);
    terminal.Press("Notices");
    Watch(2);
    EXPECT_NE(told.find("Which one?"), told.npos) << told;
}
// Both alerts look alike, so the second could be taken for the first one still waiting. One "Pay"
// must answer one of them, even after four seconds.
TEST_F(Typed, AnswersThePhoneOnlyOnce) {  // though its next question may look the same
    int paid = 0;
    for (int i = 0; i < 2; ++i) engine::showAlert({"Store", "Buy it?", {{"Pay", [&] { ++paid; }}}});
    Watch(2);
    terminal.Press("Pay");
    Watch(4);
    EXPECT_EQ(paid, 1);
    // Takes the second alert away while paid, to which its callback refers, still exists.
    engine::clickAlert("Pay");
}
// The same text is told, then passed over when it appears again at once, and told anew after 5 *
// 3600 = 18,000 seconds in a single step. The label is switched off after each look, so it does
// appear afresh.
TEST_F(Typed, ReadsAnAnnouncementAgainOnceHoursHavePassed) {
    const auto& board = *Open<GUI_RollingSystemMessageGadget>();
    board.m_contentText->text = "Double rewards";
    const auto isTold = [&] {
        board.m_contentText->object().setActive(true);
        told.clear();
        Watch(0.1);
        board.m_contentText->object().setActive(false);
        return told.find("Double rewards") != told.npos;
    };
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(isTold());
    step(5 * 3600);
    EXPECT_TRUE(isTold());
}
// "Bread" was a button of an alert that has been answered. No window hides it, so the advice to
// leave the settings first would mislead him.
TEST_F(Typed, HearsOfNoWindowToLeaveWhereThePhoneHasAsked) {
    engine::showAlert({"Store", "What do you want?", {{"Bread"}, {"Beer"}}});
    Watch(2);
    terminal.Press("Beer");
    Watch(4);
    Open<GUI_SystemPopup>();
    Watch(2);
    told.clear();
    terminal.Press("Bread");
    Watch(2);
    EXPECT_NE(told.find("it is gone"), told.npos) << told;
}
// In a story "back" leads to the next page, not out of the window.
TEST_F(Typed, TurnsAPageOfAStoryByBack) {
    Open<GUI_StoryTelling>({{{.szBody = "Snow fell"}, {.szBody = "It melted"}}});
    Watch(3);
    terminal.Press("back");
    Watch(3);
    EXPECT_NE(told.find("It melted"), told.npos) << told;
}
// Lines typed while the cover is up are meant for the window that was read before it. They wait up
// to ten seconds and more and take effect when the cover closes; a repeated line must do no harm.
TEST_F(Typed, MeansWhatLiesBelowTheCoverOfALogin) {
    const auto type = [this](std::initializer_list<const char*> lines) {
        Watch(2);
        const Ref cover = Open<GUI_WaitingBlockScreen>();
        for (const char* const line : lines) {
            Watch(1);
            terminal.Press(line);
        }
        Watch(10);
        cover->Close();
        Watch(1);
    };
    // The first list is typed in full because the braces after it take their type from it.
    for (const auto& lines : {std::initializer_list<const char*>{"1"}, {"1", "1"}, {"back", "back"}, {"look", "1"}}) {
        const Ref window = Open<GUI_CommandLVPopup>({1});
        type(lines);
        // The window may be gone altogether or merely closed; both count as left.
        EXPECT_FALSE(window && window->IsOpened()) << *lines.begin() << told;
    }
    const auto& settings = *Open<GUI_SystemPopup>();
    type({"Notices"});
    EXPECT_EQ(settings.tabs.Selected(), 1) << told;
}

// No button here is called "close", yet the word has to work as "Back" does.
TEST_F(Typed, LeavesByCloseWhereOnlyBackStands) {
    const auto& settings = *Open<GUI_SystemPopup>();
    Watch(2);
    terminal.Press("close");
    Watch(1);
    EXPECT_FALSE(settings.IsOpened()) << told;
}
// The end of the long sentence has to be told within a second, and "Go on" must turn the page
// within another.
TEST_F(Typed, ReadsAWholeTextAtOnce) {
    Open<GUI_StoryTelling>(
        {{{.szBody = "Snow fell for days, and nobody could leave the house."}, {.szBody = "It melted"}}});
    Watch(1);
    EXPECT_NE(told.find("leave the house."), told.npos) << told;
    terminal.Press("Go on");
    Watch(1);
    EXPECT_NE(told.find("It melted"), told.npos) << told;
}
// The first "Notices" falls while the box is still going away, the second 0.1 s later. The first
// chooses the tab, so the second must get its own answer and not be lost in the wait for the
// first.
TEST_F(Typed, HearsWhatComesOfATouchThatFollowsAnotherAtOnce) {
    Open<GUI_SystemPopup>();
    Watch(2);
    MessageBox::Show("Offer", "What do you want?", [](const MessageBox::Feedback&) {}, {"Bread", "Beer"});
    Watch(2);
    terminal.Press("Beer");
    Watch(0.3);
    told.clear();
    terminal.Press("Notices");
    Watch(0.1);
    terminal.Press("Notices");
    Watch(3);
    EXPECT_NE(told.find("It is chosen already."), told.npos) << told;
}
// Experience starts anew with each level, so 40 before and 20 after are not a loss. From level 3
// to 5 he has gained 700 - 40 = 660, then the 1500 of level 4, then 20: together 2,180.
TEST_F(Typed, HearsOfAllExperienceThoughSomeHasRaisedHisLevel) {
    LoadSample<CLIENT_RESOURCE_INFO>("[TABLE]\nKIND Name\n10 Experience");
    LoadSample<COMMON_COMMANDER_INFO>("[TABLE]\nLV ExperiencePointMAX\n3 700\n4 1500\n5 3000");
    User::UserBaseData().UserLevel = 3;
    Give(EnumResourcePoint::CommanderExperiencePoint, 40);
    Watch(1);
    Answer(answer::GS_BASE_ASSET_UPDATE_NFY{
        .LV = 5,
        .Assets = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::CommanderExperiencePoint), .Value = 20}}});
    Watch(1);
    EXPECT_NE(told.find("You get Experience 2,180"), told.npos) << told;
}
// "Beer" was there a moment ago, whether his touch or the game has closed the box. To say that no
// such thing exists would be untrue in both rounds.
TEST_F(Typed, HearsNoUntruthOfASecondTouch) {
    Open<GUI_SystemPopup>();  // else the view would wait for the next place, which may have "Beer"
    for (const bool isClosedByTouch : {true, false}) {
        SCOPED_TRACE(isClosedByTouch);
        told.clear();
        MessageBox::Show("Offer", "What do you want?", [](const MessageBox::Feedback&) {}, {"Bread", "Beer"});
        Watch(2);
        isClosedByTouch ? terminal.Press("Beer") : Opened<MessageBoxDisplay>()->Close();
        Watch(0.2);
        terminal.Press("Beer");
        Watch(2);
        EXPECT_EQ(told.find("no such thing"), told.npos) << told;
    }
}

}  // namespace
}  // namespace game
