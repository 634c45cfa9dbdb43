/*
 * Works out how much of each resource it costs to meet a requirement. ResourceNeeds finds the
 * table row for the level from LevelOf, then lets AmountOf turn each resource price of that row
 * into an amount, with buffs for some categories. A requirement for a resource is its own answer
 * and needs no row.
 */
#include "model/player/ResourceNeeds.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/buffs/BuffContents.h"

namespace game {
using namespace BuffContents;

static std::int64_t LevelOf(const ObjID& requirement) {  // the level whose price counts
    const std::int64_t level = requirement.Value1();
    if (requirement.Category() == EnumCategory::IsleOutpost) return std::max<std::int64_t>(level, 1);
    if (requirement.Category() != EnumCategory::Building) return level;
    const auto* const building = COMMON_BUILDING_INFO::Instance().GetDEFAULT(requirement.KIND());
    // Level 12 of 30 is priced as 13, level 30 as 30; without a DEFAULT row the level stays as it
    // is.
    return building && level < building->MaxLevel ? level + 1 : level;
}
// What one of a thing's prices comes to for so many things, with the discounts of the window that sells them.
static std::int64_t AmountOf(const ObjID& price, const ObjID& thing, std::int64_t level, const IQDTStandardObject& row,
                             std::int64_t times) {
    using enum EnumBuffCategory;
    const EnumCategory category = thing.Category();
    const auto inBuilding = [&](const ObjID& condition) {
        return BuffContents::Building.GetBuffedAssetConsumption(EffectID(ConsumeResource, category), price, condition)
                   .Value *
               times;
    };
    switch (category) {
        case EnumCategory::Building:
            return inBuilding(TargetCondition(category, static_cast<std::int64_t>(thing.KIND()), level));
        case EnumCategory::Lab:
            return inBuilding(TargetCondition(eBuildingKind::LAB));
        case EnumCategory::Soldier:
        case EnumCategory::Vehicle:
        case EnumCategory::Aircraft:
            // Here `times` goes into the call, while for buildings it multiplies the result. The
            // price is passed as a span of one, so element 0 is its answer.
            return Unit(static_cast<std::uint64_t>(row.GetTier()))
                .GetConsumptions(EffectID(ConsumeResourceProduct, category), {&price, 1}, times)[0]
                .Result();
        case EnumCategory::Craft:
            // Value1 of a craft also counts as a quantity: price 20, Value1 3 and `times` 2 give
            // 120.
            return price.Value1() * thing.Value1() * times;
        default:
            return price.Value1() * times;
    }
}

std::map<EnumResourcePoint, std::int64_t> Util::ResourceNeeds(const ObjID& requirement) {
    std::map<EnumResourcePoint, std::int64_t> needs;
    // Value2 0 means once: 500 of a resource stays 500, while Value2 3 makes it 1500.
    const std::int64_t times = std::max<std::int64_t>(requirement.Value2(), 1);
    if (requirement.Category() == EnumCategory::Resource) {
        needs[static_cast<EnumResourcePoint>(requirement.KIND())] = requirement.Value1() * times;
        return needs;
    }
    const std::int64_t level = LevelOf(requirement);
    // Null both when no row is found and when the row isn't an IQDTStandardObject. The caller then
    // gets an empty map, the same as for a thing that costs no resources.
    const auto* const row = dynamic_cast<const IQDTStandardObject*>(
        QdtManager::GetQDT<IQDTIdentity>(requirement.Category(), static_cast<std::int64_t>(requirement.KIND()), level,
                                         COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL));
    if (!row) return needs;
    for (const ObjID& price : row->GetConsumptions()) {
        if (price.Category() != EnumCategory::Resource) continue;
        needs[static_cast<EnumResourcePoint>(price.KIND())] = AmountOf(price, requirement, level, *row, times);
    }
    return needs;
}

}  // namespace game
