// The units that the player has at home. So far only what listeners hear of a change.
#pragma once
#include "core/ObjID.h"
#include "core/containers/HashMap.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_UNIT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_UNIT;
    void Add(const ObjID& id, bool removed) { updatedItemDic[id] = removed; }

    HashMap<ObjID, bool> updatedItemDic;  // true: removed
};

class UnitContainer {
public:
    static std::int32_t GetCount(EnumCategory category, std::uint64_t KIND);  // 0 when he has none
};

}  // namespace game
