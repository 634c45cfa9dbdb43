/*
 * Works out what the guild market sells and keeps the player's purse of guild coins. Goods, prices
 * and daily limits are read from the sample tables at each call, while the purse, the shift along
 * the table and the bought places are kept here. Refresh and Renew move the shift and free the
 * places. Earn fills the purse, and Buy and Refresh draw on it through Pay.
 */
#include "peer/guild/GuildMarket.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "net/messages/Record.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// The place sets both amount and discount: place 0 sells one at 20% off, place 1 two and place 2
// three at full price. A unit price of 15 gives 1 * 15 * 80 / 100 = 12, then 30 and 45.
GuildMarket::Offer GuildMarket::At(int place, const SampleRow& row) {
    constexpr int kOnSale = 20;  // percent off the first offer
    const int count = place + 1, off = place == 0 ? kOnSale : 0;
    return {row.Things("Product").front().ModValues(static_cast<std::uint64_t>(count), static_cast<std::uint64_t>(off)),
            count * row.Value("Consumptions", "Resource.600") * (100 - off) / 100};
}
static std::vector<SampleRow> Goods() {
    return SampleRows("COMMON_ITEM_INFO", "[GUILDMARKET]");
}
std::vector<GuildMarket::Offer> GuildMarket::Offers() const {
    const std::vector<SampleRow> rows = Goods();
    std::vector<Offer> offers;
    for (int place = 0; place < kPlaces && !rows.empty(); ++place) {
        // The rows wrap round: with 5 rows and a shift of 4, the places show rows 4, 0 and 1.
        offers.push_back(At(place, rows[(static_cast<std::size_t>(place) + m_moved) % rows.size()]));
    }
    return offers;
}
bool GuildMarket::Offers(int place, std::int64_t content) const {
    const std::vector<Offer> offers = Offers();
    return place >= 0 && place < std::ssize(offers) &&
           std::cmp_equal(offers[static_cast<std::size_t>(place)].goods.ContentID(), content);
}
answer::INFO_BUILDING GuildMarket::Building() const {
    answer::INFO_BUILDING_DESC_GUILD_MARKET market{.RefreshCount = m_refreshes};
    for (const Offer& offer : Offers()) market.GoodsList.push_back(offer.goods);
    market.PurchaseIndexList.assign(m_bought.begin(), m_bought.end());
    return {.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::GUILD_MARKET, eBuildingKind::GUILD_MARKET),
            .LV = 1,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(market)};
}
answer::INFO_ASSET GuildMarket::Coins() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GuildCoin), .Value = m_coins};
}
void GuildMarket::Earn(EnumResourcePoint source, std::int64_t coins, std::int64_t day) {
    if (m_earnedOn != day) m_earned.clear();
    m_earnedOn = day;
    const auto row = SampleRowOf("COMMON_GUILD_INFO", "[GUILDCOIN]", {{"CoinType", static_cast<std::int64_t>(source)}});
    // The limit holds for the day's total: with MaxCoin 100 and 90 already earned, 25 coins become
    // 10. A source without a row has limit 0.
    coins = std::min(coins, (row ? row->Number("MaxCoin") : 0) - m_earned[source]);
    m_earned[source] += coins;
    m_coins += coins;
}
std::vector<answer::INFO_ASSET> GuildMarket::Earned(std::int64_t day) const {
    std::vector<answer::INFO_ASSET> earned;
    for (const auto source : {EnumResourcePoint::GuildCoinAmountLab, EnumResourcePoint::GuildCoinAmountBuild}) {
        const auto found = m_earned.find(source);
        // Counts of another day are still stored until the next Earn, so they are reported as 0
        // here.
        const bool counts = found != m_earned.end() && m_earnedOn == day;
        earned.push_back({.KIND = static_cast<std::int64_t>(source), .Value = counts ? found->second : 0});
    }
    return earned;
}
bool GuildMarket::Pay(std::int64_t coins) {
    if (m_coins < coins) return false;
    m_coins -= coins;
    return true;
}

std::optional<ObjID> GuildMarket::Buy(int place, std::int64_t content) {
    if (place < 0 || place >= kPlaces || m_bought.contains(place)) return std::nullopt;
    // Goes through the whole table and not just the current offers, so goods stay on sale to a
    // client whose list is out of date. The price still depends on the place.
    for (const SampleRow& row : Goods()) {
        const auto [goods, price] = At(place, row);
        if (!std::cmp_equal(goods.ContentID(), content)) continue;
        // Payment is the last check, so a refusal leaves both purse and place as they were.
        if (!Pay(price)) break;
        m_bought.insert(place);
        return goods;
    }
    return std::nullopt;
}
bool GuildMarket::Refresh() {
    constexpr std::int64_t kPrice = 10;  // as in COMMON_BUILDING_GUILD_MARKET_INFO; each refresh costs more
    // The price grows with the day's count: 10, then 20, then 30.
    if (!Pay(kPrice * (m_refreshes + 1))) return false;
    ++m_refreshes;
    ++m_moved;
    m_bought.clear();
    return true;
}
void GuildMarket::Renew(std::int64_t day) {
    const std::int64_t before = std::exchange(m_day, day);
    // The first call only records the day. Later, going from day 20000 to 20003 moves the goods on
    // by 3 rows.
    if (before == 0 || before == day) return;
    m_refreshes = 0;
    m_moved += static_cast<std::size_t>(day - before);
    m_bought.clear();
}

}  // namespace peer
