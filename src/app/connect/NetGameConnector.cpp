/*
 * Takes the client from the login to an open game session, and starts over when the connection is
 * lost. ConnectToAuthGame ends running attempts and starts a routine that logs in, waits for
 * RuntimeData::AuthServerLogined and opens the socket. The socket's changes come back as events:
 * OnConnectionState then has the request sent that fits LocalData::AuthStatus, or reconnects.
 * LocalData::ShouldRelogin and the stored key decide whether the last login can be used again.
 */
#include "app/connect/NetGameConnector.h"

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/BlockScreen.h"
#include "core/QDebug.h"
#include "core/events/GameEventHandler.h"
#include "core/jobs/SingleJobManager.h"
#include "core/system/ZQLogger.h"
#include "core/text/Json.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/LocalizedText.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "events/ClientEvents.h"
#include "model/troops/AutoSquads.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/login/AuthInfo.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/NetAuthLoginJob.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/sdk/Auth.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/AdvertiseManager.h"
#include "requests/Session.h"
#include "ui/messages/MessageBox.h"
#include "ui/system/GUIScene.h"
#include "ui/title/GUI_EmergencyNoticePopup.h"
#include "world/WorldObjectManager.h"
#include "world/battle/BattleManager.h"

namespace game {

void NetGameConnector::awake() {
    if (!PreAwake()) return;
    GameEventHandler::Instance().Dispatcher().AttachListener({this, &NetGameConnector::OnConnectionState},
                                                             eEventPriority::Normal, {NET_CONNECTION_STATE::ID});
    engine::application().onPause.add({this, &NetGameConnector::OnApplicationPause});
}

// Works without an instance too: only the routines belong to it, while the last error and the
// login job are global. With clearLastError the error is gone afterwards, so a caller that needs
// it has to read it first.
void NetGameConnector::Reset(bool clearLastError) {
    if (ValidInstance()) {
        Instance().m_connectToAuthGame.stop();
        Instance().m_loadUserContentsInfo.stop();
        Instance().m_await.stop();
    }
    if (clearLastError) NetErrorHelper::ResetLastError();
    SingleJobManager::Instance().StopJob<NetAuthLoginJob>();
}

// Authentication

void NetGameConnector::ConnectToAuth(const std::string& accountID, const std::string& accountPW) {
    FirebaseAnalyticsManager::LogEvent("ConnectToAuth");
    QDebug::LogForce("ConnectToAuth");
    // A login that is already running goes on with its own account; the ID and password given here
    // are then not even stored.
    if (SingleJobManager::Instance().HasJob<NetAuthLoginJob>()) return;
    LocalData::AccountID = accountID;
    LocalData::AccountPW = accountPW;
    // With ShouldRelogin set this is true at once, which releases the wait in
    // ConnectToAuthGameAsync without a request. Otherwise it stays false until OnAuthSuccess.
    RuntimeData::AuthServerLogined = LocalData::ShouldRelogin;
    if (LocalData::ShouldRelogin) return;  // the key of the last login is still good
    NetAuthLoginJob::Connect(Util::GetAuthURL(), accountID, accountPW, NetAuthLoginJob::DEFAULT_RETRY_LIMIT_COUNT,
                             {&Instance(), &NetGameConnector::OnCompletedAuthConnected});
}

// A login counts once its key is stored. The key comes last, so that a client that is killed on the way logs in anew.
static void OnAuthSuccess(const Json& data) {
    LocalData::AuthEncryptKey = std::string();
    LocalData::AccountNo = data.At("acct_no").As<std::int64_t>();
    LocalData::UserID = data.At("user_id").As<std::int64_t>();
    LocalData::ServerID = data.At("server_id").As<std::int32_t>();
    LocalData::AuthStatus = static_cast<EnumAuthStatus>(data.At("status").As<std::int32_t>());
    LocalData::ShouldRelogin = false;
    LocalData::SetGameServerIP(S3URL::GetAuthServerType(), data.At("server_ip").As<std::string>());
    LocalData::SetGameServerPort(S3URL::GetAuthServerType(), data.At("server_port").As<std::int32_t>());
    LocalData::LoginOrder = data.At("order").As<std::int32_t>();
    LocalData::AuthEncryptKey = data.At("encryptKey").As<std::string>();
    // Lets ConnectToAuthGameAsync go on to ConnectToGameServer, which reads the address stored
    // above.
    RuntimeData::AuthServerLogined = true;
    RuntimeData::PreviousNoNextUserError = false;
    CorvaneLoginManager::Instance().ReconnetLogin = false;
    ZQLogger::SetUserID(std::to_string(LocalData::UserID));
    WorldObjectManager::ViewServerID = LocalData::ServerID;
    RuntimeData::ServerMaintenance = false;
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay<GUI_EmergencyNoticePopup>();
}
// Either ShowLoginError deals with the result, or the data is stored, or, with neither an error
// nor data, the player gets a restart notice. Only the second sets AuthServerLogined here, so
// after the others the waiting routine isn't sent on to the game server.
void NetGameConnector::OnCompletedAuthConnected(proto::Error result, const Json& resultData) {
    Util::ClearNetworkScreen();
    if (NetErrorHelper::ShowLoginError(result, resultData)) return;
    if (!resultData.IsNull()) return OnAuthSuccess(resultData);
    MessageBox::ShowRestartNotify(Util::Text("ERROR_SYSTEM_FAIL_AUTHENTICATION"));
    RuntimeData::ResetRefreshConfigServerInfo();
}

static void ConnectToAuthServerInternal() {
    if (Util::HasAuthInfo()) {
        RuntimeData::AuthServerLogined = true;
    } else {
        NetGameConnector::ConnectToAuth(LocalData::AccountID, LocalData::AccountPW);
    }
}

// The whole way from the login to the game server

static bool IsAccountMoving(proto::Error error) {
    // These are the errors that ProcessGameAuth shows for BattleMove, BattleMoveReturn and
    // BattleMoveWait. The one for Translate and Copy isn't among them, so it doesn't end
    // ConnectToAuthGame here.
    return error == proto::Error::E_ACCOUNT_BATTLE_COPYING || error == proto::Error::E_ACCOUNT_BATTLE_COPYING_RETURN ||
           error == proto::Error::E_SERVER_INVASION_MOVE_PROCESSING_QUEUE;
}
static bool IsCritical(proto::Error error) {
    return NetErrorHelper::GetErrorCodeLevel(error) >= NetErrorHelper::ErrorCodeLevel::Critical;
}

void NetGameConnector::ConnectToAuthGame(bool forced) {
    if (!ValidInstance()) return;
    Util::HidePATH_ADBLOCKSCREENBlockScreen("AD");
    // Has to be read before Reset(true) clears it, as the decisions below depend on it.
    const proto::Error lastError = NetErrorHelper::LastError();
    NetGame::Instance().Reset(true);
    Reset(true);
    // A flag left over from the last login would end the wait in ConnectToAuthGameAsync at once.
    RuntimeData::AuthServerLogined = false;
    CorvaneTrackerManager::TrackerEventGamePlayEnd();
    if (IsAccountMoving(lastError)) return;  // a countdown leads to a reboot

    int& retries = Instance().m_retryCountAfterCriticalError;
    // Maintenance has a window of its own, which keeps trying until it is over.
    const bool isNoFault = lastError == proto::Error::E_SUCCCEED || lastError == proto::Error::E_AUTH_MAINTENANCE;
    // Three calls in a row that each find a fault count 1, 2, 3. The third shows the error as
    // critical, sets the count back to 0 and doesn't connect. A call without a fault, or a
    // completed load of the player's data, also brings it to 0.
    retries = isNoFault ? 0 : retries + 1;
    if (retries == 3) {
        retries = 0;
        NetErrorHelper::ShowErrorMsgInternal(ePACKET_ID::ID_HTTP, lastError, NetErrorHelper::ErrorCodeLevel::Critical);
        return;
    }
    CorvaneLoginManager::Instance().ClearBlock();
    if (IsCritical(lastError)) {
        // Without the flag, Reconnect can't take its short way and the next attempt has to log in
        // anew. No routine starts here, so this attempt ends.
        LocalData::ShouldRelogin = false;
        LocalData::AuthEncryptKey = std::string();
        if (!RuntimeData::ServerMaintenance) NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, lastError);
        return;
    }
    Instance().m_connectToAuthGame = Instance().run(Instance().ConnectToAuthGameAsync(forced));
}

static bool IsTester() {  // testers log in without the platform
    return NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin;
}
engine::Routine NetGameConnector::ConnectToAuthGameAsync(bool forced) {
    while (!forced && !StageManager::IsSupportReconnection()) co_await engine::nextFrame();
    // All branches but the last turn to the auth server directly. In the game a missing access
    // token doesn't matter, because the stored account is used; outside it, a player without auth
    // info or a token goes to the platform first.
    if (IsTester()) {
        ConnectToAuthServerInternal();
    } else if (Util::HasAuthInfo() && Corvane::Auth::HasAccessToken()) {
        ConnectToAuthServerInternal();
        CorvaneLoginManager::OnPlatformLogin(true);
    } else if (StageManager::IsInGame()) {
        ConnectToAuthServerInternal();
    } else {
        CorvaneLoginManager::OnPlatformLogin(false);
    }
    while (!RuntimeData::AuthServerLogined) co_await engine::nextFrame();  // a failed login ends in a box or a reboot
    CorvaneTrackerManager::TrackerEventFunnelAuthEnd();
    if (!ConnectToGameServer()) StageManager::RebootSystem();
}

// The game server

bool NetGameConnector::ConnectToGameServer() {
    const std::string ip = LocalData::GetLastGameServerIP(S3URL::GetAuthServerType());
    const int port = LocalData::GetGameServerPort(S3URL::GetAuthServerType());
    if (port < 1 || ip.empty()) {
        QDebug::LogError("Cant' try to connect to game server. ip: {0}, port: {1}", ip, port);
        LocalData::ResetCachedAuthKey();  // the next login brings the address
        return false;
    }
    if (!NetGame::Instance().ConnectServer(ip, port)) return false;
    // OnConnectionState clears this screen only outside the game, so here it stays up after the
    // socket has opened.
    if (StageManager::IsInGame()) Util::ShowNetworkScreen();
    return true;
}

static void Reconnect() {
    // After a kick, for example, a login with the old key would throw out the phone that is playing now.
    if (LocalData::ShouldRelogin && !IsCritical(NetErrorHelper::LastError())) {
        NetGameConnector::ConnectToGameServer();
    } else {
        NetGameConnector::ConnectToAuthGame(false);
    }
}
void NetGameConnector::OnConnectionState(std::string_view, const EventParam& param) {
    const auto* const change = param.As<NET_CONNECTION_STATE>();
    const bool connected = NetGame::Instance().IsConnected();
    if (!change || (change->webSocketState == WebSocketStates::Connecting && connected)) return;
    AdvertiseManager::Forget();
    // An Open event alone isn't enough: NetGame has to confirm that it is connected at the moment
    // the event is handled.
    if (change->webSocketState != WebSocketStates::Open || !connected) return Reconnect();
    if (!StageManager::IsInGame()) Util::ClearNetworkScreen();
    // The status stored by an earlier login no longer applies once a relogin is possible. NewUser,
    // for example, would otherwise make ProcessGameAuth send GS_ACCOUNT_CREATE_REQ again.
    if (LocalData::ShouldRelogin && !LocalData::AuthEncryptKey.Value().empty()) {
        LocalData::AuthStatus = EnumAuthStatus::Ok;
    }
    ProcessGameAuth(LocalData::AuthStatus);
}

void NetGameConnector::ProcessGameAuth(EnumAuthStatus status) {
    const auto wait = [](proto::Error error) { NetErrorHelper::ShowErrorMsg(ePACKET_ID::ID_HTTP, error); };
    // A player may be logged in and still lack a character, so both flags count. Await checks this
    // each frame; after 60 seconds without success or an error that the player can act on, it
    // closes the connection to reconnect.
    const auto hasEntered = [] { return RuntimeData::GameServerLogined && !RuntimeData::ShouldCreateCharacter; };
    switch (status) {
        case EnumAuthStatus::Ok:
            // A relogin needs both the flag and a key; with the flag alone, for example, the
            // ordinary login is sent.
            LocalData::ShouldRelogin && !LocalData::AuthEncryptKey.Value().empty()
                ? SendHandle::SendGS_LOGIN_RELOGIN_REQ()
                : SendHandle::SendGS_LOGIN_REQ();
            return Instance().Await(hasEntered);
        case EnumAuthStatus::NewUser:
            SendHandle::SendGS_ACCOUNT_CREATE_REQ();
            return Instance().Await(hasEntered);
        case EnumAuthStatus::Translate:
        case EnumAuthStatus::Copy:
            return wait(proto::Error::E_ACCOUNT_TRANSLATE_PROCESSING);
        case EnumAuthStatus::BattleMove:
            return wait(proto::Error::E_ACCOUNT_BATTLE_COPYING);
        case EnumAuthStatus::BattleMoveReturn:
            return wait(proto::Error::E_ACCOUNT_BATTLE_COPYING_RETURN);
        case EnumAuthStatus::BattleMoveWait:
            return wait(proto::Error::E_SERVER_INVASION_MOVE_PROCESSING_QUEUE);
        default:
            LocalData::ResetCachedAuthKey();  // only a new login can bring another status
            ConnectToAuthGame(false);
    }
}

// While the player is away

void NetGameConnector::OnApplicationPause(bool paused) {
    NetGame::Instance().ClearPacketStatus();
    if (paused) {
        LastPauseTime = engine::steadyClock();
        CorvaneTrackerManager::PauseBegin();
        BattleManager::ForcePauseBattle();
        return;
    }
    const std::chrono::duration<double> away(engine::steadyClock() - LastPauseTime);
    // Comes before the early returns below, so that the pause is ended in the tracker whichever
    // way this method goes on.
    CorvaneTrackerManager::PauseEnd();
    using enum StartCoWorker::eWork_Type;
    for (const auto work : {RscLoadQDT, NetCorvaneService, EventCorvaneUI, CheckExistUserWithVXID}) {
        if (StartCoWorker::IsWorking(work)) return;
    }
    if (!StageManager::IsInGame() && !IsTester() && !Corvane::Auth::IsLoggedIn())
        return;  // the player is still logging in
    Util::AutoSquadsAsked = {};
    // One condition is enough: after a pause over the limit even a socket that still reports a
    // connection is replaced. After a shorter one a live connection is kept.
    if (!NetGame::Instance().IsConnected() || std::chrono::round<TimeSpan>(away) > LIMIT_SOCKET_PAUSE_TIME) {
        return ConnectToAuthGame(false);
    }
    AdvertiseManager::ExecuteReconnectPostProcess();
}

}  // namespace game
