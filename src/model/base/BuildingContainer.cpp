/*
 * Finds the player's buildings, works out the limits that their tables and buffs give, and passes
 * on the effects of a change. OnPreProcessData notes a building's status and readiness, and
 * OnPostProcessData compares them with the new state, so the two have to run as a pair for the
 * same building. What changed goes into the event, when there is one; buffs, goods requests and
 * the market toast don't depend on it.
 */
#include "model/base/BuildingContainer.h"

#include <algorithm>

#include "app/GameMain.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "model/User.h"
#include "model/base/BuildingKinds.h"
#include "model/buffs/BuffContents.h"
#include "model/buffs/CUserBuffManager.h"
#include "net/proto/INFO_BUILDING.h"
#include "requests/Base.h"

namespace game {
// The template's members are defined in the .inl file. Instantiating them here lets other sources
// link to them with just the header.
template class TDefaultObjContainer<BuildingContainer, ObjID, BuildingObj, DATA_BASE_INFO_BUILDING>;

using Building = Ptr<const BuildingObj>;
using Info = DATA_BASE_INFO_BUILDING::SimpleInfo;

static Info InfoOf(const HashMap<ObjID, Info>& infos, const ObjID& id) {
    const auto found = infos.find(id);
    return found == infos.end() ? Info() : found->second;
}
Info DATA_BASE_INFO_BUILDING::GetSimpleInfoPrev(const ObjID& id) const {
    return InfoOf(updatedBuildingPrevDic, id);
}
Info DATA_BASE_INFO_BUILDING::GetSimpleInfoCurr(const ObjID& id) const {
    return InfoOf(updatedBuildingCurrDic, id);
}

void DATA_BASE_INFO_BUILDING_HARVEST::AddValue(eBuildingKind kind, std::int64_t value) {
    if (kind == eBuildingKind::FARM) nFoodValue += value;
    if (kind == eBuildingKind::IRONWORKS) nIronValue += value;
    if (kind == eBuildingKind::BANK) nDollarValue += value;
}

// The only building of its kind uses the number of the kind as its position: kind number 12 with
// position 0 gives position 12. Another position is used as it is.
ObjID BuildingContainer::IDOf(eBuildingKind kind, std::int32_t position) {
    return ObjID(EnumCategory::Building, kind, position ? position : static_cast<std::int32_t>(kind));
}
ObjID BuildingContainer::ExportObjID(const proto::INFO_BUILDING& record) {
    return record.BuildingID();
}
Ptr<BuildingObj> BuildingContainer::CreateBaseObj(const ObjID& id, const proto::INFO_BUILDING&) {
    return MakeBuilding(id);
}

Building BuildingContainer::FindBuilding(eBuildingKind kind, std::int32_t position) const {
    return GetData(IDOf(kind, position));
}
Building BuildingContainer::FindBuilding(std::int32_t position) const {
    return GetData(m_byPosition.First(position));
}
std::vector<Building> BuildingContainer::FindBuildingObjList(eBuildingKind kind) const {
    return FindAll([&](const BuildingObj& building) { return building.BuildingKind() == kind; });
}
// Tries the id of an only building first and returns that building without comparing levels.
// Otherwise it searches the whole kind: levels 3, 5 and 5 give the first building with 5, and an
// empty list gives null.
Building BuildingContainer::GetBuildingHighest(eBuildingKind kind) const {
    if (const auto only = FindBuilding(kind)) return only;
    const auto all = FindBuildingObjList(kind);
    const auto highest = std::ranges::max_element(all, {}, [](const Building& one) { return one->BuildingLevel; });
    return highest == all.end() ? nullptr : *highest;
}
int BuildingContainer::GetBuildingHighestLevel(eBuildingKind kind) const {
    const auto highest = GetBuildingHighest(kind);
    return highest ? highest->BuildingLevel : 0;
}

// Kind must be the class that MakeBuilding creates for this building kind, so change the pairs
// below together with its table.
template <class Kind>
static Ptr<const Kind> The(const BuildingContainer& buildings, eBuildingKind kind) {
    return buildings.GetData<Kind>(BuildingContainer::IDOf(kind));
}
Ptr<const CastleBuildingObj> BuildingContainer::Castle() const {
    return The<CastleBuildingObj>(*this, eBuildingKind::HEAD_QUARTER);
}
Ptr<const BarrackBuildingObj> BuildingContainer::Barrack() const {
    return The<BarrackBuildingObj>(*this, eBuildingKind::BARRACK);
}
Ptr<const MissileCenterBuildingObj> BuildingContainer::MissileCenter() const {
    return The<MissileCenterBuildingObj>(*this, eBuildingKind::MISSILE_CENTER);
}
Ptr<const AirStripBuildingObj> BuildingContainer::AirStrip() const {
    return The<AirStripBuildingObj>(*this, eBuildingKind::SUPPLY_PLANE);
}
Ptr<const OperationBuildingObj> BuildingContainer::OperationCenter() const {
    return The<OperationBuildingObj>(*this, eBuildingKind::OPERATIONCENTER);
}
Ptr<const MarketBuildingObj> BuildingContainer::Market() const {
    return The<MarketBuildingObj>(*this, eBuildingKind::MARKET);
}
Ptr<const GuildMarketBuildingObj> BuildingContainer::GuildMarket() const {
    return The<GuildMarketBuildingObj>(*this, eBuildingKind::GUILD_MARKET);
}

// The points come from the hero camp's row for its current level. Without a camp or a row there
// are none.
std::int64_t BuildingContainer::GetCommanderPoint(EnumCategory units) const {
    const auto camp = FindBuilding(eBuildingKind::HEROCAMP);
    const BuildingRow* const row = camp ? camp->GetQDT() : nullptr;
    if (!row) return 0;
    const std::uint64_t points = ObjID::MakeContentID(EnumBuffCategory::CP, units);
    return ObjIDAnalyzer::FindBaseValueInBuffProperties(row->Properties, points);
}
std::pair<std::int64_t, std::int64_t> BuildingContainer::GetCommanderPoints() const {
    return {GetCommanderPoint(EnumCategory::Bionic), GetCommanderPoint(EnumCategory::Mechanic)};
}

std::int64_t BuildingContainer::GetBuildingProductLimitCount(eBuildingKind kind) const {
    const auto building = FindBuilding(kind);
    const BuildingRow* const row =
        building ? COMMON_BUILDING_INFO::Instance().GetTABLE(building->MyObjID.KIND(), building->BuildingLevel)
                 : nullptr;
    if (!row) return 0;
    for (const ObjID& property : row->Properties) {
        // The first capacity property decides what is counted. The calculation with buffs then
        // gets all properties of the row, not just this one.
        if (property.Category<EnumBuffCategory>() != EnumBuffCategory::Capacity) continue;
        return BuffContents::Building.GetBuffedQuantity(property.ContentID(), row->Properties);
    }
    return 0;
}
std::int64_t BuildingContainer::GetBuildingUnitProductLimit(EnumCategory units) const {
    switch (units) {
        case EnumCategory::Soldier:
            return GetBuildingProductLimitCount(eBuildingKind::INN);
        case EnumCategory::Vehicle:
            return GetBuildingProductLimitCount(eBuildingKind::VEHICLE_GARAGE);
        case EnumCategory::Aircraft:
            return GetBuildingProductLimitCount(eBuildingKind::AIRCRAFT_GARAGE);
        default:
            return 0;
    }
}

// Has to run while GetData still gives the old building. One that isn't known yet counts as
// Disable and not ready, so a first record with status Enable is a change of status. Both values
// are noted even without an event, because the goods request in OnPostProcessData depends on
// m_wasReady.
void BuildingContainer::OnPreProcessData(const ObjID& id, DATA_BASE_INFO_BUILDING* event) {
    const auto known = GetData(id);
    m_lastStatus = known ? known->BuildingStatus : eBuildingStatus::Disable;
    m_wasReady = known && known->ReadyForAssignGoods();
    if (!event) return;
    // emplace keeps the first entry, here and for updatedBuildingCurrDic. If one event sees a
    // building go from level 3 to 4 and then to 5, it holds 3 as the previous and 4 as the current
    // level.
    event->updatedBuildingPrevDic.emplace(id, Info{id, known ? known->BuildingLevel : 0, known != nullptr});
}

void BuildingContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                          const Ptr<BuildingObj>& building, DATA_BASE_INFO_BUILDING* event) {
    if (result == eObjContainerProcess::PostFailed) return;
    const bool removed = result == eObjContainerProcess::PostRemoved;
    const bool goodsChanged = building->ReadyForAssignGoods() != m_wasReady;
    if (event) {
        event->updatedBuildingDic[id] = removed;
        event->updatedBuildingCurrDic.emplace(id, Info{id, building->BuildingLevel, !removed});
        if (building->BuildingStatus != m_lastStatus) event->updatedStatusBuildingDic[id] = building->BuildingStatus;
        if (goodsChanged) event->changedGoodsSet.insert(id);
    }

    const bool enabled = !removed && building->BuildingStatus == eBuildingStatus::Enable;
    const BuildingRow* const row = enabled ? building->GetQDT() : nullptr;
    // A building that is removed, isn't enabled or has no row passes an empty list, so that it
    // contributes no skills.
    User::CUserBuffManager().Grant({eBuffContributor::Building, id}, row ? row->Skills : List<ObjID>());
    if (removed) return;

    // AllowAutoAssign is good for one change of readiness. If goods have just become ready, one
    // request goes out; the flag is cleared either way, so later changes send nothing until it is
    // set again.
    if (goodsChanged) {
        if (building->ReadyForAssignGoods() && building->AllowAutoAssign) {
            SendHandle::SendGS_BUILDING_ASSIGN_REQ(building->BuildingKind(), building->BuildingPosition());
        }
        building->AllowAutoAssign = false;
    }
    // The cast gives null for a building that isn't a market, so only an enabled market reserves a
    // toast, for the time when its offer changes.
    const auto* const market = enabled ? dynamic_cast<const MarketBuildingObj*>(building.get()) : nullptr;
    if (market) GameMain::ReserveMakretToast(market->nextTime);
}

}  // namespace game
