/*
 * Checks which shop offers are presented as new. Packages stay new until they are marked as read,
 * and that mark outlives a restart. Flash sales are announced by the call that first reports them,
 * and again only for a later run or after being forgotten.
 */
#include "data/LocalStore.h"
#include "data/local/ShopMarks.h"

namespace game {
namespace {

struct ShopMarksTest : LocalStore {};

TEST_F(ShopMarksTest, CountWhatIsNewUntilThePlayerLooks) {
    EXPECT_EQ(ShopMarks::CountNewPackages({1, 2}), 2);
    EXPECT_EQ(ShopMarks::CountNewPackages({1, 2}), 2);
    EXPECT_EQ(ShopMarks::CountNewPackages({1, 2, 3}), 1);  // new since the last call that found any
    EXPECT_EQ(ShopMarks::CountNewPackages({1}), 1);
    ShopMarks::ReadPackages({1, 2, 3});
    Restart();
    EXPECT_EQ(ShopMarks::CountNewPackages({1, 3}), 0);
    // Package 1 was read before the restart, so only 4 counts.
    EXPECT_EQ(ShopMarks::CountNewPackages({1, 4}), 1);
    EXPECT_EQ(ShopMarks::CountNewProducts({"a", "b"}), 2);
}

TEST_F(ShopMarksTest, NameALimitedProductByItsTimes) {
    using namespace std::chrono;
    const DateTime start = sys_days(2026y / March / 2) + 9h + 5min, end = sys_days(2026y / March / 12) + 10h + 30min;
    // The parts are month, day, hour and minute, joined without padding or the year: 2 March 9:05
    // gives 3295 and 12 March 10:30 gives 3121030.
    EXPECT_EQ(ShopMarks::ProductKey(31, start, end), "31_3295_3121030");
}

TEST_F(ShopMarksTest, AnnounceAFlashSaleOnceForAsLongAsItRuns) {
    const auto at = [](int minute) { return FromUnixMS(1'700'000'000'000) + std::chrono::minutes(minute); };
    // At minute 5, sale 2 is already over and is left out. Sale 1 is reported and remembered, so
    // the call at minute 6 gives nothing.
    EXPECT_EQ(ShopMarks::TakeNewSales({{1, at(10)}, {2, at(0)}}, at(5)), std::vector{1});
    EXPECT_EQ(ShopMarks::TakeNewSales({{1, at(10)}}, at(6)), std::vector<int>());
    // The first run ended at minute 10, so the same number with a new end counts as another sale.
    EXPECT_EQ(ShopMarks::TakeNewSales({{1, at(20)}}, at(11)), std::vector{1});
    ShopMarks::ForgetSales();
    EXPECT_EQ(ShopMarks::TakeNewSales({{1, at(20)}}, at(12)), std::vector{1});
}

}  // namespace
}  // namespace game
