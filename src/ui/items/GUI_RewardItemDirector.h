// Rewards that fly to where the player keeps them: items, elements, packages and treasures.
#pragma once
#include <vector>

#include "core/ObjID.h"

namespace game {

class GUI_RewardItemDirector {
public:
    enum class Pace { AtOnce, OneByOne };
    // With their amounts in Value1. Without any that fly it does nothing.
    static void ReserveResourceDirector(const std::vector<ObjID>& rewards, Pace pace);
    static void ReserveResourceDirectorShowALL(const std::vector<ObjID>& rewards);  // one by one, whatever they are
};

}  // namespace game
