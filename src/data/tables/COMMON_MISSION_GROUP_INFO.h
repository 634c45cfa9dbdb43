// The chapters of the game's story, each with its missions.
#pragma once
#include <algorithm>

#include "data/tables/base/COMMON_MISSION_GROUP_INFO.h"

namespace game {

class COMMON_MISSION_GROUP_INFO final : public gen::COMMON_MISSION_GROUP_INFO {
public:
    // The chapter that a mission belongs to; 0 for none.
    std::int64_t GetMissionGroupKIND(std::int64_t missionKIND) const {
        const ObjID mission(EnumCategory::Mission, missionKIND);
        for (const tagTABLE& group : GetTABLE()) {
            if (std::ranges::find(group.Missions, mission) != group.Missions.end()) return group.KIND;
        }
        return 0;
    }
};

}  // namespace game
