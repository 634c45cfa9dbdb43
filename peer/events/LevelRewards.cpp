/*
 * Remembers which rewards were taken, with one entry per level that holds the flags of both its
 * rewards.
 */
#include "peer/events/LevelRewards.h"

#include <algorithm>

#include "core/Enums.h"

namespace peer {

using namespace game;

std::optional<answer::INFO_ACHIEVEMENT> LevelRewards::Take(std::int64_t kind, bool isPremium) {
    const auto id = static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Achievement, kind));
    auto level = std::ranges::find(m_levels, id, [](const auto& each) { return std::int64_t{each.ContentID}; });
    // The insertion can move the whole vector, so level must take the new iterator that it
    // returns.
    if (level == m_levels.end()) level = m_levels.insert(level, {.ContentID = id, .DataBaseID = kind});
    auto& isTaken = isPremium ? level->PremiumRewardFlags : level->RewardFlags;
    if (isTaken) return {};
    isTaken = true;
    return *level;
}

}  // namespace peer
