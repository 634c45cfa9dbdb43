// How the battlefield looks while a skill is aimed.
#pragma once
#include <functional>

#include "core/EnumsFwd.h"
#include "engine/Math.h"

namespace game {

struct BattleSkillRow;

// All that isn't marked grows dark; 1 is its usual light.
namespace BattleDarkness {
void Fade(engine::Vec3 light);
void End();  // at once
}  // namespace BattleDarkness

// Changes the whole picture. What it returns takes that back; there is none for an unknown effect.
std::function<void()> ApplySkillPostEffect(EnumPostEffectType effect, const BattleSkillRow& skill);

}  // namespace game
