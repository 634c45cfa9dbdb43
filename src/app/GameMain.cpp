#include "app/GameMain.h"

#include "app/StartCoWorker.h"
#include "core/QDebug.h"
#include "core/events/GameEventHandler.h"
#include "core/text/CodePoints.h"
#include "core/time/FrameRateCalculator.h"
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "core/time/RealtimeTimerManager.h"
#include "core/time/TimerBase.h"
#include "data/assets/ResourcesEx.h"
#include "data/local/LocalData.h"
#include "data/shown/Language.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "data/typed/ChineseDetector.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/InputFilter.h"
#include "engine/Named.h"
#include "events/jobs/RewardJobs.h"
#include "model/User.h"
#include "model/events/AlarmManager.h"
#include "model/field/Field.h"
#include "model/guild/MyGuild.h"
#include "net/NetGame.h"
#include "net/RuntimeData.h"
#include "platform/device/ZQPlugin.h"
#include "platform/login/AuthInfo.h"
#include "ui/system/GUIScene.h"

namespace game {

void GameMain::awake() {
    if (!PreAwake()) return;
    StaticInitialize();
    application().onLowMemory.add({this, &GameMain::OnLowMemory});
    run(FrameRateCalculator::OnCapturePerSecond(1));
}

static bool HasSimplifiedChinese(std::string_view text) {
    while (!text.empty()) {
        if (ChineseDetector::IsChineseSimplified(TakeCodePoint(text))) return true;
    }
    return false;
}
static bool IgnoresWordBreak(const std::string&) {
    const LanguageRow* const language = Language::Instance().GetLanguageRow();
    return language && language->NO_WORDBREAK;
}
void GameMain::StaticInitialize() {
    QDebug::EnableAllLogType(false, false, true, false, true, false, false);
    QDebug::SetTimeFormat("[HH:mm:ss.fff] ");
    QDebug::LogForce("<Color=yellow>Starting Game...</color>");
    ChineseDetector::InitTable();
    engine::refusesInput = &HasSimplifiedChinese;
    Label::ignoresWordBreak = &IgnoresWordBreak;
    LocalData::Initialize();
}

void GameMain::start() {
    StartCoWorker& works = StartCoWorker::Instance();
    if (!works.IsInitialized()) works.RunParallelWorks();
    if (!Util::HasStoredAuthInfo()) return;  // a new login takes as long as the player needs, so its time says nothing
    for (const char* trace : {"EnterGame", "AuthServerConnect", "GameServerConnect"}) {
        NPerformancePlugin::AddTrace(trace);
    }
}

void Starter::start() {
    StartCoWorker::Instance().RunParallelWorks();
}
static const Named<Starter> s_starter;

void GameMain::update() {
    NetGame::Instance().Update();
    RealTimer::Instance().Update();
    GameTimer::Instance().Update();
    RealtimeTimerManager::Instance().Update();
    // Not the server's clock: that of another server may be earlier, and then no timer would fire for that long.
    const std::chrono::duration<double> steadyTime(engine::steadyClock());
    TimerBase::Updater::Instance().Update(std::chrono::round<TimeSpan>(steadyTime));
    AlarmManager::Instance().Update();
    GameEventHandler::Instance().Updater().InvokeEvents();
}

// Phones repeat this warning often, so it is heeded only once in a while.
void GameMain::OnLowMemory() {
    if (!m_intervalChecker.IsTimed()) return;
    if (GUIScene* const scene = GUIScene::Instance()) scene->ExecuteOnLowMemoty();
    ResourcesEx::Optimize();
    ResourcesEx::RefreshLifeTimeOfPool(ResourcesEx::MemoryCheck::AfterCleaningUp);
}

void GameMain::ReserveMakretToast(std::int64_t nextRefresh) {
    if (LocalData::LastMarketRefreshAlarmTime == nextRefresh) return;
    if (LocalData::LastMarketRefreshAlarmTime == 0) {
        LocalData::LastMarketRefreshAlarmTime = nextRefresh;
    } else if (!SubSequentJobManager::Waiting<SubSequentJob_ShopToastMessage>()) {
        SubSequentJobManager::Push(SubSequentJob_ShopToastMessage{});  // the job stores the time once it is shown
    }
}

void GameMain::CleanUpServerData() {
    User::DestroyInstance();
    MyGuild::DestroyInstance();
    Field::DestroyInstance();
    RuntimeData::NetDataStateInfo.Reset();
    NetGame::Instance().ClearActivatedBlock();
}

}  // namespace game
