/*
 * Loads a rewarded advert ahead, shows it on request and then runs the callback that asks for the
 * reward. Init or InitADX starts a service; LoadAdMobRV and Load then try to get an advert until
 * OnLoaded sets m_isReady. Watch stores the callback in m_complete, Play moves it to m_shown, and
 * OnEarned runs it or parks it in m_earned for ExecuteReconnectPostProcess. It is moved at each
 * stage, not copied, so that one advert is rewarded once.
 */
#include "platform/shop/AdvertiseManager.h"

#include "core/Enums.h"
#include "core/events/Raise.h"
#include "data/settings/NBuildSettings.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "events/GameEvent.h"
#include "model/Global.h"
#include "model/player/ContentStateManager.h"
#include "net/NetGame.h"
#include "platform/reports/FirebaseAnalyticsManager.h"
#include "platform/sdk/CorvaneCallbackManager.h"

namespace game {
using Corvane::IAA;

static constexpr std::string_view kAdmob = "AdmobPlugin";  // the service that isn't the publisher's own
static constexpr int kTries = 4;
static constexpr double kLoadSeconds = 8;

static bool IsOn(EnumContentState state) {
    return Global::ContentStateManager().GetContentStateActive(state);
}
static void Tell(std::string_view event) {
    Raise(event);
}
static void CountFailure(std::string_view event, const Corvane::Result& result) {
    FirebaseAnalyticsManager::LogEvent(event, result.ErrorMessage, result.ErrorCode.value_or(0));
}
// Follows m_isAdmob, so that must be set before a service is started or asked for an advert.
const std::string& AdvertiseManager::Unit() const {
    const BS_Corvane& settings = NBuildSettings::Instance().GetApplier<BS_Corvane>();
    return m_isAdmob ? settings.admobUnit : settings.advertUnit;
}

void AdvertiseManager::Init(Callback ready) {
    AdvertiseManager& me = Instance();
    const bool isAdmob = IsOn(EnumContentState::ENABLE_ADMOB);
    // If the same service already runs, `ready` isn't called. After Forget, m_isInit is false and
    // the start is repeated.
    if (me.m_isInit && me.m_isAdmob == isAdmob) return;
    me.m_isInit = me.m_isReady = me.m_isADX = false;
    me.m_isAdmob = isAdmob;
    const auto done = [&me, ready](const Corvane::Result& result) {
        FirebaseAnalyticsManager::LogEvent("paid_ad_Initialize");
        me.m_isInit = result.Success;
        if (result.Success && ready) ready();
    };
    engine::guarded("adverts", [&] {
        if (isAdmob) return Corvane::Ask(kAdmob, "Initialize", Corvane::ForResult(done), me.Unit());
        IAA::SetTestMode(false);
        IAA::Init(IAA::AdNetworkType::ADMOB, done);
    });
}
void AdvertiseManager::InitADX() {
    AdvertiseManager& me = Instance();
    if (me.m_isInit && me.m_isADX) return LoadAdMobRV();
    me.m_isInit = me.m_isReady = false;
    me.m_isAdmob = me.m_isADX = true;
    const auto done = [&me](const Corvane::Result& result) {
        me.m_isInit = result.Success;
        // After a failed start this returns at once, since m_isInit is false.
        LoadAdMobRV();
    };
    engine::guarded("adverts", [&] { Corvane::Ask(kAdmob, "Initialize", Corvane::ForResult(done), me.Unit()); });
}
// Leaves the reward callbacks alone, so they outlast a reconnection; ForgetPlayer drops them.
void AdvertiseManager::Forget() {
    Instance().m_isInit = false;
}
void AdvertiseManager::ForgetPlayer() {
    Forget();
    Instance().m_complete = Instance().m_shown = {};
    Instance().m_earned.clear();
}
// InitADX silences only what goes through here; direct calls of LogEvent still report.
void AdvertiseManager::Report(std::string_view event) const {
    if (!m_isADX) FirebaseAnalyticsManager::LogEvent(event);
}
void AdvertiseManager::SetGameCharacter(bool isKnown) {
    Instance().m_isCharacterKnown = isKnown;
}

// Loading

void AdvertiseManager::LoadAdMobRV() {
    AdvertiseManager& me = Instance();
    if (!me.m_isInit || me.m_isReady || me.m_loading || (!me.m_isAdmob && !me.m_isCharacterKnown)) return;
    me.m_tries = 0;
    me.Load();
}
void AdvertiseManager::Load() {
    // OnLoaded calls Load again after a failure, and this ends the chain: LoadAdMobRV sets m_tries
    // to 0, attempts 1 to 4 run, and the fifth call returns.
    if (++m_tries > kTries) return;
    m_isReady = false;
    // The timer's function is empty; what counts is that m_loading stays active and holds back
    // LoadAdMobRV. If no answer comes, a new load is possible after 8 seconds instead of being
    // blocked for good.
    m_loading = engine::after(
        kLoadSeconds, [] {}, engine::TimeKind::Real);
    engine::guarded("adverts", [&] {
        if (!m_isAdmob) return IAA::LoadRewardedAd(Unit(), {this, &AdvertiseManager::OnLoaded});
        Report("iaa_load_start");
        Corvane::Ask(kAdmob, "LoadRewardedAd",
                     Corvane::ForResult([this](const Corvane::Result& result) { OnLoaded(result, {}); }), Unit());
    });
}
void AdvertiseManager::OnLoaded(const Corvane::Result& result, const std::optional<IAA::CorvaneRewardedAd>& ad) {
    m_loading.end();
    m_isReady = result.Success && (m_isAdmob || ad);  // it may be a late answer of the other service
    m_ad = ad;
    if (m_isReady) {
        return Report(m_isAdmob ? "iaa_HandleRewardedAdLoaded" : "paid_ad_HandleRewardedAdLoaded_Success");
    }
    if (!m_isAdmob) CountFailure("paid_ad_HandleRewardedAdLoaded_Fail", result);
    // Reported at the last attempt only, so a series of four failures counts once.
    if (m_isAdmob && m_tries == kTries) Report("iaa_HandleRewardedAdFailedToLoad");
    Load();
}

// Showing

bool AdvertiseManager::Watch(const std::function<bool(std::int32_t step)>& ask) {
    constexpr std::int32_t kBegin = 1, kReward = 2;
    // Stored before asking, because ShowAD does nothing without it.
    SetCompleteCallback([ask] { ask(kReward); });
    return ask(kBegin);
}
void AdvertiseManager::ShowAD(const Callback& cbLoadingFailed) {
    AdvertiseManager& me = Instance();
    if (!me.m_complete) return;  // the player has ordered the advert twice
    if (me.m_isReady && !IsOn(EnumContentState::BANNER_ADVERTISE)) return me.Play();
    // Cleared before the callback runs, so that a Watch started inside it isn't wiped afterwards.
    me.m_complete = {};
    if (cbLoadingFailed) cbLoadingFailed();
    if (!IsOn(EnumContentState::BANNER_ADVERTISE)) LoadAdMobRV();
}
void AdvertiseManager::Play() {
    Report("iaa_PlayAD");
    // The advert is used up. LoadAdMobRV would refuse to load the next one while this is set.
    m_isReady = false;
    m_shown = std::exchange(m_complete, {});
    engine::guarded("adverts", [&] {
        // m_ad holds an advert here, since OnLoaded sets m_isReady for this service only if it got
        // one.
        if (!m_isAdmob) return m_ad->Show([this](const Corvane::Result& result, auto&) { OnShown(result); });
        // This service reports a showing as named events, while the other gives one result. A
        // failed answer is treated as the event "failed".
        Corvane::Ask(kAdmob, "Show", [this](const Corvane::BaseResult& answer) {
            OnAdmobEvent(answer.IsSuccess() ? answer.Data.At("event").As<std::string>() : "failed", answer.Data);
        });
    });
}

void AdvertiseManager::OnShown(const Corvane::Result& result) {
    if (result.Success) {
        OnEarned("iaa_HandleRewardedAdOpening_1");
    } else {
        CountFailure("iaa_HandleRewardedAdOpening_Fail", result);
        Tell(GameEvent::ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE);
    }
    LoadAdMobRV();
}

// "earned" only settles the reward; the next advert is loaded at "closed" or "failed". Names not
// listed here are ignored.
void AdvertiseManager::OnAdmobEvent(std::string_view event, const Json& facts) {
    if (event == "opening") {
        Tell(GameEvent::ID::BGM_PAUSE);
        Report("iaa_HandleRewardedAdOpening");
    } else if (event == "earned") {
        OnEarned("iaa_HandleUserEarnedReward_1");
    } else if (event == "failed") {
        Report("iaa_HandleRewardedAdFailedToShow");
        LoadAdMobRV();
        Tell(GameEvent::ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE);
    } else if (event == "closed") {
        Report("iaa_HandleRewardedAdClosed");
        LoadAdMobRV();
        Tell(GameEvent::ID::BGM_UNPAUSE);
        Tell(GameEvent::ID::UI_ADVERTISE_BUTTON_DISENABLE_RELEASE);
    } else if (event == "paid") {
        Json::Object impression;
        for (const char* const name : {"valuemicros", "currency", "precision", "network"})
            impression.emplace_back(name, facts.At(name));
        impression.emplace_back("adunitid", Unit());
        FirebaseAnalyticsManager::LogRevenue("paid_ad_impression", impression);
    }
}

// The game's server grants the reward. While it can't be reached, the reward waits in m_earned.
void AdvertiseManager::OnEarned(std::string_view event) {
    const bool isAway = engine::application().paused || !NetGame::Instance().IsServerThere();
    // Taken out whether or not the server is there, so a repeated event finds it empty and rewards
    // nothing more.
    const Callback complete = std::exchange(m_shown, {});
    if (isAway) return m_earned.push_back(complete);
    Report(event);
    if (complete) complete();
}
void AdvertiseManager::ExecuteReconnectPostProcess() {
    if (!NetGame::Instance().IsServerThere()) return;  // the rewards are granted after the next login
    // The list is emptied before the callbacks run, so a reward added meanwhile waits for the next
    // call and doesn't disturb the loop.
    for (const Callback& complete : std::exchange(Instance().m_earned, {})) {
        if (complete) complete();
        Instance().Report(Instance().m_isAdmob ? "iaa_ExecuteReconnectPostProcess" : "iaa_HandleRewardedAdOpening_2");
    }
}
void AdvertiseManager::OnForceFirstKillEvent() {
    // With the callback taken out, a later ShowAD returns at once and can't reward the same
    // request again.
    if (const Callback complete = std::exchange(Instance().m_complete, {})) complete();
    Instance().m_earned.clear();
}

}  // namespace game
