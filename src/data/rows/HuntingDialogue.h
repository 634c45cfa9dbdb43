// What speech bubbles say around a fight on the field map. Lines stand in groups: of those that fit the first one
// speaks, with any of its lines.
#pragma once
#include <string_view>

#include "core/math/Random.h"

namespace game {

template <class Generated>
class HuntingDialogue : public Generated {
protected:
    // The text key of a line, or nothing.
    template <class Fits>
    std::string_view DrawLine(Fits fits) const {
        for (const auto& group : this->GetTABLE()) {
            if (!fits(group)) continue;
            const auto lines = this->GetCollectDATA(group.KIND);
            return group.KIND == 0 || lines.empty() ? std::string_view() : lines[RandomBelow(lines.size())].TextKey;
        }
        return {};
    }
    // The gap is the player's level less the monster's.
    template <class Group>
    static bool CoversGap(const Group& group, int gap) {
        constexpr int kWidestGap = 100;  // nobody speaks beyond, whatever the group says
        return -kWidestGap <= gap && gap <= kWidestGap && group.LevelGapMin <= gap && gap <= group.LevelGapMax;
    }
};

}  // namespace game
