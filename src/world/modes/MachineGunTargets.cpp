/*
 * Gives the objects of a match their behaviour from table rows: enemies and drums follow waypoints
 * and lose hit points, missiles fly and explode, and bombers carry a blast with them. Single shots
 * arrive through onShot of the MeshColliderApplyer parts, while area damage comes from
 * MachineGun_Blast, which looks for units around it at each fixed step. Deaths are reported to
 * MachineGunViewManager, which keeps the score and destroys the object after a delay. OnSpawn has
 * to come first, because a unit or drum without hit points ignores damage.
 */
#include "world/modes/MachineGunTargets.h"

#include "core/content/Defines.h"
#include "data/tables/COMMON_MACHINEGUNMODE.h"
#include "engine/Frame.h"
#include "engine/Named.h"
#include "world/modes/MachineGunViewManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static const COMMON_MACHINEGUNMODE& Table() {
    return COMMON_MACHINEGUNMODE::Instance();
}
// Listens to hits on the parts of a target. A model without such parts can be hit anywhere.
template <class Target>
static void ListenToShots(Target& target, void (Target::*onShot)(MeshColliderApplyer&)) {
    if (target.object().template getAll<MeshColliderApplyer>().empty()) {
        target.object().layer = Defines::LAYER_C1;
        target.object().template getOrAdd<BoxCollider>().size = {4, 8, 4};
        target.object().template add<MeshColliderApplyer>().material = MeshColliderApplyer::UNIT_BODY;
    }
    // The parts are read again here, so that a part added just above is connected too.
    for (MeshColliderApplyer* const part : target.object().template getAll<MeshColliderApplyer>()) {
        part->onShot.add({target, [&target, onShot](MeshColliderApplyer& shot) { (target.*onShot)(shot); }});
    }
}

void MachineGun_Blast::fixedUpdate() {
    for (const Ref<Collider>& collider : overlapSphere(object().position(), radius)) {
        auto* const unit = collider ? collider->object().getAbove<MachineGun_Unit>() : nullptr;
        // A unit may have several colliders and may stay in range for many steps; the set lets it
        // be hurt once per blast. Its pointers serve as keys and are not followed.
        if (unit && m_touched.insert(unit).second) unit->Burn(damage, isBomber);
    }
}

// Enemies

void MachineGun_Unit::OnSpawn(std::int64_t kind, float hitPointRate) {
    m_kind = kind;
    const auto* const enemy = Table().GetENEMYTABLE(kind);
    if (!enemy) return;
    // 100 hit points in the table and a rate of 0.5 give 150; fractions are cut off.
    m_hitPoints = static_cast<int>(enemy->HP * (1 + hitPointRate));
    m_death = enemy->EndAnimationName;
    PlayAnimation(enemy->StartAnimationName);
    ListenToShots(*this, &MachineGun_Unit::OnShot);
    object().getOrAdd<WayTraycer>().StartWayTrace(enemy->WayPointGroup - 1, static_cast<float>(enemy->Speed),
                                                  {*this, [this] { Attack(); }});
}
void MachineGun_Unit::OnShot(MeshColliderApplyer&) {
    ShotUnit(MachineGunViewManager::ShotDamage());
}
void MachineGun_Unit::ShotUnit(int damage, bool isBomber) {
    // Further hits on a dead unit end here, so its death is reported once. The manager's count of
    // living enemies relies on that.
    if (m_hitPoints < 1) return;
    m_hitPoints -= damage;
    if (m_hitPoints > 0) return;
    // This has to come before m_isDead is set, since PlayAnimation does nothing for the dead.
    // Afterwards a late Attack can't replace the death animation.
    PlayAnimation(m_death, 0.5f);
    m_isDead = true;
    if (m_fire) m_fire->Stop();
    object().getOrAdd<WayTraycer>().StopWayTrace();
    for (MeshColliderApplyer* const part : object().getAll<MeshColliderApplyer>()) part->EnableTargetCollider(false);
    MachineGunViewManager::OnUnitKilled(*this, isBomber);
}
void MachineGun_Unit::Burn(int damage, bool isBomber) {
    // The damage comes first, so a unit it kills doesn't catch fire: with 50 hit points, damage 20
    // leaves 30 and flames, damage 50 leaves neither.
    ShotUnit(damage, isBomber);
    if (m_hitPoints < 1) return;
    if (m_fire) m_fire->Stop();
    m_fire = EffectManager::PlayEffect("fx_territory_nanofire", &object(),
                                       {.attach = true, .lifeTime = EffectLook::kUntilStopped});
}
void MachineGun_Unit::PlayAnimation(std::string_view state, float blendSeconds) {
    if (!m_isDead) object().getOrAdd<UnitAnimator>().Play(state, blendSeconds);
}

// Drums

void MachineGun_Drum::OnSpawn(std::int64_t kind) {
    m_kind = kind;
    const auto* const drum = Table().GetEXPLOSIONTABLE(kind);
    if (!drum) return;
    m_hitPoints = drum->HP;
    ListenToShots(*this, &MachineGun_Drum::OnShot);
    object().getOrAdd<WayTraycer>().StartWayTrace(drum->WayPointGroup - 1, 1);
}
void MachineGun_Drum::OnShot(MeshColliderApplyer&) {
    // Drums take the damage of weapon row 1, without the match's own weapon or the hero's buff
    // that ShotDamage includes.
    if (const auto* const weapon = Table().GetWEAPONTABLE(1)) ShotUnit(weapon->Damage);
}
void MachineGun_Drum::ShotUnit(int damage) {
    const auto* const drum = Table().GetEXPLOSIONTABLE(m_kind);
    if (m_hitPoints < 1 || !drum) return;
    m_hitPoints -= damage;
    if (m_hitPoints > 0) return;
    // The blast sits on the drum itself and keeps working until the drum is destroyed, so enemies
    // walking into it meanwhile are hurt too. It looks for units, so other drums don't go off.
    auto& blast = object().add<MachineGun_Blast>();
    blast.radius = drum->AttackRange;
    blast.damage = drum->Damage;
    object().getOrAdd<UnitAnimator>().Play(drum->AnimationClipName);
    MachineGunViewManager::OnDrumDestroyed(*this);
}

// Missiles and bombers

void MachineGun_Missile::OnSpawn(std::int64_t kind, Vec3 target) {
    run(Fly(kind, target));
}
// The blast is active during the flight with a small radius and acts as a fuse: the first enemy it
// touches ends the flight, as does arriving at the target. Then the radius grows to AttackRange
// for a moment to reach the others. Enemies already hurt by the fuse aren't hurt again, because
// the blast remembers them.
Routine MachineGun_Missile::Fly(std::int64_t kind, Vec3 target) {
    constexpr float kArrived = 0.2f, kOverEnemies = 28, kFuse = 5;
    constexpr double kSmokes = 4;
    const auto* const row = Table().GetMISSILETABLE(kind);
    if (!row) co_return;
    MachineGun_Blast& blast = object().getOrAdd<MachineGun_Blast>();
    blast.radius = kFuse;
    blast.damage = row->Damage;
    while (!blast.HasTouched() && length(target - object().position()) > kArrived) {
        const Vec3 way = target - object().position();
        const float step = static_cast<float>(row->Speed * frame().delta);
        // With a speed of 40 and a frame of 0.05 seconds the step is 2, so a missile 10 away
        // covers a fifth of the way. The limit of 1 keeps it from flying past the target.
        object().setPosition(object().position() + way * std::min(step / length(way), 1.0f));
        object().setRotation(slerp(object().rotation(), lookRotation(way), std::min(step, 1.0f)));
        co_await nextFrame();
    }
    // The smoke appears above or at the target point, not where the missile is.
    const Vec3 place{target.x, blast.HasTouched() ? kOverEnemies : 0, target.z};
    blast.radius = row->AttackRange;
    // Only the body is hidden; the object must live on for the blast and the rest of this routine.
    if (root) root->setActive(false);
    SoundManager::Play_SFX("sfx_battle_blast_bomb");
    EffectBunch smoke;
    smoke.Add(EffectManager::PlayEffect(row->AfterEffect, nullptr, {}, {.position = place}));
    co_await seconds(0.05);  // the blast itself lasts only a moment
    blast.setEnabled(false);
    co_await seconds(kSmokes);
}
void MachineGun_Boomber::OnSpawn(std::int64_t kind) {
    const auto* const row = Table().GetBOMBERTABLE(kind);
    if (!row) return;
    auto& blast = object().getOrAdd<MachineGun_Blast>();
    blast.radius = row->AttackRange;
    blast.damage = row->Damage;
    // Kills by this blast are reported as the bomber's, which decides whether they score.
    blast.isBomber = true;
}

void MachineGun_Helper::OnSpawn(std::int64_t kind) {
    if (const auto* const row = Table().GetHELPERTABLE(kind)) m_damage = row->Damage;
    object().getOrAdd<UnitAnimator>().Play("battle_idle_stand_0");
}
void MachineGun_Helper::ShotUnit() {
    if (!targetUnit) return;
    targetUnit->ShotUnit(m_damage);
    UnitAnimator& animator = object().getOrAdd<UnitAnimator>();
    // The callback brings the helper back to its idle animation after the shot.
    animator.Play("battle_attack_shooting_stand_0", 0, 0,
                  {*this, [&animator](bool) { animator.Play("battle_idle_stand_0", 0.2f); }});
}

static const Named<MachineGun_Unit> s_unit;
static const Named<MachineGun_Drum> s_drum;
static const Named<MachineGun_Missile> s_missile;
static const Named<MachineGun_Boomber> s_bomber;
static const Named<MachineGunModeEffectInspector> s_inspector;
static const Named<MachineGun_Helper> s_helper;

}  // namespace game
