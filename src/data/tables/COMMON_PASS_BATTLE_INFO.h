// Battle passes: events whose points bring the player from tier to tier. Each tier names the next with a big reward.
#pragma once
#include <algorithm>

#include "data/tables/base/COMMON_PASS_BATTLE_INFO.h"

namespace game {

class COMMON_PASS_BATTLE_INFO final : public gen::COMMON_PASS_BATTLE_INFO {
public:
    // A tier with a big reward; null for any other tier, and for a pass without a schedule.
    const tagTIER* FindBigRewardTable(std::int64_t KIND, std::int64_t PassTier) const {
        const Rows<tagTIER> tiers = GetContainerTIER(KIND);
        const bool isBig = std::ranges::find(tiers, PassTier, &tagTIER::BigReward) != tiers.end();
        return isBig && GetSCHEDULE(KIND) ? GetTIER(KIND, PassTier) : nullptr;
    }
    const tagTIER* FindFirstBigRewardTable(std::int64_t KIND) const {
        const tagTIER* const first = GetContainerTIER(KIND).First();
        return first ? FindBigRewardTable(KIND, first->BigReward) : nullptr;
    }
};

}  // namespace game
