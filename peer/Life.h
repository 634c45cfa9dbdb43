// A player's life at the game server, also while he is away. Who comes back lives through his orders again.
#pragma once
#include <optional>
#include <vector>

namespace peer {
struct Deed;
struct Player;

void LiveAgain(Player& me);                                     // as far as he has come
bool GoOn(Player& me);                                          // true: an event has begun anew, or another day
std::optional<int> LanguageIn(const std::vector<Deed>& deeds);  // none: nobody has told it yet

}  // namespace peer
