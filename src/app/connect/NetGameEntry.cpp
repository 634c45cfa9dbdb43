// The steps around the login: before it the record of all servers is fetched, after it the player's data.
#include "app/StageManager.h"
#include "app/connect/NetGameConnector.h"
#include "core/QDebug.h"
#include "core/events/GameEventHandler.h"
#include "core/events/Raise.h"
#include "core/jobs/Coming.h"
#include "data/local/LocalData.h"
#include "data/shown/LocalizedText.h"
#include "engine/Frame.h"
#include "engine/TextPrinter.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/HeroJobs.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/base/PlunderContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/field/DummyFieldTask.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldSectorManager.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/SiegeWarRelayContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/loading/NetGameDataLoader.h"
#include "model/mail/MailContainer.h"
#include "model/missions/UnitMissionContainer.h"
#include "model/player/UserListContainer.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/login/TargetServerController.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/AdvertiseManager.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Session.h"
#include "story/cutscenes/CutSceneManager.h"
#include "story/tutorial/TutorialManager.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/PatchResultRebootMsgPopup.h"
#include "ui/system/GUIMain.h"
#include "ui/system/GUIScene.h"

namespace game {

// The record of all servers

static int s_noServer = MessageBoxDefine::OBJID_ERROR;  // the message about an earlier try

static engine::Routine RefreshTargetServerInfoInternal() {
    if (RuntimeData::ShouldRefreshConfigServerInfo() || !TargetServerController::TargetServerSet) {
        MessageBox::Remove(std::exchange(s_noServer, MessageBoxDefine::OBJID_ERROR));
        co_await TargetServerController::LoadConfigServerInfo();
        if (TargetServerController::TargetServerSet) {
            RuntimeData::RefreshConfigServerInfoTime();
            engine::joinsArabicLetters = S3URL::IsArabic();
        }
    }
    if (!S3URL::CurrentServer) {
        s_noServer = Util::PatchResultRebootMsgPopup(ERRORLEVEL::ERR_URLFILE, Launcher_TaskUnique::DOWNLOAD_FILE,
                                                     "UI_TARGET_SERVER_FAILED");
    }
}

static void OnAnswer(const MessageBox::Feedback& answer) {
    answer.Yes() ? void(RuntimeData::GameMainReboot = true) : GUIMain::DoShutdown();
}
static void ConfigureLog() {
    const bool isTestBuild = S3URL::GetClientServer() <= EnumAuthServerType::QA;
    const bool all = S3URL::IsDebugLog() || (isTestBuild && LocalData::LogNormalOn);
    QDebug::EnableAllLogType(all, all, true, all, true, all && LocalData::TurnOnProfile, true);
}

engine::Routine NetGameConnector::RefreshTargetServerInfo(bool firstInit) {
    co_await RefreshTargetServerInfoInternal();
    while (!TargetServerController::TargetServerSet) {
        if (firstInit) {  // the start waits for the answer, and then tries again
            MessageBox::ShowConfirm(Util::Text("ERROR_SYSTEM_NETWORK_CONNECTION"), "OK", "END", &OnAnswer);
            co_return;
        }
        const Coming<MessageBox::Feedback> again;
        MessageBox::ShowConfirmMsg(*Format("{0}({1})", Util::Text("ERROR_SYSTEM_NETWORK_CONNECTION"), firstInit),
                                   again);
        co_await again.Come();
        co_await RefreshTargetServerInfoInternal();
    }
    ConfigureLog();
    LocalData::Initialize();
    CorvaneTrackerManager::SettingEnable();
}

// The player's data

static void ReportLoading(float percent, std::string_view log) {
    Raise(UI_TITLE_LOADING_PROGRESS{eLoadingCategory::NetLoading, percent, std::string(log)});
}

// Prepares for the new data: anything may have changed while the connection was lost.
static void CleanUpLight() {
    RuntimeData::NetDataStateInfo.Reset();
    // Their records tell what is left, but not what is gone.
    Field::FieldTaskContainer().MarkStale();
    Field::FieldObjectContainer().MarkStale();
    User::UnitMissionContainer().MarkStale();
    User::PlunderContainer().MarkStale();
    Field::FieldSectorManager().Clear();  // so that the objects in sight are requested again
    DummyFieldTask::Remove();
    User::MailContainer().ForgetPages();
    User::UserListContainer().Clear();  // requested again by the window that lists the player's commanders
    Global::SiegeWarRelayContainer().Reset();
    GlobalPvpBattleManager::Instance().isDefenceOld = true;
    // Requests for a hero, a draw or a move to another server won't be answered any more, nor those that hold back the
    // next use of an item, the next level of a hero, or the rewards of the next mail.
    User::HeroContainer().canRecruit = !SubSequentJobManager::Waiting<SubSequentJob_RecuitHero>();
    User::HeroContainer().HeroLevelUpLockOff();
    RuntimeData::ReleaseInventoryPacket();
    RuntimeData::ReleaseMailRewardReceivePacket();
    CutSceneManager::bWillCutscene = false;
    RuntimeData::RequestedServerInvade = false;
}

// Removes what the player's data no longer names. The field map shows more than that: what else is gone there is known
// only once the server has told what is in sight. The handler of GS_FIELD_EYESIGHT_UPDATE_ACK then removes it.
static void RemoveStale() {
    User::UnitMissionContainer().RemoveStale();
    User::PlunderContainer().RemoveStale();
    const bool isOnField = StageManager::IsCurrentStage(StageType::StageField);
    if (!isOnField) Field::FieldObjectContainer().RemoveStale();
    Field::FieldTaskContainer().RemoveStale(
        [=](const FieldTaskObj& march) { return !isOnField || march.OwnerID == User::ObjID(); });
}

void NetGameConnector::LoadUserContentsInfo(bool requestGameStart, engine::Callable<void(bool)> fnCompleted) {
    if (!ValidInstance()) return;
    NetGameConnector& me = Instance();
    me.m_loadUserContentsInfo.stop();
    me.m_loadUserContentsInfo = me.run(me.LoadUserContentsInfoAsync(requestGameStart, std::move(fnCompleted)));
}

engine::Routine NetGameConnector::LoadUserContentsInfoAsync(bool requestGameStart,
                                                            engine::Callable<void(bool)> fnCompleted) {
    EventUpdateHandler& events = GameEventHandler::Instance().Updater();
    events.skipUpdate = true;  // windows would show incomplete data
    CleanUpLight();
    co_await engine::nextFrame();
    PaymentManager::RequestProductInfo();
    const engine::Ref<NetGameDataLoader> loader(NetGameDataLoader::Instance());
    loader->RequestAllNetGameData();
    ReportLoading(0, "NetLoading Begin");
    for (float reported = -1; !loader->IsLoadedAll(); co_await engine::nextFrame()) {
        if (loader->FailedToLoad()) {  // the player was told to start again
            QDebug::LogError("NetGameConnector::LoadUserContentsInfoAsync Error: {0}", loader->FailedUserContentID());
            fnCompleted(false);
            co_return;
        }
        const float rate = loader->GetTotalLoadingRate();
        ReportLoading(rate, "NetLoading Done");
        if (std::exchange(reported, rate) == rate) continue;
        Await([=] { return loader->GetTotalLoadingRate() != rate || loader->FailedToLoad(); });
    }
    ReportLoading(1, "NetLoading Done");
    RemoveStale();
    events.skipUpdate = false;
    if (GUIScene* const scene = GUIScene::Instance()) scene->RefreshAll();
    RuntimeData::NetDataStateInfo.GotUserContentsInfo = true;
    m_retryCountAfterCriticalError = 0;
    AdvertiseManager::Init([] { Instance().run(CorvaneLoginManager::ReqeustUpdateGameCharacter()); });
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_LOAD_ASYNC_COMPLATE_NOTICE);
    if (requestGameStart) {
        SendHandle::SendGS_BASE_GAMESTART_REQ();
        TutorialManager::AskAgain();
        Await([] { return RuntimeData::NetDataStateInfo.GameStarted; });
    }
    fnCompleted(true);
}

// If the server doesn't let the player in, and gives no error that he can act on, only a new connection helps.

static constexpr double kSilenceSeconds = 60;

// Whether the server has refused, with an error that the player can act on.
static bool IsRefused() {
    return NetErrorHelper::IsCustomWayOn(NetErrorHelper::LastError()) ||
           MessageBox::Count(MessageBoxDefine::MSGID_NOTIFYTORESTART) > 0;
}

void NetGameConnector::Await(std::function<bool()> answered) {
    m_await.stop();
    m_await = run(AwaitAsync(std::move(answered)));
}
engine::Routine NetGameConnector::AwaitAsync(std::function<bool()> answered) {
    const double end = engine::frame().realTime + kSilenceSeconds;
    while (!answered() && !IsRefused()) {
        if (engine::frame().realTime >= end) {
            QDebug::LogError("The game server has let nobody in for {0} seconds.", kSilenceSeconds);
            NetGame::Instance().Close(NetGame::EnumClose::WithReconnect);
            co_return;
        }
        co_await engine::nextFrame();
    }
}

}  // namespace game
