// What the game server answers about what a guild has on the map, and its fights there.
#pragma once
#include <cstdint>

#include "peer/Answer.h"
#include "peer/guild/GuildYard.h"

namespace peer {
struct Player;

// The answers to a gift for a building, which may have finished it. `first` is the answer to the request itself.
Answers TellGift(Player& me, Answer first, const GuildYard::Building& building, std::int64_t given);
void TellInvaders(Player& me, Answers& answers);  // how the guild's fights against them go

}  // namespace peer
