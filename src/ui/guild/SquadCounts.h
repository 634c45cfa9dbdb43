// Shows how many squads and units there are, of one player or of several together.
//     SquadCounts counts;
//     counts.Show(SquadsOf(m_members));
#pragma once
#include "engine/Bound.h"
#include "engine/Widgets.h"
#include "model/troops/SquadData.h"

namespace game {

struct SquadCounts {
    Bound<Label> lbl_HeroCount{"lbl_HeroCount"};  // the number of squads: each has one hero
    Bound<Label> lbl_SoldierCount{"lbl_SoldierCount"}, lbl_VehicleCount{"lbl_VehicleCount"};
    Bound<Label> lbl_AircraftCount{"lbl_AircraftCount"};

    void Show(const SquadDatas& squads) const;
};

template <class Members>
SquadDatas SquadsOf(const Members& members) {
    SquadDatas all;
    for (const auto& member : members) all.insert(all.end(), member->Squads.begin(), member->Squads.end());
    return all;
}

}  // namespace game
