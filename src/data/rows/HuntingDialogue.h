// A table of lines for speech bubbles around a fight on the field map. The lines are in groups: the first group whose
// conditions are met provides a random one.
#pragma once
#include <string_view>

#include "core/math/Random.h"

namespace game {

template <class Generated>
class HuntingDialogue : public Generated {
protected:
    // The text key of a line; empty: nothing is said.
    template <class Fits>
    std::string_view DrawLine(Fits fits) const {
        for (const auto& group : this->GetTABLE()) {
            if (!fits(group)) continue;
            const auto lines = this->GetCollectDATA(group.KIND);
            return group.KIND == 0 || lines.empty() ? std::string_view() : lines[RandomBelow(lines.size())].TextKey;
        }
        return {};
    }
    // `gap` is the player's level minus the monster's.
    template <class Group>
    static bool CoversGap(const Group& group, int gap) {
        constexpr int kWidestGap = 100;  // beyond it nothing is said, whatever the group allows
        return -kWidestGap <= gap && gap <= kWidestGap && group.LevelGapMin <= gap && gap <= group.LevelGapMax;
    }
};

}  // namespace game
