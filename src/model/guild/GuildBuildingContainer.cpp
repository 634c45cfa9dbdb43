/*
 * Fills the stored buildings of the guild from records, derives their land from position, kind and
 * level, and answers questions about counts, connected land and costs. For a batch, SetPrev and
 * SetCurr collect snapshots in one event, AllowDispatchEvent raises it together with the status
 * changes, and OnPostProcessData and OnPostWork hand out the buffs. ModifyHP and
 * ModifyContribution take a shorter way: they change the stored building in place and raise a
 * small event of their own. The queries start from the index by kind, or search all buildings with
 * FindAll.
 */
#include "model/guild/GuildBuildingContainer.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_GUILD_BUILDING_INFO.h"
#include "events/FieldEvents.h"
#include "model/field/GuildAreas.h"
#include "model/guild/MyGuild.h"
#include "model/player/Prices.h"
#include "net/messages/Nested.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
// Instantiates the base container here, where the .inl with its template bodies is included, so
// that other files can use it with the header alone.
template class TDefaultObjContainer<GuildBuildingContainer, ObjID, GuildBuildingObj, DATA_BASE_INFO_GUILD_BUILDING>;

using BuildingTable = COMMON_GUILD_BUILDING_INFO;
// Null when the table has no row for this kind and level, so every caller has to test the result.
static const BuildingTable::tagTABLE* RowOf(EnumGuildBuildingKind kind, std::int32_t level) {
    return BuildingTable::Instance().GetTABLE(static_cast<std::int64_t>(kind), level);
}

// The building

void GuildBuildingObj::SetData(const proto::INFO_GUILD_BUILDING& record) {
    // Position, level and status have to be taken first, because the rectangles at the end are
    // computed from them.
    Take(PosX, record.PosX());
    Take(PosY, record.PosY());
    Take(GuildID, record.GuildID());
    Take(Level, record.Level());
    Take(eStatus, record.Status());
    Take(AreaFunctionOpen, record.AreaFunction());
    ModifyContribution(record.Contribution());
    if (Util::IsResourceBuilding(Kind())) {
        // Reset before reading, so that a description that can't be read leaves zeros and not the
        // amounts of an earlier record.
        resourceInfo = {};
        if (const Nested<proto::INFO_GUILD_BUILDING_DESC_RESOURCE> stock(record.Description()); stock) {
            resourceInfo = {stock->KIND(), stock->Total(), stock->Collected()};
        }
    } else if (Util::IsHPBuilding(Kind())) {
        outpostInfo = {};
        if (const Nested<proto::INFO_GUILD_BUILDING_DESC_OUTPOST> state(record.Description()); state) {
            outpostInfo = {state->HP(), state->HPMAX()};
        }
    }
    AreaRectConst = FieldArea::Around({PosX, PosY}, Util::GetVolume(MyObjID.ContentID()),
                                      Util::GetRegionSize(MyObjID.Category(), MyObjID.KIND(), Level));
    // Only an active building has an AreaRect. AreaRectConst is kept beside it for questions that
    // must include inactive ones, such as CollectUnConnectedBuildings.
    AreaRect = Util::IsInFieldActive(eStatus) ? AreaRectConst : CellRect();
}
void GuildBuildingObj::ModifyContribution(const proto::List<proto::INFO_GUILD_CONTRIBUTION>& contributions) {
    // The list holds whole amounts, not increments, so resources that it no longer names must
    // disappear. If a resource comes twice, the last value stays.
    Contribution.clear();
    for (const auto& each : contributions) Contribution[each.KIND()] = each.Value();
}

std::int64_t GuildBuildingObj::ContributeAmount(std::int64_t resource) const {
    const auto found = Contribution.find(resource);
    return found == Contribution.end() ? 0 : found->second;
}
std::int64_t GuildBuildingObj::GetCurrentContribution() const {
    std::int64_t sum = 0;
    for (const auto& [resource, amount] : Contribution) sum += amount;
    return sum;
}

// Events

static DATA_BASE_INFO_GUILD_BUILDING::SimpleInfo Simple(const GuildBuildingObj& building, bool removed) {
    // Contribution is copied, so the snapshot stays as it is when the building changes later in
    // the batch.
    return {removed, building.Level, building.eStatus, building.Contribution};
}
void DATA_BASE_INFO_GUILD_BUILDING::SetPrev(const GuildBuildingObj* building) {
    // A building that changes twice in a batch keeps its first snapshot here, while SetCurr
    // overwrites its own: going from level 1 to 2 to 3 is reported as 1 before and 3 after. A new
    // building comes as null and gets no entry.
    if (building) dicPrevData.emplace(building->MyObjID, Simple(*building, false));
}
void DATA_BASE_INFO_GUILD_BUILDING::SetCurr(const GuildBuildingObj* building, bool removed) {
    dicCurrData[building->MyObjID] = Simple(*building, removed);
}

bool GuildBuildingContainer::AllowDispatchEvent(DATA_BASE_INFO_GUILD_BUILDING& event) {
    DATA_BASE_INFO_GUILD_BUILDING_STATUS status;
    for (const auto& [id, now] : event.dicCurrData) {
        const auto known = event.dicPrevData.find(id);
        // Without an earlier snapshot the building counts as None before, so a new one is listed
        // with the change from None to its present status.
        const auto before = known == event.dicPrevData.end() ? EnumGuildBuildingStatus::None : known->second.Status;
        if (before != now.Status) status.dicChangedData[id] = {before, now.Status};
    }
    Raise(event);
    if (!status.dicChangedData.empty()) Raise(status);
    return false;  // `event` has just been raised, so that it precedes the status event
}

// Buffs

void GuildBuildingContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                               const Ptr<GuildBuildingObj>& building,
                                               DATA_BASE_INFO_GUILD_BUILDING* event) {
    Base::OnPostProcessData(result, id, building, event);
    if (result == eObjContainerProcess::PostFailed || !Util::IsBuffBuilding(building->Kind())) return;
    const bool grants = result == eObjContainerProcess::PostUpserted && building->HasOpenArea();
    const auto* const row = grants ? RowOf(building->Kind(), building->Level) : nullptr;
    // Grant is called in either case. The list is empty if the building was removed, is inactive,
    // has closed its land or has no row in the table.
    MyGuild::Grant(id, row ? row->Skills : List<ObjID>());
}

// Of all buildings that claim land, the one with the highest level also grants its unique buffs.
void GuildBuildingContainer::OnPostWork(eObjContainerMethod) {
    Building best;
    for (const Building& building : GetRegionBuildings()) {
        // Only a strictly higher level replaces the best so far, so the headquarters, which are
        // listed first, win a tie: with both at level 5 they stay, but a control tower at level 6
        // takes over.
        if (building->HasOpenArea() && building->Level > (best ? best->Level : 0)) best = building;
    }
    const auto* const row = best ? RowOf(best->Kind(), best->Level) : nullptr;
    // The same ID is used whichever building is best, so the unique buffs aren't tied to one
    // building's own ID.
    MyGuild::Grant(ObjID(EnumCategory::GuildBuilding, 0), row ? row->UniqueSkills : List<ObjID>());
}

// Queries

ObjID GuildBuildingContainer::ExportObjID(const proto::INFO_GUILD_BUILDING& record) {
    return record.BuildingID();
}
bool GuildBuildingContainer::VerifyData(const GuildBuildingObj& building) const {
    return Base::VerifyData(building) && MyGuild::Is(building.GuildID.Value1());
}
std::vector<GuildBuildingContainer::Building> GuildBuildingContainer::GetRegionBuildings() const {
    std::vector<Building> all;
    // The order matters to OnPostWork, where the earlier building wins if levels are equal.
    for (const auto kind : {EnumGuildBuildingKind::Headquarters, EnumGuildBuildingKind::ControlTower}) {
        for (const ObjID& id : GetCollectionByKIND(kind)) all.push_back(GetData(id));
    }
    return all;
}
GuildBuildingContainer::Building GuildBuildingContainer::GuildHeadQuarter() const {
    return GetData(m_byKind.First(EnumGuildBuildingKind::Headquarters));
}
int GuildBuildingContainer::GetCountInField(EnumGuildBuildingKind kind) const {
    // GetData isn't tested for null here, which relies on the index holding only IDs of stored
    // buildings.
    return static_cast<int>(std::ranges::count_if(
        GetCollectionByKIND(kind), [&](const ObjID& id) { return Util::IsInField(GetData(id)->eStatus); }));
}
int GuildBuildingContainer::GetConstructingCount() const {
    return static_cast<int>(
        FindAll([](const GuildBuildingObj& building) { return Util::IsInWorking(building.eStatus); }).size());
}
int GuildBuildingContainer::GetConstructingHarvestCount() const {
    return static_cast<int>(FindAll([](const GuildBuildingObj& building) {
                                return Util::IsInWorking(building.eStatus) && Util::IsResourceBuilding(building.Kind());
                            }).size());
}

// Spreads out from the headquarters: whatever overlaps land already reached moves from `apart` to
// `reached`, and what remains in `apart` is the result. If the headquarters touch tower A and only
// A touches tower B, nothing is returned, but with A as `without` the result is B. Without
// headquarters, all the others are returned.
std::vector<ObjID> GuildBuildingContainer::CollectUnConnectedBuildings(const ObjID& without) const {
    std::vector<Building> apart = GetRegionBuildings(), reached;
    std::erase_if(apart, [&](const Building& building) {
        return building->MyObjID == without || !Util::IsInField(building->eStatus);
    });
    const auto headquarters = std::ranges::find(apart, EnumGuildBuildingKind::Headquarters, &GuildBuildingObj::Kind);
    if (headquarters != apart.end()) {
        reached.push_back(*headquarters);
        apart.erase(headquarters);
    }
    // `reached` grows inside the loop and serves as the queue, so it is walked by index; an
    // iterator would be invalidated by the insert.
    for (std::size_t next = 0; next < reached.size(); ++next) {
        const CellRect land = reached[next]->AreaRectConst;
        // The partition moves buildings that don't overlap to the front and returns the rest,
        // which are the newly joined ones. They must be copied to `reached` before the erase, as
        // `joined` points into `apart`.
        const auto joined = std::ranges::partition(
            apart, [&](const Building& building) { return !building->AreaRectConst.Overlaps(land); });
        reached.insert(reached.end(), joined.begin(), joined.end());
        apart.erase(joined.begin(), apart.end());
    }
    std::vector<ObjID> ids;
    for (const Building& building : apart) ids.push_back(building->MyObjID);
    return ids;
}

// Costs

static std::vector<ObjID> Weighted(const BuildingTable::tagTABLE* row, List<ObjID> BuildingTable::tagTABLE::*price,
                                   List<ObjID> BuildingTable::tagCONSUMPTIONTABLE::*more, std::int64_t count) {
    if (!row) return {};
    std::vector<ObjID> prices((row->*price).begin(), (row->*price).end());
    for (const auto& weight : BuildingTable::Instance().GetCONSUMPTIONTABLE()) {
        if (weight.BuildingKind != row->KIND || weight.Level != row->Level) continue;
        // Both ends belong to the range: 3 to 5 covers the counts 3, 4 and 5. The first fitting
        // entry is the only one applied, and without one the basic prices stand.
        if (count < weight.MinCount || weight.MaxCount < count) continue;
        for (const ObjID& added : weight.*more) Util::ApplyConsumptions(prices, added);
        break;
    }
    return prices;
}
std::vector<ObjID> GuildBuildingContainer::GetConsumptions(EnumGuildBuildingKind kind, std::int32_t level) const {
    // One is added for the building that is about to be placed: with two in the index, the third
    // pays the price for a count of 3. GetConstructConsumptions adds nothing, since the building
    // being worked on is already counted.
    return Weighted(RowOf(kind, level), &BuildingTable::tagTABLE::Consumptions,
                    &BuildingTable::tagCONSUMPTIONTABLE::ConsumptionsWeight, m_byKind->GetValuesCount(kind) + 1);
}
std::vector<ObjID> GuildBuildingContainer::GetConstructConsumptions(EnumGuildBuildingKind kind,
                                                                    std::int32_t level) const {
    return Weighted(RowOf(kind, level), &BuildingTable::tagTABLE::ConsumptionsConstruct,
                    &BuildingTable::tagCONSUMPTIONTABLE::ConsumptionsConstructWeight, m_byKind->GetValuesCount(kind));
}
std::int64_t GuildBuildingContainer::GetTotalContribution(const GuildBuildingObj& building) const {
    std::int64_t sum = 0;
    for (const ObjID& price : GetConstructConsumptions(building.Kind(), building.WorkingLevel())) sum += price.Value1();
    return sum;
}
// The average of the shares given of each resource. With 50 of 100 and 200 of 200 given, it is
// (0.5 + 1) / 2 = 0.75. A resource that nobody gave adds nothing to the sum but still counts in
// the divisor.
float GuildBuildingContainer::GetConstructionProgressValue(const ObjID& id) const {
    const Building building = GetData(id);
    if (!building) return 0;
    const auto prices = GetConstructConsumptions(building->Kind(), building->WorkingLevel());
    float sum = 0;
    for (const ObjID& price : prices) {
        const std::int64_t given = building->ContributeAmount(static_cast<std::int64_t>(price.KIND()));
        if (given > 0 && price.Value1() > 0) sum += static_cast<float>(given) / static_cast<float>(price.Value1());
    }
    // A sum above 0 means that there is at least one price, so the division can't be by zero.
    return sum > 0 ? sum / static_cast<float>(prices.size()) : 0;
}

// Small changes that come often

void GuildBuildingContainer::ModifyHP(const ObjID& id, const proto::INFO_GUILD_BUILDING_DESC_OUTPOST* record) {
    const auto building = Stored(id);
    if (!building || !record) return;
    building->outpostInfo = {record->HP(), record->HPMAX()};
    Raise(DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_HP{id});
}
void GuildBuildingContainer::ModifyContribution(const ObjID& id,
                                                const proto::List<proto::INFO_GUILD_CONTRIBUTION>& contributions) {
    const auto building = Stored(id);
    // An empty list changes nothing here and raises no event, whereas in SetData it clears the
    // contributions.
    if (!building || contributions.empty()) return;
    building->ModifyContribution(contributions);
    Raise(DISPATCH_DATA_BASE_INFO_GUILD_BUILDING_MODIFY_CONTRIBUTION{id});
}

}  // namespace game
