/*
 * Shows message boxes of many kinds, presses their buttons or Escape, and compares the results
 * that reach the callback. Nearly all tests share one pattern: a call to MessageBox queues a
 * message, Box() gives the text now on display or an empty string, and Press() or Escape() ends it
 * and uncovers the next. Results are collected in the fixture's answers, which a test clears
 * before it counts anew. The last tests add a small window of their own to see how questions are
 * tied to the window that asked.
 */
#include "core/PlayerMessage.h"
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "engine/Clock.h"
#include "engine/Named.h"
#include "engine/Preferences.h"
#include "platform/shop/FilledShop.h"
#include "ui/MessageFixture.h"
#include "ui/messages/GUI_CheckMsgbox.h"
#include "ui/messages/GUI_ListMsgPopup.h"
#include "ui/messages/GUI_StandardMsgbox.h"
#include "ui/system/GUIMain.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

using namespace MessageBoxDefine;
using Texts = std::vector<std::string>;

struct MessageBoxes : MessageFixture {
    std::vector<int> answers;
    // Captures the fixture and notes the results in the order of the answers, so a test can tell
    // both which button counted and whether a callback came at all.
    MessageBox::Callback answer = [this](const Feedback& feedback) { answers.push_back(feedback.result); };
};

TEST_F(MessageBoxes, AnswersBecomeResultsByStyle) {
    struct Case {
        eStyle style;
        Texts buttons;
        std::vector<int> results;  // of each button, then of Escape
    };
    // Escape counts as the refusing button, or as the only one. YesNoCancel gives 1, 2 and 3 for
    // its buttons and 3 again for Escape. The cancel button of Shop gives 2, though the same label
    // gives 3 in OkCancel.
    const Case cases[] = {
        {eStyle::Ok, {"UI_COMMON_CONFIRM_CHECK"}, {1, 1}},
        {eStyle::Cancel, {"UI_COMMON_CONFIRM_CANCEL"}, {3, 3}},
        {eStyle::YesNo, {"UI_COMMON_CONFIRM_YES", "UI_COMMON_CONFIRM_NO"}, {1, 2, 2}},
        {eStyle::OkCancel, {"UI_COMMON_CONFIRM_CHECK", "UI_COMMON_CONFIRM_CANCEL"}, {1, 3, 3}},
        {eStyle::Shop, {"SHOP_RETRY_BUTTON", "UI_COMMON_CONFIRM_CANCEL"}, {1, 2, 2}},
        {eStyle::YesNoCancel,
         {"UI_COMMON_CONFIRM_YES", "UI_COMMON_CONFIRM_NO", "UI_COMMON_CONFIRM_CANCEL"},
         {1, 2, 3, 3}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.style));
        answers.clear();
        // A press ends the box, so each button needs a new one; Escape gets its own after the
        // loop.
        for (const std::string& button : c.buttons) {
            MessageBox::Show("title", "text", c.style, answer);
            EXPECT_EQ(Box(), "text");
            EXPECT_EQ(Buttons(), c.buttons);
            Press(button);
        }
        MessageBox::Show("title", "text", c.style, answer);
        Escape();
        EXPECT_EQ(answers, c.results);
        EXPECT_EQ(Box(), "");
    }
}

TEST_F(MessageBoxes, ShowsTheLatestMessageAndThoseOfTheSystemFirst) {
    MessageBox::Show("", "first");
    MessageBox::Show("", "second");
    EXPECT_EQ(Box(), "second");
    // This one stays on top although "third" comes later. Once it is answered the rest follow from
    // the newest to the oldest: "third", then "second".
    MessageBox::ShowRestartConfirm("restart?");
    MessageBox::Show("", "third");
    EXPECT_EQ(Box(), "restart?");
    Press("UI_COMMON_CONFIRM_NO");
    EXPECT_EQ(Box(), "third");
    Escape();
    EXPECT_EQ(Box(), "second");
    MessageBox::RemoveAll();
    EXPECT_EQ(Box(), "");
}

TEST_F(MessageBoxes, NoQuestionTakesThePlaceOfAnother) {
    const int asked = MessageBox::ShowConfirm("sure?", "a", "b", answer);
    EXPECT_EQ(MessageBox::ShowConfirm("sure?", "a", "b", {}), asked);  // the first one stays
    // A different text makes this a box of its own above "sure?", even with the same id. An equal
    // question instead gives back the id of the first, whose callback is kept: pressing "b" below
    // still adds a 2, though the repeated call brought an empty callback.
    MessageBox::ShowConfirm("really?", "c", "d", answer);              // has the same id
    EXPECT_EQ(Box(), "really?");
    Press("c");
    EXPECT_EQ(answers, std::vector{1});
    answers.clear();
    EXPECT_EQ(Box(), "sure?");
    MessageBox::ChangeMessage(asked, "sure? 9 s");
    EXPECT_EQ(Box(), "sure? 9 s");
    Escape();  // this box wants a button to be pressed
    EXPECT_EQ(Box(), "sure? 9 s");
    Press("b");
    EXPECT_EQ(answers, std::vector{2});

    const int listed = MessageBox::ShowItemCountConfirm("", "one", "SPR", 1500, 2000, answer);
    // Called for its effect alone: the first box is already on display when the second takes its
    // place.
    Box();
    EXPECT_EQ(MessageBox::ShowItemCountConfirm("", "two", "SPR", 1500, 2000, answer), listed);  // the new one stays
    EXPECT_EQ(Box(), "two");
    // The count stands on the first button, with separators for thousands: 1500 of 2000 becomes
    // "1,500/2,000".
    EXPECT_EQ(Opened<GUI_StandardMsgbox>()->btnResults[0].lblCount->text, "1,500/2,000");
    EXPECT_EQ(MessageBox::Count(), 1);
}

TEST_F(MessageBoxes, EachQuestionIsAnswered) {
    std::string heard;
    const auto ask = [&](std::string question, bool insists = false) {
        // The question is copied because the answer comes after ask has returned; heard outlives
        // all the boxes that are answered here.
        const auto then = [&heard, question](bool yes) { heard += question + (yes ? " yes " : " no "); };
        // Both branches of a conditional must have the same type, so the result of Insist is cast
        // to void.
        insists ? void(PlayerMessage::Insist("", question, "a", "b", then))
                : PlayerMessage::Ask("", question, "a", "b", then);
    };
    ask("As a guest?");
    ask("Download it?", true);
    ask("Connect again?", true);
    MessageBox::ShowConfirmMsg("You can't write for a day.", {});  // this id used to remove all others
    Press("UI_COMMON_CONFIRM_CHECK");
    // The newest comes first: "a" agrees to connect again, "b" refuses the download and the last
    // "a" goes to the guest question.
    for (const char* const button : {"a", "b", "a"}) Press(button);
    EXPECT_EQ(heard, "Connect again? yes Download it? no As a guest? yes ");
}

TEST_F(MessageBoxes, HearsWhoAskedAndForSystemMessagesTheGame) {
    // The id alone decides who hears of the press: nobody for MSGID_NOTIFYONLY, the caller for
    // MSGID_CALLBACKONLY, both the caller and onFeedback for MSGID_CONFIRMTOMSG. The box itself is
    // the same each time.
    const auto ask = [&](std::string_view id) {
        MessageBox::Show({.guiID = std::string(MessageBox::GUIID_1BUTTON),
                          .messageID = std::string(id),
                          .message = "text",
                          .buttonTitles = {"ok"}},
                         answer);
        Press("ok");
    };
    int heard = 0;
    MessageBox::onFeedback.add([&](const Feedback&) { ++heard; });
    ask(MSGID_NOTIFYONLY);
    EXPECT_EQ(answers.size() + heard, 0u);
    ask(MSGID_CALLBACKONLY);
    EXPECT_EQ(answers.size(), 1u);
    EXPECT_EQ(heard, 0);
    ToastMessage::Show("toast");
    ask(MSGID_CONFIRMTOMSG);
    EXPECT_EQ(answers.size(), 2u);
    EXPECT_EQ(heard, 1);
    EXPECT_FALSE(ToastMessage::Exists());  // this message removes all toasts
    EXPECT_FALSE(GUIMain::IsDoingShutdown());
    ask(MSGID_NOTIFYTOSHUTDOWN);
    EXPECT_TRUE(GUIMain::IsDoingShutdown());
}

TEST_F(MessageBoxes, GuestsMayLeaveWithoutAnAccount) {
    MessageBox::ShowShutDownConfirm();
    // Escape only puts the box away; the shutdown needs the button, as the second round shows.
    Escape();
    EXPECT_EQ(Box(), "");
    EXPECT_FALSE(GUIMain::IsDoingShutdown());
    MessageBox::ShowShutDownConfirm();
    Press("UI_COMMON_CONFIRM_CLOSE");
    EXPECT_TRUE(GUIMain::IsDoingShutdown());
}

TEST_F(MessageBoxes, NobodyWaitsForABoxThatCannotBeShown) {
    MessageBox::Show("", "below");
    // No window has this name, so these two can't be drawn. Their callbacks still get a result
    // each, 3 and 1, and the message below them comes up as if they had never been there.
    MessageBox::Show({.guiID = "GUI_Lost", .messageID = "a", .message = "text", .buttonTitles = {"ok"}}, answer);
    MessageBox::Show({.guiID = "GUI_Lost", .messageID = "b", .buttonTitles = {"yes", "no"}}, answer);
    Box();
    Box();
    EXPECT_EQ(answers, (std::vector{3, 1}));
    EXPECT_EQ(Box(), "below");
    // This destroys the windows but not the queued messages.
    scene->CleanUpAllDisplays();
    EXPECT_EQ(Box(), "below");  // in a new box
    EXPECT_FALSE(MessageBox::Show({.messageID = "c"}));
}

TEST_F(MessageBoxes, ASilencedQuestionIsAnsweredAtOnce) {
    struct Case {
        const char* name;
        const char* key;
        bool onlyToday;
        bool askedTomorrow;
    };
    const Case cases[] = {
        {"a choice of the player's settings", "UseGoldPopup", false, false},
        {"any other, for good", "AnyKey", false, false},
        {"only for today", "TodayKey", true, true},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Gives the text of the box, or an empty string if the question was silenced and answered
        // without one. With active set to false the box has to appear even for a silenced key.
        const auto ask = [&](bool active = true) {
            answers.clear();
            MessageBox::ShowCheckbox({.messageID = std::string(MessageBox::GUIID_CHECKBOX_2BUTTON),
                                      .message = "pay?",
                                      .CheckBoxText = "don't ask again",
                                      .PlayerPrefsKey = c.key,
                                      .CheckTimer = c.onlyToday,
                                      .ActiveCheckBox = active},
                                     answer);
            return Box();
        };
        EXPECT_EQ(ask(), "pay?");
        EXPECT_TRUE(tap(*Opened<GUI_CheckMsgbox>()->btnCheckBoxMsg));
        Escape();  // the tick isn't kept
        EXPECT_EQ(ask(), "pay?");
        EXPECT_TRUE(tap(*Opened<GUI_CheckMsgbox>()->btnCheckBoxMsg));
        // A tick counts only together with a yes. After this no the same question comes back with
        // its tick removed.
        Press("UI_COMMON_CONFIRM_NO");  // who refuses doesn't agree to pay next time
        EXPECT_EQ(ask(), "pay?");
        EXPECT_FALSE(Opened<GUI_CheckMsgbox>()->goCheckBoxMsg->active());
        EXPECT_TRUE(tap(*Opened<GUI_CheckMsgbox>()->btnCheckBoxMsg));
        Press("UI_COMMON_CONFIRM_YES");
        EXPECT_EQ(ask(), "");
        // The silenced question gives the result of a yes, so the caller goes on as if the player
        // had pressed it.
        EXPECT_EQ(answers, std::vector{1});
        EXPECT_TRUE(MessageBox::LastMessageFeedback().touchSpace);
        EXPECT_EQ(ask(false), "pay?");
        Press("UI_COMMON_CONFIRM_NO");
        passClocks(24 * 3600);
        // The timer has to take over the moved clock first; otherwise the key that holds for today
        // would still be silent.
        RealTimer::Instance().Update();
        EXPECT_EQ(ask() == "pay?", c.askedTomorrow);
        MessageBox::RemoveAll();
    }
    // This key is kept as a setting in LocalData and not among the preferences. Both are cleared
    // afterwards, since they would silence questions in later tests.
    EXPECT_TRUE(LocalData::NotUse_GoldUsePopup);
    EXPECT_FALSE(preferences().has("UseGoldPopup"));
    LocalData::NotUse_GoldUsePopup = false;
    preferences().removeAll();
}

TEST_F(MessageBoxes, ListsContentsWithTheirAmounts) {
    const ObjID food(EnumCategory::Resource, EnumResourcePoint::Food, 1500);
    MessageBox::ShowIconList("SELL", "", "sell?", "sell", {food, ObjID(EnumCategory::Item, 7, 2)}, answer);
    EXPECT_EQ(Box(), "sell?");
    step();  // now the rows are drawn
    const UISheet& sheet = *Opened<GUI_ListMsgPopup>()->sheetComsumptions;
    EXPECT_EQ(sheet.GetSheetBlockHandler<GUI_ListMsgPopup::Block>(0)->lblName->text,
              "COMMON_BUFF_DISPLAY_RESOURCE_FOOD");
    EXPECT_EQ(sheet.GetSheetBlockHandler<GUI_ListMsgPopup::Block>(0)->lblText->text, "1,500");
    EXPECT_EQ(sheet.GetSheetBlockHandler<GUI_ListMsgPopup::Block>(1)->lblText->text, "2");
    Press("sell");
    EXPECT_EQ(answers, std::vector{1});
}

TEST_F(MessageBoxes, AScrolledTextIsOnlyAnsweredByConsent) {
    for (const eStyle style : {eStyle::OkCancel, eStyle::Ok}) {
        MessageBox::ShowScrollMessage("RULES", "", "rules", style, answer);
        Press("UI_COMMON_CONFIRM_CHECK");
    }
    // Two confirmations and this refusal leave a single 1 in answers, so a caller can't count on a
    // callback for every press.
    MessageBox::ShowScrollMessage("RULES", "", "rules", eStyle::OkCancel, answer);
    Press("UI_COMMON_CONFIRM_CANCEL");
    EXPECT_EQ(answers, std::vector{1});
    EXPECT_EQ(Box(), "");
}

TEST_F(MessageBoxes, ShieldQuestionsKnowTheirTexts) {
    EXPECT_FALSE(MessageBox::ShowRemoveShieldConfirm(5, false, {}));
    MessageBox::ShowRemoveShieldConfirm(2, true, {});
    EXPECT_EQ(Box(), "COMMON_UI_POPUP_SHIELD_CANCEL_DESC");
    MessageBox::RemoveAll();
    MessageBox::ShowRemoveShieldConfirm(3, true, {});
    EXPECT_EQ(Box(), "FIELD_SHIELD_FORCE_REMOVE_BODY_1");
}

// Windows that ask

class GUI_AskingWindow final : public WindowDisplay {
public:
    struct PARAM {
        int tab = 0;
    };
    int left = 0;
    void AskToLeave() { Ask("leave?", &GUI_AskingWindow::OnLeave); }

private:
    void OnLeave() { ++left; }
};
const Named<GUI_AskingWindow> s_window;

TEST_F(MessageBoxes, AWindowHearsAYesWhileItIsOpen) {
    GUI_AskingWindow& window = *Open<GUI_AskingWindow>();
    window.AskToLeave();
    Press("UI_COMMON_CONFIRM_NO");
    EXPECT_EQ(window.left, 0);
    window.AskToLeave();
    Press("UI_COMMON_CONFIRM_YES");
    EXPECT_EQ(window.left, 1);
    window.AskToLeave();
    EXPECT_EQ(Box(), "leave?");
    // Closing the window takes its open question along, and so does destroying it below. Otherwise
    // a yes could still call OnLeave on a window that is gone.
    window.Close();
    EXPECT_EQ(Box(), "");
    Open<GUI_AskingWindow>()->AskToLeave();
    scene->DestroyDisplay<GUI_AskingWindow>();
    EXPECT_EQ(Box(), "");
}

TEST_F(MessageBoxes, LeadsToWhatIsLackingAndBack) {
    // The history is shared by all tests, so it is emptied before and after.
    HistoryManager::Instance().ClearUIStack();
    Open<GUI_AskingWindow>({.tab = 3});
    // Takes the player from the window to the gold shop. The PARAM repeats the one that the window
    // was opened with.
    const auto agree = [&] {
        MessageBox::ShowGotoResourceRequirement<GUI_AskingWindow>(EnumResourcePoint::Gold,
                                                                  GUI_AskingWindow::PARAM{.tab = 3});
        EXPECT_EQ(Box(), "COMMON_UI_POPUP_MOVE_GOLD_SHOP");
        Press("UI_COMMON_CONFIRM_CHECK");
    };
    agree();
    EXPECT_TRUE(scene->IsDisplayOpened<GUI_AskingWindow>()) << "the shop can't open yet";
    // Filled only after the first try, so the same yes first leaves the window open and then
    // closes it, with the window noted in the history as the previous one.
    const FilledShop shop;
    agree();
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_AskingWindow>());
    EXPECT_TRUE(HistoryManager::Instance().CheckPreviousWindow<GUI_AskingWindow>());
    HistoryManager::Instance().ClearUIStack();
}

}  // namespace
}  // namespace game
