// Prices as the shop shows them: "$ 9.98" from the store, "2,400" in the game's coins.
//     lblPrice->text = Util::GetPackagePriceString(package);
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "platform/shop/ShopPrice.h"

namespace game {
struct MonthlyShopData;
struct PackageShopData;
}  // namespace game

namespace game::Util {

std::string GetPriceString(const ShopPrice& price, int count, PurchaseMode mode);
std::string GetPackagePriceString(const PackageShopData& packageInfo, int count = 1);
std::string GetMonthlyPriceString(const MonthlyShopData& monthlyInfo, int count = 1);

std::string GetPriceInfo(double Price, std::string_view currency);  // without the currency's sign
std::string GetQAModePriceInfo(std::int64_t BasePrice);
std::string GetCurrenySimbol(std::string_view price, std::string_view simbol);  // joins them: "$ 9.98"

// A percentage of a price; without a fraction for currencies that have no smaller unit.
double GetOriginPriceInfo(int percent, double Price, std::string_view currency);
std::string GetCoinPriceInfo(int percent, double Price);

std::string GetCurGemByString();  // the player's gems

enum class PriceTagType { NONE, CASH, GEM };
PriceTagType GetPriceTagType(const PackageShopData& packageData);

std::string ThousandSeparateString(std::int64_t value);  // "1,234,567"
std::string TwoDecimalPlacesString(double value);        // "1,234.50"

}  // namespace game::Util
