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

// Units come with their count in Value1.
bool SendGS_SQUAD_REGISTER_REQ(const ObjID& squad, const std::vector<ObjID>& units);
bool SendGS_SQUAD_UNREGISTER_REQ(const ObjID& squad, const std::vector<ObjID>& units);  // not without any
// One unit of each kind. Without any nothing is sent, and SQUAD_UPDATE_ERR tells it.
using UnitKinds = std::vector<Ptr<const UnitObj>>;  // UnitContainer().GetUnits(EnumCategory::Soldier)
bool SendGS_SQUAD_REGISTER_REQ(const ObjID& squad, const UnitKinds& soldiers, const UnitKinds& vehicles,
                               const UnitKinds& aircraft);
bool SendGS_SQUAD_UNREGISTER_REQ(const ObjID& squad, const UnitKinds& soldiers, const UnitKinds& vehicles,
                                 const UnitKinds& aircraft);
bool SendGS_SQUAD_AUTO_REQ(const std::vector<SquadElementInfo>& squads);   // tells SQUAD_UPDATE_ERR when there are none
bool SendGS_SQUAD_DEFENCE_REQ(const HashMap<ObjID, std::int32_t>& slots);  // of the base, by squad

}  // namespace game::SendHandle
