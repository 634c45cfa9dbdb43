/*
 * Works out how many units an order can take, what it costs and how long it lasts. kFactories ties
 * each factory to its storage and unit category, and the category selects the buffs that apply.
 * Most answers start from Row: without a row MostPossible gives 1, Costs is empty, Seconds is 0
 * and the price isn't acceptable. An order stores no results, so each call asks the player's
 * buildings, buffs and resources again.
 */
#include "model/troops/UnitOrder.h"

#include <algorithm>

#include "data/rows/IQDT.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"
#include "model/player/Requirements.h"
#include "model/player/ResourceBoxes.h"
#include "model/troops/UnitContainer.h"

namespace game {

using BuffContents::EffectID;
using enum eBuildingKind;

struct Factory {
    eBuildingKind kind, storage;
    EnumCategory units;
};
static constexpr Factory kFactories[] = {{BARRACK, INN, EnumCategory::Soldier},
                                         {VEHICLE_FACTORY, VEHICLE_GARAGE, EnumCategory::Vehicle},
                                         {AIRCRAFT_FACTORY, AIRCRAFT_GARAGE, EnumCategory::Aircraft}};
// An unlisted value gives a zeroed Factory instead of an error: UnitsOf(INN) finds no such factory
// and returns the zero category, while UnitsIn(INN) finds the first entry and returns Soldier.
static Factory Find(auto what, auto Factory::*by) {
    const auto* const found = std::ranges::find(kFactories, what, by);
    return found == std::end(kFactories) ? Factory() : *found;
}

EnumCategory UnitOrder::UnitsOf(eBuildingKind factory) {
    return Find(factory, &Factory::kind).units;
}
eBuildingKind UnitOrder::FactoryOf(EnumCategory units) {
    return Find(units, &Factory::units).kind;
}
EnumCategory UnitOrder::UnitsIn(eBuildingKind storage) {
    return Find(storage, &Factory::storage).units;
}
UnitRoom UnitOrder::RoomOf(eBuildingKind factory) {
    const Factory found = Find(factory, &Factory::kind);
    return {found.storage, Util::GetUnitCountAll(found.units),
            User::BuildingContainer().GetBuildingProductLimitCount(found.storage)};
}

const IQDTProductObject* UnitOrder::Row() const {
    // Also null when no building of this kind is found; callers treat both cases alike.
    const auto building = User::BuildingContainer().FindBuilding(factory);
    return building ? building->GetProductQDT(kind) : nullptr;
}

std::int64_t UnitOrder::MostByLevel() const {
    const auto building = User::BuildingContainer().FindBuilding(factory);
    const BuildingRow* const step = building ? building->GetQDT() : nullptr;
    if (!step) return 1;
    const std::int64_t most =
        BuffContents::Building.GetBuffedQuantity(EffectID(EnumBuffCategory::QuantityProduct, UnitsOf(factory)),
                                                 step->GetBuffProperties(), 1, BuffValue::eModifier::ALLOWABLE);
    return std::max<std::int64_t>(most, 1);
}
std::int64_t UnitOrder::MostPossible() const {
    const IQDTProductObject* const row = Row();
    if (!row) return 1;
    const UnitRoom room = RoomOf(factory);
    // With a level limit of 20 and 95 of 100 places taken, this is 5. When the storage is full it
    // is 0, yet the result is raised to 1, so callers still have to ask HasRoom.
    const std::int64_t limit = std::min(MostByLevel(), room.capacity - room.owned);
    std::int64_t payable = Util::GetPossibleProductQuantityByMyResources(row);
    // Boxes are considered only when resources alone don't reach the limit. The list is dropped
    // here, as PriceNow finds its own boxes.
    if (payable < limit) {
        std::vector<ObjID> boxes;
        payable = Util::GetPossibleProductQuantityByMyResourcesAndItems(row, static_cast<int>(limit), boxes);
    }
    return std::max<std::int64_t>(std::min(limit, payable), 1);
}
bool UnitOrder::HasRoom() const {
    const UnitRoom room = RoomOf(factory);
    return room.owned + count <= room.capacity;
}

std::vector<ContentValue> UnitOrder::Costs() const {
    const IQDTProductObject* const row = Row();
    if (!row) return {};
    std::vector<ContentValue> costs;
    for (const auto what : {EnumBuffCategory::ConsumeItemProduct, EnumBuffCategory::ConsumeResourceProduct}) {
        const auto prices = BuffContents::Unit(static_cast<std::uint64_t>(row->GetTier()))
                                .GetConsumptions(EffectID(what, UnitsOf(factory)), row->GetConsumptions(), count);
        for (const auto& price : prices) costs.push_back({price.ContentID, price.Result()});
    }
    return costs;
}
std::int64_t UnitOrder::Seconds() const {
    const IQDTProductObject* const row = Row();
    if (!row) return 0;
    return BuffContents::Unit(static_cast<std::uint64_t>(row->GetTier()))
        .GetBuffedTime(EffectID(EnumBuffCategory::TimeProduct, UnitsOf(factory)), row->GetBuffProperties(), {}, count);
}

UnitOrder::Price UnitOrder::PriceNow() const {
    const IQDTProductObject* const row = Row();
    if (!row) return {};
    // The check of Costs fills this, so it must run before the boxes and the gold are worked out
    // from it.
    std::vector<ContentValue> lacked;
    const bool canPay = Util::VerifyConsumptionsNew(Costs(), &lacked);
    // The gold covers both the lacking resources and the waiting time. A negative time counts as
    // 0, so that it can't lower the price.
    return {.acceptable = canPay && Util::VerifyRequirements(row->GetRequirements()),
            .boxes = Util::FindBoxes(lacked),
            .gold = Util::AssetToGold(lacked) + Util::TimeToGold(std::max<std::int64_t>(Seconds(), 0))};
}

}  // namespace game
