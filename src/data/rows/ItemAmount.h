// How much an item gives when it is used: "10K" food, "5 min" of time.
#pragma once
#include <cstdint>
#include <string>

namespace game {
class ObjID;

namespace Util {
std::string MakeItemUseAmounString(std::int64_t itemKind);  // empty: the item gives no amount
std::string GetItemAmount(const ObjID& content);            // the same, but empty for contents that aren't items
}  // namespace Util
}  // namespace game
