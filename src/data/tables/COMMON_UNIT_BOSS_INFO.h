// Bosses: they fight in up to three phases, each with its own weapons and skills.
#pragma once
#include <array>

#include "data/rows/BattleUnitRow.h"
#include "data/tables/base/COMMON_UNIT_BOSS_INFO.h"

namespace game {

struct BossRow final : BattleUnitRow<gen::COMMON_UNIT_BOSS_INFO_TABLE, EnumCategory::Boss> {
    const BuffProperties& GetBuffProperties() const override { return kNoBuffs; }
    // Without a phase, the attacks are those of phase 0.
    List<ObjID> GetAttacks() const override { return Attacks_0; }
    List<ObjID> GetWeapons(int phase) const override { return OfPhase(phase, {Attacks_0, Attacks_1, Attacks_2}); }
    List<ObjID> GetSkills(int phase) const override { return OfPhase(phase, {Skills_0, Skills_1, Skills_2}); }

private:
    // Phases count from 0: 1 picks the second list, while -1 or 3 gives an empty one instead of
    // reading outside the array. A fourth phase needs a longer array and a new bound here.
    static List<ObjID> OfPhase(int phase, const std::array<List<ObjID>, 3>& lists) {
        return phase >= 0 && phase < 3 ? lists[phase] : List<ObjID>();
    }
};

class COMMON_UNIT_BOSS_INFO final : public UnitTable<gen::COMMON_UNIT_BOSS_INFO<BossRow>> {};

}  // namespace game
