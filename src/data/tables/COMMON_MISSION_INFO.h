// Missions and achievements: what each asks for and gives, and which missions follow it.
#pragma once
#include <vector>

#include "core/containers/HashMap.h"
#include "data/tables/base/COMMON_MISSION_INFO.h"

namespace game {

class COMMON_MISSION_INFO final : public gen::COMMON_MISSION_INFO {
public:
    // Adds the missions of special events: they have a table of their own, but players meet them like any other.
    bool PostLoad() override;

    // The achievement that this one continues; 0 when it continues none.
    std::int64_t GetPrevAchievementKind(std::int64_t KIND) const;
    // Rewards that a player can't choose any more once he has reached the chapter of this mission.
    std::vector<ObjID> GetRewardsDeleteList(std::int64_t KIND) const;

private:
    HashMap<std::int64_t, std::int64_t> m_prevAchievements;
};

}  // namespace game
