/*
 * Shows a closed district with a plate, a touch area and up to three effects, and plays how it
 * opens. A refresh brings the plates up to date and then the effects, but leaves the effects alone
 * while the Unlock routine runs. ShowEffects acts on a change of the district's view, which
 * m_shown remembers. AttachLockEffect and CloseLockEffect drive the same effects from outside and
 * don't touch m_shown.
 */
#include "world/territory/DistrictCVTO.h"

#include "core/FieldMove.h"
#include "core/content/Defines.h"
#include "core/events/Hear.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_DISTRICT_INFO.h"
#include "engine/Animator.h"
#include "engine/Collider.h"
#include "engine/Named.h"
#include "events/jobs/StoryJobs.h"
#include "events/jobs/TerritoryJobs.h"
#include "model/User.h"
#include "model/base/DistrictContainer.h"
#include "requests/FunnelLog.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/camera/Picking.h"
#include "world/sound/SoundManager.h"

namespace game {

static constexpr std::int64_t kLockEffect = 11001, kOutlineEffects = 11700;  // outlines: plus the district's number
static const Vec3 kSize(60, 0.1f, 60);

// Does nothing if the effect has no entity or the entity has no animator.
static void Play(const KeptEffect& effect, std::string_view state) {
    const EffectEntity* const entity = effect.Entity();
    if (auto* const animator = entity ? GetComponentRecursive<Animator>(entity->object()) : nullptr)
        animator->play(state);
}

void DistrictCVTO::awake() {
    WOViewTerritory::awake();
    Util::MakeTouchable(object(), kSize);
    Hear(this, &WOViewTerritory::Refresh, {GameEvent::ID::DATA_BASE_INFO_DISTRICT});
}
ObjID DistrictCVTO::OID() const {
    return DistrictContainer::IDOf(static_cast<std::uint64_t>(DistrictNum.value));
}

void DistrictCVTO::OnRefresh() {
    ShowPlates();
    // Once the district counts as open, ShowEffects would hide the effects at once and cut the
    // unlocking animation short.
    if (!m_unlocking) ShowEffects();
}
void DistrictCVTO::ShowPlates() {
    const auto* const row = COMMON_DISTRICT_INFO::Instance().GetDISTRICT(DistrictNum);
    const bool isClosed = row && row->UseHUD && !User::DistrictContainer().IsComplete(OID().KIND());
    // A completed district must not catch taps any more, so its colliders are switched off.
    for (Collider* const collider : object().getAll<Collider>(true)) collider->setEnabled(isClosed);
    WorldPlates* const plates = WorldPlates::Instance();
    if (!plates) return;
    // The plate may call back after the district has gone, so the callback holds a Ref and tests
    // it instead of using a bare this.
    const Ref<DistrictCVTO> self = *this;
    const auto touched = [self] {
        if (self) self->OnClickPlate();
    };
    // Both plates are updated on each call, so one that no longer applies is dropped. SkipBattle
    // decides which of the two a closed district gets.
    plates->Keep(this, isClosed && row->SkipBattle, Plate::Unlock{.openable = true, .ClickCB = touched});
    plates->Keep(this, isClosed && !row->SkipBattle, Plate::District{});
}
void DistrictCVTO::OnClickPlate() {
    const std::uint64_t district = OID().KIND();
    CloseHUDs();
    SubSequentJobManager::Push(SubSequentJob_SectorUnlockBattle{district});
    Util::SendFunnelLog(ObjID(EnumCategory::HUD, EnumCategory::District, district));
}

void DistrictCVTO::ShowEffects() {
    const auto* const row = COMMON_DISTRICT_INFO::Instance().GetDISTRICT(DistrictNum);
    const DistrictView view = User::DistrictContainer().GetDistrictViewState(OID().KIND());
    const bool isFirst = !m_shown;
    // Without a row m_shown stays as it was, so a later refresh tries again. With an unchanged
    // view it returns early, which keeps the animations from restarting and the tutorial below
    // from being pushed twice.
    if (!row || std::exchange(m_shown, static_cast<int>(view)) == static_cast<int>(view)) return;
    if (view == DistrictView::DEACTIVE) return EndEffects();
    m_outline.Show(kOutlineEffects + DistrictNum, *fxDistrictRoot);
    m_battle.Show(view == DistrictView::UNLOCK ? 0 : row->LockEffect, *fxRoot);
    if (view == DistrictView::LOCK) return Play(m_outline, "fx_territory_district_lock");
    m_lock.Show(kLockEffect, *fxRoot);
    // A lock that was already there when the district was first shown goes straight to its loop;
    // the start is played for a change seen later.
    Play(m_lock, isFirst ? "fx_territory_areaunlock_loop" : "fx_territory_areaunlock_start");
    Play(m_outline, "fx_territory_district_idle");
    const std::uint64_t tutorial = view == DistrictView::UNLOCK ? row->PlayFreeTutorial : 0;
    if (tutorial) SubSequentJobManager::Push(SubSequentJob_FreeTutorail{.TutorialKIND = tutorial});
}

// Adds the lock and the outline independently, and leaves one that is already on show as it is.
void DistrictCVTO::AttachLockEffect() {
    if (!m_lock.Kind()) {
        m_lock.Show(kLockEffect, *fxRoot);
        Play(m_lock, "fx_territory_areaunlock_loop");
    }
    if (m_outline.Kind()) return;
    m_outline.Show(kOutlineEffects + DistrictNum, *fxDistrictRoot);
    Play(m_outline, "fx_territory_district_lock");
}
// Stops an earlier run first, or its delayed EndEffects would hide the effects in the middle of
// the new one.
void DistrictCVTO::CloseLockEffect() {
    m_unlocking.stop();
    m_unlocking = run(Unlock());
}
Routine DistrictCVTO::Unlock() {
    ShowPlates();
    Play(m_lock, "fx_territory_areaunlock_end");
    Play(m_outline, "fx_territory_district_unlock");
    // Leaves the two closing animations time to play before their effects are hidden.
    co_await seconds(5);
    EndEffects();
}
void DistrictCVTO::EndEffects() {
    m_lock.Hide();
    m_outline.Hide();
    m_battle.Hide();
}

void DistrictCVTO::OnClick() {
    if (!WorldPlates::Instance() || User::DistrictContainer().IsComplete(OID().KIND())) return;
    // One district also needs the field move check, which alerts the player itself when it fails.
    if (DistrictNum == COMMON_CONST_INFO::SECTOR_KIND_NEED_HERO && !Util::CheckFieldMoveAndShowAlarm()) return;
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_CLICK);
    GameCameraController::SetTargetPos(object().position(), {.height = HeightCorrection::CALCULATE});
}

static const Named<DistrictCVTO> s_named;

}  // namespace game
