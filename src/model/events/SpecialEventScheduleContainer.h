// When special events begin and end. So far only what listeners hear of a change.
#pragma once
#include "core/ObjID.h"
#include "core/containers/HashMap.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_SPECIAL_EVENT_SCHEDULE {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SPECIAL_EVENT_SCHEDULE;
    void Add(const ObjID& id, bool removed) { updatedItemDic[id] = removed; }

    HashMap<ObjID, bool> updatedItemDic;  // true: removed
};

}  // namespace game
