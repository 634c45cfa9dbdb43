// The works that find the servers and log the player in. They wait for flags in RuntimeData, which the login sets.
#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "app/connect/NetGameConnector.h"
#include "data/local/FTLocalOptions.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "events/ClientEvents.h"
#include "model/chat/ChatUIHelper.h"
#include "model/chat/PinnedChatroom.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/device/ZQPlugin.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/LoginCommands.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Session.h"
#include "ui/system/GUIScene.h"
#include "ui/title/GUI_TitleDevLoginPopup.h"
#include "ui/title/GUI_TitleScreen.h"

namespace game {

// Goes round until the refreshed record leaves a current server set. LocalData is initialized in
// each round, after the refresh and before that test, so a retry does both again.
Routine StartCoWorker::NetTargetServer() {
    const Work me = Work::NetTargetServer;
    co_await After(me);
    for (;;) {
        Note(me, "the record of all servers");
        co_await NetGameConnector::RefreshTargetServerInfo(true);
        LocalData::Initialize();
        if (S3URL::CurrentServer) break;
        co_await WaitUntil(me, "the player, who may try again", [] { return RuntimeData::GameMainReboot; });
        // Cleared once it has been seen. Left set, it would let the next failed round skip its
        // wait, and the record would be loaded again and again without the player.
        RuntimeData::GameMainReboot = false;
    }
    // A client below the minimum ends here without RemoveCoWork, so this work stays listed while
    // the error is shown. A version equal to the minimum passes.
    if (S3URL::MinimumClientVersion > NBuildSettings::Instance().GetApplier<BS_PlayerSettings>().GetBundleVersion()) {
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, proto::Error::E_AUTH_LOW_CLIENT_VER);
        Note(me, "a newer client");
        co_return;
    }
    PaymentManager::RequestBillingType();
    RemoveCoWork(me);
}

Routine StartCoWorker::NetCorvaneService() {
    co_await After(Work::NetCorvaneService);
    // A player who is logged in already needs no service URL, so the work is over at once.
    if (!Corvane::Auth::IsLoggedIn()) co_await CorvaneLoginManager::InitCorvaneServiceURL();
    RemoveCoWork(Work::NetCorvaneService);
}

Routine StartCoWorker::CheckExistUserWithVXID() {
    const Work me = Work::CheckExistUserWithVXID;
    co_await After(me);
    // With a saved user the flag is set on the spot and the wait below ends without a request.
    // Otherwise the command is sent, and the wait has no time limit.
    if (CorvaneLoginManager::IsExistUserSave()) {
        RuntimeData::CheckExistUserWithVXID = true;
    } else {
        CorvaneLoginManager::Execute<Corvane_CheckExistUserWithVXID>();
    }
    co_await WaitUntil(me, "whether the player has an account", [] { return RuntimeData::CheckExistUserWithVXID; });
    RemoveCoWork(me);
}

static void LogInByHand(const std::string& accountID, const std::string& accountPW) {
    // The cached key goes with the stored account. If either the ID or the password differs, it is
    // dropped before connecting; a login with LocalData's own values keeps it.
    if (LocalData::AccountID != accountID || LocalData::AccountPW != accountPW) LocalData::ResetCachedAuthKey();
    NetGameConnector::ConnectToAuth(accountID, accountPW);
}

Routine StartCoWorker::NetConnectAuth() {
    const Work me = Work::NetConnectAuth;
    using enum eLoadingCategory;
    co_await After(me);
    Open<GUI_TitleScreen>();
    // Both flags are cleared before any login starts. Cleared later, they could wipe out a success
    // that has already arrived, and the loop below would never end.
    RuntimeData::AuthServerLogined = RuntimeData::GameServerLogined = false;
    RuntimeData::ClearReloginCount();
    GUI_TitleScreen::SetProgress(Authorize, 0, "Login Begin");
    Note(me, "the record of all servers");
    co_await NetGameConnector::RefreshTargetServerInfo(false);
    NetGame::Instance().Reset(true);
    co_await nextFrame();

    if (NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin) {
        // If the popup doesn't open, the stored account logs in at once. Otherwise LogInByHand is
        // handed to the popup.
        if (!GUI_TitleDevLoginPopup::Open(&LogInByHand)) LogInByHand(LocalData::AccountID, LocalData::AccountPW);
    } else {
        const bool isKnown = Util::HasAuthInfo();  // then nothing waits for the platform's login
        RuntimeData::AuthServerLogined = isKnown;
        CorvaneLoginManager::OnPlatformLogin(isKnown);
    }
    Note(me, "the login");
    // Counts real time, but only the first second moves the bar: after 0.4 s it shows 0.4, and
    // from 1 s on it rests until "Auth Done". The wait itself goes on for as long as the login
    // takes.
    for (double seconds = 0; !RuntimeData::AuthServerLogined;) {
        co_await nextFrame();
        seconds += frame().realDelta;
        if (seconds < 1) GUI_TitleScreen::SetProgress(Authorize, static_cast<float>(seconds), "Auth Progress");
    }
    NPerformancePlugin::StopTrace("AuthServerConnect");
    CorvaneTrackerManager::TrackerEventFunnelAuthEnd();
    GUI_TitleScreen::SetProgress(Authorize, 1, "Auth Done");
    RemoveCoWork(me);
}

Routine StartCoWorker::NetGameServer() {
    const Work me = Work::NetGameServer;
    co_await After(me);
    // When no connection can be started, the whole system is rebooted, and the work ends without
    // being removed.
    if (!NetGameConnector::ConnectToGameServer()) {
        StageManager::RebootSystem();
        co_return;
    }
    co_await WaitUntil(me, "the connection to the game server", [] { return NetGame::Instance().IsConnected(); });
    co_await WaitUntil(me, "the game server's login", [] { return RuntimeData::GameServerLogined; });
    NPerformancePlugin::StopTrace("GameServerConnect");
    co_await FTLocalOptions::Load();
    PinnedChatroom::Load();
    ChatUIHelper::Instance().ChangeTab(LocalData::ChatTabIdx);
    // Awaited before RemoveCoWork, so this work doesn't count as done until a new player has a
    // character.
    co_await net_check_charactor_and_intro();
    RemoveCoWork(me);
}

// Makes a character for a new player. Asks for it again when the connection was lost before the answer.
Routine StartCoWorker::net_check_charactor_and_intro() {
    const Work me = Work::NetGameServer;
    if (!RuntimeData::ShouldCreateCharacter) co_return;
    RuntimeData::PlayTerritoryIntro = true;
    if (!NetGame::Instance().IsConnected()) NetGameConnector::ConnectToAuthGame(true);
    // Each round waits for a login, asks if a character is still needed, and waits again. If the
    // login is lost after the request, the second wait ends, the loop comes back to the first, and
    // the request is repeated only if the new login still finds no character.
    while (RuntimeData::ShouldCreateCharacter) {
        co_await WaitUntil(me, "the game server's login", [] { return RuntimeData::GameServerLogined; });
        // After a lost connection, the login tells whether the first request has made one.
        if (RuntimeData::ShouldCreateCharacter) SendHandle::SendGS_LOGIN_CREATE_REQ("", 1);
        // The second condition is the way out when the login is lost. Without it, the routine
        // would wait for an answer that can't come any more.
        co_await WaitUntil(me, "a character",
                           [] { return !RuntimeData::ShouldCreateCharacter || !RuntimeData::GameServerLogined; });
    }
}

}  // namespace game
