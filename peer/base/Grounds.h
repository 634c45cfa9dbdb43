// The land of a player's base. The fifth headquarters open its second district; poachers hold the third, until two
// of his squads beat them. Every half-hour an animal walks through it for ten minutes, or a bomb lies there: who
// catches the one or removes the other gets something. A plane brings supplies every ten minutes.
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
    // Open ones; the level is that of his headquarters.
    std::vector<game::answer::INFO_DISTRICT> Districts(int level) const;
    std::vector<game::ObjID> Free(std::int64_t district, int level);  // what that brings; none: it can't be, or is free

    // Times are game time in milliseconds, of which the first is when he came.
    void Begin(std::int64_t now) { m_begin = now; }
    std::vector<game::answer::INFO_EMOTION> Found(std::int64_t now) const;  // one, or none
    bool Take(const game::ObjID& found, std::int64_t now);                  // away; false: it has gone
    static game::answer::INFO_EMOTION Gone(const game::ObjID& found);  // the client keeps what it isn't told to forget
    static std::vector<game::ObjID> RewardFor(game::EnumEmotionType found);

    std::int64_t nextSupply = 0;  // by plane, in milliseconds of game time; 0: none has come yet

private:
    bool IsOpen(const SampleRow& district, int level) const;
    std::set<std::int64_t> m_freed;
    std::int64_t m_begin = 0, m_taken = 0;  // the second is the number of the last one
};

}  // namespace peer
