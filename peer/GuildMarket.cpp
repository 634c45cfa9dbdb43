/*
 * Sells goods for guild coins. The offers aren't stored: Offers works them out from the sample
 * rows and m_refreshes, and both Building and Buy go through it, so what is shown and what is sold
 * agree. Coins come in through Earn, up to a daily limit for each source, and go out through Pay
 * for goods and refreshes.
 */
#include "GuildMarket.h"

#include <algorithm>

#include "Bag.h"
#include "SampleRows.h"
#include "core/Enums.h"
#include "net/messages/Record.h"

namespace peer {

using namespace game;

std::vector<GuildMarket::Offer> GuildMarket::Offers() const {
    constexpr int kPlaces = 3, kOnSale = 20;  // percent off the first one
    const std::vector<SampleRow> rows = SampleRows("COMMON_ITEM_INFO", "[GUILDMARKET]");
    std::vector<Offer> offers;
    for (int place = 0; place < kPlaces && !rows.empty(); ++place) {
        // Wraps round the rows: with five rows and four refreshes the places show rows 4, 0 and 1.
        // With fewer than three rows a row comes up again, in another amount.
        const SampleRow& row = rows[static_cast<std::size_t>(place + m_refreshes) % rows.size()];
        const bool isCrate = row.cells.at("Product") == "(Package.1)";  // else barrels
        const int count = place + 1, off = place == 0 ? kOnSale : 0;
        const ObjID goods =
            isCrate ? ObjID(EnumCategory::Package, 1, count, off) : ObjID(EnumCategory::Item, 201, count, off);
        // Multiplied before it is divided, as (100 - off) / 100 alone would be 0 for the first
        // place. One piece at 30 coins costs 30 * 80 / 100 = 24.
        offers.push_back({goods, count * row.Value("Consumptions", "Resource.600") * (100 - off) / 100});
    }
    return offers;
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
    // At a MaxCoin of 100 with 80 earned today, 50 more bring only 20. Without a row the limit is
    // 0.
    coins = std::min(coins, (row ? row->Number("MaxCoin") : 0) - m_earned[source]);
    m_earned[source] += coins;
    m_coins += coins;
}
std::vector<answer::INFO_ASSET> GuildMarket::Earned(std::int64_t day) const {
    std::vector<answer::INFO_ASSET> earned;
    for (const auto source : {EnumResourcePoint::GuildCoinAmountLab, EnumResourcePoint::GuildCoinAmountBuild}) {
        const auto found = m_earned.find(source);
        // Earn drops old sums only when coins next come in, so those of another day may still be
        // here and count as 0.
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

std::optional<answer::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK> GuildMarket::Buy(
    const proto::GS_BUILDING_GUILD_MARKET_PURCHASE_REQ& asked, Bag& bag) {
    const std::vector<Offer> offers = Offers();
    const int place = asked.ItemIndex();
    if (place < 0 || place >= std::ssize(offers) || m_bought.contains(place)) return std::nullopt;
    const auto& [goods, price] = offers[static_cast<std::size_t>(place)];
    const auto id = static_cast<std::int64_t>(goods.ContentID());
    // The ID must match what the place holds now, so an order from before a refresh can't buy
    // other goods. Pay stands last because it takes the coins.
    if (asked.ItemContentID() != id || !Pay(price)) return std::nullopt;
    m_bought.insert(place);
    const bool isCrate = goods.Category() == EnumCategory::Package;
    bag.Add(isCrate ? Bag::Thing::Crate : Bag::Thing::Barrel, static_cast<int>(goods.DatabaseID()));
    return answer::GS_BUILDING_GUILD_MARKET_PURCHASE_ACK{
        .Building = Building(), .Asset = {Coins()}, .Item = bag.Items(), .ProductIndex = place, .ProductContentID = id};
}
bool GuildMarket::Refresh() {
    constexpr std::int64_t kPrice = 10;  // COMMON_BUILDING_GUILD_MARKET_INFO's; more each time
    if (!Pay(kPrice * (m_refreshes + 1))) return false;
    ++m_refreshes;
    // The places hold other goods now, so the old marks would block what he hasn't bought.
    m_bought.clear();
    return true;
}

}  // namespace peer
