/*
 * Shows a window of neighbouring rows from a table of goods, which moves on with each refresh and
 * each new day. A slot's ID holds its category, place, goods and number of purchases, so it
 * describes an offer completely. The market stores only its shift and the purchases, and builds
 * the slots from them whenever it needs them. A request is first compared with the present slot,
 * then priced, and then counted as bought.
 */
#include "peer/shop/MarketHall.h"

#include "core/Enums.h"
#include "net/messages/Record.h"
#include "peer/Clock.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

static const std::vector<SampleRow>& Goods() {
    // Read once and never changed, so the pointers that RowOf returns stay valid.
    static const std::vector<SampleRow> goods = SampleRows("COMMON_BUILDING_MARKET_INFO", "[GOODS]");
    return goods;
}
static const SampleRow* RowOf(std::int64_t kind) {
    const auto row = std::ranges::find(Goods(), kind, [](const SampleRow& each) { return each.Number("KIND"); });
    return row == Goods().end() ? nullptr : &*row;
}

void MarketHall::Renew(std::int64_t day) {
    if (day == m_day) return;
    // From day 10 to day 13 the goods move by 3 places. Begin has to set the first day, or the
    // whole day number would count as a shift.
    m_shift += static_cast<std::size_t>(day - m_day);  // one for each day, even if the player was away
    m_day = day;
    m_refreshes = 0;
    m_bought = {};
}

// Each refresh moves the goods on by one place. A bargain costs the full price after the first purchase.
ObjID MarketHall::SlotAt(int place) const {
    // With 8 goods and a shift of 7, place 2 shows row (2 + 7) % 8 = 1. An empty table would mean
    // a division by zero, so callers rule that out first.
    const auto& row = Goods().at((static_cast<std::size_t>(place) + m_shift) % Goods().size());
    const int bought = m_bought.at(static_cast<std::size_t>(place));
    const auto category = place > 1 || bought > 0 ? EnumSlotCategory::Normal
                          : place == 0            ? EnumSlotCategory::SuperSale
                                                  : EnumSlotCategory::Sale;
    return ObjID(category, place, row.Number("KIND"), bought);
}
answer::INFO_BUILDING MarketHall::Building(std::int64_t now) const {
    // The next full day: at 100,000 seconds it is 172,800. Exactly at the start of a day, it is
    // the start of the following one.
    answer::INFO_BUILDING_DESC_MARKETEX market{.RefreshCount = m_refreshes,
                                               .NextRefreshTime = (now / kDaySeconds + 1) * kDaySeconds};
    for (int place = 0; place < kSlots && !Goods().empty(); ++place) market.SalesList.push_back(SlotAt(place));
    const bool hasBargain = !market.SalesList.empty() && m_bought[0] == 0;
    if (hasBargain) market.SuperSaleKIND = static_cast<std::int32_t>(market.SalesList[0].Value1());
    return {.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::MARKET, eBuildingKind::MARKET),
            .LV = 1,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(market)};
}

bool MarketHall::Offers(const ObjID& slot) const {
    // PriceOf comes first because it turns down places from kSlots on, for which SlotAt would
    // throw.
    return PriceOf(slot) && SlotAt(static_cast<int>(slot.KIND())) == slot;
}
std::optional<Price> MarketHall::PriceOf(const ObjID& slot) {
    const SampleRow* const row = RowOf(slot.Value1());
    if (!row || slot.KIND() >= kSlots) return std::nullopt;
    // The price follows the category that the slot itself claims. Only Offers checks that the
    // claim is true, so it has to be asked before anybody pays.
    const bool isFixed = slot.Category<EnumSlotCategory>() == EnumSlotCategory::Normal;
    const std::int64_t value = row->Number(isFixed ? "PriceValue" : "DiscountPriceValue");
    switch (static_cast<EnumResourcePoint>(row->Number("PriceKIND"))) {
        case EnumResourcePoint::Food:
            return Price{.food = value};
        case EnumResourcePoint::Oil:
            return Price{.oil = value};
        case EnumResourcePoint::Iron:
            return Price{.iron = value};
        case EnumResourcePoint::Dollar:
            return Price{.dollars = value};
        default:
            return Price{.gold = value};
    }
}
ObjID MarketHall::GoodsOf(const ObjID& slot) {
    const SampleRow& row = *RowOf(slot.Value1());
    const bool isCrate = row.cells.at("GoodsCategory") == "Package";
    return ObjID(isCrate ? EnumCategory::Package : EnumCategory::Item, row.Number("GoodsKIND"),
                 row.Number("GoodsCount"));
}
ObjID MarketHall::Buy(const ObjID& slot) {
    // After the first purchase at place 0, the slot returned is a Normal one with a count of 1.
    ++m_bought.at(slot.KIND());
    return SlotAt(static_cast<int>(slot.KIND()));
}
Price MarketHall::PriceOfRefresh() const {
    constexpr int kFree = 2, kGold = 10;  // as in COMMON_BUILDING_MARKET_INFO; the price doubles each time
    // The price of the next refresh: 0, 0, 10, 20, 40 and so on. The limit of 20 doublings keeps
    // the shift within 64 bits.
    return {.gold = m_refreshes < kFree ? 0 : std::int64_t{kGold} << std::min(m_refreshes - kFree, 20)};
}

}  // namespace peer
