// A live event for new players: two missions that are done already, each for 100 oil, and a box with 500 for both.
//     if (const auto reward = board.Reward(request, bag)) answers.push_back(Make(*reward));
#pragma once
#include <array>
#include <optional>

#include "net/answer/GS_MISSION.h"
#include "net/proto/GS_MISSION.h"

namespace peer {

class Bag;

class EventBoard {
public:
    EventBoard();
    game::answer::INFO_SCHEDULE Event() const;
    std::vector<game::answer::INFO_MISSION> Missions() const;
    // None for what isn't of this event. The oil comes into the bag.
    std::optional<game::answer::GS_MISSION_REWARD_ACK> Reward(const game::proto::GS_MISSION_REWARD_REQ& asked,
                                                              Bag& bag);
    std::optional<game::answer::GS_MISSION_EVENT_FINAL_REWARD_ACK> Reward(
        const game::proto::GS_MISSION_EVENT_FINAL_REWARD_REQ& asked, Bag& bag);

private:
    const std::int64_t m_end;  // in seconds since 1970
    std::array<bool, 2> m_isTaken{};
    bool m_isBoxTaken = false;
};

}  // namespace peer
