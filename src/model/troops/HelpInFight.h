// How much better troops fight than a newcomer's: 1.2 means 20 % better. The small servers of ./run decide fights by
// it, and the terminal uses it to say in advance who wins.
//     HelpInFight(EnumCategory::Soldier, [&](EnumBuffCategory what) { return buffs.Of(100, soldiers, what); })
#pragma once
#include <span>

#include "core/Enums.h"
#include "core/ObjID.h"

namespace game {

double HelpInFight(EnumCategory troops, const auto& buffed) {  // buffed: what the player's buffs make of 100
    const auto more = [&](EnumBuffCategory what) { return buffed(what) - 100; };
    const double all =
        more(EnumBuffCategory::BaseDamage) + more(EnumBuffCategory::MaxLife) + more(EnumBuffCategory::Defense);
    const double ofNewcomers = troops == EnumCategory::Soldier ? 1.15 : 1.02;
    return (1 + all / 200) / ofNewcomers;
}
double HelpInFight(std::span<const ObjID> units);  // the player's units together, each with its count in Value1

}  // namespace game
