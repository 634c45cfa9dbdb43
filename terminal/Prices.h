// What things cost, as far as the screen tells, and what the shop sells.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game {

struct Seen;
struct Thing;

// The last number, as in "and pay: Food 900, now 500". None: the button tells no price.
std::optional<std::int64_t> PriceOf(const Thing& button);

// The question whether to pay hides the button that told the price, and how many he gets.
bool AsksToPay(const Seen& seen);
std::string PriceOn(const Thing& button, const Seen& seen);

struct ShopOffer {
    int number = 0;
    std::string title, price;
};
std::vector<ShopOffer> OffersOfShop();  // none: it is closed

}  // namespace game
