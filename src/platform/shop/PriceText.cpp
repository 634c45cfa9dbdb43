/*
 * Turns amounts into the text that the shop shows. GetPriceString chooses between coins, QAMode
 * and the store's currency; the package and monthly variants only pass it the current purchase
 * mode. All number texts end in the two Format helpers, which group the thousands.
 */
#include "platform/shop/PriceText.h"

#include <cmath>

#include "core/text/Format.h"
#include "core/text/Number.h"
#include "platform/shop/PaymentManager.h"

namespace game::Util {

static bool IsWholeCurrency(std::string_view currency) {
    return currency == "KRW" || currency == "JPY";
}

std::string GetPriceString(const ShopPrice& price, int count, PurchaseMode mode) {
    // The coin price is widened first, so the multiplication is done in 64 bits.
    if (price.IsUseCoin) return ThousandSeparateString(std::int64_t{price.NecessaryCoin} * count);
    if (mode == PurchaseMode::QAMode) return GetQAModePriceInfo(ToInteger<std::int64_t>(price.CurrentPrice) * count);
    return GetCurrenySimbol(GetPriceInfo(price.CurrentPrice * count, price.Currency), price.CurrencySymbol);
}
std::string GetPackagePriceString(const PackageShopData& packageInfo, int count) {
    return GetPriceString(packageInfo, count, PaymentManager::CurrentPurchaseMode());
}
std::string GetMonthlyPriceString(const MonthlyShopData& monthlyInfo, int count) {
    return GetPriceString(monthlyInfo, count, PaymentManager::CurrentPurchaseMode());
}

std::string GetPriceInfo(double Price, std::string_view currency) {
    return IsWholeCurrency(currency) ? ThousandSeparateString(ToInteger<std::int64_t>(Price))
                                     : TwoDecimalPlacesString(Price);
}
std::string GetQAModePriceInfo(std::int64_t BasePrice) {
    return "￦ " + ThousandSeparateString(BasePrice);
}
std::string GetCurrenySimbol(std::string_view price, std::string_view simbol) {
    return std::string(simbol).append(" ").append(price);
}

// Returns the percentage itself, not the price less that part: 15 percent of 990 KRW is 148.5 and
// becomes 148, while 25 percent of 9.98 USD stays 2.495. An empty currency counts as one without a
// fraction.
double GetOriginPriceInfo(int percent, double Price, std::string_view currency) {
    const double part = percent / 100.0 * Price;
    return currency.empty() || IsWholeCurrency(currency) ? std::trunc(part) : part;
}
std::string GetCoinPriceInfo(int percent, double Price) {
    return ThousandSeparateString(ToInteger<std::int64_t>(percent / 100.0 * Price));
}

std::string GetCurGemByString() {
    return ThousandSeparateString(PaymentManager::CurCoin());
}

PriceTagType GetPriceTagType(const PackageShopData& packageData) {
    return packageData.IsUseCoin ? PriceTagType::GEM : PriceTagType::CASH;
}

std::string ThousandSeparateString(std::int64_t value) {
    return *Format("{0:N0}", value);
}
std::string TwoDecimalPlacesString(double value) {
    return *Format("{0:N2}", value);
}

}  // namespace game::Util
