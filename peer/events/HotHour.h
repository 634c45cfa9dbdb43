// An hour in which builders are quicker: for a new player first when he has been there for 25 minutes, then every six
// hours.
#pragma once
#include <cstdint>

#include "net/answer/INFO_MISSION.h"

namespace peer {

class HotHour {  // times are seconds since 1970
public:
    static constexpr std::int64_t kQuickerBuilders = 950'001;  // in COMMON_BUFF_INFO

    void Begin(std::int64_t firstTime) { m_firstTime = firstTime; }  // when the player first came
    bool IsOn(std::int64_t now) const;
    game::answer::INFO_MISSION_SCHEDULE Event(std::int64_t now) const;  // also tells that it is over

private:
    std::int64_t m_firstTime = 0;
};

}  // namespace peer
