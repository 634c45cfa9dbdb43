/*
 * Counts a player's oil, barrels and crates; opening a crate yields barrels, and using a barrel
 * yields oil.
 */
#include "Bag.h"

#include <algorithm>

#include "core/Enums.h"

namespace peer {

using namespace game;

static const ObjID kBarrel(EnumCategory::Item, 201, 201), kCrate(EnumCategory::Package, 1, 202);

std::vector<answer::INFO_ITEM> Bag::Items() const {
    return {{.ItemID = kBarrel, .Count = m_barrels}, {.ItemID = kCrate, .Count = m_crates}};
}
answer::INFO_ASSET Bag::Oil() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::Oil), .Value = m_oil};
}
bool Bag::Holds(const ObjID& item) {
    return item.ContentID() == kBarrel.ContentID();
}

answer::GS_INVEN_USE_RESOURCE_ACK Bag::Use(const proto::GS_INVEN_USE_RESOURCE_REQ& asked) {
    constexpr int kOilInOne = 500;
    // He uses no more than he has, and a negative count becomes 0. Asked for 20 with 12 barrels,
    // it uses 12 and adds 6,000 oil.
    const int count = static_cast<int>(std::clamp<std::int64_t>(asked.Count(), 0, m_barrels));
    m_barrels -= count;
    m_oil += count * kOilInOne;
    return {.Consumption = kBarrel.ModValue1(static_cast<std::uint64_t>(count)), .Asset = {Oil()}, .Item = Items()};
}
answer::GS_INVEN_USE_PACKAGE_ACK Bag::Open(const proto::GS_INVEN_USE_PACKAGE_REQ& asked) {
    constexpr int kBarrelsInOne = 3;
    // Held to the stock in the same way: 20 asked with 15 crates opens 15 and adds 45 barrels.
    // Consumption and Rewards carry these real counts.
    const int count = static_cast<int>(std::clamp<std::int64_t>(asked.Count(), 0, m_crates));
    m_crates -= count;
    m_barrels += count * kBarrelsInOne;
    return {.Consumption = kCrate.ModValue1(static_cast<std::uint64_t>(count)),
            .Rewards = {kBarrel.ModValue1(static_cast<std::uint64_t>(count * kBarrelsInOne))},
            .Item = Items()};
}

}  // namespace peer
