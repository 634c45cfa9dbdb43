// Squads that the client proposes: it picks heroes for a departure, and gives each the best units that are free.
//     const auto proposal = Util::MakeAutoSquad({.hostID = base, .maxCount = 3});
//     if (!Util::IsSameWithSquad(proposal)) SendHandle::SendGS_SQUAD_AUTO_REQ(proposal);
#pragma once
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/ObjID.h"
#include "core/time/Time.h"

namespace game {
struct HeroObj;

struct SquadElementInfo {
    SquadElementInfo(const HeroObj& hero, std::vector<ObjID> units);
    std::string ToString() const;  // for a log: a line for the squad and for each kind of units

    ObjID SquadID;
    std::vector<ObjID> Units;  // each with its count in Value1

    // About the hero who leads the squad.
    std::uint64_t HeroKind = 0;
    std::int32_t HeroLevel = 0, GradeLevel = 0;
    std::int64_t BattlePower = 0;
    EnumCategory UnitType{};  // the category that he leads
};

namespace Util {

struct AutoSquadWish {
    ObjID hostID = {};  // where the squads depart from
    int maxCount = 0;
    bool virtualMode = false;
    std::vector<ObjID> requireHeroIDs = {};  // by their kind; these heroes come first
    bool onlyAddRequireHero = false;
    std::optional<std::int64_t> forgottenLabStage = {};  // which admits only some heroes
};
// The given squads stay, and count towards maxCount.
std::vector<SquadElementInfo> MakeAutoSquad(const AutoSquadWish& wish, std::vector<SquadElementInfo> squads = {});
std::vector<SquadElementInfo> MakeFillUpSquads(std::span<const ObjID> squadDeck);  // the same heroes, with new units

bool IsSameWithSquad(std::span<const SquadElementInfo> proposal);  // the squads have these units already
bool IsSameWithDeck(std::span<const SquadElementInfo> proposal, std::span<const ObjID> squadDeck);

inline DateTime AutoSquadsAsked{};  // when the server was asked for squads; 1970: no answer is awaited
// Tells the log service when the server is slow to fill squads, since players wait for that.
void ReportAutoSquads(std::string_view what, std::map<std::string, std::string> fields = {});

}  // namespace Util
}  // namespace game
