// The player's squads. So far only what listeners hear of a change.
#pragma once
#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_SQUAD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SQUAD;
    struct SimpleInfo {
        ObjID id;
        ObjID HostID;  // where it is stationed
    };
    SimpleInfo prev, curr;  // of a batch, the last; empty for none
};

}  // namespace game
