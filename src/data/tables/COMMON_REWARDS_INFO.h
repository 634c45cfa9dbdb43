// Sets of rewards, such as those for beating a monster, by type: for the first time, for each further time, and so on.
#pragma once
#include <vector>

#include "data/tables/base/COMMON_REWARDS_INFO.h"

namespace game {

struct RewardsRow final : gen::COMMON_REWARDS_INFO_TABLE {
    List<ObjID> GetRewardByType(COMMON_REWARDS_INFO_RewardType type) const;
};

class COMMON_REWARDS_INFO final : public gen::COMMON_REWARDS_INFO<RewardsRow> {
public:
    using RewardType = COMMON_REWARDS_INFO_RewardType;

    // Nothing for ids that don't name a row of this table.
    List<ObjID> GetRewardByType(std::int64_t KIND, RewardType type) const;
    List<ObjID> GetRewardByType(const ObjID& rewards, RewardType type) const;
    std::vector<ObjID> GetRewardByType(List<ObjID> rewards, RewardType type) const;
    // Only rewards that windows can show one by one: resources, items, and the contents of packages.
    std::vector<ObjID> GetRewardByType_UIAble(List<ObjID> rewards, RewardType type) const;
};

}  // namespace game
