// The tiers of season passes: the points that each takes, and what it gives with and without the pass.
#pragma once
#include <algorithm>

#include "data/tables/base/COMMON_PASS_SEASON_REWARD_INFO.h"

namespace game {

class COMMON_PASS_SEASON_REWARD_INFO final : public gen::COMMON_PASS_SEASON_REWARD_INFO {
public:
    // Whether any tier gives exactly this content in this amount.
    bool isSeasonPassPackageTypeItem(const ObjID& reward) const {
        return std::ranges::any_of(GetTIER(), [&](const tagTIER& tier) {
            return tier.Reward == reward || std::ranges::find(tier.PremiumRewards, reward) != tier.PremiumRewards.end();
        });
    }
};

}  // namespace game
