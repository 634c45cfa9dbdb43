// How the battlefield looks while a skill is aimed.
#pragma once
#include <functional>

#include "core/EnumsFwd.h"
#include "engine/Math.h"

namespace game {

struct BattleSkillRow;

// Darkens everything that isn't marked. 1 is the usual light.
namespace BattleDarkness {
void Fade(engine::Vec3 light);
void End();  // at once
}  // namespace BattleDarkness

// Applies an effect to the whole picture. The returned function takes it back; it is empty if there is nothing to take
// back.
std::function<void()> ApplySkillPostEffect(EnumPostEffectType effect, const BattleSkillRow& skill);

}  // namespace game
