// Plays the shots of troops and monsters on the field map: a flash, a missile, and an explosion where it lands.
//     if (FieldTroopEffectManager::CanPlayEffect()) FieldTroopEffectManager::PlayEffect(*shot, muzzle, target);
#pragma once
#include "data/tables/CLIENT_UNIT_PREFAB.h"
#include "engine/Routine.h"
#include "engine/SceneObject.h"

namespace game {
using namespace engine;

class FieldTroopEffectManager {
public:
    static bool CanPlayEffect();  // false: too many shots in this frame, or the phone is slow
    // The shot belongs to `stage`, by default the field map, and ends with it.
    static void PlayEffect(const CLIENT_UNIT_PREFAB::tagFIELDBATTLEEFFECT& shot, SceneObject& muzzle, Vec3 target,
                           Component* stage = nullptr);
};

// A shot for a unit: `row` is one of the unit's shots, or null. `muzzle` is where the flash sits on the model.
struct FieldShot {
    const CLIENT_UNIT_PREFAB::tagFIELDBATTLEEFFECT* row = nullptr;
    SceneObject* muzzle = nullptr;
};
FieldShot PickShot(std::int64_t unitID, const SceneObject& model);

// How many seconds a unit fires and then pauses. Some troop skins have their own rhythm; for others, and 0, it varies.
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
Routine FireSalvo(Ref<SceneObject> muzzle);     // ends with the routine that awaits it

}  // namespace game
