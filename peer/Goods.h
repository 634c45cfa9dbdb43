// What can be bought from the servers here. The web application server offers it, the platform's store takes the money,
// the game server gives the gold.
#pragma once
#include <algorithm>
#include <string_view>

namespace peer {

struct Product {
    std::string_view code;  // by which the store knows it
    int kind = 0;           // by which the shop does
    int group = 0;          // of the shop; 0: a monthly product
    std::string_view title;
    std::string_view price;  // in the store; empty: it costs coins
    int coins = 0;
    int gold = 0;
};
inline constexpr Product kGoods[] = {
    {.code = "gold.500", .kind = 6001, .group = 6000, .title = "A chest of gold", .price = "$4.99", .gold = 500},
    {.code = "gold.900", .kind = 5001, .group = 5000, .title = "A cart of gold", .price = "$7.99", .gold = 900},
    {.code = "gold.for.coins", .kind = 6002, .group = 6000, .title = "Gold for coins", .coins = 100, .gold = 300},
    {.code = "gold.monthly", .kind = 701, .title = "Gold every day", .price = "$9.99", .gold = 50},
};
inline const Product* FindProduct(std::string_view code) {
    const auto* const found = std::ranges::find(kGoods, code, &Product::code);
    return found == std::end(kGoods) ? nullptr : found;
}

}  // namespace peer
