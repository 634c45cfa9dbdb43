// An hour in which builders are quicker. A new player has the first one after 25 minutes, and then one every six hours.
#pragma once
#include <cstdint>

#include "net/answer/INFO_MISSION.h"

namespace peer {

class HotHour {  // times are seconds since 1970
public:
    static constexpr std::int64_t kQuickerBuilders = 950'001;  // in COMMON_BUFF_INFO

    void Begin(std::int64_t firstTime) { m_firstTime = firstTime; }  // firstTime: the player's first login
    bool IsOn(std::int64_t now) const;
    game::answer::INFO_MISSION_SCHEDULE Event(std::int64_t now) const;  // also tells the client that the hour is over

private:
    std::int64_t m_firstTime = 0;
};

}  // namespace peer
