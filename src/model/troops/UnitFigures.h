// What a kind of unit is worth in a fight, as windows list it, with all that the player's buffs add; and how far he has
// enhanced such units.
//     for (const UnitFigure& figure : FiguresOf(unit)) Show(figure.stat, figure.base, figure.buffed);
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game {
struct IQDTBattleUnit;

struct UnitFigure {
    EnumBuffCategory stat{};      // MaxLife, BaseDamage, CriticalDamage or Defense
    std::uint64_t target = 0;     // what can be enhanced: the unit, or one of its attacks
    WeaponTypes weapon{};         // of an attack
    double base = 0, buffed = 0;  // damage is that of a second
};
std::vector<UnitFigure> FiguresOf(const ObjID& unit);  // without those that are 0; one for each attack that does damage

namespace Util {

float CalcAttackFrequency(const IQDTBattleUnit* unit, std::uint64_t attackKind);  // attacks a second

float GetBaseState(const IQDTBattleUnit* unit, EnumBuffCategory stat);  // without buffs; 0 for what units don't have

int GetSocketGrade(EnumCategory units);  // 0: none has been reached

// By the grade that the player has reached: colours as "FF8000", and a sprite's key.
std::string_view GetUnitStatColor(std::uint64_t target, EnumBuffCategory stat, bool isBG);
std::string_view GetUnitSocketBGSpriteKey(std::int64_t socketKind);
std::string_view GetUnitSocketEffectColor(std::int64_t socketKind);

}  // namespace Util
}  // namespace game
