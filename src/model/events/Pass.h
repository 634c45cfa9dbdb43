// What the three kinds of passes have in common: tiers that need a number of points. Each tier has a reward for all
// players, and more for those who bought the pass.
//     const Pass pass = FindSeasonPass();
//     if (pass.IsBought()) …
// PassRewardContainer knows which rewards the player has taken.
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
    std::int32_t bigReward = 0;  // number of the next tier with a big reward
    bool isAfter = false;        // an extra tier after the last regular one
};
struct Pass {
    std::uint64_t contentID = 0;
    EnumResourcePoint points{};
    std::uint64_t package = 0, plusPackage = 0;  // either one unlocks the pass; 0: there is no such package
    std::vector<PassTier> tiers = {};

    Ptr<PackageShopData> Package() const, PlusPackage() const;  // null: not in the shop
    bool IsOffered() const;
    bool IsBought() const;
};
Pass FindPass(EnumPassCategory category, std::int64_t kind);  // without tiers if there is no such pass
Pass FindSeasonPass();                                        // of the current season

}  // namespace game
