// Lets the player choose the squads that leave, and for the field map from where.
//     OpenDeparture(FieldDeparture{.targetID = monster, .kind = EnumFieldTaskKind::Move});
//     OpenDeparture(RallyDeparture{.rallyID = march->MyObjID});
//     OpenDeparture(FieldDeparture{.startID = outpost, .kind = EnumFieldTaskKind::SquadReturn});  // home
// What follows from the target is filled in. Nothing opens for a rally that is over.
#pragma once
#include <optional>

#include "ui/troops/GUI_SquadDepartureWindow.h"

namespace game {

void OpenDeparture(SquadDeparture departure);
// The same from any stage of the game, and from the guild's list of battles: he comes to this object first.
void OpenDepartureAt(const ObjID& object, FieldCell cell, SquadDeparture departure);

// The same without opening, for the way back to the window.
std::optional<GUI_SquadDepartureWindow::PARAM> PrepareDeparture(SquadDeparture departure);

}  // namespace game
