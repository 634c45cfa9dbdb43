/*
 * Sends the platform's login and logout requests and handles their answers. Corvane_Login logs in
 * with a given type, Corvane_LoginByUI through the platform's window; on success both go on
 * through GoOn to the step that connects to the game's servers, or take a shorter way if the login
 * is a repetition. Corvane_RefreshTokenLogin renews the login by timer while the game runs.
 * Corvane_ChangeLogin and Corvane_Logout end in a reboot. The requests and answers share the
 * flags, the blocks and the timer of CorvaneLoginManager, so the order in which an answer reads
 * and clears them matters.
 */
#include "platform/login/LoginCommands.h"

#include <algorithm>
#include <utility>

#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/Windows.h"
#include "data/local/LocalData.h"
#include "data/local/PlayerPrefsX.h"
#include "data/shown/LocalizedText.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/RuntimeData.h"
#include "platform/device/Phone.h"
#include "platform/device/Push.h"
#include "platform/login/AccountCommands.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/ConsentCommands.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/LoginMarks.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/sdk/User.h"
#include "platform/shop/AdvertiseManager.h"
#include "platform/shop/PaymentManager.h"

namespace game {
using Corvane::Auth;

// The platform's error codes.
static constexpr int kWithdrawing = -104, kCancelled = -501, kMaintenance = -517, kMaintenanceToo = -518;

static void CountSuccess(std::string_view command) {
    FirebaseAnalyticsManager::LogEvent(*Format("r_{0}_Success", command));
}
static void CountFailure(std::string_view command, const Corvane::Result& result) {
    FirebaseAnalyticsManager::LogEvent(*Format("r_{0}_Fail", command), result.ErrorMessage,
                                       result.ErrorCode.value_or(0));
}
static std::string TextOf(const Corvane::Result& result) {
    // Gives "message (-501)", or empty brackets if there is no code.
    return result.ErrorMessage + " (" + (result.ErrorCode ? std::to_string(*result.ErrorCode) : "") + ")";
}
bool Util::IsTokenRefused(int platformError) {
    constexpr int kRefused[] = {-16, -15, -12, -11, -4, -3};
    // Callers pass 0 for a missing code. It isn't in the list, so an error without a code doesn't
    // count as a refusal.
    return std::ranges::count(kRefused, platformError) > 0;
}
// A login that the player doesn't see often fails only because the phone has no network yet. It is repeated.
static bool IsWorthTelling(const Corvane::Result& result) {
    return Util::IsTokenRefused(result.ErrorCode.value_or(0));
}
static void ShowLoginError(const Corvane::Result& result) {
    NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, proto::Error::E_AUTH_CORVANE_NOT_EXISTS_ACCESS_TOKEN,
                                 Json::Object{{"errorCode", result.ErrorCode.value_or(0)}});
}
static void ShowWithdrawing() {
    PlayerMessage::Notice(Util::Text("UI_COMMON_NOTICE"), Util::Text("CONNECT_WITHDRAW_INQUIRY"),
                          Util::Text("UI_COMMON_CONFIRM_CLOSE"), &Util::AppQuit);
}

// After every login, registers the phone for push messages, and offers Google users its game service.
template <class SignIn>
static void GoOn(const Corvane::JLocalUser& user) {
    CorvaneLoginManager::Execute<Corvane_RegisterCorvanePush>(std::to_string(user.UserKey), Util::GetPushToken());
    // Each way has to lead to the end of the login. Google users without a saved denial go through
    // SignIn, which the caller chooses to suit its kind of login; the others go straight to
    // Corvane_ShowKRAgreeAdPushUI.
    if (Util::IsGoogleLogin() && PlayerPrefsX::GetString("PGSSignIn_Denial", "none") != "yse") {
        CorvaneLoginManager::Execute<SignIn>();
    } else {
        CorvaneLoginManager::Execute<Corvane_ShowKRAgreeAdPushUI>();
    }
}
static void TellLogin() {
    CorvaneTrackerManager::OnLogin();
    CorvaneTrackerManager::TrackerEventFunnelAuthStart();
}
static void Remember() {
    // Lets OnPlatformLogin use the saved token again.
    CorvaneLoginManager::Instance().IsTokenRefused = false;
    LocalData::LastLoginType = Auth::GetCurrentAuthType().value_or(Auth::AUTO_LOGIN);
    LocalData::RefreshServiceStatus();
}

void Corvane_Login::Execute(Auth::AuthType type) {
    CorvaneLoginManager& manager = CorvaneLoginManager::Instance();
    AdvertiseManager::SetGameCharacter(false);
    // Comes before StartProcess: a blocked call gets no answer of its own, so if it were counted,
    // the count would never get back to 0.
    if (!manager.AddBlock<Corvane_Login>()) return;
    manager.StartProcess();
    // Set before the answer is known, so even after a failed login the device counts as one that
    // has had an account.
    manager.SetExistUser(true);
    Auth::Login(type, &OnResult);
    // A repeated login belongs to one that has been reported already.
    if (!manager.ReconnetLogin) TellLogin();
}
void Corvane_Login::OnResult(const Corvane::Result& result) {
    CorvaneLoginManager& manager = CorvaneLoginManager::Instance();
    manager.RemoveBlock<Corvane_Login>();
    // Also if a visible login has begun in the meantime because the old key was refused.
    LoginMarks::Remove(LoginMark::Background);
    // A success without a local user is handled as a failure, since the steps below need the
    // user's key.
    const auto user = result.Success ? Corvane::User::LocalUser() : std::nullopt;
    if (user) {
        CountSuccess("Corvane_Login");
        manager.RefreshToken();
        QDebug::LogForce("Corvane_Login state Success");
        FirebaseAnalyticsManager::SetUserID(std::to_string(user->UserKey));
        // A repetition skips the push registration and the game service. ReconnetLogin stays set
        // here, because Corvane_ShowKRAgreeAdPushUI reads it to connect even after a background
        // login.
        if (manager.ReconnetLogin) {
            manager.Execute<Corvane_ShowKRAgreeAdPushUI>();
        } else {
            GoOn<Corvane_PGS_SignIn>(*user);
        }
        return Remember();
    }
    manager.EndProcess();  // otherwise the next login would wait for this one
    // Both flags are read and cleared together, so they can't affect the next login.
    const bool isSeen = !std::exchange(manager.BackGroundCorvaneConnect, false);
    const bool isAgain = std::exchange(manager.ReconnetLogin, false);
    const bool isOver = result.ErrorCode == kWithdrawing || result.ErrorCode == kMaintenance;
    // Decides whether the saved keys are dropped and the player hears of the failure. A background
    // login that fails without a code is not told: the keys stay, and the timer tries again after
    // 60 seconds. With code -3 it is told, because the token is refused and trying again wouldn't
    // help.
    const bool isTold = isSeen || isAgain || isOver || IsWorthTelling(result);
    if (isTold) {
        manager.CancelRefreshToken();  // an earlier login may have failed quietly
        LocalData::ResetCachedAuthKey();
    }
    // These two codes have their own endings and aren't counted as failures here. They come after
    // the reset above, so the keys are gone in both cases.
    if (result.ErrorCode == kWithdrawing) return ShowWithdrawing();
    if (result.ErrorCode == kMaintenance) return Util::AppQuit();
    QDebug::LogForce("Corvane_Login error_message = {0}", TextOf(result));
    CountFailure("Corvane_Login", result);
    isTold ? ShowLoginError(result) : manager.RefreshToken(60);
}

void Corvane_LoginByUI::Execute() {
    if (!CorvaneLoginManager::Instance().AddBlock<Corvane_LoginByUI>()) return;
    AdvertiseManager::SetGameCharacter(false);
    // The player is about to choose an account, so the old key must not be used any more.
    LocalData::ResetCachedAuthKey();
    // Stays until the login ends: Corvane_ShowKRAgreeAdPushUI removes it, or OnResult does after a
    // repetition.
    LoginMarks::Set(LoginMark::PublisherWindow);
    TellLogin();
    Auth::LoginByUI(Auth::LoginUIType::LOGIN_UI, &OnResult);
}
static void OnLoginCancelled() {
    // Opening the window again works only because OnResult has already removed the block. On a
    // device that hasn't had an account, the player chooses between a guest login and the title's
    // account window.
    if (CorvaneLoginManager::GetExistUser()) return CorvaneLoginManager::Execute<Corvane_LoginByUI>();
    PlayerMessage::Ask(Util::Text("UI_COMMON_NOTICE"), Util::Text("COMMON_CONNECT_LOGIN_CANCEL"),
                       Util::Text("COMMON_CONNECT_LOGIN_JOIN_GUEST"), Util::Text("COMMON_CONNECT_LOGIN_RETURN_LOGIN"),
                       [](bool asGuest) {
                           if (asGuest) return CorvaneLoginManager::Execute<Corvane_Login>(Auth::GUEST);
                           Windows::Open("GUI_TitleAnotherAccount");
                       });
}
void Corvane_LoginByUI::OnResult(const Corvane::Result& result) {
    CorvaneLoginManager& manager = CorvaneLoginManager::Instance();
    manager.RemoveBlock<Corvane_LoginByUI>();
    const auto user = result.Success ? Corvane::User::LocalUser() : std::nullopt;
    if (user) {
        CountSuccess("Corvane_LoginByUI");
        // Starts the five hours anew and ends any 60-second timer of an earlier failure.
        manager.RefreshToken();
        FirebaseAnalyticsManager::SetUserID(std::to_string(user->UserKey));
        manager.SetExistUser(true);
        if (manager.ReconnetLogin) {
            // A repetition doesn't run the command that normally removes the mark and connects, so
            // both are done here.
            LoginMarks::Remove(LoginMark::PublisherWindow);
            manager.ConnectToAuth();
        } else {
            GoOn<Corvane_PGS_SignInWithLoginByUI>(*user);
        }
        return Remember();
    }
    CountFailure("Corvane_LoginByUI", result);
    if (result.ErrorCode == kMaintenance) return Util::AppQuit();
    if (result.ErrorCode == kWithdrawing) return ShowWithdrawing();
    if (result.ErrorCode == kCancelled) return OnLoginCancelled();
    ShowLoginError(result);
}

void Corvane_RefreshTokenLogin::Execute() {
    // Without a token this does nothing, but the timer runs on and asks again next time.
    if (Auth::HasAccessToken()) Auth::Login(Auth::AUTO_LOGIN, &OnResult);
}
void Corvane_RefreshTokenLogin::OnResult(const Corvane::Result& result) {
    if (result.Success) {
        QDebug::LogForce("Corvane_Login state Success");
        // Back to the long interval, if this was one of the 60-second attempts.
        CorvaneLoginManager::Instance().RefreshToken();
        PaymentManager::RestoreItems();  // after a failed login, the platform didn't know whose payments these are
        LocalData::RefreshServiceStatus();
    } else if (result.ErrorCode == kMaintenance || result.ErrorCode == kMaintenanceToo) {
        // The running game isn't interrupted, whereas Corvane_Login quits at kMaintenance. The
        // timer keeps its interval and tries again.
        QDebug::LogForce("Corvane_Login Service is Being Maintenance");
    } else if (result.ErrorCode != kWithdrawing) {
        QDebug::LogForce("Corvane_Login error_message = {0}", TextOf(result));
        // For other errors the game also goes on, and the timer makes the next attempt.
        if (!IsWorthTelling(result)) return;
        CorvaneLoginManager::Instance().CancelRefreshToken();  // the player has to log in again
        ShowLoginError(result);
    }
}

void Corvane_ChangeLogin::Execute() {
    if (!CorvaneLoginManager::Instance().AddBlock<Corvane_ChangeLogin>()) return;
    CorvaneTrackerManager::OnLogin();
    Auth::LoginByUI(Auth::LoginUIType::LOGIN_UI, &OnResult);
}
void Corvane_ChangeLogin::OnResult(const Corvane::Result& result) {
    CorvaneLoginManager::Instance().RemoveBlock<Corvane_ChangeLogin>();
    QDebug::LogForce("Corvane_ChangeLogin OnResult");
    if (!result.Success) {
        CountFailure("Corvane_ChangeLogin", result);
        if (result.ErrorCode == kMaintenance) Util::AppQuit();
        // Apart from maintenance, a failure or a closed window changes nothing: the player stays
        // in the game with the present account.
        return;
    }
    CorvaneLoginManager::ClientLogOut();  // the game restarts with the chosen account
    CorvaneTrackerManager::TrackerEventLogout();
    CountSuccess("Corvane_ChangeLogin");
}

void Corvane_Logout::Execute() {
    AdvertiseManager::SetGameCharacter(false);
    Auth::Logout(&OnResult);
}
void Corvane_Logout::OnResult(const Corvane::Result& result) {
    if (!result.Success) {
        CountFailure("Corvane_Logout", result);
        // The account's data is reset only after the platform has agreed. Here the player sees the
        // error instead, and then the game quits.
        return Util::ShowCorvaneError(TextOf(result), 10001);
    }
    CorvaneLoginManager::ClientLogOut();
    CorvaneTrackerManager::TrackerEventLogout();
    CountSuccess("Corvane_Logout");
}

void Corvane_CheckExistUserWithVXID::Execute() {
    if (!CorvaneLoginManager::Instance().AddBlock<Corvane_CheckExistUserWithVXID>()) return;
    Auth::CheckExistUserWithVXID(&OnResult);
}
void Corvane_CheckExistUserWithVXID::OnResult(const Corvane::Result& result, const Auth::ExistUser& user) {
    CorvaneLoginManager::Instance().RemoveBlock<Corvane_CheckExistUserWithVXID>();
    RuntimeData::CheckExistUserWithVXID = true;  // the start-up goes on, whatever the answer is
    // Leaves the record as it was, so a failed request can't turn a known device into a new one.
    if (!result.Success) return CountFailure("Corvane_CheckExistUserWithVXID", result);
    CorvaneLoginManager::SetExistUser(user.IsExistUserAll());
    FirebaseAnalyticsManager::LogEvent("r_Corvane_CheckExistUserWithVXID_S");
}

void Util::ShowCorvaneError(const std::string& msg, int nLocation) {
    // The location is appended in brackets to show which call failed: "Failed (-1)" from
    // Corvane_Logout becomes "Failed (-1)(10001)".
    PlayerMessage::Notice(Text("ERROR_SYSTEM_COMMON"), msg + "(" + std::to_string(nLocation) + ")",
                          Text("UI_COMMON_CONFIRM_CLOSE"), &AppQuit);
}

}  // namespace game
