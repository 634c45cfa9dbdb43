/*
 * Makes a scene object a target that can be shot. OnSpawn stores the target and subscribes OnShot
 * to its collider parts. Each shot then lowers the life carried in the target's unit ID and
 * reports the result to SniperViewManager, until the unit dies and ignores further shots and
 * animations.
 */
#include "world/modes/SniperView_Unit.h"

#include "data/tables/COMMON_SNIPERMODE.h"
#include "engine/Named.h"
#include "world/modes/SniperViewManager.h"

namespace game {

void SniperView_Unit::OnSpawn(const SniperModeObj::Target& target) {
    m_target = target;
    PlayAnimation("battle_move_stand_0");
    // An object without collider parts gets one box that counts as body, so it can be hit.
    if (object().getAll<MeshColliderApplyer>().empty()) {
        object().getOrAdd<BoxCollider>().size = {4, 8, 4};
        object().add<MeshColliderApplyer>().material = MeshColliderApplyer::UNIT_BODY;
    }
    for (MeshColliderApplyer* const part : object().getAll<MeshColliderApplyer>()) {
        part->onShot.add({this, &SniperView_Unit::OnShot});
    }
}

void SniperView_Unit::OnShot(MeshColliderApplyer& part) {
    const auto* const weapon = COMMON_SNIPERMODE::Instance().GetWEAPONTABLE(1);
    if (m_isDead || !weapon) return;
    const bool isCritical = part.material == MeshColliderApplyer::UNIT_HEAD;
    const std::int64_t left = m_target.unit.Value1() - (isCritical ? weapon->CriticalDamage : weapon->Damage);
    m_target.unit = ObjID(m_target.unit.ContentID(), left, m_target.unit.Value2());
    if (left < 1) {
        // Must come before m_isDead is set, because PlayAnimation ignores calls for a dead unit.
        PlayAnimation("battle_die_stand_0", 0.5f);
        m_isDead = true;
    }
    SniperViewManager::OnHit({m_target.unit, m_target.userID, isCritical, m_isDead});
}

void SniperView_Unit::PlayAnimation(std::string_view state, float blendSeconds) {
    UnitAnimator& animator = object().getOrAdd<UnitAnimator>();
    if (m_isDead || animator.IsPlaying(state)) return;
    m_state = state;
    animator.Play(state, blendSeconds);
}
void SniperView_Unit::onEnable() {
    if (!m_state.empty()) object().getOrAdd<UnitAnimator>().Play(m_state);
}

static const Named<SniperView_Unit> s_named;

}  // namespace game
