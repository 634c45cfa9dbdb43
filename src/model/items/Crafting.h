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
    bool isUnlocked = false;  // he has what the recipe requires
    bool hasMaterials = false, canPay = false;
    ObjID price;                        // the resource, with its amount for him in Value1; empty when it takes none
    std::string discount;               // of a running event, "-20%"; mostly empty
    std::int64_t priceBeforeEvent = 0;  // the amount without it
    std::vector<ObjID> materials;       // items, with how many it takes of each

    bool IsSoldOnly() const { return isKnown && !canBeMade; }
    bool LacksOnlyMoney() const { return isKnown && canBeMade && isUnlocked && hasMaterials && !canPay; }
    bool CanBegin() const { return isKnown && canBeMade && isUnlocked && hasMaterials && canPay; }
};
bool HasWorkshop();                       // without it nothing can be made
Crafting LookAtCraft(std::int64_t kind);  // of the equipment, which its recipe shares

// The highest tier of a set at which he could make the piece for a place, had he the money and the materials; else its
// lowest. Nothing for an unknown set.
std::optional<std::int32_t> FindCraftableTier(std::int64_t set, std::int64_t place);

}  // namespace game
