// Rewards for logging in: one a day, in series of seven.
#pragma once
#include <optional>
#include <vector>

#include "net/answer/GS_COMMANDER.h"
#include "net/proto/GS_COMMANDER.h"
#include "peer/items/Inventory.h"

namespace peer {

class Attendance {
public:
    game::answer::INFO_ATTENDANCE Run() const;
    std::optional<game::answer::GS_COMMANDER_ATTENDANCE_REWARD_ACK> Reward(
        const game::proto::GS_COMMANDER_ATTENDANCE_REWARD_REQ& asked, std::int64_t now, const Inventory::Giver& give);

private:
    std::vector<int> m_chosen;    // the reward chosen on each day of this series
    std::int64_t m_attended = 0;  // when the last reward was taken, in seconds since 1970
};

}  // namespace peer
