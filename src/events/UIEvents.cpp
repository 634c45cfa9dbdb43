/*
 * Splits a package's contents into what came normally and what luck added: `all` is merged by
 * content id, the lucky amounts are taken off again, and entries left without an id or an amount
 * are dropped.
 */
#include "events/UIEvents.h"

#include <algorithm>

namespace game {

UI_PACKAGE_OPEN::UI_PACKAGE_OPEN(const std::vector<ObjID>& all, const std::vector<ObjID>& lucky)
    : rewards(all), luckyRewards(lucky) {
    // Without luck the plain copy stays as it is, with duplicates unmerged and zero amounts kept.
    if (lucky.empty()) return;
    rewards.clear();
    const auto sameAs = [this](const ObjID& reward) {
        return std::ranges::find(rewards, reward.ContentID(), &ObjID::ContentID);
    };
    for (const ObjID& reward : all) {
        const auto same = sameAs(reward);
        if (same == rewards.end() || reward.Category() == EnumCategory::Equipment) {  // equipment isn't merged
            rewards.push_back(reward);
        } else {
            *same = same->ModValue1(same->Value1() + reward.Value1());
        }
    }
    for (const ObjID& reward : lucky) {
        const auto same = sameAs(reward);
        // With A×3 and A×2 merged to 5, a lucky A×1 leaves 4; a lucky A×5 leaves 0, which the last
        // step erases.
        if (same != rewards.end()) *same = same->ModValue1(same->Value1() - reward.Value1());
    }
    std::erase_if(rewards, [](const ObjID& reward) { return reward.ContentID() == 0 || reward.Value1() < 1; });
}

}  // namespace game
