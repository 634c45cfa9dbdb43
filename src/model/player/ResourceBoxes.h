// Finds boxes that make up for resources that the player lacks. He needn't open them himself: the request that spends
// the resources lists them.
//     std::vector<ContentValue> lacked;
//     if (Util::VerifyConsumptionsNew(prices, &lacked)) boxes = Util::FindBoxes(lacked);
#pragma once
#include <optional>
#include <span>
#include <vector>

#include "core/Ptr.h"
#include "core/content/ContentValue.h"

namespace game {
struct ItemObj;
}

namespace game::Util {

// Each box has the number to open in Value1. None when the player has too few boxes for one of the resources.
std::optional<std::vector<ObjID>> FindBoxes(std::span<const ContentValue> lacked);

// Takes as many of the boxes, in their order, as fit into the amount, and then the least that covers the rest.
std::vector<ObjID> FitBoxes(std::span<const Ptr<const ItemObj>> boxes, std::int64_t amount);

// How much of one resource the player can use for a price.
struct ResourceSupply {
    std::int64_t held = 0;
    std::int64_t inBoxes = 0;  // content of the boxes that would be opened
    bool IsEnough(std::int64_t price) const { return held + inBoxes >= price; }
};
ResourceSupply GetResourceSupply(EnumResourcePoint kind, std::int64_t price);

}  // namespace game::Util
