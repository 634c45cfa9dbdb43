/*
 * Builds and sends the requests that change units and squads. The overloads that take kinds of
 * units first reduce them to a list of ids, then hand it to the overload that takes ids. Several
 * requests stop on empty input and return false, and some of these also raise SQUAD_UPDATE_ERR for
 * whoever waits for an answer.
 */
#include "requests/Troops.h"

#include "core/events/Raise.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Log.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/AutoSquads.h"
#include "model/troops/UnitContainer.h"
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

// Logs the reason when there are no units. The log names the squad's hero if both the hero and its
// table row are found, otherwise the squad's id.
static bool HasUnits(std::string_view action, const ObjID& squad, const std::vector<ObjID>& units) {
    if (!units.empty()) return true;
    const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
    const auto* const row = hero ? hero->GetQDTDEFAULT() : nullptr;
    engine::log(*Format("{0} Squad aborted: due to unit count zero : {1}", action,
                        row ? Util::Text(row->Name) : squad.ToStringObjID()));
    return false;
}
static void TellNothingComes() {
    Raise(GameEvent::ID::SQUAD_UPDATE_ERR);
}
// Unlike the unregister request, this one is sent even with an empty list.
bool SendHandle::SendGS_SQUAD_REGISTER_REQ(const ObjID& squad, const std::vector<ObjID>& units) {
    return Send(request::GS_SQUAD_REGISTER_REQ{.SquadID = squad, .SquadUnits = units});
}
bool SendHandle::SendGS_SQUAD_UNREGISTER_REQ(const ObjID& squad, const std::vector<ObjID>& units) {
    return HasUnits("Unregister", squad, units) &&
           Send(request::GS_SQUAD_UNREGISTER_REQ{.SquadID = squad, .SquadUnits = units});
}

// Flattens the kinds in the order aircraft, vehicles, soldiers, the reverse of the parameters.
// Each id gets the count 1, however many units the kind has: two kinds of soldiers and one of
// vehicles give three ids, the vehicle first.
static std::vector<ObjID> OneOfEach(const SendHandle::UnitKinds& soldiers, const SendHandle::UnitKinds& vehicles,
                                    const SendHandle::UnitKinds& aircraft) {
    std::vector<ObjID> units;
    for (const auto* const kinds : {&aircraft, &vehicles, &soldiers}) {
        for (const auto& unit : *kinds) units.push_back(unit->MyObjID.ModValue1(1));
    }
    return units;
}
bool SendHandle::SendGS_SQUAD_REGISTER_REQ(const ObjID& squad, const UnitKinds& soldiers, const UnitKinds& vehicles,
                                           const UnitKinds& aircraft) {
    const auto units = OneOfEach(soldiers, vehicles, aircraft);
    // The check has to be here, because the overload that takes ids doesn't make it.
    if (HasUnits("Register", squad, units)) return SendGS_SQUAD_REGISTER_REQ(squad, units);
    TellNothingComes();
    return false;
}
bool SendHandle::SendGS_SQUAD_UNREGISTER_REQ(const ObjID& squad, const UnitKinds& soldiers, const UnitKinds& vehicles,
                                             const UnitKinds& aircraft) {
    const auto units = OneOfEach(soldiers, vehicles, aircraft);
    // Only the event is raised here. The overload called next finds the list empty too, logs it
    // and returns false.
    if (units.empty()) TellNothingComes();
    return SendGS_SQUAD_UNREGISTER_REQ(squad, units);
}

bool SendHandle::SendGS_SQUAD_AUTO_REQ(const std::vector<SquadElementInfo>& squads) {
    if (squads.empty()) {
        TellNothingComes();
        return false;
    }
    std::vector<request::INFO_SQUAD_ELEMENT> elements;
    for (const SquadElementInfo& squad : squads) elements.push_back({squad.SquadID, squad.Units});
    return Send(request::GS_SQUAD_AUTO_REQ{.RegisterSquads = std::move(elements)});
}
bool SendHandle::SendGS_SQUAD_DEFENCE_REQ(const HashMap<ObjID, std::int32_t>& slots) {
    // The entries come in the hash map's order, so their sequence means nothing. An empty map
    // returns false without raising the event.
    std::vector<request::INFO_SQUAD_DEFENSIVE_SLOT> squads;
    for (const auto& [squad, slot] : slots) squads.push_back({squad, slot});
    return !squads.empty() && Send(request::GS_SQUAD_DEFENCE_REQ{.RegisterSquads = std::move(squads)});
}

}  // namespace game
