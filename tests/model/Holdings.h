// Gives the player of a test resources and buildings.
//     Give(EnumResourcePoint::Food, 500);
//     Build(eBuildingKind::LAB, 3);
#pragma once
#include "handlers/Receive.h"
#include "net/answer/GS_BASE.h"

namespace game {

inline void Give(EnumResourcePoint kind, std::int64_t amount) {
    Receive(answer::GS_BASE_ASSET_UPDATE_NFY{.Assets = {{.KIND = static_cast<std::int64_t>(kind), .Value = amount}}});
}
inline void Build(eBuildingKind kind, int level) {  // as the only one of its kind
    Receive(
        answer::GS_BASE_ASSET_UPDATE_NFY{.Buildings = {{.BuildingID = ObjID(EnumCategory::Building, kind, kind),
                                                        .LV = level,
                                                        .Status = static_cast<std::int8_t>(eBuildingStatus::Enable)}}});
}

}  // namespace game
