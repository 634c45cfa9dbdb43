// Adverts that reward the player for watching them: call Init once, load an advert, then show it.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "engine/Callable.h"
#include "platform/sdk/Result.h"

namespace game::Corvane {

class IAA {
public:
    enum class AdNetworkType { ADMOB = 40, FAN = 41 };
    template <class... More>
    using Callback = engine::Callable<void(const Result&, More...)>;

    struct CorvaneRewardItem {
        std::string ItemID;
        int Count = 0;
        std::string ToString() const;
    };
    struct CorvaneRewardedAd {
        std::string UniqID, IAAType, TrackingID, CorvaneAdUnitID, AdNetworkAdUnitID;
        CorvaneRewardItem RewardItem;
        std::string ToString() const;

        // The callback gets the reward that the player has earned.
        void Show(Callback<const std::optional<CorvaneRewardItem>&> callback) const;
    };

    static void Init(AdNetworkType adNetworkType, Callback<> callback);
    static void SetVolume(float volume);
    static void SetTestMode(bool isEnabled);
    static void LoadRewardedAd(std::string_view unitID, Callback<const std::optional<CorvaneRewardedAd>&> callback);
};

}  // namespace game::Corvane
