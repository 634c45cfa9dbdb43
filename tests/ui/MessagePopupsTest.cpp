/*
 * Checks the popups that block, ask, inform or guide the player. A test loads the few table rows
 * it needs, opens a display with its parameters, lets time pass with step() or pass(), and reads
 * the labels and the open state. Displays are opened again after use in several tests, so that
 * texts and clocks of the first opening can't leak into the second.
 */
#include "GuiFixture.h"
#include "core/BlockScreen.h"
#include "data/tables/CLIENT_FIXED_UI_NOTIFICATION.h"
#include "data/tables/CLIENT_HELP_POPUP_INFO.h"
#include "data/tables/CLIENT_LOADING_INFO.h"
#include "model/Holdings.h"
#include "model/User.h"
#include "model/player/SystemNoticeContainer.h"
#include "net/answer/GS_BASE.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_BASE.h"
#include "tools/TableWriter.h"
#include "ui/messages/GUI_CommonInputPopup.h"
#include "ui/messages/GUI_HelpInfoPopup.h"
#include "ui/messages/GUI_NoticePopup.h"
#include "ui/messages/GUI_ObeliskPopup.h"
#include "ui/messages/GUI_ToastMessageItem.h"
#include "ui/messages/GUI_TouchGuidMessage.h"
#include "ui/messages/GUI_WaitingBlockScreen.h"

namespace game {
namespace {

using MessagePopups = GuiFixture;

// The waiting screen is held by names, not by a count: asking twice as "a" is one hold, and hiding
// "a" once ends it. After that only "b" keeps the screen open.
TEST_F(MessagePopups, ABlockScreenStaysAsLongAsAnyoneAsksForIt) {
    const auto blocked = [&] { return scene->Workspace()->IsTouchBlockerOn(); };
    Util::ShowWaitingBlockScreen("a");
    Util::ShowWaitingBlockScreen("a");
    Util::ShowWaitingBlockScreen("b");
    Util::HideWaitingBlockScreen("a");
    EXPECT_EQ(Util::GetIDsOfWaitingBlockScreen().size(), 1u);
    EXPECT_TRUE(blocked());
    Util::HideWaitingBlockScreen("b");
    EXPECT_FALSE(scene->IsDisplayOpened("GUI_WaitingBlockScreen"));
    EXPECT_FALSE(blocked());

    // The network screen blocks on its own account, so clearing the waiting names doesn't lift it.
    // Cleaning up all displays does.
    Util::ShowNetworkScreen();
    Util::ShowWaitingBlockScreen("a");
    Util::ClearWaitingBlockScreen();
    EXPECT_TRUE(blocked());
    scene->CleanUpAllDisplays();
    EXPECT_FALSE(blocked());
}

TEST_F(MessagePopups, TheLoadingScreenTellsWhatFitsThePlayersLevel) {
    // The bounds are inclusive: a range from 1 to 1 fits a player of level 1, while the first row
    // starts at 2 and is passed over even though it comes first.
    LoadSample<CLIENT_LOADING_INFO>(R"(
        [TOOLTIPTABLE]
        KIND TIP_TITLE TIP  MIN_LV MAX_LV
        1    Late      late 2      9
        2    Early     soon 1      1
        [TEXTURETABLE]
        [EXPLOREBATTLE_TEXTURETABLE])");
    Util::ShowLoadingScreen();
    const auto& screen = *dynamic_cast<GUI_WaitingBlockScreen*>(scene->GetDisplay("GUI_LoadingBlockScreen"));
    EXPECT_EQ(screen._loadingTitle->text, "Early");
    EXPECT_EQ(screen._loadingTip->text, "soon");
}

TEST_F(MessagePopups, AnInputIsAskedForUntilItWillDo) {
    using Reasons = GUI_CommonInputPopup::Reasons;
    std::vector<std::string> told;
    // The verifier returns a list of reasons, and an empty list means that the text will do. "old"
    // gives one reason, so the click ends in cbOnFailed with "1 wrong"; "new" gives none and
    // reaches cbOnExec.
    auto& popup = *Open<GUI_CommonInputPopup>(
        {.TextInputDefault = "old",
         .cbVerifyText =
             [](const std::string& text) {
                 return text == "old" ? Reasons{GUI_CommonInputPopup::FailedReason::SAME_TEXT} : Reasons();
             },
         .cbOnFailed = [&](const Reasons& reasons) { told.push_back(std::to_string(reasons.size()) + " wrong"); },
         .cbOnExec = [&](const std::string& text) { told.push_back(text); }});
    popup.btn_Exec->click();
    EXPECT_TRUE(popup.IsOpened());
    popup.ipt_Text->value = "new";
    popup.btn_Exec->click();
    EXPECT_EQ(told, (std::vector<std::string>{"1 wrong", "new"}));
    EXPECT_TRUE(popup.IsOpened()) << "the server may still refuse it";
    popup.Close();
    // Without parameters there is nothing to ask for, so opening fails and gives null.
    EXPECT_FALSE(Open<GUI_CommonInputPopup>());
}

TEST_F(MessagePopups, ANoticeShowsTitleAndText) {
    // This first opening is there to be replaced: the second must show its own texts and not A and
    // B.
    Open<GUI_NoticePopup>({.noticeTitle = "A", .noticeTextKey = "B"});
    const auto& popup = *Open<GUI_NoticePopup>({.noticeTitle = "TITLE", .noticeTextKey = "TEXT"});
    EXPECT_EQ(popup.m_lblTitle->text, "TITLE");
    EXPECT_EQ(popup.m_lblNoice->text, "TEXT");
}

TEST_F(MessagePopups, HelpListsItsEntriesInOrder) {
    // The rows of kind 4 are stored with LV 2 before LV 1, so the order in the popup can only come
    // from LV. Kind 5 has an entry but no name under DEFAULT.
    LoadSample<CLIENT_HELP_POPUP_INFO>(R"(
        [TABLE]
        KIND LV Name  Desc  SpriteKey
        4    2  Two   two   s
        4    1  One   one   s
        5    1  Other other s
        [GUIDE]
        [DEFAULT]
        KIND Name
        4    Taxes)");
    // Without a title the popup stays closed, although there is an entry to list.
    GUI_HelpInfoPopup::Open(5);
    EXPECT_FALSE(scene->IsDisplayOpened<GUI_HelpInfoPopup>());
    GUI_HelpInfoPopup::Open(4);
    step();
    const auto& popup = *scene->GetDisplay<GUI_HelpInfoPopup>();
    EXPECT_EQ(popup.lblTitle->text, "Taxes");
    ASSERT_EQ(popup.sheetHelp->ItemCount(), 2);
    const auto& first = *popup.sheetHelp->GetSheetBlockHandler<GUI_HelpInfoPopup::Block>(0);
    EXPECT_EQ(first.helpSubUI.lblSubTitle->shownText(), "One");
    EXPECT_EQ(first.helpSubUI.lblDesc->text, "one");
    // The block that serves as the pattern for the copies must not be visible itself.
    EXPECT_FALSE(popup.HelpSubUICopy.root->active());
    popup.HelpSubUICopy.ShowPages(*popup.sheetHelp, 4, {2, 3});  // one page that exists, and one that doesn't
    EXPECT_EQ(popup.sheetHelp->ItemCount(), 1);
}

TEST_F(MessagePopups, TheTouchGuideClosesInItsLastSeconds) {
    auto& guide = *Open<GUI_TouchGuidMessage>({.PlayTime = 1, .Title = "TAP"});
    // The guide is closed and opened again as the same object. This way the clips can be put in
    // place before the opening that is measured, and the reference stays good.
    guide.Close();
    guide.m_animation->clips = {{"gui_toastmessagetouch_loop", {}}, {"gui_toastmessagetouch_out", {.length = 1.5f}}};
    Open<GUI_TouchGuidMessage>({.PlayTime = 5, .Title = "TAP"});
    // The closing clip is timed to end with PlayTime: 5 - 1.5 = 3.5 seconds after opening. At 3.4
    // the loop still plays, at 3.7 the closing clip does, and at 5.2 the guide is closed.
    pass(3.4);
    EXPECT_EQ(guide.m_animation->state().name, "gui_toastmessagetouch_loop");
    pass(0.3);
    EXPECT_EQ(guide.m_animation->state().name, "gui_toastmessagetouch_out");
    EXPECT_TRUE(guide.IsOpened());
    pass(1.5);
    EXPECT_FALSE(guide.IsOpened());
}

TEST_F(MessagePopups, TheTouchGuideIsForBeginners) {
    LoadSample<CLIENT_FIXED_UI_NOTIFICATION>(R"(
        [TABLE]
        TextKey                Time  Requirements
        UI_FIXED_NOTIFICATION  5     Building.2:5)");
    // The row asks for building level 5, and a level of 6 is already too far. Closing in each
    // round makes sure that the second one doesn't find the guide of the first.
    for (const int level : {5, 6}) {
        Build(eBuildingKind::LAB, level);
        GUI_TouchGuidMessage::OpenTuchMessage();
        EXPECT_EQ(scene->IsDisplayOpened<GUI_TouchGuidMessage>(), level == 5);
        scene->CloseDisplay<GUI_TouchGuidMessage>();
    }
}

TEST_F(MessagePopups, AnItemToastGoesByItself) {
    Open<GUI_ToastMessageItem>({.strTitle = "Got", .strContent = "5 keys"});
    pass(1.5);
    // Opening it again starts its time anew. The toast is still there 1.5 seconds later, 3 seconds
    // after the first opening, and is gone at 2.1 seconds after the second.
    const auto& toast = *Open<GUI_ToastMessageItem>({.strTitle = "Got", .strContent = "6 keys"});
    EXPECT_EQ(toast.lblContent->text, "6 keys");
    pass(1.5);
    EXPECT_TRUE(toast.IsOpened());
    pass(0.6);
    EXPECT_FALSE(toast.IsOpened());
    // A toast without parameters has nothing to say and isn't opened.
    EXPECT_FALSE(Open<GUI_ToastMessageItem>());
}

TEST_F(MessagePopups, TheObeliskShowsItsNoticesAsTheyCome) {
    // The user is shared by all tests, so it is dropped here to start without notices, and again
    // at the end to leave none behind.
    User::DestroyInstance();
    auto& popup = *Open<GUI_ObeliskPopup>();
    EXPECT_TRUE(popup.sheet_Menu->Empty());
    // Only notices of type 3 belong in this popup, so of the three sent, 5 and 7 are listed and 6
    // is left out. The bytes are kept in a variable because the message is read from them below.
    const auto bytes = ToBytes(answer::GS_BASE_GAMESTART_ACK{
        .NoticeInfos = {{.NoticeID = 5, .Type = 3}, {.NoticeID = 6, .Type = 1}, {.NoticeID = 7, .Type = 3}}});
    User::SystemNoticeContainer().Set(static_cast<const proto::GS_BASE_GAMESTART_ACK*>(Root(bytes))->NoticeInfos());
    // The popup is already open, so it learns of the notices through the updater; the events have
    // to be run, and then it gets two frames to fill its list.
    GameEventHandler::Instance().Updater().InvokeEvents();
    step(2);
    ASSERT_EQ(popup.sheet_Menu->ItemCount(), 2);
    const auto* first = popup.sheet_Menu->GetSheetBlockHandler<GUI_ObeliskPopup::Block>(0);
    const auto* second = popup.sheet_Menu->GetSheetBlockHandler<GUI_ObeliskPopup::Block>(1);
    EXPECT_EQ(second->lbl_Title->text, "7");
    // The first notice is the chosen one. As with tabs, the chosen button looks Normal and the
    // other Disabled.
    EXPECT_EQ(first->btn_Title->state(), ButtonState::Normal);
    EXPECT_EQ(second->btn_Title->state(), ButtonState::Disabled);
    User::DestroyInstance();
}

}  // namespace
}  // namespace game
