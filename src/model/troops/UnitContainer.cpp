/*
 * Turns unit records into objects and answers how many units the player has, by category, type or
 * kind. The container finds units through two indexes, and the counts are sums over what these
 * return. The Util functions add what lies outside the container: units in squads, and those in
 * the repair buildings and tasks. Tier, type and command cost are not stored in a unit but read
 * from its table row on each call.
 */
#include "model/troops/UnitContainer.h"

#include "core/content/ObjIDAnalyzer.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitProperties.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_UNIT.h"

namespace game {
// The template bodies come from the .inl file; this instantiation emits them here for the code
// that includes only the header.
template class TDefaultObjContainer<UnitContainer, ObjID, UnitObj, DATA_BASE_INFO_UNIT>;

void UnitObj::SetData(const proto::INFO_UNIT& record) {
    Take(Count, record.Count());
    const auto properties = Taken<std::string>(record.Properties());
    // Text this short holds no properties; Dead and InSquad then keep the values they had.
    if (properties.size() < 2) return;
    const auto told = UnitProperties::Of(properties);
    Dead = told.DeadUnit;
    InSquad = told.SquadID != 0;
}

static const IQDTBattleUnit* RowOf(std::uint64_t contentID) {
    return QdtManager::GetQDTUnit<IQDTBattleUnit>(ObjID(contentID));
}
const IQDTBattleUnit* UnitObj::GetQDTBattleInfo() const {
    return RowOf(MyObjID.ContentID());
}
EnumUnitType UnitObj::UnitType() const {
    const IQDTBattleUnit* const row = GetQDTBattleInfo();
    return row ? row->GetUnitType() : EnumUnitType::Unit_None;
}
std::int64_t UnitObj::Tier() const {
    const IQDTBattleUnit* const row = GetQDTBattleInfo();
    return row ? row->GetTier() : 0;
}
std::int64_t Util::GetCommandCostPerUnit(std::uint64_t unitContentID) {
    const IQDTBattleUnit* const row = RowOf(unitContentID);
    const EnumCategory unitClass = BuffContents::UnitClassOf(ObjID::GetCategory(unitContentID));
    const auto effect = BuffContents::EffectID(EnumBuffCategory::CC, unitClass);
    // The cost is the base value of the row's CC effect for the unit's class. Callers that divide
    // by it must test for 0 first.
    return row ? ObjIDAnalyzer::FindBaseValueInBuffProperties(row->GetBuffProperties(), effect) : 0;
}

ObjID UnitContainer::ExportObjID(const proto::INFO_UNIT& record) {
    return ObjID(static_cast<std::uint64_t>(record.ContentID()));
}
// Limits the container to the three kinds of fighting units.
bool UnitContainer::ValidateID(const ObjID& id) const {
    return id.Category() == EnumCategory::Soldier || id.Category() == EnumCategory::Vehicle ||
           id.Category() == EnumCategory::Aircraft;
}

using Units = std::vector<Ptr<const UnitObj>>;

static std::int32_t Sum(const Units& units) {
    // Added up in 64 bits and narrowed once at the end, so the total has to fit into 32 bits.
    std::int64_t sum = 0;
    for (const auto& unit : units) sum += unit->Count;
    return static_cast<std::int32_t>(sum);
}
Units UnitContainer::GetUnits(EnumCategory category) const {
    Units units;
    // Sum and the tier search use these pointers without a test, so they rely on the index naming
    // only units that the container holds.
    for (const ObjID& id : m_byCategory->GetValues(category)) units.push_back(GetData(id));
    return units;
}
Units UnitContainer::GetUnits(EnumUnitType type) const {
    Units units;
    for (const ObjID& id : m_byType->GetValues(type)) units.push_back(GetData(id));
    return units;
}
std::int32_t UnitContainer::GetCount(EnumCategory category) const {
    return Sum(GetUnits(category));
}
std::int32_t UnitContainer::GetCount(EnumUnitType type) const {
    return Sum(GetUnits(type));
}
std::int32_t UnitContainer::GetCount(EnumCategory category, std::uint64_t KIND) const {
    const auto unit = GetData(category, KIND);
    return unit ? static_cast<std::int32_t>(unit->Count) : 0;
}
std::pair<EnumCategory, std::int64_t> UnitContainer::GetHighestTierUnitInfo() const {
    // The order of the categories decides before any tier does: a single aircraft of tier 1 wins
    // over soldiers of tier 9.
    for (const EnumCategory category : {EnumCategory::Aircraft, EnumCategory::Vehicle, EnumCategory::Soldier}) {
        const auto units = GetUnits(category);
        if (units.empty()) continue;
        // Among units of equal tier the first one is taken, and the count is that of this one
        // kind, not of the whole tier.
        const auto best = std::ranges::max_element(units, {}, [](const auto& unit) { return unit->Tier(); });
        return {category, (*best)->Count};
    }
    // Without any units the count is 0.
    return {};
}

std::int64_t Util::GetUnitCountAll(EnumCategory category) {
    // With 100 in reserve, 40 in squads and 10 under repair, this gives 150.
    return User::UnitContainer().GetCount(category) + GetUnitCountInSquad(category) + GetUnitCountInHospital(category);
}
std::int64_t Util::GetUnitCountInSquad(EnumCategory category) {
    std::int64_t sum = 0;
    for (const auto& [unit, count] : User::SquadContainer().GetCategoryAllSquadUnit(category, false)) sum += count;
    return sum;
}
std::int64_t Util::GetUnitCountInHospital(EnumCategory category) {
    // Vehicles and aircraft share the maintenance building, which is why its lists are filtered by
    // category below.
    const auto building = User::BuildingContainer().FindBuilding(
        category == EnumCategory::Soldier ? eBuildingKind::HOSPITAL : eBuildingKind::MAINTENANCE);
    // Without the building the repair tasks are not looked at either.
    if (!building) return 0;
    std::int64_t sum = 0;
    for (const auto* const units : {&building->RepairUnits, &building->BuildingGoods}) {
        for (const ObjID& unit : *units) sum += unit.Category() == category ? unit.Value1() : 0;
    }
    // The repair tasks are not tied to one building here, so their units need the same filter by
    // category.
    for (const auto& task : User::UserTimedTaskManager().Of(EnumAcceleration::Repair)) {
        for (const auto& [unit, count] : task->WorkingObjects) sum += ObjID::GetCategory(unit) == category ? count : 0;
    }
    return sum;
}

}  // namespace game
