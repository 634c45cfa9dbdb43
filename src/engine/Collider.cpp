/*
 * Keeps a list of the enabled colliders and answers rays, spheres and triggers by walking through
 * it. Each shape offers hit(), which gives the distance along a ray or nothing, and bounds(), a
 * box along the world's axes that takes the shape's place in overlap tests. Distances are
 * multiples of the ray's direction, which must have length 1 for the sphere's formula to hold.
 */
#include "engine/Collider.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

#include "engine/Layers.h"

namespace engine {

struct Colliders {
    static inline std::vector<Collider*> active;
    static void Enter(Collider& collider) {
        collider.m_index = static_cast<int>(active.size());
        active.push_back(&collider);
    }
    // Moves the last collider into the gap, so that leaving takes the same time however long the
    // list is. If A leaves [A, B, C], the list becomes [C, B] and C's index 0. Each m_index must
    // match its place in the list, whose order isn't kept.
    static void Leave(Collider& collider) {
        const auto at = static_cast<std::size_t>(collider.m_index);
        active[at] = active.back();
        active[at]->m_index = collider.m_index;
        active.pop_back();
    }
};

void Collider::onEnable() {
    Colliders::Enter(*this);
}
void Collider::onDisable() {
    Colliders::Leave(*this);
}

std::optional<float> BoxCollider::hit(const Ray& ray) const {
    // Turns the ray into the box's space, where its sides follow the axes. Distances along the ray stay the same.
    const Quat turn = inverse(object().rotation());
    const Vec3 half = object().scale() * size * 0.5f;
    const Vec3 from = rotate(turn, ray.origin - object().toWorld(center)), along = rotate(turn, ray.direction);
    // Narrows the stretch of the ray that lies between each pair of sides; what is left after
    // three axes is inside the box. Starting at 0 rules out boxes behind the ray and gives 0 for a
    // ray that starts inside. With reach 1, a start at -3 and direction 1, an axis gives 2 to 4.
    float near = 0, far = INFINITY;
    for (int axis = 0; axis < 3; ++axis) {
        const float reach = std::abs(half[axis]);
        // The ray runs parallel to these sides: it misses if it starts beyond them, and otherwise
        // they don't limit it. Dividing would give infinities or NaN.
        if (std::abs(along[axis]) < 1e-7f) {
            if (std::abs(from[axis]) > reach) return std::nullopt;
            continue;
        }
        float enter = (-reach - from[axis]) / along[axis], leave = (reach - from[axis]) / along[axis];
        if (enter > leave) std::swap(enter, leave);
        near = std::max(near, enter);
        far = std::min(far, leave);
    }
    return near <= far ? std::optional(near) : std::nullopt;
}
Bounds BoxCollider::bounds() const {
    Bounds box{object().toWorld(center), {}};
    // The three bits of the number choose the sides: corner 5 is +x, -y, +z.
    for (int corner = 0; corner < 8; ++corner) {
        const Vec3 half = size * 0.5f;
        box.grow(object().toWorld(center + Vec3{corner & 1 ? half.x : -half.x, corner & 2 ? half.y : -half.y,
                                                corner & 4 ? half.z : -half.z}));
    }
    return box;
}

// Under an uneven scale the collider remains a sphere, sized by the largest side.
static float LargestSide(Vec3 scale) {
    return std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
}
std::optional<float> SphereCollider::hit(const Ray& ray) const {
    const float reach = radius * LargestSide(object().scale());
    const Vec3 away = ray.origin - object().toWorld(center);
    // toMiddle is how far along the ray its closest point to the centre lies; `outside` is
    // negative if the ray starts within the sphere. Aimed at a centre 5 away with radius 1, they
    // are 5 and 24, so `rest` is 1 and the distance 5 - 1 = 4.
    const float toMiddle = -dot(away, ray.direction), outside = dot(away, away) - reach * reach;
    const float rest = toMiddle * toMiddle - outside;
    if (rest < 0) return std::nullopt;
    if (outside <= 0) return 0.0f;
    const float distance = toMiddle - std::sqrt(rest);
    return distance >= 0 ? std::optional(distance) : std::nullopt;
}
Bounds SphereCollider::bounds() const {
    const float width = 2 * radius * LargestSide(object().scale());
    return {object().toWorld(center), {width, width, width}};
}

// An endless level plane at the object's height. From 10 above it with a direction.y of -0.5, the
// distance is -10 / -0.5 = 20.
std::optional<float> GroundCollider::hit(const Ray& ray) const {
    const float height = object().position().y - ray.origin.y;
    if (ray.direction.y == 0) return std::nullopt;
    const float distance = height / ray.direction.y;
    return distance >= 0 ? std::optional(distance) : std::nullopt;
}
Bounds GroundCollider::bounds() const {
    return {object().position(), {1e9f, 0, 1e9f}};
}

static bool Overlap(const Bounds& a, const Bounds& b) {
    // The gap between the boxes along each axis, negative where they overlap. Boxes that just
    // touch have a gap of 0 and don't count.
    const Vec3 apart = glm::abs(a.center - b.center) - (a.size + b.size) * 0.5f;
    return apart.x < 0 && apart.y < 0 && apart.z < 0;
}
std::vector<Ref<Collider>> TriggerEvents::Inside() const {
    std::vector<Ref<Collider>> found;
    const auto* own = object().get<Collider>();
    if (!own) return found;
    const Bounds box = own->bounds();
    for (Collider* collider : Colliders::active) {
        // Leaves out the colliders that belong to this object's own hierarchy. Layers play no part
        // here.
        if (!collider->object().isUnder(object()) && Overlap(box, collider->bounds())) found.emplace_back(collider);
    }
    return found;
}
void TriggerEvents::fixedUpdate() {
    // m_inside is up to date before any onEnter runs. Only arrivals are reported; a collider that
    // leaves and comes back is reported again.
    const auto before = std::exchange(m_inside, Inside());
    const auto now = m_inside;
    for (const Ref<Collider>& collider : now) {
        const bool stays =
            std::any_of(before.begin(), before.end(), [&](const auto& b) { return b.get() == collider; });
        // An earlier onEnter may have destroyed this collider, hence the check.
        if (!stays && collider) onEnter(*collider);
    }
}

template <class F>
static void ForEachHit(const Ray& ray, float distance, unsigned layers, F&& take) {
    // Walks the list itself, not a copy, so `take` must not enable or disable colliders.
    for (Collider* collider : Colliders::active) {
        if (!hasLayer(layers, collider->object().layer)) continue;
        const auto far = collider->hit(ray);
        if (far && *far <= distance) take(*collider, *far);
    }
}

RayHit castRay(const Ray& ray, float distance, unsigned layers) {
    Collider* nearest = nullptr;
    ForEachHit(ray, distance, layers, [&](Collider& collider, float far) {
        // Shrinks castRay's own `distance`; ForEachHit keeps its copy of the full one, so the
        // comparison is needed here. The first hit counts even at exactly the limit, and of equal
        // hits the first one found stays.
        if (!nearest || far < distance) nearest = &collider, distance = far;
    });
    if (!nearest) return {};
    return {nearest, distance, ray.at(distance)};
}

std::vector<RayHit> castRayAll(const Ray& ray, float distance, unsigned layers) {
    std::vector<RayHit> hits;
    ForEachHit(ray, distance, layers, [&](Collider& collider, float far) {
        hits.push_back({collider, far, ray.at(far)});
    });
    std::stable_sort(hits.begin(), hits.end(), [](const auto& a, const auto& b) { return a.distance < b.distance; });
    return hits;
}

std::vector<Ref<Collider>> overlapSphere(Vec3 center, float radius, unsigned layers) {
    std::vector<Ref<Collider>> found;
    for (Collider* collider : Colliders::active) {
        if (!hasLayer(layers, collider->object().layer)) continue;
        const Bounds box = collider->bounds();
        Vec3 nearest = center;
        // The point of the bounds that is closest to the centre, or the centre itself if it lies
        // inside. As the bounds are tested and not the shape, a sphere can be found by a corner of
        // its box.
        for (int axis = 0; axis < 3; ++axis) nearest[axis] = std::clamp(center[axis], box.min()[axis], box.max()[axis]);
        if (length(nearest - center) <= radius) found.emplace_back(collider);
    }
    return found;
}

void forEachCollider(const std::function<void(Collider&)>& call) {
    // Walks a copy, so that `call` may enable or disable colliders without upsetting the loop.
    for (Collider* collider : std::vector(Colliders::active)) call(*collider);
}

}  // namespace engine
