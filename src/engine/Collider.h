// Shapes that touches and rays can hit.
#pragma once
#include <functional>
#include <optional>

#include "engine/Callable.h"
#include "engine/SceneObject.h"

namespace engine {

class Collider : public Component {
public:
    bool isTrigger = false;
    virtual std::optional<float> hit(const Ray& ray) const = 0;  // distance along the ray
    virtual Bounds bounds() const = 0;                           // in the world
    void onEnable() override;
    void onDisable() override;

private:
    friend struct Colliders;
    int m_index = -1;
};

class BoxCollider : public Collider {
public:
    static void describe(Class<BoxCollider>& c) { c.copiesWhole(); }
    Vec3 center;
    Vec3 size{1, 1, 1};
    std::optional<float> hit(const Ray& ray) const override;
    Bounds bounds() const override;
};

class SphereCollider : public Collider {
public:
    static void describe(Class<SphereCollider>& c) { c.copiesWhole(); }
    Vec3 center;
    float radius = 0.5f;
    std::optional<float> hit(const Ray& ray) const override;
    Bounds bounds() const override;
};

// An endless level plane, which units and effects stand on.
class GroundCollider : public Collider {
public:
    std::optional<float> hit(const Ray& ray) const override;
    Bounds bounds() const override;
};

// Reports colliders that enter the object's own collider, except for those that are inside when it is enabled.
class TriggerEvents : public Component {
public:
    Event<void(Collider&)> onEnter;

    void onEnable() override { m_inside = Inside(); }
    void fixedUpdate() override;

private:
    std::vector<Ref<Collider>> Inside() const;
    std::vector<Ref<Collider>> m_inside;
};

struct RayHit {
    Ref<Collider> collider;
    float distance = 0;
    Vec3 point;
    explicit operator bool() const { return static_cast<bool>(collider.get()); }
    SceneObject& object() const { return collider->object(); }
};
RayHit castRay(const Ray& ray, float distance = 1e9f, unsigned layers = ~0u);
std::vector<RayHit> castRayAll(const Ray& ray, float distance = 1e9f, unsigned layers = ~0u);  // nearest first
std::vector<Ref<Collider>> overlapSphere(Vec3 center, float radius, unsigned layers = ~0u);
void forEachCollider(const std::function<void(Collider&)>& call);  // active ones

}  // namespace engine
