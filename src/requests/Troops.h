// Requests about squads and units.
#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/containers/HashMap.h"

namespace game {
struct SquadElementInfo;
struct UnitObj;
}  // namespace game

namespace game::SendHandle {

bool SendGS_UNIT_SOCKET_CHANGE_REQ(std::int32_t category);
bool SendGS_UNIT_STAT_ENHANCE_REQ(const std::vector<std::uint64_t>& stats, std::uint64_t unit, std::uint64_t level);

// The id of a unit holds the number of units in Value1.
bool SendGS_SQUAD_REGISTER_REQ(const ObjID& squad, const std::vector<ObjID>& units);
bool SendGS_SQUAD_UNREGISTER_REQ(const ObjID& squad, const std::vector<ObjID>& units);  // not sent without units
// Moves one unit of each kind. Without any, nothing is sent and SQUAD_UPDATE_ERR is raised.
using UnitKinds = std::vector<Ptr<const UnitObj>>;  // as UnitContainer().GetUnits() returns them
bool SendGS_SQUAD_REGISTER_REQ(const ObjID& squad, const UnitKinds& soldiers, const UnitKinds& vehicles,
                               const UnitKinds& aircraft);
bool SendGS_SQUAD_UNREGISTER_REQ(const ObjID& squad, const UnitKinds& soldiers, const UnitKinds& vehicles,
                                 const UnitKinds& aircraft);
bool SendGS_SQUAD_AUTO_REQ(const std::vector<SquadElementInfo>& squads);   // raises SQUAD_UPDATE_ERR if empty
bool SendGS_SQUAD_DEFENCE_REQ(const HashMap<ObjID, std::int32_t>& slots);  // slot in the base's defence, by squad

}  // namespace game::SendHandle
