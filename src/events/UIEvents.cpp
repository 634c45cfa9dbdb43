#include "events/UIEvents.h"

#include "core/containers/HashMap.h"

namespace game {

UI_PACKAGE_OPEN::UI_PACKAGE_OPEN(const std::vector<ObjID>& all, const std::vector<ObjID>& lucky)
    : rewards(all), luckyRewards(lucky) {
    if (lucky.empty()) return;
    HashMap<std::uint64_t, std::int64_t> ordinary;
    for (const ObjID& reward : all) ordinary[reward.ContentID()] += reward.Value1();
    for (const ObjID& reward : lucky) {
        const auto found = ordinary.find(reward.ContentID());
        if (found != ordinary.end()) found->second -= reward.Value1();
    }
    rewards.clear();
    for (const auto& [contentID, amount] : ordinary) {
        if (contentID != 0 && amount > 0) rewards.emplace_back(contentID, amount);
    }
}

}  // namespace game
