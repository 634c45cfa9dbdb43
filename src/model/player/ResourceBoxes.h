// Boxes that make up for resources which the player lacks. He needn't open them himself: the request that spends the
// resources names them.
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

// With how many to open in Value1; none when he has too few for one of them.
std::optional<std::vector<ObjID>> FindBoxes(std::span<const ContentValue> lacked);

// Of these, in their order, as many as fit into the amount, and then the least that covers it.
std::vector<ObjID> FitBoxes(std::span<const Ptr<const ItemObj>> boxes, std::int64_t amount);

// How he stands with one price.
struct ResourceSupply {
    std::int64_t held = 0;
    std::int64_t inBoxes = 0;  // what the boxes hold that he would open
    bool IsEnough(std::int64_t price) const { return held + inBoxes >= price; }
};
ResourceSupply GetResourceSupply(EnumResourcePoint kind, std::int64_t price);

}  // namespace game::Util
