// How strong the player is, and how strong a troop would be.
//     CUserBattlePower::GetBattlePower()
//     CUserBattlePower::CalcSquadsDepartureBattlePower(squadIDs)
#pragma once
#include <cstdint>
#include <span>

#include "core/ObjID.h"

namespace game {

class CUserBattlePower {
public:
    using IDs = std::span<const ObjID>;

    static constexpr EnumResourcePoint CATEGORY_BATTLEPOWER[] = {
        EnumResourcePoint::BattlePowerCommander, EnumResourcePoint::BattlePowerBuilding,
        EnumResourcePoint::BattlePowerHero,      EnumResourcePoint::BattlePowerUnit,
        EnumResourcePoint::BattlePowerEquipment, EnumResourcePoint::BattlePowerLab};
    static std::int64_t GetBattlePower();  // the sum of all these categories
    static std::int64_t GetBattlePower(EnumResourcePoint category);
    static std::int64_t GetUnitBattlePower();  // of all the player's units, with their buffs in a fight now

    // Heroes with the units that their squads have, or with `units` instead. Each unit has its count in Value1.
    static std::int64_t CalcSquadsBattlePower(IDs squadIDs, bool exceptHero = false);
    static std::int64_t CalcSquadsDepartureBattlePower(IDs squadIDs);
    static std::int64_t CalcSquadsBattlePowerVirtual(IDs squadIDs, IDs units, bool exceptHero = false);

    // The units alone, strengthened by their heroes. `units` all fight under the last squad's hero.
    static std::int64_t CalcSquads_InnerBattlePower(IDs squadIDs);
    static std::int64_t CalcSquads_InnerBattlePowerVirtual(IDs squadIDs, IDs units);
};

}  // namespace game
