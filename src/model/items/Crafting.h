// Whether the player can make a piece of equipment, and what it takes.
//     const Crafting craft = LookAtCraft(helmet);
//     if (craft.CanBegin()) SendHandle::SendGS_CRAFT_ITEM_REQ(helmet, 1, false);
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/ObjID.h"

namespace game {

struct Crafting {
    bool isKnown = false;  // there is such a piece, and a recipe for it
    bool canBeMade = false;
    bool isUnlocked = false;  // the player meets the recipe's requirements
    bool hasMaterials = false, canPay = false;
    ObjID price;                        // the resource, with the player's price in Value1; empty: none needed
    std::string discount;               // of a running event, such as "-20%"; usually empty
    std::int64_t priceBeforeEvent = 0;  // the amount without the event
    std::vector<ObjID> materials;       // items, with the needed count in Value1

    bool IsSoldOnly() const { return isKnown && !canBeMade; }
    bool LacksOnlyMoney() const { return isKnown && canBeMade && isUnlocked && hasMaterials && !canPay; }
    bool CanBegin() const { return isKnown && canBeMade && isUnlocked && hasMaterials && canPay; }
};
bool HasWorkshop();                       // nothing can be made without it
Crafting LookAtCraft(std::int64_t kind);  // kind of the equipment, which is also its recipe's

// The highest tier of a set at which the player can make the piece for `place`, whether or not he has the money and the
// materials; the lowest tier when there is none. Nothing for an unknown set.
std::optional<std::int32_t> FindCraftableTier(std::int64_t set, std::int64_t place);

}  // namespace game
