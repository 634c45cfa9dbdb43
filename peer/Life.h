// Lets a player's game go on with the time, also while he is away. When he comes back, the server replays his orders.
#pragma once
#include <optional>
#include <vector>

namespace peer {
struct Deed;
struct Player;

void LiveAgain(Player& me);                                     // replays the player's orders from the diary
bool GoOn(Player& me);                                          // true: a new day or a new event has begun
std::optional<int> LanguageIn(const std::vector<Deed>& deeds);  // the last one that was chosen; none: never

}  // namespace peer
