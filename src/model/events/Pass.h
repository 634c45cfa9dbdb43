// What the three kinds of passes have in common: tiers that take so many points, each with a reward for all and more
// for those who bought the pass.
//     const Pass pass = FindSeasonPass();
//     if (pass.IsBought()) …
// Which rewards the player has taken is in PassRewardContainer.
#pragma once
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "core/Ptr.h"

namespace game {
struct PackageShopData;

struct PassTier {
    std::int64_t number = 0;
    std::int32_t needPoint = 0;
    ObjID reward = {};
    std::vector<ObjID> premiumRewards = {};
    std::int32_t bigReward = 0;  // the next tier with a big one
    bool isAfter = false;        // for those who have reached the last one
};
struct Pass {
    std::uint64_t contentID = 0;
    EnumResourcePoint points{};
    std::uint64_t package = 0, plusPackage = 0;  // either buys it; 0: there is no such one
    std::vector<PassTier> tiers = {};

    Ptr<PackageShopData> Package() const, PlusPackage() const;  // null when the shop hasn't got it
    bool IsOffered() const;
    bool IsBought() const;
};
Pass FindPass(EnumPassCategory category, std::int64_t kind);  // without tiers when there is none
Pass FindSeasonPass();                                        // of the current season

}  // namespace game
