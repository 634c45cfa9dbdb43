#include "model/player/ResourceNeeds.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Prices.h"

namespace game {
using namespace BuffContents;

static std::int64_t LevelOf(const ObjID& requirement) {  // the level whose price counts
    const std::int64_t level = requirement.Value1();
    if (requirement.Category() == EnumCategory::IsleOutpost) return std::max<std::int64_t>(level, 1);
    if (requirement.Category() != EnumCategory::Building) return level;
    const auto* const building = COMMON_BUILDING_INFO::Instance().GetDEFAULT(requirement.KIND());
    return building && level < building->MaxLevel ? level + 1 : level;
}
static BuffQuery DiscountOn(const ObjID& thing, std::int64_t level, const IQDTStandardObject& row) {
    using enum EnumBuffCategory;
    const EnumCategory category = thing.Category();
    switch (category) {
        case EnumCategory::Building:
            return {TargetID(category, 0), EffectID(ConsumeResource, category),
                    TargetCondition(category, static_cast<std::int64_t>(thing.KIND()), level)};
        case EnumCategory::Lab:
            return {TargetID(category, 0), EffectID(ConsumeResource, category), TargetCondition(eBuildingKind::LAB)};
        case EnumCategory::Soldier:
        case EnumCategory::Vehicle:
        case EnumCategory::Aircraft:
            return {TargetID(category, row.GetTier()), EffectID(ConsumeResourceProduct, category)};
        default:
            return {};
    }
}

std::map<EnumResourcePoint, std::int64_t> Util::ResourceNeeds(const ObjID& requirement) {
    std::map<EnumResourcePoint, std::int64_t> needs;
    const std::int64_t times = std::max<std::int64_t>(requirement.Value2(), 1);
    if (requirement.Category() == EnumCategory::Resource) {
        needs[static_cast<EnumResourcePoint>(requirement.KIND())] = requirement.Value1() * times;
        return needs;
    }
    const std::int64_t level = LevelOf(requirement);
    const auto* const row = dynamic_cast<const IQDTStandardObject*>(
        QdtManager::GetQDT<IQDTIdentity>(requirement.Category(), static_cast<std::int64_t>(requirement.KIND()), level,
                                         COMMON_BUILDING_INFO::DEFAULT_SUBLEVEL));
    if (!row) return needs;
    const BuffQuery discount = DiscountOn(requirement, level, *row);
    const std::int64_t crafts = requirement.Category() == EnumCategory::Craft ? requirement.Value1() : 1;
    for (const ObjID& price : row->GetConsumptions()) {
        if (price.Category() != EnumCategory::Resource) continue;
        needs[static_cast<EnumResourcePoint>(price.KIND())] = CalcConsumption(discount, price) * crafts * times;
    }
    return needs;
}

}  // namespace game
