/*
 * Sends requests to the platform's login, profile and game services and applies the answers to the
 * login state and the saved account. A command that must not overlap itself asks AddBlock first,
 * gives up when that returns false, and removes the block first thing in the answer. The login
 * runs from Corvane_RequestProfile to OnProfile, which either offers the phone's game service or
 * ends the process and connects. The commands hold no state of their own: they share
 * CorvaneLoginManager, LocalData, LoginMarks and the stored denial. Questions to the game server
 * go through AskInGame, which survives a broken connection.
 */
#include "platform/login/AccountCommands.h"

#include <algorithm>

#include "app/connect/NetGameConnector.h"
#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/PlayerMessage.h"
#include "core/Windows.h"
#include "data/local/LocalData.h"
#include "data/local/PlayerPrefsX.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/LocalizedText.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/player/ContentStateManager.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/device/Phone.h"
#include "platform/device/Push.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/ConsentCommands.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/LoginMarks.h"
#include "platform/login/TargetServerController.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/PlayGame.h"
#include "platform/sdk/User.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/AdvertiseManager.h"
#include "requests/Player.h"
#include "requests/Session.h"

namespace game {
using Corvane::Auth;
using Corvane::PlayGame;

static CorvaneLoginManager& Manager() {
    return CorvaneLoginManager::Instance();
}

// The phone's game service

static constexpr int kSignedOut = -520;
// OnProfile compares the stored text with "yse", so the spelling must stay the same in both
// places. Another value, or none at all, lets the next login offer the game service again.
static void KeepDenial(bool denied) {
    PlayerPrefsX::SetData("PGSSignIn_Denial", denied ? "yse" : "none");  // misspelt, but stored so on many phones
}

void Corvane_PGS_SignIn::Execute() {
    // The answer to the open sign-in ends the other login. This one must not count any more, or nobody would connect.
    if (!Manager().AddBlock<Corvane_PGS_SignIn>()) return void(Manager().EndProcess());
    // The mark stands while the sign-in window is open. The answer must remove it on success and
    // on failure.
    LoginMarks::Set(LoginMark::PublisherWindow);
    PlayGame::SignIn([](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_PGS_SignIn>();
        LoginMarks::Remove(LoginMark::PublisherWindow);
        // Runs after a refusal too, because a player who declines the game service must still get
        // through the login.
        CorvaneLoginManager::Execute<Corvane_ShowKRAgreeAdPushUI>();
        // Each unsuccessful answer counts as a denial, not only a refusal by the player. Later
        // logins then skip the offer until some sign-in succeeds and stores "none".
        KeepDenial(!result.Success);
    });
}
void Corvane_PGS_SignInWithLoginByUI::Execute() {
    if (!Manager().AddBlock<Corvane_PGS_SignInWithLoginByUI>()) return;
    PlayGame::SignIn([](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_PGS_SignInWithLoginByUI>();
        LoginMarks::Remove(LoginMark::PublisherWindow);
        // While this flag is set, OnProfile ends a login without connecting. Clearing it lets the
        // next profile answer connect.
        Manager().BackGroundCorvaneConnect = false;
        CorvaneLoginManager::Execute<Corvane_ShowKRAgreeAdPushUI>();
        KeepDenial(!result.Success);
    });
}
void Corvane_PGS_SignInAndShowAchievements::Execute() {
    if (!Manager().AddBlock<Corvane_PGS_SignInAndShowAchievements>()) return;
    PlayGame::SignIn([](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_PGS_SignInAndShowAchievements>();
        if (result.Success) CorvaneLoginManager::Execute<Corvane_PGS_ShowAchievementsUI>();
        KeepDenial(!result.Success);
    });
}
// Leaves the login alone: it sets no mark and opens no further window, and only the stored denial
// changes.
void Corvane_PGS_SignInOption::Execute() {
    if (!Manager().AddBlock<Corvane_PGS_SignInOption>()) return;
    PlayGame::SignIn([](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_PGS_SignInOption>();
        KeepDenial(!result.Success);
    });
}
void Corvane_PGS_Signout::Execute() {
    if (!Manager().AddBlock<Corvane_PGS_Signout>()) return;
    PlayGame::SignOut([](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_PGS_Signout>();
        // Signing out counts as a denial, so the next login doesn't offer the service at once. A
        // failed sign-out leaves the stored value as it was.
        if (result.Success) KeepDenial(true);
    });
}
void Corvane_PGS_ShowAchievementsUI::Execute() {
    if (!Manager().AddBlock<Corvane_PGS_ShowAchievementsUI>()) return;
    PlayGame::ShowAchievementsByUI([](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_PGS_ShowAchievementsUI>();
        // An error without a code doesn't equal kSignedOut either, so it leaves the stored denial
        // untouched.
        if (result.Success || result.ErrorCode != kSignedOut) return;
        // Stored before the sign-out starts, because Corvane_PGS_Signout stores the denial only
        // when it succeeds.
        KeepDenial(true);
        CorvaneLoginManager::Execute<Corvane_PGS_Signout>();
    });
}
void Corvane_PGS_ShowLeaderboardUI::Execute(std::string_view leaderboard) {
    if (!Manager().AddBlock<Corvane_PGS_ShowLeaderboardUI>()) return;
    PlayGame::ShowLeaderboardByUI(leaderboard, [](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_PGS_ShowLeaderboardUI>();
        if (!result.Success && result.ErrorCode == kSignedOut) KeepDenial(true);
    });
}
// Takes no block and ignores the answer, so reports for several achievements may run side by side.
void Corvane_PGS_ReportProgress::Execute(std::string_view achievement, double percent) {
    PlayGame::ReportProgress(achievement, percent, {});
}

// Profile

void KeepAccount(const Corvane::JLocalUser& user) {
    LocalData::AccountID = std::to_string(user.UserKey);
    // The token comes from the SDK's current session and not from `user`, so this must run while
    // that same user is signed in.
    LocalData::AccountPW = Auth::GetAccessToken();
    LocalData::LastLoginType = Auth::GetCurrentAuthType().value_or(Auth::AUTO_LOGIN);
}
// Asks the game server after a window of the platform. The connection may have broken meanwhile, and may break again
// before the answer comes. A reboot ends this.
static engine::Routine AskInGame(ePACKET_ID request, std::function<void()> send) {
    // The ID is copied when the routine starts. Once it differs, the question belongs to a player
    // who is gone, and the routine ends without sending.
    const auto hasLeft = [user = User::UserID()] { return User::UserID() != user; };
    do {
        // Waiting for the server alone could last for ever after the player has changed, so either
        // condition ends the wait.
        co_await engine::until([=] { return NetGame::Instance().IsServerThere() || hasLeft(); });
        if (hasLeft()) co_return;
        send();
        // Ends when the request no longer waits. If the connection is open then, the question is
        // settled; if it has broken, the loop waits for the server and sends again.
        co_await engine::until([=] { return !NetGame::Instance().Requests().Waits(request); });
    } while (!NetGame::Instance().IsOpen());
}
static void OnDuplicateAccount(const std::string& text) {
    const auto other = Json::Parse(text);
    // Text that doesn't parse gives an empty key, the same as an answer without one, and nothing
    // is asked.
    const std::string userKey = other ? other->At("userkey").As<std::string>() : "";
    if (userKey.empty()) return;
    // Kept beyond this call, because AuthLinkAccountJob later sends LinkUserKey to the login
    // server.
    Manager().LinkUserKey = userKey;
    Manager().LinkAccountID = other->At("account_id").As<std::string>();
    // The routine outlives this function, so the lambda holds its own copy of the key.
    NetGameConnector::Instance().run(
        AskInGame(ePACKET_ID::GS_ACCOUNT_LINK_INFO_REQ, [=] { SendHandle::SendGS_ACCOUNT_LINK_INFO_REQ(userKey); }));
}
void Corvane_ShowProfileByUI::Execute() {
    if (!Manager().AddBlock<Corvane_ShowProfileByUI>()) return;
    Auth::ShowProfileByUI([](const Corvane::Result& result, Auth::ProfileUIState state, const std::string& data) {
        Manager().RemoveBlock<Corvane_ShowProfileByUI>();
        if (!result.Success) return;
        switch (state) {
            case Auth::ProfileUIState::WITHDRAW:
                return CorvaneLoginManager::ClientLogOut();
            case Auth::ProfileUIState::DUPLICATE_ACCOUNT:
                return OnDuplicateAccount(data);
            case Auth::ProfileUIState::CLOSED:
                // The player may have linked another service before closing the window, so the
                // profile is read again.
                CorvaneLoginManager::Execute<Corvane_RequestLinkProfile>();
                return CorvaneLoginManager::SetExistUser(true);
        }
    });
}
void Corvane_RequestLinkProfile::Execute() {
    Corvane::User::RequestProfile([](const Corvane::Result& result) {
        // A failed request and a success without a local user are treated alike: the saved account
        // keeps its earlier values.
        const auto user = result.Success ? Corvane::User::LocalUser() : std::nullopt;
        if (!user) return;
        KeepAccount(*user);
        CorvaneLoginManager::Execute<Corvane_CheckUserPolicy>();
        LocalData::RefreshServiceStatus();
        constexpr std::string_view window = "GUI_AccountManagementPopup";
        if (Windows::IsOpen(window)) Windows::Open(window);  // the window then shows what is linked now
    });
}
void Corvane_UpdateProfileImage::Execute() {
    if (!Manager().AddBlock<Corvane_UpdateProfileImage>()) return;
    Auth::UpdateProfileImage([](const Corvane::Result&) { Manager().RemoveBlock<Corvane_UpdateProfileImage>(); });
}
void Corvane_CheckUserPolicy::Execute() {
    if (!Manager().AddBlock<Corvane_CheckUserPolicy>()) return;
    Corvane::Common::CheckUserPolicy([](const Corvane::Result& result, bool agreed, const auto& policies) {
        Manager().RemoveBlock<Corvane_CheckUserPolicy>();
        LocalData::PolicyAgree = agreed;
        if (!result.Success) {
            return FirebaseAnalyticsManager::LogEvent("r_Corvane_CheckUserPolicy_Fail", result.ErrorMessage,
                                                      result.ErrorCode.value_or(0));
        }
        FirebaseAnalyticsManager::LogEvent("r_Corvane_CheckUserPolicy_Success");
        // The list may lack an entry for adverts. The consent known so far then stays, instead of
        // turning into a refusal.
        const auto adverts =
            std::ranges::find(policies, Corvane::PolicyType::AD, &Corvane::CorvaneUserPolicyInfo::Type);
        if (adverts != policies.end()) CorvaneLoginManager::SetAgreesToAdverts(adverts->AgreePolicyed);
    });
}

// `place` tells support which request failed: 2001 is the service URL and 2002 the profile. For
// 2002 the player reads the translated text followed by "(2002)". Choosing to try again runs
// `retry`; the other choice quits the game.
static void ShowNetworkError(int place, std::function<void()> retry) {
    PlayerMessage::Insist(Util::Text("CONNECT_NOTICE"),
                          *Format("{0}({1})", Util::Text("UI_CONFIRM_ERROR_NETWORK_CONNECTION"), place),
                          Util::Text("UI_ACCESS_ERROR_RETRY_BUTTON"), Util::Text("UI_COMMON_CONFIRM_CLOSE"),
                          [=](bool again) { again ? retry() : Util::AppQuit(); });
}

// Continues a login that has brought no profile.
static void OnProfile(const Corvane::Result& result) {
    CorvaneLoginManager& manager = Manager();
    LoginMarks::Remove(LoginMark::PublisherWindow);
    manager.RemoveBlock<Corvane_RequestProfile>();
    if (manager.BackGroundCorvaneConnect) LoginMarks::Remove(LoginMark::Background);
    // Reads the flag and clears it in one step, before the failure check, so that it counts for
    // one answer only, even a failed one.
    const bool isAgain = std::exchange(manager.ReconnetLogin, false);
    const auto user = result.Success ? Corvane::User::LocalUser() : std::nullopt;
    if (!user) return ShowNetworkError(2002, &GameFlow::Reboot);
    // With nothing stored the value is "none", and a Google player gets the offer. After a denial
    // it is "yse", and the login goes straight on. A reconnect never makes the offer.
    const bool offersGameService =
        !isAgain && Util::IsGoogleLogin() && PlayerPrefsX::GetString("PGSSignIn_Denial", "none") != "yse";
    if (offersGameService) {
        // The login isn't ended on this branch; Corvane_PGS_SignIn takes that over. Ending it here
        // too would finish it while the sign-in window is still open.
        CorvaneLoginManager::Execute<Corvane_PGS_SignIn>();
    } else if (manager.EndProcess() && !manager.BackGroundCorvaneConnect) {
        // EndProcess stands first in the condition, so it runs for a background login as well,
        // which then doesn't connect.
        CorvaneLoginManager::ConnectToAuth();
    }
    if (!isAgain) {
        // A reconnect skips the push registration and the status request.
        CorvaneLoginManager::Execute<Corvane_RegisterCorvanePush>(std::to_string(user->UserKey), Util::GetPushToken());
        CorvaneLoginManager::Execute<Corvane_RequestPushStatus>();
    }
    LocalData::LastLoginType = Auth::GetCurrentAuthType().value_or(Auth::AUTO_LOGIN);
    LocalData::RefreshServiceStatus();
}
engine::Routine Corvane_RequestProfile::ExecuteCO() {
    // The block is taken before the wait below, so a second call during the wait ends at once
    // instead of asking for the profile twice. OnProfile removes it.
    if (!Manager().AddBlock<Corvane_RequestProfile>()) co_return;
    while (!TargetServerController::IsDone) co_await engine::nextFrame();
    Corvane::User::RequestProfile(&OnProfile);
}

engine::Routine Corvane_ReqeustUpdateGameCharacter::ExecuteCO() {
    while (!RuntimeData::NetDataStateInfo.GotUserContentsInfo) co_await engine::nextFrame();
    // With this content switched on, adverts are loaded without telling the platform about the
    // character.
    if (Global::ContentStateManager().GetContentStateActive(EnumContentState::ENABLE_ADMOB)) {
        AdvertiseManager::LoadAdMobRV();
        co_return;
    }
    // The account, server and user numbers are sent as text. Name carries the user ID, not a name
    // that the player has chosen.
    const Corvane::CharacterInfo character{.CharacterID = std::to_string(LocalData::AccountNo),
                                           .ServerID = std::to_string(LocalData::ServerID),
                                           .Name = std::to_string(LocalData::UserID),
                                           .Level = User::GetCastleLevel()};
    Corvane::User::ReqeustUpdateGameCharacter(character, [](const Corvane::Result& result) {
        if (!result.Success) {
            return FirebaseAnalyticsManager::LogEvent("ReqeustUpdateGameCharacter Fail", result.ErrorMessage,
                                                      result.ErrorCode.value_or(0));
        }
        FirebaseAnalyticsManager::LogEvent("ReqeustUpdateGameCharacter");
        // Reached only when the platform has accepted the character. After a failure this path
        // loads no advert.
        AdvertiseManager::SetGameCharacter(true);
        AdvertiseManager::LoadAdMobRV();
    });
}

void Corvane_AddFriend::Execute(int userKey) {
    if (!Manager().AddBlock<Corvane_AddFriend>()) return;
    Corvane::User::RequestAddFriend(userKey, [](const auto&) { Manager().RemoveBlock<Corvane_AddFriend>(); });
}
void Corvane_GetFriends::Execute() {
    if (!Manager().AddBlock<Corvane_GetFriends>()) return;
    Corvane::User::RequestFriends([](const auto&, const auto&) { Manager().RemoveBlock<Corvane_GetFriends>(); });
}
void Corvane_GetSearchUsers::Execute(std::string_view nickname) {
    if (!Manager().AddBlock<Corvane_GetSearchUsers>()) return;
    Corvane::User::RequestSearchUsers(
        nickname, [](const auto&, const auto&) { Manager().RemoveBlock<Corvane_GetSearchUsers>(); });
}
void Corvane_RequestUpdateFriendStatus::Execute(int userKey, Corvane::User::FriendStatus status) {
    Corvane::User::RequestUpdateFriendStatus(userKey, status, {});
}
void Corvane_ShowChineseRealNameAuthUI::Execute() {
    Auth::ShowChineseRealNameAuthByUI({});
}
void Corvane_RequestMaintenanceInfo::Execute() {
    Corvane::Common::RequestMaintenanceInfo({});
}

// The start-up waits for this. When the platform doesn't answer, the player chooses between trying again and quitting.
engine::Routine Corvane_RequestCorvaneServiceURL::ExecuteCO() {
    enum class State { Asked, Failed, Done };
    // Shared with the callbacks, because an answer or a message box may outlive the routine.
    const auto state = std::make_shared<State>(State::Failed);
    while (*state != State::Done) {
        *state = State::Asked;
        // The state is set to Asked before this call, so an answer that arrives during the call
        // isn't overwritten.
        Corvane::Common::RequestCorvaneServiceURL(S3URL::CorvaneURL, [state](const Corvane::Result& result, auto&) {
            if (result.Success) {
                *state = State::Done;
            } else {
                // The state stays Asked while the message is open, so the routine keeps waiting.
                // Only the player's wish to try again sets Failed, which sends the loop round once
                // more.
                ShowNetworkError(2001, [state] { *state = State::Failed; });
            }
        });
        while (*state == State::Asked) co_await engine::nextFrame();
    }
}

// The end of an account

void Corvane_ResetGuest::Execute() {
    if (!Manager().AddBlock<Corvane_ResetGuest>()) return;
    Auth::ResetGuest([](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_ResetGuest>();
        if (!result.Success) {
            // A message "Timeout" with code 7 reads "Timeout (7)"; without a code the brackets
            // stay empty.
            return Util::ShowCorvaneError(
                *Format("{0} ({1})", result.ErrorMessage, result.ErrorCode ? std::to_string(*result.ErrorCode) : ""),
                10002);
        }
        CorvaneLoginManager::ClientLogOut();
        CorvaneTrackerManager::TrackerEventLogout();
    });
}
void Corvane_Withdraw::Execute() {
    // A developer login skips the platform's logout and asks the game server directly, without the
    // repeats of AskInGame.
    if (NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin) {
        SendHandle::SendGS_ACCOUNT_LEAVE_REQ(User::UserID());
        return;
    }
    if (!Manager().AddBlock<Corvane_Withdraw>()) return;
    // The platform's logout comes first. If it fails, the game server is never asked and the
    // account stays.
    Auth::Logout([](const Corvane::Result& result) {
        Manager().RemoveBlock<Corvane_Withdraw>();
        if (!result.Success) return;
        // The user ID is read at each sending. AskInGame checks for a changed player just before,
        // so the request can't go out for somebody else.
        NetGameConnector::Instance().run(
            AskInGame(ePACKET_ID::GS_ACCOUNT_LEAVE_REQ, [] { SendHandle::SendGS_ACCOUNT_LEAVE_REQ(User::UserID()); }));
    });
}

}  // namespace game
