// What one kind of building in the home base does differently from the others. Whose differences are only of these
// kinds is a BuildingCVTO with a line in BuildingLooks.cpp; who does more derives from it.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"

namespace game {

// What its rest effect shows.
enum class Rest {
    Never,
    Idle,                 // nothing goes on there
    IdleWithoutGoods,     // and nothing waits to be taken
    IdleWithoutProducts,  // likewise, once its level has anything to make
};
enum class SpeedUp { Upgrade, AnyTask, Nothing };  // what the menu offers to speed up

struct BuildingLook {
    eBuildingKind kind{};
    std::vector<eWorldObjectOrder> menu = {};  // after the information
    std::int64_t fire = 0;                     // the effect of its fire
    std::string_view fireState = {};           // with "_idle" and "_end"
    Rest rest = Rest::Never;
    bool isCollected = false;  // a tap takes what is ready before it opens the menu
    bool isLogged = false;     // the server's statistics count the orders for its upgrade and its products
    bool isSilent = false;     // a tap only opens the menu
    bool burnsInTutorial = false;
    SpeedUp speedUp = SpeedUp::Upgrade;
    std::string_view product = {};    // the part of its model that shows while it makes something
    std::string_view idleState = {};  // of its model
};

const BuildingLook& LookOf(eBuildingKind kind);
// With the information first. While something can be sped up, that takes the upgrade's place.
std::vector<eWorldObjectOrder> MenuOf(const BuildingLook& look, bool speedsUp);

}  // namespace game
