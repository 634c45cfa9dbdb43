// The items that the player has.
#pragma once
#include <cstdint>

namespace game {
class ObjID;
namespace proto {
template <class T>
class List;
struct INFO_ITEM;
}  // namespace proto

class InventoryContainer {
public:
    static std::int64_t GetItemCount(std::uint64_t contentID);  // 0 when he has none
    static void Upsert(const proto::List<proto::INFO_ITEM>& items);
    // Tells listeners what they are for, so that they fly there.
    static void Upsert(const ObjID& target, const proto::List<proto::INFO_ITEM>& items);
};

}  // namespace game
