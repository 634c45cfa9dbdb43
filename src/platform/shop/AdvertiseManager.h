// Adverts that reward whoever watches them to the end. What he gets is the caller's business:
//     const bool isAsked = AdvertiseManager::Watch([kind](std::int32_t step) { return SendHandle::Send…(step, kind);
//     }); AdvertiseManager::ShowAD([] { … });  // its answer: the callback is for when there is none to be shown
// Two services have some. The server's ENABLE_ADMOB decides which is asked.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "core/TSingleton.h"
#include "core/text/Json.h"
#include "engine/Timer.h"
#include "platform/sdk/IAA.h"

namespace game {

class AdvertiseManager final : public TSingleton<AdvertiseManager> {
public:
    using Callback = std::function<void()>;

    static void Init(Callback ready);  // when the player's data has come
    static void Forget();              // after a loss of the connection, Init begins anew
    static void ForgetPlayer();        // who logs out leaves nothing to the next one
    static bool IsInit() { return Instance().m_isInit; }
    static void LoadAdMobRV();  // in advance, unless there is one
    static bool IsLoaded() { return Instance().m_isReady; }
    static bool IsAgreeTracking() { return true; }

    // The server is asked whether he may watch one, and again once he has: steps 1 and 2. The caller may have gone by
    // then, so `ask` must not need it. False when it can't be asked now.
    static bool Watch(const std::function<bool(std::int32_t step)>& ask);
    static void SetCompleteCallback(Callback callback) { Instance().m_complete = std::move(callback); }
    static void ShowAD(const Callback& cbLoadingFailed = {});
    static void OnForceFirstKillEvent();         // gives what the advert would have given
    static void ExecuteReconnectPostProcess();   // gives what was earned while the game's server was away
    static void SetGameCharacter(bool isKnown);  // the publisher's service has none for players whom it doesn't know

private:
    friend TSingleton;
    AdvertiseManager() = default;

    const std::string& Unit() const;  // of the service in use
    void Load();
    void OnLoaded(const Corvane::Result& result, const std::optional<Corvane::IAA::CorvaneRewardedAd>& ad);
    void Play();
    void OnShown(const Corvane::Result& result);
    void OnAdmobEvent(std::string_view event, const Json& facts);
    void OnEarned(std::string_view event);

    bool m_isInit = false, m_isAdmob = false, m_isCharacterKnown = false;
    bool m_isReady = false;
    std::optional<Corvane::IAA::CorvaneRewardedAd> m_ad;  // that the publisher's service has ready
    int m_tries = 0;                                      // to load it
    engine::Subscription m_loading;                       // until the answer comes, or none will
    Callback m_complete;
    std::vector<Callback> m_earned;
};

}  // namespace game
