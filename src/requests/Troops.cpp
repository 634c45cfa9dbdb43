#include "requests/Troops.h"

#include "net/NetGame.h"
#include "net/request/GS_SQUAD.h"
#include "net/request/GS_UNIT.h"

namespace game {

bool SendHandle::SendGS_UNIT_SOCKET_CHANGE_REQ(std::int32_t category) {
    return Send(request::GS_UNIT_SOCKET_CHANGE_REQ{.UnitCategory = category});
}
bool SendHandle::SendGS_UNIT_STAT_ENHANCE_REQ(const std::vector<std::uint64_t>& stats, std::uint64_t unit,
                                              std::uint64_t level) {
    return Send(
        request::GS_UNIT_STAT_ENHANCE_REQ{.QDTContentID = stats, .UnitContentID = unit, .UnitEnhanceLv = level});
}

bool SendHandle::SendGS_SQUAD_REGISTER_REQ(const ObjID& squad, const std::vector<ObjID>& units) {
    return Send(request::GS_SQUAD_REGISTER_REQ{.SquadID = squad, .SquadUnits = units});
}
bool SendHandle::SendGS_SQUAD_UNREGISTER_REQ(const ObjID& squad, const std::vector<ObjID>& units) {
    return !units.empty() && Send(request::GS_SQUAD_UNREGISTER_REQ{.SquadID = squad, .SquadUnits = units});
}

}  // namespace game
