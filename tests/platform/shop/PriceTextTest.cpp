/*
 * Checks the text of a price times a count, for money, for testers and for coins, and a price
 * scaled by a percentage.
 */
#include <gtest/gtest.h>

#include "platform/shop/PriceText.h"

namespace game {
namespace {

TEST(PriceText, ShowsWhatTheStoreOrTheGameTakes) {
    struct Case {
        const char* name;
        ShopPrice price;
        int count;
        PurchaseMode mode;
        const char* text;
    };
    // For testers the fraction is cut before the count is applied: 5500 * 3 = 16,500, not 16,502.
    const Case cases[] = {
        {"dollars", {4.99, "USD", "$"}, 2, PurchaseMode::RealMode, "$ 9.98"},
        {"no code", {1234.5, "", "€"}, 1, PurchaseMode::RealMode, "€ 1,234.50"},
        {"whole currency", {1234.99, "JPY", "¥"}, 1, PurchaseMode::RealMode, "¥ 1,234"},
        {"testers", {5500.7, "USD", "$"}, 3, PurchaseMode::QAMode, "￦ 16,500"},
        {"coins", {4.99, "USD", "$", true, 1200}, 2, PurchaseMode::RealMode, "2,400"},
        {"many coins", {0, "", "", true, 2'000'000'000}, 2, PurchaseMode::QAMode, "4,000,000,000"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Util::GetPriceString(c.price, c.count, c.mode), c.text);
    }
    // 150 percent of 4.99 is 7.485; with KRW the fraction is dropped and 7 is left, while USD
    // keeps 7.5.
    EXPECT_EQ(Util::GetOriginPriceInfo(150, 4.99, "KRW"), 7);
    EXPECT_DOUBLE_EQ(Util::GetOriginPriceInfo(150, 5, "USD"), 7.5);
}

}  // namespace
}  // namespace game
