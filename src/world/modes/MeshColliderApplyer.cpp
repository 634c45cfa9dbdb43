/*
 * A shot casts a ray against the colliders; the part it meets leaves the bullet effect of its
 * material at the hit point and tells its listeners.
 */
#include "world/modes/MeshColliderApplyer.h"

#include "engine/Named.h"
#include "world/effects/EffectManager.h"

namespace game {

void MeshColliderApplyer::ShotBulletMark(Vec3 point) {
    // A part of FOCUS plays no effect, but onShot still goes out.
    if (material > FOCUS) EffectManager::PlayEffect(material, nullptr, {.position = point});
    onShot(*this);
}
void MeshColliderApplyer::EnableTargetCollider(bool enable) {
    if (Collider* const collider = object().get<Collider>()) collider->setEnabled(enable);
}
MeshColliderApplyer* MeshColliderApplyer::Shoot(const Ray& ray, unsigned layers) {
    constexpr float kRange = 2000;
    const RayHit hit = castRay(ray, kRange, layers);
    MeshColliderApplyer* const met = hit ? hit.object().get<MeshColliderApplyer>() : nullptr;
    if (met) met->ShotBulletMark(hit.point);
    return met;
}

static const Named<MeshColliderApplyer> s_named;

}  // namespace game
