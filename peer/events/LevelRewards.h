// Rewards for the levels of the player's headquarters. Each level has a second reward, for owners of the level pass.
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "net/answer/GS_ACHIEVEMENT.h"

namespace peer {

class LevelRewards {
public:
    const std::vector<game::answer::INFO_ACHIEVEMENT>& Taken() const { return m_levels; }
    std::optional<game::answer::INFO_ACHIEVEMENT> Take(std::int64_t kind, bool isPremium);  // none: taken already

private:
    std::vector<game::answer::INFO_ACHIEVEMENT> m_levels;
};

}  // namespace peer
