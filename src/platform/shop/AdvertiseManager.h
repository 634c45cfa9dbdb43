// Shows adverts that reward the player for watching them to the end. The caller asks the server for the reward:
//     m_isAsked = AdvertiseManager::Watch([kind](std::int32_t step) { return SendHandle::Send…(step, kind); });
//     AdvertiseManager::ShowAD([] { … });  // when the server allows it; the callback runs if no advert is ready
// There are two advert services. The server's ENABLE_ADMOB decides which one is used.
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

    static void Init(Callback ready);  // to be called once the player's data is loaded
    static void InitADX();             // the same service as with ENABLE_ADMOB, but loads at once and reports less
    static void Forget();              // the connection is lost: the next Init starts anew
    static void ForgetPlayer();        // at a log-out: the next player inherits no rewards
    static bool IsInit() { return Instance().m_isInit; }
    static void LoadAdMobRV();  // loads an advert in advance, unless one is ready
    static bool IsLoaded() { return Instance().m_isReady; }
    static bool IsAgreeTracking() { return true; }

    // Calls `ask` with 1 to ask the server whether the player may watch an advert, and with 2 for the reward after it.
    // By then the caller may be gone, so `ask` must not refer to it. False: the server can't be asked now.
    static bool Watch(const std::function<bool(std::int32_t step)>& ask);
    static void SetCompleteCallback(Callback callback) { Instance().m_complete = std::move(callback); }
    static void ShowAD(const Callback& cbLoadingFailed = {});
    static void OnForceFirstKillEvent();         // grants the reward without the advert
    static void ExecuteReconnectPostProcess();   // grants rewards that were earned while the server was away
    static void SetGameCharacter(bool isKnown);  // the publisher's service has adverts only for players whom it knows

private:
    friend TSingleton;
    AdvertiseManager() = default;

    const std::string& Unit() const;  // the advert unit of the service in use
    void Load();
    void OnLoaded(const Corvane::Result& result, const std::optional<Corvane::IAA::CorvaneRewardedAd>& ad);
    void Play();
    void OnShown(const Corvane::Result& result);
    void OnAdmobEvent(std::string_view event, const Json& facts);
    void OnEarned(std::string_view event);

    void Report(std::string_view event) const;

    bool m_isInit = false, m_isAdmob = false, m_isADX = false, m_isCharacterKnown = false;
    bool m_isReady = false;
    std::optional<Corvane::IAA::CorvaneRewardedAd> m_ad;  // what the publisher's service has loaded
    int m_tries = 0;                                      // to load an advert
    engine::Subscription m_loading;                       // an advert is being loaded; ends after a while
    // Ask for the rewards: of the next advert, of the one on the screen, and of those watched while the server was
    // away.
    Callback m_complete, m_shown;
    std::vector<Callback> m_earned;
};

}  // namespace game
