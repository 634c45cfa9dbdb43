// Season passes: the missions, packages and buffs of each season. Its tiers are in COMMON_PASS_SEASON_REWARD_INFO.
#pragma once
#include <algorithm>

#include "data/tables/base/COMMON_PASS_SEASON_INFO.h"

namespace game {

class COMMON_PASS_SEASON_INFO final : public gen::COMMON_PASS_SEASON_INFO {
public:
    // Whether this package of the shop is the pass of any season.
    bool isSeasonPasspackage(std::uint64_t packageKIND) const {
        return packageKIND != 0 && std::ranges::any_of(GetSEASONINFO(), [&](const tagSEASONINFO& season) {
                   return season.PurchaseKIND == packageKIND || season.PlusPurchaseKIND == packageKIND;
               });
    }
};

}  // namespace game
