#include "platform/sdk/IAA.h"

#include "platform/sdk/CorvaneCallbackManager.h"

namespace game::Corvane {

static constexpr std::string_view kPlugin = "IAAPlugin";

static IAA::CorvaneRewardItem ReadReward(const Json& reward) {
    return {reward.At("item_id").As<std::string>(), reward.At("count").As<int>()};
}
static IAA::CorvaneRewardedAd ReadAd(const Json& ad) {
    const auto text = [&](std::string_view name) { return ad.At(name).As<std::string>(); };
    return {text("uniq_id"),
            text("iaa_type"),
            text("tracking_id"),
            text("corvane_ad_unit_id"),
            text("ad_network_ad_unit_id"),
            ReadReward(ad.At("reward"))};
}

void IAA::Init(AdNetworkType adNetworkType, Callback<> callback) {
    Ask(kPlugin, "Init", ForResult(std::move(callback)), adNetworkType);
}
void IAA::SetVolume(float volume) {
    engine::callPlugin(kPlugin, "SetVolume", volume);
}
void IAA::SetTestMode(bool isEnabled) {
    engine::callPlugin(kPlugin, "SetTestMode", isEnabled);
}
void IAA::LoadRewardedAd(std::string_view unitID, Callback<const std::optional<CorvaneRewardedAd>&> callback) {
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.IsSuccess() ? std::optional(ReadAd(answer.Data)) : std::nullopt);
    };
    Ask(kPlugin, "LoadRewardedAd", read, unitID);
}
void IAA::CorvaneRewardedAd::Show(Callback<const std::optional<CorvaneRewardItem>&> callback) const {
    const auto read = [callback = std::move(callback)](const BaseResult& answer) {
        callback(answer.CorvaneResult, answer.IsSuccess() ? std::optional(ReadReward(answer.Data)) : std::nullopt);
    };
    Ask(kPlugin, "Show", read, UniqID);
}

}  // namespace game::Corvane
