// What the game server answers about purchases, in the shop and in the market of the player's base.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/ObjID.h"

namespace peer {
struct Player;
struct Product;

bool Has(Player& me, std::string_view product, std::int64_t since = 0);  // true: the player has bought it

struct Spin {  // of the wheel
    const Product* product = nullptr;
    std::size_t purchase = 0;  // its number among all of the player's purchases
    std::int64_t time = 0;     // in ms since 1970; 0: unknown
};
// Brings the letters for all that the player has bought. The prizes of these spins come when he won them: earlier, they
// would change what his older orders cost.
std::vector<Spin> DeliverAgain(Player& me);
std::vector<game::ObjID> Shoot(Player& me, const Spin& spin);  // gives the player the prizes, and returns them

}  // namespace peer
