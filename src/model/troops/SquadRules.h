// How squads are filled, and how many of them may be on their way.
//     Util::ReqSetHeroSquadAutoAssign(heroID);  // with the player's strongest units that he can lead
#pragma once
#include <map>
#include <span>
#include <vector>

#include "core/ObjID.h"

namespace game::Util {

// Replace the units that the hero leads. Nothing happens while he or his squad is busy.
bool ReqSetHeroSquad(const ObjID& hero, const std::vector<ObjID>& units);  // each with its count in Value1
bool ReqSetHeroSquadAutoAssign(const ObjID& hero);                         // true: a request was sent

// The units that each hero's squad has, and those that it would get. Later heroes get what is left.
struct SquadChange {
    ObjID squad;
    std::vector<ObjID> unregister, regist;
};
std::vector<SquadChange> CollectAutoAssignSquadLists(std::span<const ObjID> heroes);

// Takes units of a category out of the pool, the highest tier first, for up to `capacity` command points.
using UnitPool = std::map<std::uint64_t, std::int64_t>;  // count by content
enum class TooDear { Skip, Stop };  // at a unit that costs too many points: try weaker ones, or stop
std::vector<ObjID> AssignUnits(UnitPool& pool, EnumCategory units, std::int64_t capacity, int slots,
                               TooDear tooDear = TooDear::Skip);

// Squads that march together, or are stationed together at somebody else's place, take one slot; so does each scout.
struct TroopSlots {
    struct Group {
        ObjID host, march;
        std::vector<ObjID> squads;
    };
    std::vector<Group> groups;  // in the order of their first squads
    std::vector<ObjID> scouts;  // their marches
    int Count() const { return static_cast<int>(groups.size() + scouts.size()); }
};
TroopSlots GetTroopSlotUseInfo();
int GetActiveTroopSlotCount();
int GetBattleSquadSlotCount();

}  // namespace game::Util
