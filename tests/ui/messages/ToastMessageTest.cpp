/*
 * Queues toasts and lets time pass to see which one is on display. A toast normally gives way to
 * the next after about three seconds, while holding, ignoring or an animation can change that.
 */
#include "ui/MessageFixture.h"

namespace game {
namespace {

using ToastTest = MessageFixture;

TEST_F(ToastTest, ShowsOneAfterTheOtherAndTheUrgentFirst) {
    ToastMessage::Show("now");
    EXPECT_EQ(Toast(), "now");
    ToastMessage::Show("a");
    ToastMessage::Show("b");
    // Urgent toasts pass "a" and "b" but neither interrupt "now" nor overtake each other.
    ToastMessage::ShowFirst("first");
    ToastMessage::ShowFirst("second");
    for (const char* next : {"first", "second", "a", "b"}) {
        pass(3.1);
        EXPECT_EQ(Toast(), next);
    }
    pass(3.1);
    EXPECT_EQ(Toast(), "");
}

TEST_F(ToastTest, TheSameNoticeIsOneToast) {
    const int shown = ToastMessage::Show("full");
    EXPECT_EQ(Toast(), "full");
    pass(2);
    EXPECT_EQ(ToastMessage::Show("full"), shown);  // the toast stays longer
    // Four seconds in all, more than a short toast lasts; the repeated call has started its time
    // again.
    pass(2);
    EXPECT_EQ(Toast(), "full");
    EXPECT_FALSE(ToastMessage::Exists());
    EXPECT_NE(ToastMessage::ShowWithIcon("full", "a"), ToastMessage::ShowWithIcon("full", "b"));
    EXPECT_NE(ToastMessage::ShowSiegeWar("", "war", false), ToastMessage::ShowSiegeWar("", "war", false));
    // Only the waiting ones count: two with icons and two of the war. The one on display is left
    // out, yet Remove finds it.
    EXPECT_EQ(ToastMessage::Count(), 4);
    EXPECT_TRUE(ToastMessage::Remove(shown));
    EXPECT_FALSE(ToastMessage::Remove(shown));
    ToastMessage::RemoveAll();
    EXPECT_EQ(Toast(), "");
}

TEST_F(ToastTest, HeldOnesWaitAndIgnoredOnesAreLost) {
    ToastMessage::SetHoldMessage(true);
    ToastMessage::SetHoldMessage(true);
    // Holds are counted, so one of the two is still in force until the reset. Ignoring is not: one
    // false ends it and a second changes nothing.
    ToastMessage::SetHoldMessage(false);
    ToastMessage::Show("held");
    EXPECT_EQ(Toast(), "");
    ToastMessage::SetIgnoreMessage(true);
    EXPECT_EQ(ToastMessage::Show("lost"), 0);
    ToastMessage::SetIgnoreMessage(false);
    ToastMessage::SetIgnoreMessage(false);
    EXPECT_FALSE(ToastMessage::IgnoreMessage());
    ToastMessage::ResetHoldMessage();
    EXPECT_EQ(Toast(), "held");
}

TEST_F(ToastTest, EndsWithItsAnimation) {
    ToastMessage::Show("pass", ToastMessage::EVENT_TOAST, ToastMessage::EVENT_PASS_ARGUMENT);
    ToastMessage::Show("next");
    EXPECT_EQ(Toast(), "pass");
    auto& gadget = *Opened<GUI_ToastMessageGadget>();
    EXPECT_EQ(gadget.m_titleText->text, "pass");
    EXPECT_EQ(gadget.m_animation->state().name, "fx_ui_toasteessagepass_y");
    // No clock time passes here, so it is the end of the animation that brings up the next toast.
    gadget.m_animation->advance(3);
    step();
    EXPECT_EQ(Toast(), "next");
}

TEST_F(ToastTest, LongTextsStayLonger) {
    EXPECT_EQ(ToastMessage::CalcStringTime(std::string(40, 'x')), 3);
    EXPECT_EQ(ToastMessage::CalcStringTime(std::string(100, 'x')), 5);
}

}  // namespace
}  // namespace game
