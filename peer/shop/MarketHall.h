// The market in the player's base, with the goods and prices of COMMON_BUILDING_MARKET_INFO.
//     if (market.Offers(slot) && Pay(me, *market.PriceOf(slot))) answer.SlotItem = market.Buy(slot);
#pragma once
#include <optional>
#include <vector>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_BUILDING.h"
#include "peer/base/Builder.h"

namespace peer {

class MarketHall {
public:
    game::answer::INFO_BUILDING Building(std::int64_t now) const;  // seconds since 1970

    bool Offers(const game::ObjID& slot) const;                    // true: the slot is on offer now
    static std::optional<Price> PriceOf(const game::ObjID& slot);  // none: the market never offers it
    static game::ObjID GoodsOf(const game::ObjID& slot);           // only for a slot that has a price
    game::ObjID Buy(const game::ObjID& slot);                      // returns the slot after the purchase
    Price PriceOfRefresh() const;
    void Refresh() { ++m_refreshes, ++m_shift, m_bought = {}; }
    void Begin(std::int64_t day) { m_day = day; }  // the day on which the player first came
    void Renew(std::int64_t day);                  // other goods on each new day, free of charge

private:
    static constexpr int kSlots = 6;
    game::ObjID SlotAt(int place) const;
    std::int64_t m_day = 0;
    int m_refreshes = 0;      // which the player has asked for today
    std::size_t m_shift = 0;  // places by which the goods have moved on
    std::array<int, kSlots> m_bought{};
};

}  // namespace peer
