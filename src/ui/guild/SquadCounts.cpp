/*
 * Writes the four totals of a list of squads to their labels, all through one lambda so that they
 * share the same number format.
 */
#include "ui/guild/SquadCounts.h"

#include "data/shown/Amount.h"

namespace game {

void SquadCounts::Show(const SquadDatas& squads) const {
    const auto write = [](Label& label, std::int64_t count) {
        label.text = Util::MakeAmountString(count, {.fullset = true});
    };
    write(*lbl_HeroCount, squads.HeroCount());
    write(*lbl_SoldierCount, squads.SoldierCount());
    write(*lbl_VehicleCount, squads.VehicleCount());
    write(*lbl_AircraftCount, squads.AircraftCount());
}

}  // namespace game
