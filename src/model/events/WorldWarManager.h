// When the war between servers takes place.
#pragma once
#include <cstdint>

#include "core/Enums.h"
#include "core/TSingleton.h"

namespace game {
namespace proto {
struct INFO_WORLDWAR_SCHEDULE;
}

class WorldWarManager final : public TSingleton<WorldWarManager> {
public:
    void UpdateScheduleInfo(const proto::INFO_WORLDWAR_SCHEDULE* record);  // null: the schedule isn't known
    bool IsMatchStatus(EnumServerMatchStatus status) const { return schedule.status == status; }

    struct Schedule {
        EnumServerMatchStatus status{};
        std::int64_t listUpCloseTime = 0, startTime = 0, endTime = 0;  // seconds since 1970
    } schedule;

private:
    friend TSingleton;
    WorldWarManager() = default;
};

}  // namespace game
