// The objects of a machine gun match: enemies on their ways, drums that explode among them, missiles and bombers.
#pragma once
#include <set>

#include "world/UnitAnimator.h"
#include "world/effects/EffectManager.h"
#include "world/modes/MeshColliderApplyer.h"
#include "world/modes/WayPoints.h"

namespace game {

// Hurts each enemy that comes within its radius, once.
class MachineGun_Blast : public Component {
public:
    float radius = 0;
    int damage = 0;
    bool isBomber = false;
    bool HasTouched() const { return !m_touched.empty(); }
    void fixedUpdate() override;

private:
    std::set<const Component*> m_touched;
};

class MachineGun_Unit final : public Component {
public:
    void OnSpawn(std::int64_t kind, float hitPointRate);  // hitPointRate 0.5: half as many hit points more
    void ShotUnit(int damage, bool isBomber = false);
    void Burn(int damage, bool isBomber);  // if it survives, it goes on in flames
    std::int64_t Kind() const { return m_kind; }
    int HP() const { return m_hitPoints; }
    void PlayAnimation(std::string_view state, float blendSeconds = 0);

private:
    void OnShot(MeshColliderApplyer&);
    void Attack() { PlayAnimation("battle_attack_0", 0.2f); }
    std::int64_t m_kind = 0;
    int m_hitPoints = 0;
    bool m_isDead = false;  // only when shot; units in cutscenes live without hit points
    std::string m_death;
    Ref<EffectEntity> m_fire;
};

class MachineGun_Drum final : public Component {
public:
    void OnSpawn(std::int64_t kind);
    void ShotUnit(int damage);

private:
    void OnShot(MeshColliderApplyer&);
    std::int64_t m_kind = 0;
    int m_hitPoints = 0;
};

class MachineGun_Missile final : public Component {
public:
    Link<SceneObject> root{"root"};  // the missile's body, hidden after the explosion
    void OnSpawn(std::int64_t kind, Vec3 target);

private:
    Routine Fly(std::int64_t kind, Vec3 target);
};

class MachineGun_Boomber final : public Component {
public:
    void OnSpawn(std::int64_t kind);
};

// Marks the place in a scene where the bombers appear.
class MachineGunModeEffectInspector final : public Component {
public:
    Link<SceneObject> FX_Boomber_Root{"FX_Boomber_Root"};
};

// A helper who shoots beside the player. No match has one yet.
class MachineGun_Helper final : public Component {
public:
    void OnSpawn(std::int64_t kind);
    void ShotUnit();
    Ref<MachineGun_Unit> targetUnit;

private:
    int m_damage = 0;
};

}  // namespace game
