// A part of an object that the player can shoot at. It knows what it is made of, and tells when it is hit or touched.
#pragma once
#include "engine/Collider.h"

namespace game {
using namespace engine;

class MeshColliderApplyer : public Component {
public:
    static void describe(Class<MeshColliderApplyer>& c) { c.message<&MeshColliderApplyer::OnClick>("OnClick"); }

    // Each value is the kind of the effect that a bullet leaves; FOCUS leaves none.
    enum Material {
        FOCUS = 0,
        TREE = 11801,
        TERRAIN = 11802,
        WATER = 11803,
        FLOOR = 11804,
        BUILDING = 11805,
        PROP = 11806,
        UNIT_HEAD = 11807,
        UNIT_BODY = 11808,
        MACHINGUN_FILED = 14001,
    };
    Setting<int> material{"material"};
    Event<void(MeshColliderApplyer&)> onShot, onTouched;

    void ShotBulletMark(Vec3 point);
    void EnableTargetCollider(bool enable);
    void OnClick() { onTouched(*this); }

    // Shoots along the ray. Returns the part that is hit, or null.
    static MeshColliderApplyer* Shoot(const Ray& ray, unsigned layers);
};

}  // namespace game
