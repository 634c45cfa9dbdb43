// Lets the player choose the squads that leave and, on the field map, where they start.
//     OpenDeparture(FieldDeparture{.targetID = monster, .kind = EnumFieldTaskKind::Move});
//     OpenDeparture(RallyDeparture{.rallyID = march->MyObjID});
//     OpenDeparture(FieldDeparture{.startID = outpost, .kind = EnumFieldTaskKind::SquadReturn});  // home
// Fields that follow from the target are filled in. Nothing opens for a rally that is over.
#pragma once
#include <optional>

#include "ui/troops/GUI_SquadDepartureWindow.h"

namespace game {

void OpenDeparture(SquadDeparture departure);
// The same from any stage of the game, or from the guild's list of battles: the field map shows this object first.
void OpenDepartureAt(const ObjID& object, FieldCell cell, SquadDeparture departure);

// The same without opening the window, to return to it later.
std::optional<GUI_SquadDepartureWindow::PARAM> PrepareDeparture(SquadDeparture departure);

}  // namespace game
