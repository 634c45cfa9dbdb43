// Reads prices from the texts on the screen, and lists what the shop sells.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace game {

struct Seen;
struct Thing;

// The thing's own price, or else the last number on a button that says "for", such as 500 in "Buy for 500 gold". 0: it
// is free. None: no price can be read.
std::optional<std::int64_t> PriceOf(const Thing& button);

// When the game asks whether to pay, its window hides the price and the amount: PriceOn reads them before.
bool AsksToPay(const Seen& seen);
std::string PriceOn(const Thing& button, const Seen& seen);

struct ShopOffer {
    int number = 0;
    std::string title, price;
};
std::vector<ShopOffer> OffersOfShop();  // empty: the shop is closed

}  // namespace game
