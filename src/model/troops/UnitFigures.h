// The values of a kind of unit in a fight, as windows list them, without and with the player's buffs; and how far he
// has enhanced such units.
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
    double base = 0, buffed = 0;  // BaseDamage is per second
};
// Values of 0 are left out; each attack that does damage has values of its own.
std::vector<UnitFigure> FiguresOf(const ObjID& unit);

namespace Util {

float CalcAttackFrequency(const IQDTBattleUnit* unit, std::uint64_t attackKind);  // attacks per second

float GetBaseState(const IQDTBattleUnit* unit, EnumBuffCategory stat);  // without buffs; 0: units have no such stat

int GetSocketGrade(EnumCategory units);  // 0: no grade has been reached

// Looks that depend on the grade that the player has reached: colours such as "FF8000", and the key of a sprite.
std::string_view GetUnitStatColor(std::uint64_t target, EnumBuffCategory stat, bool isBG);
std::string_view GetUnitSocketBGSpriteKey(std::int64_t socketKind);
std::string_view GetUnitSocketEffectColor(std::int64_t socketKind);

}  // namespace Util
}  // namespace game
