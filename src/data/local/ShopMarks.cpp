/*
 * Compares the current offers with those remembered for the player and keeps the number of new
 * ones. The `Count` functions remember the offers as soon as they have counted them, while the
 * number itself stays in LocalData until a `Read` function sets it to 0. Flash sales are handled
 * apart: their ends are remembered, so that each is announced once while it runs.
 */
#include "data/local/ShopMarks.h"

#include "core/containers/HashMap.h"
#include "data/local/CacheValue.inl"
#include "data/local/LocalData.h"

namespace game::ShopMarks {

template <class Key>
using Seen = CacheValue<HashMap<Key, bool>>;
static Seen<int> s_packages(LocalScope::User, "LvShopNewmark", {});
static Seen<std::string> s_products(LocalScope::User, "LimitedShopNewmarkEx", {});
static CacheValue<HashMap<int, DateTime>> s_saleEnds(LocalScope::User, "KPIShopHistory", {});

// Offers that are listed twice become one entry, so they are also counted once.
template <class Key>
static HashMap<Key, bool> AllSeen(const std::vector<Key>& offers) {
    HashMap<Key, bool> seen;
    for (const Key& offer : offers) seen.emplace(offer, true);
    return seen;
}
// The remembered offers are replaced, not extended. With 1 and 2 seen and 2, 3 and 4 on offer, the
// count becomes 2 and 2, 3 and 4 are remembered. The same offers then leave it at 2; if 5 joins
// them, it becomes 1.
template <class Key>
static int CountNew(const std::vector<Key>& offers, Seen<Key>& seen, CacheValue<int>& count) {
    const HashMap<Key, bool> all = AllSeen(offers);
    const auto isNew = [&](const auto& offer) { return !seen.Value().contains(offer.first); };
    if (const auto found = std::ranges::count_if(all, isNew)) {
        seen = all;
        count = static_cast<int>(found);
    }
    return count;
}

int CountNewPackages(const std::vector<int>& kinds) {
    return CountNew(kinds, s_packages, LocalData::LvShopNewCount);
}
void ReadPackages(const std::vector<int>& kinds) {
    // Also marks offers that were never counted, so they don't show up as new after the visit.
    s_packages = AllSeen(kinds);
    LocalData::LvShopNewCount = 0;
}

// Different times can give the same digits. This can't change, since players' files contain such keys.
std::string ProductKey(int packageKind, DateTime start, DateTime end) {
    const auto digits = [](DateTime time) {
        const auto day = std::chrono::floor<std::chrono::days>(time);
        const std::chrono::year_month_day date(day);
        const std::chrono::hh_mm_ss clock(time - day);
        // Numbers aren't padded: March 5, 14:07 gives "35147", and both January 11 and November 1
        // begin with "111". Year and seconds are left out.
        return std::to_string(unsigned(date.month())) + std::to_string(unsigned(date.day())) +
               std::to_string(clock.hours().count()) + std::to_string(clock.minutes().count());
    };
    return std::to_string(packageKind) + "_" + digits(start) + "_" + digits(end);
}
int CountNewProducts(const std::vector<std::string>& keys) {
    return CountNew(keys, s_products, LocalData::LimitedShopNewCount);
}
void ReadProducts(const std::vector<std::string>& keys) {
    s_products = AllSeen(keys);
    LocalData::LimitedShopNewCount = 0;
}

std::vector<int> TakeNewSales(const std::vector<FlashSale>& sales, DateTime now) {
    HashMap<int, DateTime> ends = s_saleEnds;
    // Forgetting ended sales lets a later sale of the same package be announced.
    erase_if(ends, [now](const auto& announced) { return announced.second < now; });
    std::vector<int> begun;
    for (const FlashSale& sale : sales) {
        // `emplace` fails for a package that is already remembered, even if the sale now has
        // another end. A sale that ends exactly now is no longer announced.
        if (sale.end > now && ends.emplace(sale.packageKind, sale.end).second) begun.push_back(sale.packageKind);
    }
    // Without a new sale nothing is written; ended entries are simply dropped again at the next
    // call.
    if (!begun.empty()) s_saleEnds = ends;
    return begun;
}
void ForgetSales() {
    // Sales that are still running will be announced again.
    s_saleEnds = {};
}

}  // namespace game::ShopMarks
