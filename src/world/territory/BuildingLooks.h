// What one kind of building in the home base does differently from the others. A kind that differs only in these points
// is a BuildingCVTO with a line in BuildingLooks.cpp; other kinds have a class that derives from BuildingCVTO.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"

namespace game {

// When a building shows its rest effect.
enum class Rest {
    Never,
    Idle,                 // while it has no task
    IdleWithoutGoods,     // and no goods wait to be taken
    IdleWithoutProducts,  // the same, but only at levels that make something
};
enum class SpeedUp { Upgrade, AnyTask, Nothing };  // what the menu offers to speed up

struct BuildingLook {
    eBuildingKind kind{};
    std::vector<eWorldObjectOrder> menu = {};  // orders after the information
    std::int64_t fire = 0;                     // effect while it burns; 0: none
    std::string_view fireState = {};           // its animations, without "_idle" and "_end"
    Rest rest = Rest::Never;
    bool isCollected = false;  // a tap takes goods that are ready; without any it opens the menu
    bool isLogged = false;     // the server's statistics count the orders to upgrade it and to produce there
    bool isSilent = false;     // a tap neither unlocks the building nor shows its name or plays a sound
    bool burnsInTutorial = false;
    SpeedUp speedUp = SpeedUp::Upgrade;
    std::string_view product = {};    // the part of the model that shows while something is made
    std::string_view idleState = {};  // the animation that the model begins with
};

const BuildingLook& LookOf(eBuildingKind kind);
// The orders of a menu, with the information first. While a task can be sped up, that order replaces the upgrade.
std::vector<eWorldObjectOrder> MenuOf(const BuildingLook& look, bool speedsUp);

}  // namespace game
