// What a player was last told, so that he hears of what has changed since.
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
    Power power;  // none at all before he has had his first data
    std::int64_t mostPower = 0;
    Ranked first;                                      // where he stood as he came
    int castle = 0;                                    // its level; 0: not yet
    std::vector<std::uint8_t> base;                    // as the map shows it
    std::optional<std::size_t> districts;              // that he knows to be open, once he has asked
    game::ObjID found;                                 // on his land; empty: nothing
    int researchLevels = 1;                            // that his missions know of
    bool isIdle = false;                               // that his soldiers loaf about
    bool isHotTime = false;                            // of the builders' hour
    bool hasDefended = false;                          // his base, and hasn't been told what that has changed
    std::set<std::int64_t> away;                       // of his guild's other members
    std::int64_t works = 0;                            // when he was told of theirs
    bool hasHeardOfGuild = false, isProposed = false;  // and has answered that, or been in one
};

}  // namespace peer
