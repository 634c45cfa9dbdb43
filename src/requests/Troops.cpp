#include "requests/Troops.h"

#include "core/events/GameEventHandler.h"
#include "events/GameEvent.h"
#include "model/troops/AutoSquads.h"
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
bool SendHandle::SendGS_SQUAD_AUTO_REQ(const std::vector<SquadElementInfo>& squads) {
    if (squads.empty()) {
        GameEventHandler::Instance().InvokeDispatchedEvent(GameEvent::ID::SQUAD_UPDATE_ERR);
        return false;
    }
    std::vector<request::INFO_SQUAD_ELEMENT> elements;
    for (const SquadElementInfo& squad : squads) elements.push_back({squad.SquadID, squad.Units});
    return Send(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = std::move(elements)});
}
bool SendHandle::SendGS_SQUAD_DEFENCE_REQ(const std::map<ObjID, std::int32_t>& slots) {
    std::vector<request::INFO_SQUAD_DEFENSIVE_SLOT> squads;
    for (const auto& [squad, slot] : slots) squads.push_back({squad, slot});
    return !squads.empty() && Send(request::GS_SQUAD_DEFENCE_REQ{.RegisterSquads = std::move(squads)});
}

}  // namespace game
