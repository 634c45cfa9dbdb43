// The land of a player's base. Headquarters of level 5 open its second district; poachers hold the third until two of
// the player's squads beat them. Every half-hour an animal or a bomb appears for ten minutes, and the player is
// rewarded for catching or removing it. A plane brings supplies every ten minutes.
//     const auto won = grounds.Free(district, level);
#pragma once
#include <cstdint>
#include <set>
#include <vector>

#include "core/EnumsFwd.h"
#include "net/answer/INFO_DISTRICT.h"
#include "net/answer/INFO_EMOTION.h"

namespace peer {
struct SampleRow;

class Grounds {
public:
    // The open districts. `level` is that of the headquarters.
    std::vector<game::answer::INFO_DISTRICT> Districts(int level) const;
    std::vector<game::ObjID> Free(std::int64_t district, int level);  // rewards; none: not possible, or free already

    // Times are game time in milliseconds. Begin is told when the player first came.
    void Begin(std::int64_t now) { m_begin = now; }
    std::vector<game::answer::INFO_EMOTION> Found(std::int64_t now) const;  // an animal or a bomb, or none
    bool Take(const game::ObjID& found, std::int64_t now);                  // takes it away; false: it has already gone
    static game::answer::INFO_EMOTION Gone(const game::ObjID& found);       // tells the client to remove it
    static std::vector<game::ObjID> RewardFor(game::EnumEmotionType found);

    std::int64_t nextSupply = 0;  // when the plane can come next, in ms of game time; 0: it hasn't come yet

private:
    bool IsOpen(const SampleRow& district, int level) const;
    std::set<std::int64_t> m_freed;
    std::int64_t m_begin = 0, m_taken = 0;  // m_taken: number of the last find that was taken
};

}  // namespace peer
