// A player's prisoner: a hero of another one, who brings in 150 food each minute, until he is let go.
//     if (const auto worked = camp.Work(now)) …
#pragma once
#include <cstdint>
#include <vector>

#include "net/answer/INFO_AtkPlunder.h"
#include "net/answer/INFO_BUILDING.h"

namespace peer {

class PrisonCamp {
public:
    static constexpr int kFood = 150;  // as in COMMON_BUILDING_POWCAMP_INFO

    // Times are game time in milliseconds.
    std::vector<game::answer::INFO_AtkPlunder> Prisoners(std::int64_t now) const;
    game::answer::INFO_BUILDING Camp(std::int64_t now) const;
    bool Work(std::int64_t now);  // false: he rests, or nobody is there
    void Release() { m_isHeld = false; }

private:
    bool m_isHeld = true;
    std::int64_t m_nextWork = 0;
};

}  // namespace peer
