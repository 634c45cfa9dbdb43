// Errors that need more than a message. What the client does about each is in kCustomErrors, at the end.
#include <algorithm>

#include "app/connect/NetGameConnector.h"
#include "core/EnumNames.h"
#include "core/GameFlow.h"
#include "core/content/Defines.h"
#include "core/jobs/SingleJobManager.h"
#include "core/text/Json.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "engine/Device.h"
#include "model/guild/GuildMemberContainer.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/device/Phone.h"
#include "platform/login/AccountJobs.h"
#include "platform/login/AccountManager.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/LoginCommands.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "ui/title/GUI_EmergencyNoticePopup.h"
#include "ui/title/GUI_TitleAnotherAccount.h"

namespace game {

using Code = proto::Error;
using Util::Text;
using Answer = MessageBox::Feedback;

// Returning true without doing anything swallows the error: not even the usual message appears.
static bool ShowNothing(ePACKET_ID, Code, const Json&) {
    return true;
}

// A new login, with or without a reboot

static void RebootToLogin() {
    // Cleared before the reboot, so that the login after it can't reuse the old key.
    LocalData::ResetCachedAuthKey();
    GameFlow::Reboot();
}
static bool RebootAtOnce(ePACKET_ID, Code, const Json&) {
    RebootToLogin();
    return true;
}
static bool RebootWhenRead(ePACKET_ID, Code error, const Json&) {
    // Cleared at once and not in the answer, so the key is gone even if the player closes the game
    // with the box still open.
    LocalData::ResetCachedAuthKey();
    // Players don't know that servers are merged.
    const Code shown = error == Code::E_AUTH_SERVER_CONSOLIDATION ? Code::E_AUTH_SERVER_BLOCK : error;
    MessageBox::ShowConfirmMsg(NetErrorHelper::GetErrorMsg(shown), [](const Answer&) { GameFlow::Reboot(); });
    return true;
}
static bool LogInAgain(ePACKET_ID, Code, const Json&) {
    LocalData::ResetCachedAuthKey();
    // Connects again in place, without a reboot and without a message to the player.
    NetGameConnector::ConnectToAuthGame(true);
    return true;
}
static bool OfferToConnect(ePACKET_ID, Code error, const Json&) {
    // Only E_CLIENT_FAIL_CONNECT_GAME drops the key; after E_CLIENT_FAIL_CONNECT_AUTH it stays for
    // the next try.
    if (error == Code::E_CLIENT_FAIL_CONNECT_GAME) LocalData::ResetCachedAuthKey();
    const std::string text = NetErrorHelper::GetErrorMsg(error), button = Text("COMMON_FAIL_CONNECT_AUTH_RECONENCT");
    if (GameFlow::IsInGame()) {
        MessageBox::ShowConfirmMsg(button, text, [](const Answer&) {
            // The connection may be back, for example because the player was in the phone's settings.
            if (!NetGame::Instance().IsConnected()) NetGameConnector::ConnectToAuthGame(false);
        });
    } else {
        MessageBox::ShowRestartNotify(text, button);
    }
    return true;
}

// A new login often helps. If the error comes back, only its message is shown.
static bool OnInvalidUserStatus(ePACKET_ID, Code, const Json&) {
    // The first error makes the counter 1 and reboots; the second makes it 2 and leaves the rest
    // to the usual message. The counter has to survive GameFlow::Reboot, or the game would reboot
    // again and again. The three errors that lead here share it.
    if (++RuntimeData::TriedLoginForDormant > 1) return false;
    RebootToLogin();
    return true;
}
static bool OnNoNextUser(ePACKET_ID, Code, const Json&) {
    // The exchange returns the old value and sets the flag in one step: false the first time, so
    // the local data is initialized and the game reboots; true the next time, so only the message
    // appears. Like the counter above, the flag has to outlive the reboot.
    if (std::exchange(RuntimeData::PreviousNoNextUserError, true)) return false;
    LocalData::Initialize();
    GameFlow::Reboot();
    return true;
}

// The login

static bool OnNoServerInfo(ePACKET_ID, Code error, const Json& data) {
    const auto accountID = data.At("accnt_id").As<std::int64_t>();
    // The error's own name serves as the text key, and the account's id follows it in brackets.
    MessageBox::ShowConfirmMsg(*Format("{0} (id:{1})", Text(EnumName(error)), accountID), [](const Answer&) {
        CorvaneLoginManager::ShowCSView();  // at once: a question about the phone's storage would end with the reboot
        RebootToLogin();
    });
    return true;
}
static bool OnClosedServer(ePACKET_ID, Code error, const Json&) {
    // The cached key isn't cleared here, unlike in RebootToLogin.
    MessageBox::ShowConfirm(NetErrorHelper::GetErrorMsg(error), Text("UI_ACCESS_ERROR_RETRY_BUTTON"),
                            Text("UI_COMMON_CONFIRM_CLOSE"),
                            [](const Answer& answer) { answer.Yes() ? GameFlow::Reboot() : Util::AppQuit(); });
    return true;
}
static bool OnDuplicateLogin(ePACKET_ID, Code error, const Json&) {
    // Yes reboots with the cached key still in place; the other answer logs out of the platform.
    MessageBox::ShowConfirm(
        NetErrorHelper::GetErrorMsg(error), Text("CONNECT_RECONNECT"), Text("UI_COMMON_CONFIRM_LOGOUT"),
        [](const Answer& answer) { answer.Yes() ? GameFlow::Reboot() : CorvaneLoginManager::OnPlatformLogout(); });
    return true;
}
static bool OnMaintenance(ePACKET_ID, Code, const Json& data) {
    // Set before the popup opens, so whatever runs from there on already sees the maintenance.
    RuntimeData::ServerMaintenance = true;
    GUI_EmergencyNoticePopup::PARAM notice;
    notice.title = data.At("Title").As<std::string>();
    notice.contents = data.At("Contents").As<std::string>();
    notice.url = data.At("Url").As<std::string>();
    notice.beginTime = data.At("BeginTime").As<std::int64_t>();
    notice.endTime = data.At("EndTime").As<std::int64_t>();
    Open<GUI_EmergencyNoticePopup>(std::move(notice));
    return true;
}
static bool OnOldClient(ePACKET_ID, Code error, const Json&) {
    const std::string text = NetErrorHelper::GetErrorMsg(error);
    // An empty result or the bare name of the code counts as no text, and the general message
    // about the version takes its place.
    const bool hasText = !text.empty() && text != EnumName(error);
    MessageBox::ShowConfirmMsg(hasText ? text : Text("LOGIN_ERROR_CLIENT_SERVER_VERSION_CHECK"), [](const Answer&) {
        // The store is opened before the game quits; after AppQuit the request might not get out
        // any more.
        engine::openAddress(Defines::UrlAppMarket());
        Util::AppQuit();
    });
    return true;
}
static bool OnBlockedAccount(ePACKET_ID, Code, const Json&) {
    return AccountManager::ShowBlockMsg(EnumBlockType::LoginBlock);  // false: no block is known before the login
}

static bool IsTokenRefused(const Json& data) {  // `data` has the platform's own error code
    return Util::IsTokenRefused(data.At("errorCode").As<std::int32_t>());
}
static bool OnPlatformError(ePACKET_ID protocol, Code error, const Json& data) {
    // Noted before the box is shown, so the mark is already there when the answer reboots to the
    // login.
    if (IsTokenRefused(data)) CorvaneLoginManager::Instance().IsTokenRefused = true;
    // The numbers in brackets are the protocol, the game's error code and the platform's code: 12,
    // 34 and 56 show as (12:34:56).
    MessageBox::ShowConfirmMsg(
        *Format("{0} ({1}:{2}:{3})", NetErrorHelper::GetErrorMsg(error), static_cast<std::int64_t>(protocol),
                static_cast<std::int32_t>(error), data.At("errorCode").As<std::int32_t>()),
        [](const Answer&) { RebootToLogin(); });
    return false;
}
static bool OnExpiredPlatformLogin(ePACKET_ID, Code, const Json& data) {
    // If the new login is refused, too, the player is told, and nobody tries again by himself.
    if (!IsTokenRefused(data) || std::exchange(CorvaneLoginManager::Instance().ReconnetLogin, true)) return false;
    CorvaneLoginManager::Execute<Corvane_Login>(Corvane::Auth::AUTO_LOGIN);
    return true;
}

// An account that its player has given up can still be kept for some days.
static void LogInAsAnother(const Answer& answer) {
    if (!answer.Yes()) return Util::AppQuit();
    if (CorvaneLoginManager::GetExistUser()) return CorvaneLoginManager::Execute<Corvane_LoginByUI>();
    Open<GUI_TitleAnotherAccount>();
}
static void KeepAccount(const Answer& answer) {
    if (!answer.Yes()) return Util::AppQuit();
    SingleJobManager::Instance().Execute<AuthLeaveReturnGameJob>();
}
static bool OnLeavingAccount(ePACKET_ID, Code, const Json& data) {
    // Stored before the stage is checked, so the number is kept even if only the usual message
    // follows.
    LocalData::AccountNo = data.At("acct_no").As<std::int64_t>();
    // The value selects a case: 1 lets the player take the account back; 2 and above offer another
    // login, with a text of its own for 2. With 0 or less there is no box here, only the usual
    // message.
    const auto stage = data.At("Count").As<std::int32_t>();
    if (stage < 1) return false;
    const bool canBeKept = stage == 1;
    MessageBox::Show(Text("UI_COMMON_NOTICE"),
                     Text(canBeKept    ? "COMMON_CONNECT_WITHDRAW_CANCEL_DESC_01"
                          : stage == 2 ? "CONNECT_WITHDRAW_INQUIRY"
                                       : "COMMON_CONNECT_WITHDRAW_DENY_NOTICE"),
                     canBeKept ? &KeepAccount : &LogInAsAnother,
                     {Text(canBeKept ? "COMMON_CONNECT_WITHDRAW_CANCEL" : "COMMON_CONNECT_LOGIN_RETURN_LOGIN"),
                      Text("UI_COMMON_CONFIRM_CLOSE")});
    return true;
}

// The account is moving to another server, where a restart will find it

struct AccountMove {
    Code error;
    // The time the player has before the game reboots by itself.
    int seconds;
    std::string_view reason, format, action;  // reason and action: text keys; format: of the message
    // Whether PlaceInQueue may add its line to the reason.
    bool hasQueue = true;
};
// {0} is the reason with any place in the queue, {1} the action and {2} the seconds left. With 20
// seconds and place 7, kRetry gives the reason, a blank line and "Waiting: 7 (action...20)".
static constexpr std::string_view kRestart = "{0}\n\n{1}...({2})", kRetry = "{0} ({1}...{2})";
// Each error that kCustomErrors sends to OnMovingAccount needs a row here, because the lookup
// there relies on finding one.
static constexpr AccountMove kAccountMoves[] = {
    {Code::E_ACCOUNT_TRANSLATE_PROCESSING, 30, "COMMON_SERVER_CHANGE_MOVING_ACCOUNT", kRestart,
     "COMMON_UI_RESTART_CONFIRM", false},
    {Code::E_ACCOUNT_BATTLE_COPYING, 10, "COMMON_SERVER_INVASION_MOVING_ACCOUNT", kRestart,
     "COMMON_UI_RESTART_CONFIRM"},
    {Code::E_ACCOUNT_BATTLE_COPYING_RETURN, 10, "COMMON_SERVER_INVASION_RETURN_ACCOUNT", kRestart,
     "COMMON_UI_RESTART_CONFIRM"},
    {Code::E_SERVER_INVASION_MOVE_PROCESSING_QUEUE, 20, "COMMON_SERVER_CHANGE_MOVING_ACCOUNT", kRetry, "CONNECT_RETRY"},
};

// The server's own answer wins. Without data the last known LoginOrder is used: 7 gives "Waiting:
// 7", while 0 or less adds nothing.
static std::string PlaceInQueue(const Json& data) {
    if (!data.IsNull()) return "\n\nWaiting: " + data.At("msg").As<std::string>();
    return LocalData::LoginOrder > 0 ? "\n\nWaiting: " + std::to_string(LocalData::LoginOrder) : "";
}

// The routine outlives the call that starts it. `reason` is therefore taken by value, and `move`
// has to refer to something that lasts, as the rows of kAccountMoves do.
static engine::Routine CountDown(const AccountMove& move, std::string reason) {
    int seconds = move.seconds;
    const auto message = [&] { return *Format(move.format, reason, Text(move.action), seconds); };
    MessageBox::Remove(MessageBoxDefine::MSGID_CONFIRMTOMSG);  // the game restarts, whatever an open message box asks
    const int box = MessageBox::ShowConfirmMsg(message(), [](const Answer&) { GameFlow::Reboot(); });
    for (;;) {
        co_await engine::realSeconds(1);
        // A second countdown removes this box in its first step, so the older routine ends here
        // and doesn't reboot as well.
        if (!MessageBox::Exists(box)) co_return;  // the player, another countdown or a reboot came first
        // From 10 seconds the box shows 10 down to 1, and the tenth tick leaves the loop; 0 is
        // never shown.
        if (--seconds == 0) break;
        MessageBox::ChangeMessage(box, message());
    }
    // Removed before the reboot, because an answer to the box would ask for another one.
    MessageBox::Remove(box);
    GameFlow::Reboot();
}
static bool OnMovingAccount(ePACKET_ID, Code error, const Json& data) {
    const AccountMove& move = *std::ranges::find(kAccountMoves, error, &AccountMove::error);
    LocalData::ResetCachedAuthKey();
    // Run by the connector and not by a window, so closing a window doesn't stop the countdown.
    // The place in the queue is put into the reason once and isn't updated while the seconds run.
    NetGameConnector::Instance().run(CountDown(move, Text(move.reason) + (move.hasQueue ? PlaceInQueue(data) : "")));
    return true;
}

// Refusals in the game, with a detail in the message

static bool ShowWithMessage(ePACKET_ID, Code error, const Json& data) {
    // The error's name is the text key, and the server's "msg" fills the gap in that text.
    ToastMessage::Show(Util::TextFormat(EnumName(error), data.At("msg").As<std::string>()));
    return true;
}
static bool OnGuildRaidCooltime(ePACKET_ID, Code error, const Json&) {
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    // Without a member entry there is no join time to count from, so the usual message has to do.
    if (!me) return false;
    // The wait starts when the player joined the guild, not at his last raid. If the table said 90
    // minutes, a player who joined at 12:00 would be told the time left until 13:30.
    const auto end = Util::ConvertUTCSecondsToDateTime(me->MemberJoinTime) +
                     std::chrono::minutes(COMMON_GUILD_INVADER_EVENT_INFO::DEFAULT_TRANSFER_GUILD_COOLTIME);
    ToastMessage::Show(Util::TextFormat(
        EnumName(error), Util::RealTimeSpanToDigitalString(end, {.absolutely = true, .showHours = true})));
    return true;
}

// One row of the table: the error, what to do about it, and whether that can be done without the
// server's data.
struct CustomError {
    Code error;
    bool (*handle)(ePACKET_ID protocol, Code error, const Json& data);  // false: the usual message is shown, too
    // Set it for a handler that reads `data` without checking it. OnMovingAccount does without,
    // since PlaceInQueue copes with null.
    bool needsData = false;                                             // without data, only the usual message is shown
};
// Keep one row per error: Find stops at the first match, so a second row for the same code would
// have no effect. A handler that only shows a message must also be named in IsCustomWayOn.
static constexpr CustomError kCustomErrors[] = {
    {Code::E_SERVER_PROTOCOL_BLOCK, &ShowNothing},
    {Code::E_TIMEDTASK_NOT_CHANGED, &ShowNothing},

    {Code::E_INVALID_USER, &OnInvalidUserStatus},
    {Code::E_INVAILD_USER_STATUS, &OnInvalidUserStatus},
    {Code::E_USER_INVASION, &OnInvalidUserStatus},
    {Code::E_CLIENT_FAIL_CONNECT_AUTH, &OfferToConnect},
    {Code::E_CLIENT_FAIL_CONNECT_GAME, &OfferToConnect},

    {Code::E_AUTH_NO_NEXTUSER, &OnNoNextUser},
    {Code::E_AUTH_NO_SERVERINFO, &OnNoServerInfo, true},
    {Code::E_AUTH_CLOSESERVER, &OnClosedServer, true},
    {Code::E_AUTH_DUPLICATION, &OnDuplicateLogin},
    {Code::E_AUTH_MAINTENANCE, &OnMaintenance, true},
    {Code::E_AUTH_SERVER_BLOCK, &RebootAtOnce},
    {Code::E_AUTH_CORVANE_NOT_EXISTS_ACCESS_TOKEN, &OnPlatformError, true},
    {Code::E_AUTH_CORVANE_HTTP_FAILE, &OnPlatformError, true},
    {Code::E_AUTH_CORVANE_FAILE, &OnExpiredPlatformLogin, true},
    {Code::E_AUTH_LOW_CLIENT_VER, &OnOldClient},
    {Code::E_AUTH_SERVER_CONSOLIDATION, &RebootWhenRead},

    {Code::E_LOGIN_INVALID_AUTHKEY, &LogInAgain},
    {Code::E_LOGIN_INVALID_DEVICEID, &RebootAtOnce},
    {Code::E_LOGIN_INVALID_RELOGIN, &LogInAgain},
    {Code::E_LOGIN_CHARACTER_DELETED, &LogInAgain},
    {Code::E_LOGIN_INVALID_USER, &LogInAgain},
    {Code::E_LOGIN_BANNED_USER, &RebootWhenRead},
    {Code::E_LOGIN_OUTMEMBER_USER, &RebootWhenRead},
    {Code::E_LOGIN_INVALID_AUTHKEY_DB, &RebootAtOnce},
    {Code::E_LOGIN_INVALID_SERVER, &RebootWhenRead},

    {Code::E_ACCOUNT_ALREADY_CREATE, &LogInAgain},
    {Code::E_ACCOUNT_INVALID_CREATE, &RebootWhenRead},
    {Code::E_ACCOUNT_CREATE_ERROR_NAME, &RebootWhenRead},
    {Code::E_ACCOUNT_CREATE_ERROR_DB, &RebootWhenRead},
    {Code::E_ACCOUNT_INVALID_TRANSLATE, &RebootWhenRead},
    {Code::E_ACCOUNT_TRANSLATE_PROCESSING, &OnMovingAccount},
    {Code::E_ACCOUNT_TRANSLATE_ERROR_DB, &RebootWhenRead},
    {Code::E_ACCOUNT_SECONDARY_LOGIN_FAIL, &LogInAgain},
    {Code::E_ACCOUNT_BATTLE_COPYING, &OnMovingAccount},
    {Code::E_ACCOUNT_BATTLE_COPYING_RETURN, &OnMovingAccount},
    {Code::E_SERVER_INVASION_MOVE_PROCESSING_QUEUE, &OnMovingAccount},
    {Code::E_TRANS_SERVER_FAIL_QUERY, &LogInAgain},

    {Code::E_USER_ACCOUNTID_BLOCK, &OnBlockedAccount},
    {Code::E_USER_LEAVEGAME, &OnLeavingAccount, true},

    {Code::E_UNIT_ENHANCE_STAT_BUILDING_REQUIRENENT, &ShowWithMessage, true},
    {Code::E_SIEGEWAR_RESERVE_COOLTIME, &ShowWithMessage, true},
    {Code::E_GUILD_RAID_PERSONAL_COOLTIME, &OnGuildRaidCooltime},
};

// A linear search, so the order of the rows is free. Null means that the error has no handling of
// its own.
static const CustomError* Find(Code error) {
    const auto* const found = std::ranges::find(kCustomErrors, error, &CustomError::error);
    return found == std::end(kCustomErrors) ? nullptr : found;
}
// Tells only that a row exists. ProcessCustomErrorMsg can still return false for the same error,
// for example when the row needs data and there is none.
bool NetErrorHelper::IsCustomErrorMsg(Code error) {
    return Find(error);
}
// True for errors that lead the player elsewhere, such as a reboot, a new login or a popup. It
// works by exclusion: a new handler counts as such a way unless it is added to the exceptions
// here.
bool NetErrorHelper::IsCustomWayOn(Code error) {
    const CustomError* const custom = Find(error);
    return custom && custom->handle != &ShowNothing && custom->handle != &ShowWithMessage &&
           custom->handle != &OnGuildRaidCooltime;
}
// False asks the caller to show the usual message: there is no row, the data is missing, or the
// handler itself declined. E_AUTH_MAINTENANCE with null data, for example, stops at the second
// condition, so OnMaintenance is never called with null.
bool NetErrorHelper::ProcessCustomErrorMsg(ePACKET_ID protocol, Code error, const Json& resultData) {
    const CustomError* const custom = Find(error);
    return custom && (!custom->needsData || !resultData.IsNull()) && custom->handle(protocol, error, resultData);
}

}  // namespace game
