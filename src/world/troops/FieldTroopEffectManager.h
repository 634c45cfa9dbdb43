// Shots of troops and monsters on the field map: a flash, something that flies, and where it lands.
//     if (FieldTroopEffectManager::CanPlayEffect()) FieldTroopEffectManager::PlayEffect(*shot, muzzle, target);
#pragma once
#include "data/tables/CLIENT_UNIT_PREFAB.h"
#include "engine/Routine.h"
#include "engine/SceneObject.h"

namespace game {
using namespace engine;

class FieldTroopEffectManager {
public:
    static bool CanPlayEffect();  // not too many in a frame, and none while the phone is slow
    // On the field, or wherever `stage` is; with this it ends, too.
    static void PlayEffect(const CLIENT_UNIT_PREFAB::tagFIELDBATTLEEFFECT& shot, SceneObject& muzzle, Vec3 target,
                           Component* stage = nullptr);
};

// One of the shots that this unit has; null when it has none. `muzzle` is found on its model by the shot's flash.
struct FieldShot {
    const CLIENT_UNIT_PREFAB::tagFIELDBATTLEEFFECT* row = nullptr;
    SceneObject* muzzle = nullptr;
};
FieldShot PickShot(std::int64_t unitID, const SceneObject& model);

// For how many seconds a unit fires, and then stands. Some troop skins have a rhythm of their own; others, and 0, vary.
class FireRhythm {
public:
    explicit FireRhythm(std::int64_t skinKind);
    double Attack() const { return Or(m_attack); }
    double Idle() const { return Or(m_idle); }

private:
    static double Or(float given);
    float m_attack = 0, m_idle = 0;
};

constexpr std::int64_t kBattleshipSkin = 6001;  // fires salvoes, of four seconds each
Routine FireSalvo(Ref<SceneObject> muzzle);     // it ends with whoever awaits it

}  // namespace game
