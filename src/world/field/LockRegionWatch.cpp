/*
 * Compares the regions of the player's server with a set of those last seen closed, and queues a
 * job to show an opening. Begin fills the set anew at a login and looks for an opening the player
 * has missed. From then on Check runs twice a second and takes a region out of the set when it
 * passes its opening on.
 */
#include "world/field/LockRegionWatch.h"

#include <algorithm>
#include <utility>

#include "core/GameFlow.h"
#include "events/ClientEvents.h"
#include "events/jobs/SubSequentJobManager.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/base/FirstContentsContainer.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"
#include "net/RuntimeData.h"

namespace game {

static constexpr double kInterval = 0.5;

static std::vector<Ptr<const LockRegionObj>> LockRegions() {
    std::vector<Ptr<const LockRegionObj>> regions;
    for (const auto& region : Field::LockRegionManager().OfMyServer()) {
        if (auto lock = std::dynamic_pointer_cast<const LockRegionObj>(region)) regions.push_back(std::move(lock));
    }
    return regions;
}

// Most openings are shown to a player only once.
static void ShowOpening(const ObjID& region) {
    const auto* const row = FIELD_CASE_FIELD_LOCK_REGION_INFO::GetTABLE(static_cast<std::int64_t>(region.KIND()));
    const auto seen = User::FirstContentsContainer().GetData(region.ContentID());
    const bool isKnown = seen && !seen->Expired() && seen->Get<FirstTimeRecordServerInfo>().IsExist();
    // An opening the player knows is shown again only if its row has an EffectOn other than 1.
    // Without a row, being known is enough to skip it.
    if (isKnown && (!row || row->EffectOn == 1)) return;
    const auto waiting = SubSequentJobManager::AllWaiting<SubSequentJob_FieldLockRegionOpen>();
    // Keeps the same opening from waiting in the queue twice.
    if (std::ranges::count(waiting, region, [](const auto* job) { return job->targetID; }) > 0) return;
    SubSequentJobManager::Push(SubSequentJob_FieldLockRegionOpen{region});
}

void LockRegionWatch::Begin() {
    const auto wereClosed = std::exchange(m_closed, {});
    Ptr<const LockRegionObj> last;
    for (const auto& region : LockRegions()) {
        if (region->IsActive()) {
            m_closed.insert(region->MyObjID);
        } else if (region->EndTime >= User::Instance().UserCreateTime && (!last || region->EndTime > last->EndTime)) {
            last = region;
        }
    }
    // m_player is empty at first, so the first login, like a change of player, doesn't count as
    // coming back.
    const bool isBack = std::exchange(m_player, User::UserID()) == User::UserID();
    if (last && (!isBack || wereClosed.contains(last->MyObjID))) ShowOpening(last->MyObjID);
    m_checking.end();
    m_checking = every(kInterval, {this, &LockRegionWatch::Check});
}

void LockRegionWatch::Check() {
    const bool canSee = GameFlow::IsAt(StageType::StageTerritory) || GameFlow::IsAt(StageType::StageField);
    // Returns before anything is erased from m_closed, so an opening that happens while the player
    // is elsewhere is still found later.
    if (!RuntimeData::NetDataStateInfo.GameStarted || !canSee) return;
    for (const auto& region : LockRegions()) {
        if (!region->IsActive() && m_closed.erase(region->MyObjID)) ShowOpening(region->MyObjID);
    }
}

}  // namespace game
