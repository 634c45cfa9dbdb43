// Events with their schedules, and what each of their runs brings: buffs, missions, rewards.
#pragma once
#include "core/Enums.h"
#include "data/tables/base/COMMON_MISSION_EVENT_INFO.h"

namespace game {

class COMMON_MISSION_EVENT_INFO final : public gen::COMMON_MISSION_EVENT_INFO {
public:
    // Adds the hot times: they have a table of their own, but schedules look for them here. Each becomes an event with
    // one run, whose number is DEFAULT_SEQUENCE.
    bool PostLoad() override;

    Rows<tagTABLE> GetSiegeEvents() const {
        return GetCollectTABLE(static_cast<std::int64_t>(EnumEventCategory::EventIsleCity));
    }
};

}  // namespace game
