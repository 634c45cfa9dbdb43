/*
 * Takes production orders for buildings, works out their price and time, and hands out what they
 * made. An order is priced by PriceOf, begun by Make and then waits in m_work, keyed by building
 * kind, until Stop, TakeReady or Launch takes it out. Being past its end time does not remove it,
 * so the building stays busy until then. Finished missiles are added to m_missiles, the stock that
 * MissileCenter shows and Launch uses up.
 */
#include "peer/base/Arsenal.h"

#include <algorithm>

#include "net/proto/INFO_OBJID.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;

// Only the kind is kept from the id, so two ids of one kind share a slot in m_work.
static eBuildingKind BuildingOf(const proto::GS_BUILDING_PRODUCT_REQ& asked) {
    return static_cast<eBuildingKind>(ObjID(asked.BuildingID()).KIND());
}
// Missiles and all other goods have separate tables, so the category picks the table before kinds
// are compared. Null if no row has the kind.
static const SampleRow* RowOf(const ObjID& product) {
    const bool isMissile = product.Category() == EnumCategory::Missile;
    for (const auto& row :
         SampleRows(isMissile ? "COMMON_MISSILE_PRODUCT_INFO" : "COMMON_ITEM_CRAFT_INFO", "[TABLE]")) {
        if (row.Number("KIND") == static_cast<std::int64_t>(product.KIND())) return &row;
    }
    return nullptr;
}

static std::int64_t SecondsFor(const SampleRow& row, const ObjID& product) {  // 0: it is made elsewhere
    return row.Value("Properties", product.Category() == EnumCategory::Missile ? "TimeProduct.510" : "TimeProduct.610");
}

std::optional<Price> Arsenal::PriceOf(const proto::GS_BUILDING_PRODUCT_REQ& asked) const {
    const int count = asked.ProductCount();
    const ObjID product(asked.ProductID());
    const auto row = RowOf(product);
    // The row is tested first because SecondsFor reads it. An order that is over but not yet
    // collected still blocks the building here, which keeps Make from overwriting it.
    if (!row || SecondsFor(*row, product) < 1 || count < 1 || count > 100 || m_work.contains(BuildingOf(asked)))
        return {};
    // Each cost grows with the count: a row with 200 iron and a count of 5 gives 1'000 iron.
    return Price{.oil = count * row->Value("Consumptions", "Resource.2"),
                 .iron = count * row->Value("Consumptions", "Resource.3"),
                 .dollars = count * row->Value("Consumptions", "Resource.4")};
}
answer::GS_BUILDING_PRODUCT_ACK Arsenal::Make(const proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now,
                                              const Buffs& buffs) {
    const ObjID product(asked.ProductID());
    const bool isMissile = product.Category() == EnumCategory::Missile;
    // RowOf is used without a null test, so PriceOf must have returned a price for the same
    // request before.
    const std::int64_t base = SecondsFor(*RowOf(product), product);
    // Buffs shorten missiles only; other goods take the time of their row.
    const std::int64_t seconds =
        isMissile
            ? BuffValue::REQUIREMENT(buffs.Of(base, Buffs::kUnit, EnumBuffCategory::TimeProduct, EnumCategory::Missile))
            : base;
    auto& work = m_work[BuildingOf(asked)];
    // The number is raised before use, so the first order gets 4'000'501. Products are made one
    // after another: 3 pieces of 60 seconds end 180'000 ms after now.
    work = {.TaskUID = ++m_works,
            .GameObjID = asked.BuildingID(),
            .BeginTime = now,
            .EndTime = now + seconds * asked.ProductCount() * 1'000,
            .Acceleration = static_cast<std::int16_t>(isMissile ? EnumAcceleration::Product_Missile
                                                                : EnumAcceleration::Product_Item),
            .KIND = static_cast<int>(product.KIND()),
            .Count = asked.ProductCount()};
    return {.BuildingID = asked.BuildingID(), .TimedTask = {work}};
}

// The pointer leads into the map, so a caller can move EndTime through it. It is valid until that
// order is taken out.
answer::INFO_TIMEDTASK* Arsenal::Find(std::int64_t task) {
    for (auto& [building, work] : m_work) {
        if (work.TaskUID == task) return &work;
    }
    return nullptr;
}
std::vector<answer::INFO_TIMEDTASK> Arsenal::Work() const {
    std::vector<answer::INFO_TIMEDTASK> all;
    for (const auto& [building, work] : m_work) all.push_back(work);
    return all;
}
std::optional<answer::INFO_TIMEDTASK> Arsenal::Stop(const ObjID& building) {
    // Extracting frees the building at once and leaves the task to be moved into the result. An
    // idle building gives an empty node.
    auto work = m_work.extract(static_cast<eBuildingKind>(building.KIND()));
    if (work.empty()) return {};
    work.mapped().RemoveFlag = true;
    return std::move(work.mapped());
}
Arsenal::Ready Arsenal::TakeReady(std::int64_t now) {
    Ready ready;
    // The test also does the collecting: it returns true just after adding an order to `ready`, so
    // the order is erased and can't be counted twice.
    std::erase_if(m_work, [&](const auto& each) {
        const auto& work = each.second;
        if (now < work.EndTime) return false;
        if (each.first == eBuildingKind::DEPOT) return ready.timeSavers += work.Count, true;
        if (each.first == eBuildingKind::EQUIPMENT_FACTORY) return ready.steel += work.Count, true;
        if (each.first == eBuildingKind::MARKET) {
            const std::int64_t kind = work.KIND, count = work.Count;
            // The order keeps only the kind, so an item id is rebuilt from it to find the row
            // again. Every product listed there gets the order's count as its amount.
            for (const ObjID& product : RowOf(ObjID(EnumCategory::Item, kind))->Things("Product"))
                ready.goods.push_back(product.ModValue1(static_cast<std::uint64_t>(count)));
            return true;
        }
        // Whatever was made in a building not named above is stored as missiles.
        ready.missiles += work.Count;
        Store(work);
        return true;
    });
    return ready;
}
void Arsenal::Store(const answer::INFO_TIMEDTASK& made) {
    const ObjID missiles(EnumCategory::Missile, static_cast<int>(made.KIND), static_cast<int>(made.Count));
    // The content id is compared without the amount, so 5 new missiles of a kind that has 3 raise
    // its entry to 8 instead of adding a second one.
    const auto known = std::ranges::find(m_missiles, missiles.ContentID(), &ObjID::ContentID);
    if (known == m_missiles.end()) return m_missiles.push_back(missiles);
    known->SetValue1(known->Value1() + missiles.Value1());
}
answer::INFO_BUILDING Arsenal::MissileCenter(int level) const {
    return {.BuildingID = ObjID(EnumCategory::Building, eBuildingKind::MISSILE_CENTER, eBuildingKind::MISSILE_CENTER),
            .LV = level,
            .Status = static_cast<std::int8_t>(eBuildingStatus::Enable),
            .Description = ToBytes(answer::INFO_BUILDING_DESC_MISSILE{.Goods = m_missiles, .Enable = 1})};
}
std::vector<ObjID> Arsenal::Launch(int level, std::int64_t now) {
    const auto work = m_work.find(eBuildingKind::MISSILE_CENTER);
    // A finished order is stored first so that its missiles can fly in this salvo. It is erased
    // here, so TakeReady will not report it.
    if (work != m_work.end() && now >= work->second.EndTime) {  // for example while the player was away
        Store(work->second);
        m_work.erase(work);
    }
    const auto center = static_cast<std::int64_t>(eBuildingKind::MISSILE_CENTER);
    const auto row = SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]", {{"KIND", center}, {"Level", level}});
    std::vector<ObjID> launched;
    // Without a row for this level the salvo is 0 and nothing is launched. A stock smaller than
    // the salvo ends the loop early.
    for (auto left = row ? row->Value("Properties", "SalvoFire.510") : 0; left > 0 && !m_missiles.empty(); --left) {
        // The highest kind goes first, one missile a round. With 2 of kind 3, 5 of kind 1 and a
        // salvo of 4, two of each are launched.
        const auto best = std::ranges::max_element(m_missiles, {}, &ObjID::KIND);
        launched.push_back(best->ModValue1(1));
        best->SetValue1(best->Value1() - 1);
        // An entry at zero must go, or the next round could pick it and the stock would not count
        // as empty.
        if (best->Value1() == 0) m_missiles.erase(best);
    }
    return launched;
}

}  // namespace peer
