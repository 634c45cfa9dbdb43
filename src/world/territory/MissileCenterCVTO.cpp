/*
 * Animates the missile center by its status and lets its launcher turn and fire. Two paths end in
 * TurnAndFire(): the missile event, filtered by OnMissile(), and EndLock(), once the opening
 * animation is over. OnRefresh() acts only when the status differs from m_status and leaves a
 * building that is being unlocked to EndLock(), which starts the idle animation itself. m_turn
 * holds the one turn under way, and the shot comes from its completion.
 */
#include "core/content/Defines.h"
#include "core/events/GameEventHandler.h"
#include "core/scene/AnimatorExtension.h"
#include "core/scene/TransformExtensionMethods.h"
#include "engine/Named.h"
#include "engine/Tween.h"
#include "events/FieldEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/BuildingKinds.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "world/sound/SoundManager.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

static constexpr std::int64_t kFireEffect = 11301;

// The missile center. Its launcher turns to where the player's missiles fly, and fires. As nothing raises the event
// that tells of them, this only happens when the building has been unlocked.
class MissileCenterCVTO final : public BuildingCVTO {
public:
    Bound<SceneObject> launcher{"Model/launcher"}, slot_muzzle_0{"Model/launcher/slot_muzzle_0"};

    void awake() override {
        BuildingCVTO::awake();
        const auto onMissile = [this](std::string_view, const EventParam& param) {
            const auto* const missile = param.As<FIELD_MISSILE_ATTACK>();
            // As() gives null when the event carries another type, so such an event is passed
            // over, as is any event while the object is inactive.
            if (missile && active()) OnMissile(*missile);
        };
        GameEventHandler::Instance().Dispatcher().AttachListener({*this, onMissile}, eEventPriority::Lowest,
                                                                 {GameEvent::ID::FIELD_MISSILE_ATTACK_TERRITORY});
    }

protected:
    void OnRefresh() override {
        BuildingCVTO::OnRefresh();
        const auto center = Building();
        const eBuildingStatus status = center ? center->BuildingStatus : eBuildingStatus::Disable;
        // m_status is empty at first, so the first refresh always counts as a change. Later
        // refreshes with the same status return here and don't restart the animation. Without a
        // building the status is Disable, which plays nothing.
        if (std::exchange(m_status, status) == status) return;
        if (status == eBuildingStatus::Locked) Model->getOrAdd<Animator>().play("close");
        if (status == eBuildingStatus::Enable && !IsBeingUnlocked()) PlayIdle();  // else it opens first
    }
    // Rests when no timed task runs on it and there is room for more missiles: 3 of 5 is resting,
    // 5 of 5 is not.
    bool IsResting(bool) const override {
        const auto center = User::BuildingContainer().MissileCenter();
        return center && !User::UserTimedTaskManager().Contains(OID()) &&
               center->HaveMissileCount() < center->MaxMissileCount();
    }
    void EndLock() override {
        PlayLockEnd();
        const auto opened = [this](bool) {
            PlayIdle();
            SoundManager::Play_SFX(Defines::SFX_FACILITY_ARTILLERY);
            // Half a turn from where the launcher points now; the same 180 is passed on so that
            // Fire() takes it off the effect's own rotation.
            TurnAndFire(toEuler(launcher->rotation()) + Vec3(0, 180, 0), 180);
        };
        AnimatorExtension::Play(&Model->getOrAdd<Animator>(), "open", true, {*this, opened});
    }

private:
    void PlayIdle() {
        auto& animator = Model->getOrAdd<Animator>();
        // idle_0 leads into idle_1. The callback runs after this method has returned, so it looks
        // the animator up again.
        const auto goOn = [this](bool) { Model->getOrAdd<Animator>().play("idle_1"); };
        AnimatorExtension::Play(&animator, "idle_0", true, {*this, goOn});
    }
    void OnMissile(const FIELD_MISSILE_ATTACK& missile) {
        const bool isMine = static_cast<std::uint64_t>(missile.OwnerID) == User::ObjID().DatabaseID();
        // Lets through only missiles of type User that belong to this player, and only once the
        // territory is entered.
        if (!IsEntered() || !isMine || missile.Type != EnumMissileType::User) return;
        const auto march = Field::FieldTaskContainer().GetData(missile.FieldTaskID);
        const Vec3 home(User::Instance().PosX, 0, User::Instance().PosY);
        // From the start of the march to the base: a base at (10, 0, 20) and a start at (4, 0, 12)
        // give (6, 0, 8), which normalizes to (0.6, 0, 0.8). The zero length is caught below
        // because it can't be normalized.
        const Vec3 way = home - (march ? march->GetStartPos() : Vec3(0));
        // A missile that starts at the base itself has no direction, so the launcher stays as it is.
        const Quat aim = length(way) > 0 ? lookRotation(normalize(way)) : launcher->rotation();
        TurnAndFire(toEuler(aim) + Vec3(0, 45, 0), 0);
    }

    // Turns the launcher, then fires. If it is still turning for an earlier missile, that one is fired at once.
    void TurnAndFire(Vec3 angles, float shotTurn) {
        // Cancelled before m_turn is replaced, so two turns don't pull at the launcher together;
        // the waiting shot leaves from wherever the launcher points by then.
        if (m_turn) {
            m_turn.cancel();
            Fire(0);
        }
        m_turn = rotateTo(launcher, angles, 1).ease(Ease::Linear);
        m_turn.onComplete({*this, [this, shotTurn] { Fire(shotTurn); }});
    }
    void Fire(float turn) {
        const auto shot = EffectManager::PlayEffect(kFireEffect, slot_muzzle_0);
        if (!shot) return;
        if (auto* const animator = GetComponentRecursive<Animator>(shot->object()))
            animator->play("fx_territory_artillery");
        // With a turn of 180, an effect at a yaw of 200 ends at 20. With 0 the effect keeps the
        // rotation it was made with.
        if (turn != 0) shot->object().setRotation(fromEuler(toEuler(shot->object().rotation()) - Vec3(0, turn, 0)));
    }

    std::optional<eBuildingStatus> m_status;
    Tween m_turn;
};

static const Named<MissileCenterCVTO> s_named;

}  // namespace game
