#include "app/StageEnterGame.h"

#include "app/StageManager.h"
#include "app/StartCoWorker.h"
#include "core/events/Raise.h"
#include "core/system/ZQLogger.h"
#include "data/assets/ResourcesEx.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "model/User.h"
#include "model/loading/NetGameDataLoader.h"
#include "model/missions/MissionGuideManager.h"
#include "net/RuntimeData.h"
#include "platform/device/DisplayDeviceManager.h"
#include "platform/device/ZQPlugin.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/shop/AdvertiseManager.h"
#include "platform/shop/PaymentManager.h"
#include "world/battle/BattleAutoConnect.h"

namespace game {

Routine StageEnterGame::OnEnter(Param) {
    using enum StartCoWorker::eWork_Type;
    FirebaseAnalyticsManager::LogEvent("StageEnterGame_OnEnter_Start");
    while (StartCoWorker::IsWorking(NetGameServer)) co_await nextFrame();
    while (!RuntimeData::NetDataStateInfo.GotUserContentsInfo) co_await nextFrame();
    PaymentManager::RequestGiveMonthlyBonus();
    PaymentManager::GetEventBanner(false);
    PaymentManager::RequestShortcutBannerInfo();
    PaymentManager::PromotionParticipation(0);
    ZQLogger::SetUserID(std::to_string(User::UserID()));  // a new account has its id only now
    MissionGuideManager::FollowButtons(true);
    while (StartCoWorker::IsWorking(IntroPlay)) co_await nextFrame();
    AdvertiseManager::LoadAdMobRV();
    NPerformancePlugin::StopTrace("EnterGame");
    FirebaseAnalyticsManager::LogEvent("StageEnterGame_OnEnter_End");
    // If there is a battle to go back to, BattleAutoConnect leads there instead, unless the battle ends before. It does
    // so only once: a player who comes back from there was refused, or has left the battle himself.
    const bool isBack = StageManager::PrevStage() == StageType::StageBattle;
    while (!isBack && BattleAutoConnect::CanEnterBattle()) co_await nextFrame();
    StageManager::ChangeStage(StageType::StageTerritory);
}

void StageEnterGame::OnExit() {
    FirebaseAnalyticsManager::LogEvent("StageEnterGame_OnExit_Start");
    if (!NetGameDataLoader::Instance().FailedToLoad()) {
        Raise(UI_TITLE_LOADING_PROGRESS{eLoadingCategory::NetLoading, 1, "NetLoading Done"});
    }
    DisplayDeviceManager::Instance().RestoreDefinedFrameQuality();
    FirebaseAnalyticsManager::LogEvent("StageEnterGame_OnExit_End");
}
void StageEnterGame::OnResetAfterExit() {
    Stage::OnResetAfterExit();
    ResourcesEx::Reset();
}

}  // namespace game
