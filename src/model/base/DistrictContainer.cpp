/*
 * Tracks which districts are open and derives from them which buildings and objects are unlocked.
 * Records set a district's state, and OnPostProcessData then turns that state into the view to be
 * shown. The unlock checks all go through Unlocks, which searches the table rows of completed
 * districts. OnPostWork afterwards marks districts that have no record yet but whose requirements
 * are met.
 */
#include "model/base/DistrictContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/player/Requirements.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_DISTRICT.h"

namespace game {
template class TDefaultObjContainer<DistrictContainer, ObjID, DistrictObj, DATA_BASE_INFO_DISTRICT>;

void DistrictObj::SetData(const proto::INFO_DISTRICT& record) {
    Take(State, record.State());
}
ObjID DistrictContainer::ExportObjID(const proto::INFO_DISTRICT& record) {
    return IDOf(static_cast<std::uint64_t>(record.KIND()));
}

bool DistrictContainer::IsComplete(std::uint64_t kind) const {
    const auto district = GetData(kind);
    return district && district->State == EnumDistrictState::DistrictCompleted;
}
// Returns the first match in table order. A district that is still in progress also qualifies,
// since only completed ones are skipped.
std::uint64_t DistrictContainer::GetCanUnlockDistrict() const {
    for (const auto& row : COMMON_DISTRICT_INFO::Instance().GetDISTRICT()) {
        const auto kind = static_cast<std::uint64_t>(row.KIND);
        if (!IsComplete(kind) && Util::VerifyRequirements(row.Requirement)) return kind;
    }
    return 0;
}

// True if one completed district has an entry in ConstructBuilding that `wanted` accepts.
// Districts in progress unlock nothing.
template <class Wanted>
bool DistrictContainer::Unlocks(const Wanted& wanted) const {
    return Exists([&](const DistrictObj& district) {
        if (district.State != EnumDistrictState::DistrictCompleted) return false;
        const auto* const row =
            COMMON_DISTRICT_INFO::Instance().GetDISTRICT(static_cast<std::int64_t>(district.KIND()));
        return row && std::ranges::any_of(row->ConstructBuilding, wanted);
    });
}
bool DistrictContainer::StandsOnPlot(eBuildingKind kind) {
    // This relies on the order of eBuildingKind: a kind placed between FARM and BANK is treated as
    // standing on a plot.
    return kind >= eBuildingKind::FARM && kind <= eBuildingKind::BANK;
}
bool DistrictContainer::CheckUnlockBuilding(eBuildingKind kind, std::uint64_t buildingPosition) const {
    // ConstructBuilding names plot buildings by position and others by kind. A farm at position 12
    // therefore needs an entry whose KIND is 12, whatever the number of its own kind.
    return CheckUnlockBuilding(StandsOnPlot(kind) ? buildingPosition : static_cast<std::uint64_t>(kind));
}
bool DistrictContainer::CheckUnlockBuilding(std::uint64_t kindOrPosition) const {
    return Unlocks([&](const ObjID& id) { return id.KIND() == kindOrPosition; });
}
bool DistrictContainer::CheckUnlockObject(const ObjID& object) const {
    return Unlocks([&](const ObjID& id) { return id.ContentID() == object.ContentID(); });
}

DistrictView DistrictContainer::GetDistrictViewState(std::uint64_t kind) const {
    const auto known = m_views.find(kind);
    return known == m_views.end() ? DistrictView::LOCK : known->second;
}

void DistrictContainer::OnPostProcessData(eObjContainerProcess result, const ObjID& id,
                                          const Ptr<DistrictObj>& district, DATA_BASE_INFO_DISTRICT* event) {
    Base::OnPostProcessData(result, id, district, event);
    if (result != eObjContainerProcess::PostUpserted) return;
    const bool isOpen = district->State == EnumDistrictState::DistrictCompleted;
    if (event && isOpen) SubSequentJobManager::Push(SubSequentJob_District{id.KIND()});
    // The event decides how an open district appears: with one it has just opened and also gets a
    // follow-up job, without one it is shown as opened earlier.
    UpsertDistrictView(id.KIND(), !isOpen ? DistrictView::LOCK : event ? DistrictView::UNLOCK : DistrictView::DEACTIVE);
}
void DistrictContainer::OnPostWork(eObjContainerMethod) {
    for (const auto& row : COMMON_DISTRICT_INFO::Instance().GetDISTRICT()) {
        const auto kind = static_cast<std::uint64_t>(row.KIND);
        // Only districts without a record are marked, so the views set in OnPostProcessData aren't
        // overwritten. FLICK stays until another UpsertDistrictView replaces it.
        if (!GetData(kind) && Util::VerifyRequirements(row.Requirement)) UpsertDistrictView(kind, DistrictView::FLICK);
    }
}

}  // namespace game
