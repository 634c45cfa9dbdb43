// A player's prisoner, another player's hero. He can work once a minute for 150 food, for a day or until his release.
//     if (prison.Work(now)) …
#pragma once
#include <cstdint>
#include <vector>

#include "net/answer/INFO_AtkPlunder.h"
#include "net/answer/INFO_BUILDING.h"
#include "peer/Clock.h"

namespace peer {

class PrisonCamp {
public:
    static constexpr int kFood = 150;  // as in COMMON_BUILDING_POWCAMP_INFO

    // Times are game time in milliseconds.
    std::vector<game::answer::INFO_AtkPlunder> Prisoners(std::int64_t now) const;
    game::answer::INFO_BUILDING Camp(std::int64_t now) const;
    bool Work(std::int64_t now);  // false: the prisoner rests, or there is none
    void Catch(std::int64_t now) { m_isHeld = true, m_caught = now; }
    void Release() { m_isHeld = false; }
    bool Goes(std::int64_t now);  // true: his day is over, and he has just been released

private:
    bool IsHeld(std::int64_t now) const { return m_isHeld && now < m_caught + kDayMS; }

    bool m_isHeld = false;
    std::int64_t m_caught = 0, m_nextWork = 0;
};

}  // namespace peer
