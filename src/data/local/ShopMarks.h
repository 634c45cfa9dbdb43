// Counts the shop offers that are new to the player, for the marks on the shops. A count stays until the player looks
// at the shop, or until a later check finds newer offers.
#pragma once
#include <string>
#include <vector>

#include "core/time/Time.h"

namespace game::ShopMarks {

// The level shop. Its offers are known by the kinds of their packages.
int CountNewPackages(const std::vector<int>& kinds);
void ReadPackages(const std::vector<int>& kinds);

// The limited shop. Its offers are known by the keys of the products on sale now.
std::string ProductKey(int packageKind, DateTime start, DateTime end);
int CountNewProducts(const std::vector<std::string>& keys);
void ReadProducts(const std::vector<std::string>& keys);

struct FlashSale {
    int packageKind = 0;
    DateTime end;
};
// Returns the packages whose sale is to be announced now. Each sale is returned only once.
std::vector<int> TakeNewSales(const std::vector<FlashSale>& sales, DateTime now);
void ForgetSales();

}  // namespace game::ShopMarks
