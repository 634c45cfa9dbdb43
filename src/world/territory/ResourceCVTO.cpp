/*
 * Runs a resource building on its plot. Two repeating checks show either a resource icon or the
 * amount produced, and both go through PopUp, which refuses while a plate is still open on this
 * building. A check moves its own clock on only after PopUp succeeds, so a refused one is tried
 * again at the next tick. Refreshes set the level sign and the demolition effect from the building
 * and its timed task, and a finished demolition leaves the object as ruins.
 */
#include "world/territory/ResourceCVTO.h"

#include "core/events/Hear.h"
#include "core/scene/AnimatorExtension.h"
#include "core/scene/TransformExtensionMethods.h"
#include "core/time/RealTimer.h"
#include "core/time/Ticks.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_BUILDING_RESOURCE_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "world/WorldPlates.h"

namespace game {

static constexpr std::int64_t kConstructedEffect = 11402, kDemolitionEffect = 11401;

static std::int64_t NowMS() {
    return ToUnixMS(RealTimer::UtcNow());
}

void ResourceCVTO::awake() {
    BuildingCVTO::awake();
    Hear(this, &BuildingCVTO::Refresh, {GameEvent::ID::UPDATE_BUILDING_DESTROY_CANCEL});
    m_lastIcon = NowMS();
    // Also counts what was made since the player left the base, if that time is known.
    const std::int64_t left = LocalData::PlayResourceValueTime;
    m_countedFrom = left > 0 ? ToUnixMS(FromTicks(left)) : NowMS();
    every(1, [this] { ShowIcon(); });
    every(0.8, [this] { ShowAmount(); });
}
Ptr<const ResourceBuildingObj> ResourceCVTO::Field() const {
    return std::dynamic_pointer_cast<const ResourceBuildingObj>(Building());
}

void ResourceCVTO::OnRefresh() {
    BuildingCVTO::OnRefresh();
    ShowLevel();
    ShowDemolition();
}
void ResourceCVTO::ShowLevel() {
    const auto field = Building();
    LevelSign->setActive(field && field->BuildingStatus == eBuildingStatus::Enable);
    // Levels count from 1 and textures from 0, so level 5 picks index 4.
    if (field) LevelRenderer->properties["_TexIndex"] = field->BuildingLevel - 1;
}
void ResourceCVTO::PlayConstructed() {
    EffectManager::PlayEffect(kConstructedEffect, &object());
    // Time before the building stood must not count towards the first amount shown.
    m_countedFrom = NowMS();
}

// Torn down

static void PlayOn(const KeptEffect& effect, std::string_view state, PlayDone done = {}) {
    const EffectEntity* const entity = effect.Entity();
    Animator* const animator = entity ? GetComponentRecursive<Animator>(entity->object()) : nullptr;
    AnimatorExtension::CrossFadeInFixedTime(animator, state, 0.2f, 0, false, std::move(done));
}
void ResourceCVTO::ShowDemolition() {
    const bool isTornDown = TaskOf(EnumAcceleration::Destroy) != nullptr;
    // Acts only on a change, so a running effect isn't started again by each refresh. After the
    // demolition is done, the effect belongs to PlayDemolished alone.
    if (m_isDemolished || isTornDown == (m_demolition.Kind() != 0) || !Building()) return;
    DM_FX->setActive(isTornDown);
    m_demolition.Show(isTornDown ? kDemolitionEffect : 0, *DM_FX);
    if (isTornDown) PlayOn(m_demolition, "fx_territory_demolish_idle_stand_0");
}
void ResourceCVTO::OnTask(const DATA_BASE_INFO_USER_TIMEDTASK& changed) {
    BuildingCVTO::OnTask(changed);
    // A task is removed both when it is finished and when it is cancelled, so both flags are
    // needed to tell that the building really came down.
    const bool isDone = changed.targetObjID == OID() && changed.taskRemoved && !changed.taskCanceled;
    if (isDone && changed.accel == EnumAcceleration::Destroy) PlayDemolished();
}
void ResourceCVTO::PlayDemolished() {
    // Set first, because the task is gone by now: without the flag, the next refresh would take
    // that for a cancelled demolition and hide the effect during the collapse.
    m_isDemolished = true;
    DM_FX->setActive(true);
    m_demolition.Show(kDemolitionEffect, *DM_FX);
    PlayOn(m_demolition, "fx_territory_demolish_die_stand_0", {*this, [this](bool) { m_demolition.Hide(); }});
    object().getOrAdd<Animator>().crossFade("fx_territory_resources_common", 0.2f);
}

// What it has made

// Shows one thing at a time. Returns false while the last one is still there.
bool ResourceCVTO::PopUp(int amount, EnumResourcePoint picture) {
    constexpr double kSeconds = 1.8;
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates || plates->Find<Plate::Production>(this)) return false;
    plates->Open(this, Plate::Production{amount, picture});
    after(kSeconds, [this] {
        // The plates are asked for again, since they may be gone after the delay.
        if (WorldPlates* const now = WorldPlates::Instance()) now->Close<Plate::Production>(this);
    });
    return true;
}
CLIENT_BUILDING_RESOURCE_INFO::tagTABLE ResourceCVTO::Pace() const {
    // Building() is used without a check, so callers make sure of Field() first. A level without a
    // row gets a default row.
    const auto* const row = CLIENT_BUILDING_RESOURCE_INFO::Instance().GetTABLE(static_cast<int>(buildingKind.value),
                                                                               Building()->BuildingLevel);
    return row ? *row : CLIENT_BUILDING_RESOURCE_INFO::tagTABLE();
}

static EnumResourcePoint ResourceOf(eBuildingKind kind) {
    switch (kind) {
        case eBuildingKind::FARM:
            return EnumResourcePoint::Food;
        case eBuildingKind::OILREFINERY:
            return EnumResourcePoint::Oil;
        case eBuildingKind::IRONWORKS:
            return EnumResourcePoint::Iron;
        default:
            return EnumResourcePoint::Dollar;
    }
}
void ResourceCVTO::ShowIcon() {
    if (!IsEntered() || !active() || !Field() || TaskOf(EnumAcceleration::Destroy)) return;
    if (NowMS() - m_lastIcon < Pace().EffectIntervalTime) return;
    if (PopUp(0, ResourceOf(buildingKind))) m_lastIcon = NowMS();
}
void ResourceCVTO::ShowAmount() {
    const auto field = Field();
    if (!IsEntered() || !active() || !field) return;
    const auto pace = Pace();
    const std::int64_t elapsed = NowMS() - m_countedFrom;
    if (elapsed < pace.ValueIntervalTime) return;
    // Milliseconds become seconds, and the hourly value is spread over 3600 of them: 90000 ms at
    // 7200 per hour make 90 * 7200 / 3600 = 180. The building's maximum then caps the amount.
    const double made =
        static_cast<double>(elapsed) / 1000 * static_cast<double>(field->GetHourlyHarvestValue()) / 3600;
    const double amount = std::min(made, static_cast<double>(field->GetMaxHarvestValue()));
    // The clock isn't reset here, so a small amount goes on growing until it is worth showing.
    if (amount < pace.MinValue) return;
    // The limit of 2e9 keeps the cast within a 32-bit int. Counting then starts over, so the next
    // number tells only what was made since this one.
    if (PopUp(static_cast<int>(std::min(amount, 2e9)), {})) m_countedFrom = NowMS();
}

static const Named<ResourceCVTO> s_named;

}  // namespace game
