// The items that the player has.
#pragma once
#include <cstdint>

namespace game {

class InventoryContainer {
public:
    static std::int64_t GetItemCount(std::uint64_t contentID);  // 0 when he has none
};

}  // namespace game
