// How a building looks while it is locked, upgraded, on fire, at work or at rest, and how a new one is put up.
#include "core/QDebug.h"
#include "core/scene/AnimatorExtension.h"
#include "core/scene/TransformExtensionMethods.h"
#include "data/assets/MakeModel.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Collider.h"
#include "engine/Tween.h"
#include "model/User.h"
#include "model/base/BuildingObj.h"
#include "model/base/DistrictContainer.h"
#include "model/missions/TutorialContainer.h"
#include "model/player/Requirements.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "world/WorldPlates.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/modes/SniperViewManager.h"
#include "world/sound/SoundManager.h"
#include "world/territory/BuildingCVTO.h"
#include "world/territory/TutorialMessage.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {
using enum eBuildingKind;

// A kind of 0 stands for no effect in this code, so the Show calls below pass one of these or 0.
static constexpr std::int64_t kSuppressionEffect = 11101, kCraneEffect = 11201, kArmEffect = 11202,
                              kUpgradedEffect = 11203, kUnlockedEffect = 11402, kRestEffect = 11601;

// Null while the effect has no entity, or when its object holds no Animator. Whoever uses the
// result directly has to test it first, as StartFire and EndFire do.
static Animator* AnimatorOf(const KeptEffect& effect) {
    const EffectEntity* const entity = effect.Entity();
    return entity ? GetComponentRecursive<Animator>(entity->object()) : nullptr;
}

// Brings everything in line with the model. HideForSpecialViews has to come after ShowLock,
// because ShowLock may just have put up the unlock effect that a special view must hide. The
// notice is refreshed with true, so it skips the waiting time that RefreshNotice otherwise keeps.
void BuildingCVTO::OnRefresh() {
    ShowLock();
    ShowUpgrade();
    ShowFire();
    ShowRest();
    ShowProduct();
    HideForSpecialViews();
    if (WorldPlates* const plates = WorldPlates::Instance()) ShowPlates(*plates);
    RefreshNotice(true);
}

// The player's own buildings can't be touched in a closed district, and no building can behind the sniper's view and
// the like. A demolished building lets touches through to its plot.
void BuildingCVTO::HideForSpecialViews() {
    const bool isOpen = SniperViewManager::IS_SNIPER_VIEW || MachineGunViewManager::IsOpened() ||
                        WTerritoryObjContainer::IsRemovingBomb;
    // The effect is only switched off here and stays held by m_unlock, so the first refresh after
    // the view has closed can switch it on again.
    if (EffectEntity* const effect = m_unlock.Entity()) effect->object().setActive(!isOpen);
    // Buildings that aren't the player's own need no more than a closed view. An own one also
    // needs an open district and a building object.
    const bool canBeTouched = !isOpen && (!IsOwned() || (IsUnlocked() && Building()));
    for (Collider* const collider : object().getAll<Collider>(true)) collider->setEnabled(canBeTouched);
}

// Locked, and how it is unlocked

static SceneObject& MakePart(std::string_view asset, SceneObject& at,
                             GamePath::eAssetType type = GamePath::eAssetType::TERRITORY) {
    SceneObject& part = MakeModel(type, asset, at);
    LocalResetTransform(part);
    return part;
}

// Can be called repeatedly: the base is made once and kept in m_lockedBase. Without a table row
// nothing changes, so the model stays as it was and no plot is left empty.
void BuildingCVTO::StandLocked() {
    const auto* const row = COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(buildingKind.value));
    if (!row) return;
    if (!m_lockedBase) m_lockedBase = MakePart(row->UnlockBase, *DM_lock);
    Model->setActive(false);
}
void BuildingCVTO::ShowLock() {
    const auto building = Building();
    if (!building) return StandLocked();
    const auto* const row = building->GetDefaultQDT();
    // While ShowUnlock runs, it alone decides about the model and the locked base. A refresh in
    // the middle would otherwise remove the base and show the finished building before the arms
    // have put it up.
    if (m_unlocking || !row) return;
    const bool isUsable = building->BuildingStatus == eBuildingStatus::Enable;
    // A kind with LockedRequirements stands there as a whole building even before it can be used,
    // and ShowFire lets it burn instead. Other kinds show the locked base until their status is
    // Enable.
    if (isUsable || !row->LockedRequirements.empty()) {
        if (m_lockedBase) destroy(*m_lockedBase);
        Model->setActive(true);
        return m_unlock.Hide();
    }
    StandLocked();
    // The effect invites a tap, so it waits until the status is Locked, the requirements are met
    // and the district is open.
    const bool canUnlock = building->BuildingStatus == eBuildingStatus::Locked &&
                           Util::VerifyRequirements(row->Requirements) && IsUnlocked();
    if (canUnlock) m_unlock.Show(row->UnlockEffect, *DM_lock);
}

// There are two ways to unlock. A kind without LockedRequirements has shown only its base, so the
// full building scene runs. A kind with them was standing all along, so its fire dies down and the
// upgrade effect plays.
void BuildingCVTO::PlayUnlocked() {
    const auto building = Building();
    const auto* const row = building ? building->GetDefaultQDT() : nullptr;
    if (!row) return;
    if (row->LockedRequirements.empty()) {
        // A scene that still runs is stopped first, or two of them would place scaffoldings and
        // switch the model at the same time.
        m_unlocking.stop();
        m_unlocking = run(ShowUnlock());
    } else {
        EndFire();
        PlayUpgraded();
    }
}
void BuildingCVTO::EndLock() {
    StandLocked();
    PlayLockEnd();
}
// The effect is shown before its animator is looked up, since AnimatorOf finds nothing without an
// entity. The callback hides the effect once the closing animation is over.
void BuildingCVTO::PlayLockEnd() {
    const auto* const row = COMMON_BUILDING_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(buildingKind.value));
    if (row) m_unlock.Show(row->UnlockEffect, *DM_lock);
    AnimatorExtension::Play(AnimatorOf(m_unlock), "fx_territory_lock_end", true,
                            {*this, [this](bool) { m_unlock.Hide(); }});
}
Routine BuildingCVTO::ShowUnlock() {
    EndLock();
    // Gives the closing lock a second before the scaffolding covers it.
    co_await seconds(1);
    co_await ShowMachineArms();
    // A building on a plot plays the final effect at its own object, the others at DM_FX_Bottom.
    // That place may be inactive, and an effect below an inactive object wouldn't be seen, so it
    // is switched on first.
    const bool isField = DistrictContainer::StandsOnPlot(buildingKind);
    SceneObject& place = isField ? object() : *DM_FX_Bottom;
    place.setActive(true);
    EffectManager::PlayEffect(kUnlockedEffect, &place);
}

// A model that exists only during a scene. It goes with the scene, even if that is interrupted.
class StageProp {
public:
    explicit StageProp(SceneObject& prop) : m_prop(prop) {}
    // A copy would destroy the same object a second time.
    StageProp(const StageProp&) = delete;
    ~StageProp() { Remove(); }
    // May be called early, and more than once: the reference is cleared, so the destructor then
    // finds nothing to do. After it, neither the star operator nor Show may be used.
    void Remove() {
        if (m_prop) destroy(*m_prop);
        m_prop = nullptr;
    }
    SceneObject& operator*() const { return *m_prop; }
    Animator& Show() const { return m_prop->getOrAdd<Animator>(); }

private:
    Ref<SceneObject> m_prop;
};

// A scaffolding opens, two robot arms put up a dummy, and the building itself appears as the arms withdraw.
Routine BuildingCVTO::ShowMachineArms() {
    const auto& table = COMMON_BUILDING_INFO::Instance();
    const auto* const row = table.GetDEFAULT(static_cast<std::int64_t>(buildingKind.value));
    // Without a row the scene is skipped, and ShowUnlock goes straight on to its final effect.
    if (!row) co_return;
    const StageProp scaffolding(MakePart(row->UnlockScaffolding, *DM_lock));
    Model->setActive(false);
    scaffolding.Show().play("open");
    co_await seconds(RoboHandPopupTime);

    // An empty object that serves as a parent. What popUp builds hangs below it and so disappears
    // with it when the scene ends.
    const StageProp dummy(*new SceneObject("dummy", DM_lock));
    // The timer may fire after the scene was stopped and the dummy destroyed, so the lambda holds
    // a Ref and tests it before it builds anything.
    const auto popUp = [place = Ref<SceneObject>(*dummy), asset = row->UnlockPrefab] {
        if (place) MakePart(asset, *place).getOrAdd<Animator>().play("open_1");
    };
    after(DummyBuildingPopupTime, popUp);
    using enum GamePath::eAssetType;
    // The arms hang on points of the scaffolding. They are declared after it and therefore
    // destroyed before it, whether the scene ends normally or is stopped.
    StageProp left(
        MakePart(table.TERRITORY_UNLOCK_ROBOT_NAME1, (*scaffolding).findOrMake("Point_at_arm_01"), UNIT_TERRITORY));
    StageProp right(
        MakePart(table.TERRITORY_UNLOCK_ROBOT_NAME2, (*scaffolding).findOrMake("Point_at_arm_02"), UNIT_TERRITORY));
    left.Show().play("open");
    right.Show().play("open");
    // Both arms start together, and the length of the left one's clip sets the wait for both.
    co_await seconds(left.Show().clipLength("open"));
    left.Show().play("idle");
    right.Show().play("idle");
    co_await seconds(RoboHandOutTime);
    // The real model appears while the dummy still stands in its place, so there is no moment with
    // an empty plot. The dummy goes when the scene ends.
    Model->setActive(true);
    left.Show().crossFade("close", 0.5f);
    right.Show().crossFade("close", 0.5f);
    co_await seconds(ScaffoldingOutTime);
    left.Remove();
    right.Remove();
    scaffolding.Show().play("close");
    co_await seconds(scaffolding.Show().clipLength("close"));
    // Left to the very end. If the scene is stopped before this line, the base remains until a
    // later ShowLock finds the building usable and removes it.
    if (m_lockedBase) destroy(*m_lockedBase);
}

// Upgrades

void BuildingCVTO::ShowUpgrade() {
    // Scaffolding, crane and both arms depend on this one flag, so they can't get out of step.
    const bool isRaised = TaskOf(EnumAcceleration::Upgrade) != nullptr;
    DM_Upgrade_Scaffolding->setActive(isRaised);
    m_crane.Show(isRaised ? kCraneEffect : 0, *DM_Upgrade_Crane);
    m_arm1.Show(isRaised ? kArmEffect : 0, *DM_Upgrade_machine_arm_01);
    m_arm2.Show(isRaised ? kArmEffect : 0, *DM_Upgrade_machine_arm_02);
}
void BuildingCVTO::PlayUpgraded() {
    // Hidden first so that the effect starts from its beginning, even if the last one is still
    // held.
    m_upgraded.Hide();
    m_upgraded.Show(kUpgradedEffect, *DM_FX);
}

// On fire

void BuildingCVTO::ShowFire() {  // the building burns until the player wins the battle that frees it
    const auto building = Building();
    const auto* const row = building ? building->GetDefaultQDT() : nullptr;
    // A usable building returns without putting the fire out. PlayUnlocked does that, so the
    // flames can die down with their animation.
    if (!row || row->LockedRequirements.empty() || building->BuildingStatus == eBuildingStatus::Enable) return;
    NeedOf(*row).stage ? StartFire() : EndFire();
}
// Safe to repeat on every refresh: a fire that already burns is left alone and its animation
// doesn't start over. A fire that is dying down is hidden at once, which clears its kind and lets
// a new one start below.
void BuildingCVTO::StartFire() {
    if (m_fireEnd) m_fire.Hide();  // it was dying down
    // The pending timer has to go too, or it would hide the new fire.
    m_fireEnd.end();
    if (m_fire.Kind() || !Look().fire) return;
    m_fire.Show(Look().fire, *DM_FX_Fire01);
    if (Animator* const flames = AnimatorOf(m_fire)) flames->play(std::string(Look().fireState) + "_idle");
}
// Does nothing without a fire, or when one is dying down already. m_fireEnd marks that time and
// holds the timer that hides the flames.
void BuildingCVTO::EndFire() {
    if (!m_fire.Kind() || m_fireEnd) return;
    float seconds = 0;
    if (Animator* const flames = AnimatorOf(m_fire)) {
        flames->play(std::string(Look().fireState) + "_end");
        // Makes the animator enter the new state now. Otherwise the next line could still read the
        // length of the idle animation.
        flames->advance(0);
        seconds = flames->state().length;
    }
    // The sound gets 70 percent of the animation's time: with flames that take 2 seconds to die,
    // 1.4 seconds. Without an animator both times are 0.
    if (const EffectEntity* const fire = m_fire.Entity()) SoundManager::Stop_3DSFX(fire->object(), seconds * 0.7f);
    m_fireEnd = after(seconds, [this] { m_fire.Hide(); });
}
void BuildingCVTO::OnTutorial(const TutorialMessage& message) {
    // A message without a contentID is meant for every building.
    if (message.contentID && message.contentID != OID().ContentID()) return;
    if (message.event == TutorialMessage::StartFire) StartFire();
    if (message.event == TutorialMessage::OutFire) EndFire();
    if (message.event == TutorialMessage::FireSuppression) PlaySuppression();
}
void BuildingCVTO::PlaySuppression() {
    m_suppression.Hide();
    m_suppression.Show(kSuppressionEffect, *DM_FX_Fire01);
}

// At rest

bool BuildingCVTO::IsResting(bool isNow) const {
    const auto building = Building();
    const Rest rest = Look().rest;
    if (rest == Rest::Never) return false;
    const BuildingRow* const level = rest == Rest::IdleWithoutProducts ? building->GetQDT() : nullptr;
    if (buildingKind.value == DEPOT && !level) QDebug::LogError("Building QDT Load failed");
    if (rest == Rest::IdleWithoutProducts && (!level || level->Products.empty())) return isNow;
    if (User::UserTimedTaskManager().Contains(OID())) return false;
    // With goods waiting, the old answer counts. A barrack that has just finished its soldiers was
    // not resting during the task, so it stays awake until they are taken. One that was already
    // resting goes on resting.
    return rest == Rest::Idle || building->BuildingGoods.empty() || isNow;
}
void BuildingCVTO::ShowRest() {
    const auto building = Building();
    // The state is kept apart from what is shown, so a sniper's view or a tutorial hides the
    // effect without changing whether the building rests.
    if (building && building->BuildingStatus == eBuildingStatus::Enable) m_isResting = IsResting(m_isResting);
    const bool isShown =
        m_isResting && !SniperViewManager::IS_SNIPER_VIEW && User::TutorialContainer().IsCompleteAllForcedTutorial();
    m_rest.Show(isShown ? kRestEffect : 0, *DM_FX_Top);
}

// At work

void BuildingCVTO::ShowProduct() {
    if (Look().product.empty() || !Building()) return;
    const auto& tasks = User::UserTimedTaskManager();
    const bool produces = tasks.First(OID(), [](const UserTimedTaskObj& task) {
        return task.AccelerationOfProduct() && !task.FinishedByAccel();
    }) != nullptr;
    // Starting shows at once, but stopping waits until the building has no task at all. With a
    // finished task still in the list, the work animation goes on.
    if (m_isProducing == produces || (!produces && tasks.Contains(OID()))) return;
    m_isProducing = produces;
    const Ref<SceneObject> work = Model->findOrMake(Look().product);
    auto& animator = Model->getOrAdd<Animator>();
    if (produces) {
        work->setActive(true);
        // An earlier change to idle may still have its callback pending, and that would hide the
        // part that has just been switched on.
        AnimatorExtension::StopCallback(&animator);
        animator.play("produce_0");
    } else {
        // The part stays visible until the idle animation has played, then goes. It may have been
        // destroyed by then, hence the test.
        const auto hide = [work](bool) {
            if (work) work->setActive(false);
        };
        AnimatorExtension::Play(&animator, "idle_0", true, {*this, hide});
    }
}

}  // namespace game
