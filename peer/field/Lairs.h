// Enemies who hide near the base: whom the player finds by his search stands on the map for him alone, until
// he has beaten them as on an expedition.
//     const auto found = lairs.Find(kind, x, y);
//     lairs.Beat(stage);  // who is gone now
#pragma once
#include <cstdint>
#include <vector>

#include "net/answer/INFO_PRIVATE.h"

namespace peer {

class Lairs {
public:
    using Pawns = std::vector<game::answer::INFO_PRIVATE_PAWN>;
    Pawns Find(std::int64_t kind, int x, int y);  // those that are known stay where they are; empty: there are none
    bool Leave(const game::ObjID& lair);          // false: it isn't there
    Pawns Beat(std::int64_t stage);
    const Pawns& All() const { return m_pawns; }

private:
    Pawns m_pawns;
};

}  // namespace peer
