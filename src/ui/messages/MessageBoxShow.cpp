// The ready-made messages of MessageBox.h.
#include <algorithm>

#include "core/PlayerMessage.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "platform/login/CorvaneLoginManager.h"
#include "ui/controls/ResourceLack.h"
#include "ui/messages/GUI_CheckMsgbox.h"
#include "ui/messages/GUI_ListMsgPopup.h"
#include "ui/messages/GUI_StandardMsgbox.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIScene.h"

namespace game {

using namespace MessageBoxDefine;

static std::vector<std::string> Texts(std::initializer_list<std::string_view> keys) {
    std::vector<std::string> texts;
    // Keys become texts here, since CreateSetting holds texts that are ready to read.
    for (const std::string_view key : keys) texts.push_back(Util::Text(key));
    return texts;
}
// The order of the titles is the order of the buttons, and so decides the results. The first
// button reports 1, which is both RESULT_YES and RESULT_OK. The second reports 2, RESULT_NO, for
// YesNo, but for OkCancel MessageBox turns the 2 into RESULT_CANCEL.
static std::vector<std::string> TitlesOf(eStyle style) {
    switch (style) {
        case eStyle::None:
            return {};
        case eStyle::Ok:
            return Texts({"UI_COMMON_CONFIRM_CHECK"});
        case eStyle::Cancel:
            return Texts({"UI_COMMON_CONFIRM_CANCEL"});
        case eStyle::YesNo:
            return Texts({"UI_COMMON_CONFIRM_YES", "UI_COMMON_CONFIRM_NO"});
        case eStyle::OkCancel:
            return Texts({"UI_COMMON_CONFIRM_CHECK", "UI_COMMON_CONFIRM_CANCEL"});
        case eStyle::Shop:
            return Texts({"SHOP_RETRY_BUTTON", "UI_COMMON_CONFIRM_CANCEL"});
        // YesNoCancel, and also Custom if it comes without titles of its own.
        default:
            return Texts({"UI_COMMON_CONFIRM_YES", "UI_COMMON_CONFIRM_NO", "UI_COMMON_CONFIRM_CANCEL"});
    }
}
static std::string BoxWith(std::size_t buttons) {
    constexpr std::string_view kBoxes[] = {MessageBox::GUIID_NONE, MessageBox::GUIID_1BUTTON, MessageBox::GUIID_2BUTTON,
                                           MessageBox::GUIID_3BUTTON};
    // The number of buttons is the index: 0 gives GUIID_NONE and 2 gives GUIID_2BUTTON. With 4
    // titles or more the index stops at 3, and that box has room for the first three.
    return std::string(kBoxes[std::min<std::size_t>(buttons, 3)]);
}

// If the setting names no box, chooses one with the right number of buttons.
static int ShowInBox(CreateSetting setting, MessageBox::Callback callback = {}) {
    // MessageBox::Show refuses a setting without a box and returns 0, so the id has to be filled
    // in before.
    if (setting.guiID.empty()) setting.guiID = BoxWith(setting.buttonTitles.size());
    return MessageBox::Show(std::move(setting), std::move(callback));
}
// Does nothing if a message with the same id already waits. For ids of the system, MessageBox::Show looks whether it
// asks the same.
static int ShowOnce(CreateSetting setting, MessageBox::Callback callback = {}) {
    // Returns the number of the waiting message and drops the new callback, so the first asker
    // alone gets the answer. Absolute messages skip this search, because an id found there may
    // belong to a question with another text.
    const int waiting = isAbsoluteMessage(setting.messageID) ? OBJID_ERROR : MessageBox::Find(setting.messageID);
    return waiting ? waiting : ShowInBox(std::move(setting), std::move(callback));
}
static CreateSetting Notice(std::string_view messageID, eStyle style, std::string message,
                            std::vector<std::string> buttonTitles) {
    // Names no box, so that ShowInBox can choose one by the number of titles. Callers change the
    // title or forbid easy closing afterwards.
    return {.messageID = std::string(messageID),
            .style = style,
            .title = Util::Text("UI_COMMON_NOTICE"),
            .message = std::move(message),
            .buttonTitles = std::move(buttonTitles)};
}

int MessageBox::Show(const std::string& title, const std::string& message) {
    // This id ends the handling of the answer before any callback or listener is reached. As
    // duplicates are allowed, two notices with the same text are shown one after the other instead
    // of one replacing the other.
    return ShowInBox({.messageID = std::string(MSGID_NOTIFYONLY),
                      .title = title,
                      .message = message,
                      .buttonTitles = TitlesOf(Ok),
                      .duplicatable = true});
}
int MessageBox::Show(const std::string& title, const std::string& message, eStyle style, Callback callback,
                     Param parameter) {
    // All questions asked this way share one id. Duplicates are allowed so that each asker keeps a
    // message and a callback of his own, even when the words are the same.
    return ShowInBox({.messageID = std::string(MSGID_CALLBACKONLY),
                      .style = style,
                      .title = title,
                      .message = message,
                      .buttonTitles = TitlesOf(style),
                      .duplicatable = true,
                      .parameter = std::move(parameter)},
                     std::move(callback));
}
int MessageBox::Show(const std::string& title, const std::string& message, Callback callback, Titles buttonTitles,
                     Param parameter) {
    // Custom leaves the button's number as it is: of three buttons the last reports 3. That is
    // also RESULT_CANCEL, which a box reports by default for Escape, so with three buttons
    // touchSpace is needed to tell the two apart.
    return ShowInBox({.messageID = std::string(MSGID_CALLBACKONLY),
                      .style = Custom,
                      .title = title,
                      .message = message,
                      .buttonTitles = std::move(buttonTitles),
                      .duplicatable = true,
                      .parameter = std::move(parameter)},
                     std::move(callback));
}

// The functions of PlayerMessage

void PlayerMessage::Notice(const std::string& title, const std::string& text, const std::string& button) {
    button.empty() ? MessageBox::Show(title, text) : MessageBox::Show(title, text, {}, {button});
}
void PlayerMessage::Notice(const std::string& title, const std::string& text, const std::string& button,
                           std::function<void()> then) {
    // The answer isn't looked at, so the next step also runs when the player leaves with Escape.
    // It doesn't run if the notice is removed unanswered.
    MessageBox::Show(title, text, [then = std::move(then)](const Feedback&) { then(); }, {button});
}
void PlayerMessage::NoticeAndRestart(const std::string& text) {
    MessageBox::ShowRestartNotify(text);
}
static MessageBox::Callback TellsYes(std::function<void(bool yes)> then) {
    // Only result 1 counts as yes. No is 2 and cancel is 3, and both arrive as false.
    return [then = std::move(then)](const Feedback& answer) { then(answer.Yes()); };
}
int PlayerMessage::Ask(const std::string& title, const std::string& text, Buttons buttons,
                       std::function<void(bool yes)> then) {
    // The number it returns is what Withdraw takes.
    return MessageBox::Show(title, text, buttons == Buttons::YesNo ? eStyle::YesNo : eStyle::OkCancel,
                            TellsYes(std::move(then)));
}
void PlayerMessage::Ask(const std::string& title, const std::string& text, const std::string& yes,
                        const std::string& no, std::function<void(bool yes)> then) {
    // The yes text must come first, as the first button is the one that reports RESULT_YES.
    MessageBox::Show(title, text, TellsYes(std::move(then)), {yes, no});
}
int PlayerMessage::Insist(const std::string& title, const std::string& text, const std::string& yes,
                          const std::string& no, std::function<void(bool yes)> then) {
    // Calls Show with a box of its own choice and without allowing duplicates. If a message with
    // this id, text and buttons already waits, the new one takes its place and keeps its number,
    // and the earlier callback is never called.
    return MessageBox::Show({.guiID = std::string(MessageBox::GUIID_2BUTTON),
                             .messageID = std::string(MSGID_CALLBACKONLY),
                             .style = eStyle::OkCancel,
                             .title = title,
                             .message = text,
                             .buttonTitles = {yes, no},
                             .allowEasyToClose = false},
                            TellsYes(std::move(then)));
}

void PlayerMessage::Withdraw(int question) {
    // The asker's callback isn't called. If the question is on screen, the next UpdateMessages
    // closes the box or shows another message. A number that no longer waits does nothing.
    MessageBox::Remove(question);
}

// Messages of the system

int MessageBox::ShowUnderConstruction(const std::string& title) {
    return Show(title, Util::Text("COMMON_ERROR_NOTICE_IN_THE_MAKE"));
}
int MessageBox::ShowErrorCode(int errCode, const std::string& message) {
    CreateSetting error =
        Notice(MSGID_NOTIFYONLY, Ok,
               message.empty() ? Util::Text("COMMON_UI_ERROR_SERVER_REJECTED_WORK_REQUEST") : message, TitlesOf(Ok));
    // With code 1204 the title ends in " (1204)".
    error.title += " (" + std::to_string(errCode) + ")";
    error.allowEasyToClose = false;
    // Several errors may come in a row, and each waits for its own turn even if the texts are
    // equal.
    error.duplicatable = true;
    return ShowInBox(std::move(error));
}
int MessageBox::ShowShutDownNotify(const std::string& message) {
    // Passes no callback: the answer goes out through onFeedback, where listeners know the
    // question by its id.
    CreateSetting notice = Notice(MSGID_NOTIFYTOSHUTDOWN, Ok, message, TitlesOf(Ok));
    notice.allowEasyToClose = false;
    return ShowOnce(std::move(notice));
}
int MessageBox::ShowRestartNotify(const std::string& message, const std::string& btnText1) {
    // The button's text is part of the question. The same message with another button text
    // therefore waits as a second notice, while an exact repeat returns the number of the first.
    CreateSetting notice =
        Notice(MSGID_NOTIFYTORESTART, Ok, message, btnText1.empty() ? TitlesOf(Ok) : Titles{btnText1});
    notice.allowEasyToClose = false;
    return ShowOnce(std::move(notice));
}
int MessageBox::ShowRestartConfirm(const std::string& message) {
    // Can be left with Escape, which gives RESULT_CANCEL by default, so listeners should act on
    // Yes() alone.
    return ShowOnce(Notice(MSGID_CONFIRMTORESTART, YesNo, message, TitlesOf(YesNo)));
}

// On a yes to the question for linked accounts, GUIScene shuts the game down.
int MessageBox::ShowShutDownConfirm() {
    // Looks for both ids, because the account may have been linked since the question was asked.
    // Otherwise the two forms of the question could wait together.
    for (const std::string_view id : {MSGID_CONFIRMTOSHUTDOWN, MSGID_CONFIRMTOLINKORSHUTDOWN}) {
        if (const int waiting = Find(id)) return waiting;
    }
    if (LocalData::IsLinked()) {
        return ShowOnce(Notice(MSGID_CONFIRMTOSHUTDOWN, YesNo, Util::Text("COMMON_UI_EXIT_CONFIRM"), TitlesOf(YesNo)));
    }
    return ShowOnce(Notice(MSGID_CONFIRMTOLINKORSHUTDOWN, YesNo, Util::Text("COMMON_UI_POPUP_GUEST_DESC"),
                           Texts({"COMMON_BUTTON_CONNECT_ACCOUNT", "UI_COMMON_CONFIRM_CLOSE"})),
                    [](const Feedback& answer) {
                        if (answer.Yes()) return CorvaneLoginManager::ShowAccountConnectUI();
                        // Escape and a touch beside the box also end up here as something other
                        // than yes. They set touchSpace, and must only dismiss the question, not
                        // end the game.
                        if (!answer.touchSpace) GUIScene::ShutDown();
                    });
}
int MessageBox::ShowConfirmLogoutOrShutDown(const std::string& message, Callback feedback) {
    // The second button means logout and reports RESULT_NO. Leaving the box with Escape is not a
    // yes either, so the callback has to compare the result with RESULT_NO instead of testing for
    // a missing yes.
    return ShowOnce(Notice(MSGID_CONFIRMTOLOGOUTORSHUTDOWN, YesNo, message,
                           Texts({"UI_COMMON_CONFIRM_YES", "UI_COMMON_CONFIRM_LOGOUT"})),
                    std::move(feedback));
}
int MessageBox::ShowConfirm(const std::string& message, const std::string& btnText1, const std::string& btnText2,
                            Callback feedback) {
    CreateSetting question = Notice(MSGID_CONFIRM, YesNo, message, {btnText1, btnText2});
    // The caller must get a press of one of the two buttons, so the easy ways out are closed: 1
    // for the first button, 2 for the second.
    question.allowEasyToClose = false;
    return ShowOnce(std::move(question), std::move(feedback));
}
int MessageBox::ShowConfirm(const std::string& message, const std::string& btnText1, Callback feedback) {
    // Shares its id with the form that has two buttons. The titles differ, so a waiting question
    // of one form doesn't swallow one of the other.
    CreateSetting question = Notice(MSGID_CONFIRM, Ok, message, {btnText1});
    question.allowEasyToClose = false;
    return ShowOnce(std::move(question), std::move(feedback));
}
int MessageBox::ShowConfirmMsg(const std::string& message, Callback feedback) {
    // Unlike ShowConfirm, this may be answered with Escape or a touch beside the box, so the
    // callback can get a result other than RESULT_OK.
    return ShowOnce(Notice(MSGID_CONFIRMTOMSG, Ok, message, TitlesOf(Ok)), std::move(feedback));
}
// The button's text comes before the message here, the reverse of ShowConfirm. Both are strings,
// so the compiler won't notice if they are swapped.
int MessageBox::ShowConfirmMsg(const std::string& btnText1, const std::string& message, Callback feedback) {
    return ShowOnce(Notice(MSGID_CONFIRMTOMSG, Ok, message, {btnText1}), std::move(feedback));
}

// Messages of the game

static int ShowShieldConfirm(std::string_view textKey, MessageBox::Callback feedback) {
    // An unknown kind of message has no key. Then nothing is asked, the feedback is never called,
    // and the caller sees this only by the 0 it gets back.
    if (textKey.empty()) return OBJID_ERROR;
    CreateSetting question =
        Notice("MSGID_CONFIRMREMOVESHIELD", eStyle::YesNo, Util::Text(textKey), TitlesOf(eStyle::OkCancel));
    question.title = Util::Text("FIELD_SHIELD_FORCE_REMOVE_TITLE");
    // All shield questions share one id. While one waits, a second is dropped together with its
    // feedback, even if its text differs.
    return ShowOnce(std::move(question), std::move(feedback));
}
// The key with this number, counted from 1. Empty if there is none.
static std::string_view At(std::initializer_list<std::string_view> keys, int number) {
    // Of two keys, number 2 takes index 1, while 0 and 3 give the empty key.
    return number >= 1 && number <= static_cast<int>(keys.size()) ? keys.begin()[number - 1] : std::string_view();
}
int MessageBox::ShowRemoveShieldConfirm(int MessageType, bool isUserBirthDayPopup, Callback feedback) {
    // The birthday text stands in for kinds 1 and 2 only. Kind 3 keeps
    // FIELD_SHIELD_FORCE_REMOVE_BODY_1 even when the flag is set, and kind 5 asks nothing.
    const bool birthday = isUserBirthDayPopup && (MessageType == 1 || MessageType == 2);
    return ShowShieldConfirm(birthday ? "COMMON_UI_POPUP_SHIELD_CANCEL_DESC"
                                      : At({"FIELD_SHIELD_FORCE_REMOVE_BODY", "FIELD_SHIELD_FORCE_REMOVE_BODY_RALLY",
                                            "FIELD_SHIELD_FORCE_REMOVE_BODY_1", "FIELD_SHIELD_FORCE_REMOVE_BODY_2"},
                                           MessageType),
                             std::move(feedback));
}
int MessageBox::ShowRemoveShieldConfirmForNewbieAtkEmpire(int MessageType, Callback feedback) {
    // Set as soon as the warning is requested, whatever the player answers, and also when the kind
    // has no text and no question appears.
    LocalData::WarningForNewbieAtkEmpire = true;
    return ShowShieldConfirm(
        At({"FIELD_SHIELD_FORCE_REMOVE_BODY_7DAYS", "FIELD_SHIELD_FORCE_REMOVE_BODY_7DAYS_RALLY"}, MessageType),
        std::move(feedback));
}
int MessageBox::ShowAttacktoAllianceConfirm(Callback feedback) {
    // The id has no prefix of the system, so the answer goes to the listeners of onFeedback first
    // and then to the feedback.
    CreateSetting question = Notice("MSGID_CONFIRMATTACKTOALLIANCE", YesNo,
                                    Util::Text("COMMON_UI_GUILD_GROUP_ATTACK_DESC"), TitlesOf(OkCancel));
    question.title = Util::Text("COMMON_UI_GUILD_GROUP_ATTACK_TITLE");
    return ShowOnce(std::move(question), std::move(feedback));
}
int MessageBox::ShowRaidStart(Callback feedback) {
    // A second call while the question waits returns the same number, and its feedback is dropped.
    return ShowOnce(
        Notice("MSGID_CONFIRMRAIDSTART", YesNo, Util::Text("GUILD_UI_RAID_START_CONFIRM"), TitlesOf(OkCancel)),
        std::move(feedback));
}

int MessageBox::ShowItemCountConfirm(const std::string& title, const std::string& message, std::string_view itemSprID,
                                     std::int64_t curCount, Callback callback, bool allowEasyToClose) {
    // Goes to Show and not through ShowOnce: a later call replaces the waiting question, so the
    // count, text and callback are those of the latest call.
    return Show(
        {.guiID = std::string(GUIID_2BUTTON_ICONCOUNT),
         .messageID = "MSGBOX_ITEMCURCOUNT",
         .style = OkCancel,
         .title = title,
         .message = message,
         .buttonTitles = Texts({"COMMON_UI_BUTTON_OK", "COMMON_UI_BUTTON_CANCEL"}),
         .allowEasyToClose = allowEasyToClose,
         .customStyleParameter = GUI_StandardMsgbox::OPTION_ITEMCOUNTBUTTON{std::string(itemSprID), curCount, {}}},
        std::move(callback));
}
int MessageBox::ShowItemCountConfirm(const std::string& title, const std::string& message, std::string_view itemSprID,
                                     std::int64_t curCount, std::int64_t maxCount, Callback callback) {
    // Has an id of its own, so it doesn't replace a question of the form without a maximum. The
    // buttons read yes and no, but the style is OkCancel: the second reports RESULT_CANCEL, so
    // callbacks shouldn't wait for RESULT_NO.
    return Show({.guiID = std::string(GUIID_2BUTTON_ICONCOUNT),
                 .messageID = "MSGBOX_ITEMCURMAXCOUNT",
                 .style = OkCancel,
                 .title = title,
                 .message = message,
                 .buttonTitles = TitlesOf(YesNo),
                 .allowEasyToClose = false,
                 .customStyleParameter =
                     GUI_StandardMsgbox::OPTION_ITEMCOUNTBUTTON{std::string(itemSprID), curCount, maxCount}},
                std::move(callback));
}
int MessageBox::ShowHeroUpgradeConfirm(const std::string& title, const std::string& message, const ObjID& hero,
                                       Callback callback) {
    // The two titles lead BoxWith to GUIID_2BUTTON. A repeated call replaces the waiting question,
    // so the hero shown is that of the last call.
    return ShowInBox({.messageID = "MSGBOX_HEROUPGRADE",
                      .style = OkCancel,
                      .title = title,
                      .message = message,
                      .buttonTitles = TitlesOf(YesNo),
                      .customStyleParameter = GUI_StandardMsgbox::OPTION_HEROUPGRADE{hero}},
                     std::move(callback));
}
int MessageBox::ShowScrollMessage(std::string_view messageID, const std::string& title, const std::string& message,
                                  eStyle style, Callback callback) {
    // The caller's id decides what happens to repeats: a waiting message with an ordinary id is
    // replaced. An empty id shows nothing and returns 0.
    return Show({.guiID = std::string(GUIID_SCROLL_MESSAGE),
                 .messageID = std::string(messageID),
                 .style = style,
                 .title = title,
                 .message = message,
                 .buttonTitles = TitlesOf(style)},
                std::move(callback));
}
int MessageBox::ShowIconList(std::string_view messageID, const std::string& title, const std::string& message,
                             const std::string& ExecText, std::vector<ObjID> listIDs, Callback callback) {
    return Show({.guiID = std::string(GUIID_ICONLIST),
                 .messageID = std::string(messageID),
                 .style = OkCancel,
                 .title = title,
                 .message = message,
                 .buttonTitles = {ExecText},
                 .customStyleParameter = GUI_ListMsgPopup::OPTION{std::move(listIDs)}},
                std::move(callback));
}
int MessageBox::ShowCheckbox(Checkbox question, Callback callback) {
    // The message's id also chooses the box: only exactly GUIID_CHECKBOX_2BUTTON gives two
    // buttons. This must be settled before the id is moved into the setting below.
    const bool twoButtons = question.messageID == GUIID_CHECKBOX_2BUTTON;
    if (question.buttonTitles.empty()) question.buttonTitles = TitlesOf(twoButtons ? YesNo : Ok);
    // Callers that keep the default id share it, so a second question is dropped while the first
    // waits. The style is Ok even with two buttons, which leaves the number of the second as 2,
    // RESULT_NO.
    return ShowOnce({.guiID = std::string(twoButtons ? GUIID_CHECKBOX_2BUTTON : GUIID_CHECKBOX),
                     .messageID = std::move(question.messageID),
                     .style = Ok,
                     .title = std::move(question.title),
                     .message = std::move(question.message),
                     .buttonTitles = std::move(question.buttonTitles),
                     .customStyleParameter =
                         GUI_CheckMsgbox::OPTION{std::move(question.CheckBoxText), std::move(question.PlayerPrefsKey),
                                                 question.CheckTimer, question.ActiveCheckBox}},
                    std::move(callback));
}

// Missing resources

std::string_view MessageBox::GetResourceLackText(EnumResourcePoint kind) {
    // The order must follow the values of EnumResourcePoint from 1 to 5. A value outside that
    // range gives an empty key.
    return At({"COMMON_UI_POPUP_MOVE_RESOURCE_CHARGE_FOOD_SHOP", "COMMON_UI_POPUP_MOVE_RESOURCE_CHARGE_OIL_SHOP",
               "COMMON_UI_POPUP_MOVE_RESOURCE_CHARGE_IRON_SHOP", "COMMON_UI_POPUP_MOVE_RESOURCE_CHARGE_DOLLAR_SHOP",
               "COMMON_UI_POPUP_MOVE_GOLD_SHOP"},
              static_cast<int>(kind));
}
void MessageBox::ShowGotoResourceRequirement(EnumResourcePoint lacking, const ObjID& requirement,
                                             std::vector<WayBack> way) {
    Show(Util::Text("UI_COMMON_NOTICE"), Util::Text(GetResourceLackText(lacking)), OkCancel,
         [=](const Feedback& answer) {
             if (answer.Yes()) Util::GotoResourceRequirement(lacking, requirement, way);
         });
}

}  // namespace game
