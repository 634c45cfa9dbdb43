// Finds the slots of an object, which are the places of its effects, and the effects of hits and buffs.
#pragma once
#include <cstdint>
#include <string_view>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "core/math/UMath3d.h"
#include "data/loading/Rows.h"

namespace engine {
class SceneObject;
}

namespace game {

// A component that knows the slots of its object itself, such as a unit in battle.
struct IBattleObjectSlot {
    virtual ~IBattleObjectSlot() = default;
    virtual engine::SceneObject* FindSlot(std::string_view name) const = 0;  // or null
};

namespace Util {

engine::SceneObject* FindEffectSlot(engine::SceneObject* root, std::string_view slot);  // the root when there is none
// A random place within `randomRange` of the slot.
UMath3d::Pose GetEffectSlotTransformInfo(engine::SceneObject& root, std::string_view slot, float randomRange = 0);
engine::Vec3 GetRandomRange(float min, float max);  // a random value for each axis

List<ObjID> GetHitEffects(WeaponTypes weapon, int kind, bool missed);   // of a skill or an attack
std::int64_t GetBattleBuffEffect(int buffKind, EnumCategory category);  // 0: none

void EffectCameraShaking(const engine::SceneObject* effect);  // no shaking in a battle of all servers

}  // namespace Util
}  // namespace game
