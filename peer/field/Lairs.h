// Enemies who hide near the player's base. Those that he finds by searching stand on the map for him alone, until he
// beats them in a fight like that of an expedition.
//     const auto found = lairs.Find(kind, x, y);
//     lairs.Beat(stage);  // returns those that are gone now
#pragma once
#include <cstdint>
#include <vector>

#include "net/answer/INFO_PRIVATE.h"

namespace peer {

class Lairs {
public:
    using Pawns = std::vector<game::answer::INFO_PRIVATE_PAWN>;
    Pawns Find(std::int64_t kind, int x, int y);  // known ones stay where they are; empty: no such kind
    bool Leave(const game::ObjID& lair);          // false: it isn't there
    Pawns Beat(std::int64_t stage);
    const Pawns& All() const { return m_pawns; }
    Pawns News() const;  // all, and those that are gone: the client may have missed that

private:
    Pawns m_pawns, m_gone;
};

}  // namespace peer
