// How much an item gives when it is used: "10K" food, "5 min" of time.
#pragma once
#include <cstdint>
#include <string>

namespace game {
class ObjID;

namespace Util {
std::string MakeItemUseAmounString(std::int64_t itemKind);  // empty for one that gives no amount
std::string GetItemAmount(const ObjID& content);            // also for what may be no item: then it is empty
}  // namespace Util
}  // namespace game
