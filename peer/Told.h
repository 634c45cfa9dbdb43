// What the player was told last. The server compares it with the present, to tell the player only what has changed.
#pragma once
#include <cstdint>
#include <optional>
#include <set>
#include <vector>

#include "core/ObjID.h"
#include "peer/player/Power.h"
#include "peer/player/Rankings.h"

namespace peer {

struct Told {
    Power power;  // Power() until the player has got his first data
    std::int64_t mostPower = 0;
    Ranked first;                          // the player's figures at the very beginning; his old rank comes from them
    int castle = 0;                        // level of the headquarters; 0: not told yet
    std::vector<std::uint8_t> base;        // the base's record on the field map
    std::optional<std::size_t> districts;  // how many are open; none: not told yet
    game::ObjID found;                     // animal or bomb on the player's land; empty: none
    int researchLevels = 1;                // sum of all levels that missions have counted
    bool isIdle = false;                   // soldiers in the barrack loaf about
    bool isHotTime = false;                // the hour of quicker builders is on
    bool haveSquadsChanged = false;        // by a fight at the base, or since a hero has recovered; not told yet
    std::set<std::int64_t> away;           // other members of the guild who are offline
    std::int64_t works = 0;                // when the player was told which works of other members need help
    // hasHeardOfGuild: the player has answered a proposal, or been in a guild. isProposed: there was one since he came.
    bool hasHeardOfGuild = false, isProposed = false;
};

}  // namespace peer
