// Which offers of the shops are new to the player. A mark shows how many the last check found that found any, until the
// player looks at the shop.
#pragma once
#include <string>
#include <vector>

#include "core/time/Time.h"

namespace game::ShopMarks {

// The level shop, by its packages' kinds.
int CountNewPackages(const std::vector<int>& kinds);
void ReadPackages(const std::vector<int>& kinds);

// The limited shop, by the keys of the products on sale now.
std::string ProductKey(int packageKind, DateTime start, DateTime end);
int CountNewProducts(const std::vector<std::string>& keys);
void ReadProducts(const std::vector<std::string>& keys);

struct FlashSale {
    int packageKind = 0;
    DateTime end;
};
// Those to announce now: each once for as long as it runs.
std::vector<int> TakeNewSales(const std::vector<FlashSale>& sales, DateTime now);
void ForgetSales();

}  // namespace game::ShopMarks
