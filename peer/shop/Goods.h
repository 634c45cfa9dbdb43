// The goods that players can buy here. The web application server offers them, the platform's store takes the money,
// and the game server gives the gold.
#pragma once
#include <algorithm>
#include <cstdint>
#include <span>
#include <string_view>

#include "peer/Clock.h"

namespace peer {

struct Product {
    std::string_view code;  // its name in the store
    int kind = 0;           // its number in the shop
    int group = 0;          // of the shop; 0: a monthly product
    std::string_view title;
    std::string_view price;  // in the store; empty: it is bought with coins
    int coins = 0;           // its price; below 0: it brings coins
    int gold = 0;
    // Only for special goods:
    std::string_view contents = {};  // items that come by mail
    int subGroup = 0;                // where a small shop or a popup lists it
    int points = 0;                  // they count for the rewards in that shop
    int most = 0;                    // how often each player can buy it; 0: no limit
    int shots = 0;                   // at the wheel, which the player gets instead of the contents
    int hours = 0;                   // after which the offer begins anew for everybody; 0: it never does
    bool isOfRun = false;            // it begins anew with the player's own season or challenge, which has its limit
};
// Earlier purchases don't count for the offer's limit. Where the offer begins with the player's own season or
// challenge, none counts here, and ShopAnswers.cpp checks the limit. Times are ms since 1970.
inline std::int64_t BeginOfOffer(const Product& product, std::int64_t now) {
    return product.isOfRun ? now : product.hours == 0 ? 0 : now - now % (std::int64_t{product.hours} * kHourMS);
}
inline constexpr Product kGoods[] = {
    {.code = "gold.500", .kind = 6001, .group = 6000, .title = "A chest of gold", .price = "$4.99", .gold = 500},
    {.code = "gold.900", .kind = 5001, .group = 5000, .title = "A cart of gold", .price = "$7.99", .gold = 900},
    {.code = "gold.for.coins", .kind = 6002, .group = 6000, .title = "Gold for gems", .coins = 100, .gold = 300},
    {.code = "gold.monthly", .kind = 701, .title = "A month's gold at once", .price = "$9.99", .gold = 1'500},
};
// Lowers the price of one product, once.
struct Discount {
    std::int64_t id = 0, item = 0;
    int percent = 0;
};
inline constexpr Discount kDiscount = {.id = 1, .item = 936'001, .percent = 20};

// Goods that only the shop of ./run has. Tests don't need them.
inline constexpr Product kSpecialGoods[] = {
    {.code = "coins.300", .kind = 959700, .group = 8000, .title = "A pouch of gems", .price = "$2.99", .coins = -300},
    {.code = "coins.1000", .kind = 959701, .group = 8000, .title = "A bag of gems", .price = "$7.99", .coins = -1000},
    {.code = "supplies",
     .kind = 936001,
     .group = 5000,
     .title = "Supplies for a week",
     .coins = 80,
     .contents = "(Item.201:8)(Package.1:2)"},
    {.code = "plane",
     .kind = 958590,
     .group = 5000,
     .title = "A second plane",
     .coins = 150,
     .contents = "(Item.959822:1)(Item.201:2)",
     .most = 1},
    {.code = "builder",
     .kind = 958591,
     .group = 5000,
     .title = "A second builder",
     .price = "$3.99",
     .contents = "(Item.39010:1)(Item.201:4)",
     .most = 1},
    {.code = "hero.dane",
     .kind = 936002,
     .group = 7000,
     .title = "Ten shards of Dane;They bring him to you, raise his grade, or become shards of a hero",
     .coins = 120,
     .contents = "(Item.934004:10)(Item.201:2)",
     .most = 3,
     .hours = 48},
    {.code = "level.3",
     .kind = 936003,
     .group = 9000,
     .title = "For headquarters of level 3",
     .price = "$1.99",
     .contents = "(Item.201:6)",
     .most = 1},
    {.code = "flash.crates",
     .kind = 936004,
     .group = 500000,
     .title = "Crates, today only",
     .coins = 60,
     .contents = "(Package.1:5)",
     .subGroup = 99,
     .most = 1,
     .hours = 24},
    {.code = "flash.oil",
     .kind = 936005,
     .group = 500000,
     .title = "Oil, today only",
     .price = "$0.99",
     .contents = "(Item.201:12)",
     .subGroup = 99,
     .most = 1,
     .hours = 24},
    {.code = "limited.chest",
     .kind = 936006,
     .group = 200000,
     .title = "The last chests",
     .coins = 90,
     .contents = "(Package.1:8)",
     .subGroup = 100,
     .most = 2,
     .hours = 48},
    {.code = "week.crates",
     .kind = 936007,
     .group = 800000,
     .title = "Crates of the week",
     .coins = 50,
     .contents = "(Package.1:3)",
     .subGroup = 1,
     .points = 10,
     .most = 5,
     .hours = 168},
    {.code = "week.oil",
     .kind = 936008,
     .group = 800000,
     .title = "Oil of the week",
     .price = "$2.99",
     .contents = "(Item.201:9)",
     .subGroup = 1,
     .points = 30,
     .most = 5,
     .hours = 168},
    {.code = "dollar.oil",
     .kind = 936009,
     .group = 800000,
     .title = "A dollar's worth of oil",
     .price = "$0.99",
     .contents = "(Item.201:5)",
     .subGroup = 5,
     .points = 20,
     .most = 1,
     .hours = 48},
    {.code = "dollar.crates",
     .kind = 936010,
     .group = 800000,
     .title = "A dollar's worth of crates",
     .price = "$0.99",
     .contents = "(Package.1:4)",
     .subGroup = 5,
     .points = 20,
     .most = 1,
     .hours = 48},
    {.code = "honour",
     .kind = 50020,  // the guild's gifts lead here
     .group = 900000,
     .title = "A case of medals",
     .price = "$1.99",
     .contents = "(Item.938001:10)",
     .subGroup = 7},
    {.code = "season.pass",
     .kind = 936101,
     .group = 900000,
     .title = "Elite Pass",
     .coins = 200,
     .contents = "(Package.1:5)",
     .most = 1,
     .isOfRun = true},
    {.code = "season.pass.plus",
     .kind = 936102,
     .group = 900000,
     .title = "Elite Pass Plus",
     .coins = 350,
     .contents = "(Package.1:12)",
     .most = 1,
     .isOfRun = true},
    {.code = "challenge.pass",
     .kind = 940001,
     .group = 900000,
     .title = "The marching pass",
     .coins = 150,
     .contents = "(Package.1:3)",
     .most = 1,
     .isOfRun = true},
    {.code = "newcomer.pass",
     .kind = 940004,
     .group = 900000,
     .title = "The newcomer's pass",
     .coins = 150,
     .contents = "(Package.1:3)",
     .most = 1},
    {.code = "level.pass",
     .kind = 960301,
     .group = 900000,
     .title = "The pass for all levels",
     .coins = 150,
     .contents = "(Package.1:3)",
     .most = 1},
    {.code = "wheel.shot",
     .kind = 940002,
     .group = 400000,
     .title = "The wheel",
     .coins = 10,
     .contents = "(Package.940001:1)",
     .subGroup = 200,
     .points = 1,
     .shots = 1,
     .hours = 48},
    {.code = "wheel.shots",
     .kind = 940003,
     .group = 400000,
     .title = "Five shots at the wheel",
     .coins = 45,
     .contents = "(Package.940001:5)",
     .subGroup = 200,
     .points = 5,
     .shots = 5,
     .hours = 48},
    // The shop doesn't list these.
    {.code = "season.tier", .title = "A tier of the season", .coins = 100},
    {.code = "festival.try", .title = "A try at the festival", .coins = 20},
    {.code = "mine.coins", .title = "What the guild's mine brings", .coins = -10},
    {.code = "challenge.point", .title = "Points for the challenge", .coins = 1},
    {.code = "draw.coin", .title = "Tickets", .coins = 1},
    {.code = "hero.experience", .title = "Experience for a hero", .coins = 1},
    {.code = "festival.rank", .title = "All rewards of a rank", .coins = 50},
};
inline const Product* FindProduct(std::string_view code) {
    for (const auto goods : {std::span<const Product>(kGoods), std::span<const Product>(kSpecialGoods)}) {
        const auto found = std::ranges::find(goods, code, &Product::code);
        if (found != goods.end()) return &*found;
    }
    return nullptr;
}

}  // namespace peer
