/*
 * Averages the help that buffs give over a mix of units, weighted by battle power times count.
 */
#include "model/troops/HelpInFight.h"

#include "data/loading/ContentRows.h"
#include "data/rows/IQDT.h"
#include "model/buffs/BuffContents.h"

namespace game {

double HelpInFight(std::span<const ObjID> units) {
    double plain = 0, helped = 0;
    for (const ObjID& unit : units) {
        const auto* const row = Util::GetBattlePowerQDT(unit.Category(), static_cast<std::int64_t>(unit.KIND()));
        // Units without a row drop out of both sums.
        if (!row) continue;
        const auto buffed = [&](EnumBuffCategory what) {
            return BuffContents::Battle(unit.Category()).GetBuffValue(BuffContents::EffectID(what)).Buff(100);
        };
        const double power = static_cast<double>(row->GetBattlePower()) * static_cast<double>(unit.Value1());
        plain += power;
        helped += power * HelpInFight(unit.Category(), buffed);
    }
    // Power 300 at 1.2 and 100 at 1.0 give 460 / 400 = 1.15. Without any power the answer is a
    // neutral 1.
    return plain > 0 ? helped / plain : 1;
}

}  // namespace game
