// How squads are filled, and how many of them may be on their way.
//     Util::ReqSetHeroSquadAutoAssign(heroID);  // with the player's strongest units that he can lead
#pragma once
#include <map>
#include <span>
#include <vector>

#include "core/ObjID.h"

namespace game::Util {

// In the place of what the hero leads. Nothing happens while he or his squad is busy.
bool ReqSetHeroSquad(const ObjID& hero, const std::vector<ObjID>& units);  // each with its count in Value1
bool ReqSetHeroSquadAutoAssign(const ObjID& hero);                         // true: the server is asked

// What each hero's squad has, and what it would get. A later hero gets what those before him left.
struct SquadChange {
    ObjID squad;
    std::vector<ObjID> unregister, regist;
};
std::vector<SquadChange> CollectAutoAssignSquadLists(std::span<const ObjID> heroes);

// Units of a category up to so many command points, those of the highest tier first. They are taken out of the pool.
using UnitPool = std::map<std::uint64_t, std::int64_t>;  // count by content
enum class TooDear { Skip, Stop };                       // whether weaker units come in the place of those
std::vector<ObjID> AssignUnits(UnitPool& pool, EnumCategory units, std::int64_t capacity, int slots,
                               TooDear tooDear = TooDear::Skip);

// Squads that march together, or sit together with others, take one slot; so does each scout.
struct TroopSlots {
    struct Group {
        ObjID host, march;
        std::vector<ObjID> squads;
    };
    std::vector<Group> groups;  // in the order of their first squads
    std::vector<ObjID> scouts;  // marches
    int Count() const { return static_cast<int>(groups.size() + scouts.size()); }
};
TroopSlots GetTroopSlotUseInfo();
int GetActiveTroopSlotCount();
int GetBattleSquadSlotCount();

}  // namespace game::Util
