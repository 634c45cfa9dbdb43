// One of the player's marches, and what comes of it.
#pragma once
#include <cstdint>
#include <optional>

#include "core/Enums.h"
#include "core/ObjID.h"
#include "net/answer/INFO_FIELD.h"
#include "peer/player/Power.h"

namespace peer {

struct Trip {
    game::answer::INFO_FIELD_TASK march;
    Help help;                  // that his troops had when they left
    int fights = 1;             // that they are out for, one after the other
    std::int64_t way = 0;       // home, in milliseconds, while they stay there
    bool isForNothing = false;  // they bring no plunder
    bool isGarrison = false;    // of a city or its tower
    std::int64_t gathered = 0;  // food that they carry
    std::int64_t iron = 0;      // that they have brought home
    bool hasTurned = false;     // before they were there, or found nobody to fight
    bool hasWon = false, hasLost = false;
    int narrowWins = 0;        // that have cost soldiers
    bool isTakenOver = false;  // the fight: he leads it
    bool isSeen = false;       // how that has ended

    // A joint attack, with who has come to his, or that of a friend in which he takes part.
    std::optional<game::answer::INFO_FIELD_TASK> ally;
    bool isAllyFirst = false;  // to fight
    bool isImpatient = false;  // it starts as soon as a friend has come
    game::ObjID rally;         // the friend's
    std::int64_t rallyEnds = 0;
    std::int64_t joined = 0;  // the friend who goes along; 0: nobody

    bool Is(game::EnumFieldTaskState state) const { return march.State == static_cast<int>(state); }
    bool IsOf(game::EnumFieldTaskKind kind) const { return march.GameObjID.KIND() == static_cast<std::uint64_t>(kind); }
    bool IsAlone() const { return march.RallyType == static_cast<int>(game::EnumFieldTaskRally::Single); }
    bool IsVictory() const { return hasWon && !hasTurned; }
};

}  // namespace peer
