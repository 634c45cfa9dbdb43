// The forgotten laboratory: its stages, the heroes that they admit, and the rewards for daily and total points.
#pragma once
#include "data/tables/base/COMMON_FORGOTTENLABORATORY_INFO.h"

namespace game {

class COMMON_FORGOTTENLABORATORY_INFO final : public gen::COMMON_FORGOTTENLABORATORY_INFO {
public:
    // These return -1 for a level without stages, and for an unknown stage.
    std::int64_t GetFirstKindOnLevel(int level) const {
        const tagTABLE* const stage = GetKindOfLevel(level).First();
        return stage ? stage->KIND : -1;
    }
    int GetLevelByKIND(std::int64_t KIND) const {
        const tagTABLE* const stage = GetTABLE(KIND);
        return stage ? stage->LevelOfDifficulty : -1;
    }
    // True if the stage admits only some heroes, although the name says the opposite.
    bool IsEmptyRestriction(std::int64_t KIND) const {
        const tagTABLE* const stage = GetTABLE(KIND);
        return stage && stage->HeroRestrictionKIND != 0 && GetRESTRICTIONTABLE(stage->HeroRestrictionKIND);
    }

    // The reward for a day's points. The default row is shown while the points don't earn any.
    const tagDAILYREWARDTABLE* GetDailyRewardScoreTable(int score) const {
        for (const tagDAILYREWARDTABLE& reward : GetDAILYREWARDTABLE()) {
            if (reward.MinScore <= score && score <= reward.MaxScore) return &reward;
        }
        return nullptr;
    }
    const tagDAILYREWARDTABLE* GetDefaultDailyRewardTable() const {
        return GetDAILYREWARDTABLE(DEFAULT_VIEW_DAILY_REWARD_KIND);
    }
};

}  // namespace game
