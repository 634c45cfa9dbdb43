// What the player has of each resource. So far only what listeners hear of a change.
#pragma once
#include <cstdint>
#include <map>

#include "core/EnumsFwd.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_RESOURCEPOINT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_RESOURCEPOINT;
    std::map<EnumResourcePoint, std::int64_t> m_diffamount;
};

}  // namespace game
