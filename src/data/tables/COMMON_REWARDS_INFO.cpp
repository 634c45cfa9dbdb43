/*
 * Picks the rewards of one type from the rows that reward ids name. The overloads build on each
 * other: a list is resolved id by id, an id by its KIND, and the row then picks the column.
 * GetRewardByType_UIAble filters the joined result and opens packages through COMMON_PACKAGE_INFO.
 */
#include "data/tables/COMMON_REWARDS_INFO.h"

#include <cstddef>
#include <iterator>

#include "data/tables/COMMON_PACKAGE_INFO.h"

namespace game {

List<ObjID> RewardsRow::GetRewardByType(COMMON_REWARDS_INFO_RewardType type) const {
    using Row = gen::COMMON_REWARDS_INFO_TABLE;
    static constexpr List<ObjID> Row::*kColumns[] = {
        // in the order of RewardType
        &Row::First, &Row::Repeat,  &Row::Random,       &Row::Rating,  &Row::FixedPoint,
        &Row::Core,  &Row::CoreBig, &Row::UI_KillBonus, &Row::Plunder,
    };
    // The enum value is the index into kColumns, so a new type needs its column at the same place.
    // A negative value would become a huge size_t and fail the bounds check like any value from 9
    // on, which gives an empty list.
    const auto place = static_cast<std::size_t>(type);
    return place < std::size(kColumns) ? this->*kColumns[place] : List<ObjID>();
}

List<ObjID> COMMON_REWARDS_INFO::GetRewardByType(std::int64_t KIND, RewardType type) const {
    const tagTABLE* const row = GetTABLE(KIND);
    return row ? row->GetRewardByType(type) : List<ObjID>();
}

List<ObjID> COMMON_REWARDS_INFO::GetRewardByType(const ObjID& rewards, RewardType type) const {
    if (rewards.Category() != EnumCategory::Rewards) return {};
    return GetRewardByType(static_cast<std::int64_t>(rewards.KIND()), type);
}

std::vector<ObjID> COMMON_REWARDS_INFO::GetRewardByType(List<ObjID> rewards, RewardType type) const {
    std::vector<ObjID> all;
    for (const ObjID& id : rewards) {
        const List<ObjID> won = GetRewardByType(id, type);
        all.insert(all.end(), won.begin(), won.end());
    }
    return all;
}

std::vector<ObjID> COMMON_REWARDS_INFO::GetRewardByType_UIAble(List<ObjID> rewards, RewardType type) const {
    std::vector<ObjID> shown;
    for (const ObjID& reward : GetRewardByType(rewards, type)) {
        const EnumCategory category = reward.Category();
        if (category == EnumCategory::Resource || category == EnumCategory::Item) {
            shown.push_back(reward);
        } else if (category == EnumCategory::Package) {
            // Elements from inside a package are passed on, whereas an element that is a reward by
            // itself matches neither branch and is left out.
            const auto contents =
                COMMON_PACKAGE_INFO::Instance().ExtractPackage(static_cast<std::int64_t>(reward.KIND()));
            shown.insert(shown.end(), contents.begin(), contents.end());
        }
    }
    return shown;
}

}  // namespace game
