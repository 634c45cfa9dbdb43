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
    Help help;                  // as it was when the troops left
    int fights = 1;             // how many in a row the player has ordered
    std::int64_t way = 0;       // home, in milliseconds; set while the squads stay at their target
    bool isForNothing = false;  // the squads bring no plunder
    bool isGarrison = false;    // of a city or its tower
    std::int64_t gathered = 0;  // food that the squads carry
    std::int64_t iron = 0;      // that the squads have brought home
    bool hasTurned = false;     // before the squads arrived, or because nobody was there to fight
    bool hasWon = false, hasLost = false;
    int narrowWins = 0;        // wins that have cost soldiers
    bool isTakenOver = false;  // the player leads the fight himself
    bool isSeen = false;       // the player has seen how that fight ended

    // For joint attacks: those that the player leads and a friend joins, and those of a friend that the player joins.
    std::optional<game::answer::INFO_FIELD_TASK> ally;
    bool isAllyFirst = false;  // the friend fights first
    bool isImpatient = false;  // the attack starts as soon as a friend has come
    game::ObjID rally;         // the friend's joint attack that the player has joined
    std::int64_t rallyEnds = 0;
    std::int64_t joined = 0;  // the friend who goes along; 0: nobody

    bool Is(game::EnumFieldTaskState state) const { return march.State == static_cast<int>(state); }
    bool IsOf(game::EnumFieldTaskKind kind) const { return march.GameObjID.KIND() == static_cast<std::uint64_t>(kind); }
    bool IsAlone() const { return march.RallyType == static_cast<int>(game::EnumFieldTaskRally::Single); }
    bool IsVictory() const { return hasWon && !hasTurned; }
};

}  // namespace peer
