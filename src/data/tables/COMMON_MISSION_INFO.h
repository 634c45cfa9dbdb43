// Missions, achievements among them: what each asks for and gives, and which follow it.
#pragma once
#include <vector>

#include "core/containers/HashMap.h"
#include "data/tables/base/COMMON_MISSION_INFO.h"

namespace game {

class COMMON_MISSION_INFO final : public gen::COMMON_MISSION_INFO {
public:
    // Missions of special events have a table of their own, but players meet them like any other: they are added here.
    bool PostLoad() override;

    // The achievement that this one continues; 0 when it continues none.
    std::int64_t GetPrevAchievementKind(std::int64_t KIND) const;
    // Rewards that nobody can choose any more who has reached the chapter of this mission.
    std::vector<ObjID> GetRewardsDeleteList(std::int64_t KIND) const;

private:
    HashMap<std::int64_t, std::int64_t> m_prevAchievements;
};

}  // namespace game
