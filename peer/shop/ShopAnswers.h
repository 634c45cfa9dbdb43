// What the game server answers about purchases, in the shop and in the market of the player's base.
#pragma once
#include <cstdint>
#include <string_view>

namespace peer {
struct Player;

bool Has(Player& me, std::string_view product, std::int64_t since = 0);  // true: the player has bought it
void DeliverAgain(Player& me);                                           // all that the player has bought

}  // namespace peer
