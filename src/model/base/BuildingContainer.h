// The player's buildings.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "events/GameEvent.h"

namespace game {

struct DATA_BASE_INFO_RESOURCE_BUILDING_CONSTRUCT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_RESOURCE_BUILDING_CONSTRUCT;
    std::int32_t Position = 0;  // the place that is no longer empty
};
struct DATA_BASE_INFO_SUPPLY_REWARD {  // a transport brought something
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_SUPPLY_REWARD;
    std::vector<ObjID> rewards;
    std::vector<ObjID> package;  // the packages among them
};

class BuildingContainer {
public:
    static int GetBuildingHighestLevel(eBuildingKind kind);  // 0 when he has none
};

}  // namespace game
