// What the game server answers to who buys something, in the shop and in the market of his base.
#pragma once
#include <cstdint>
#include <string_view>

namespace peer {
struct Player;

bool Has(Player& me, std::string_view product, std::int64_t since = 0);  // he has bought it
void DeliverAgain(Player& me);                                           // all that he has bought

}  // namespace peer
