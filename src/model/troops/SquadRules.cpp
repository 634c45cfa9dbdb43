/*
 * Decides which units a hero's squad gets, sends the requests for it, and counts the troop slots
 * in use. Automatic filling gathers the reserve in a pool, lets AssignUnits draw from it hero by
 * hero, and returns the result as changes that have yet to be sent. Both request functions first
 * pass through FreeSquadOf, so a busy hero causes no message. The slot functions read the squads,
 * the marches and the tables and change nothing.
 */
#include "model/troops/SquadRules.h"

#include <algorithm>

#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/tables/COMMON_BUILDING_CASTLE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"
#include "requests/Troops.h"

namespace game::Util {

// Null while the hero or his squad is busy.
static Ptr<const SquadObj> FreeSquadOf(const ObjID& heroID) {
    const auto hero = User::HeroContainer().GetData(heroID);
    const auto& squads = User::SquadContainer();
    if (!hero || hero->HeroState != EnumHeroState::Usual || squads.IsUsingSquad(hero->SquadID)) return nullptr;
    // This can be null too, when the hero has no squad in the container; callers treat that like a
    // busy one.
    return squads.GetData(hero->SquadID);
}
bool ReqSetHeroSquad(const ObjID& hero, const std::vector<ObjID>& units) {
    const auto squad = FreeSquadOf(hero);
    if (!squad) return false;
    // The present units are released before the new list is registered, since the list may name
    // the same units again.
    if (squad->HasUnit()) SendHandle::SendGS_SQUAD_UNREGISTER_REQ(squad->MyObjID, squad->GetUnitList());
    return SendHandle::SendGS_SQUAD_REGISTER_REQ(squad->MyObjID, units);
}
bool ReqSetHeroSquadAutoAssign(const ObjID& hero) {
    if (!FreeSquadOf(hero)) return false;
    const auto changes = CollectAutoAssignSquadLists({&hero, 1});
    // Releases go out before registrations, because a change may hand out units that a squad in
    // the list still holds. Here the list has one entry at most.
    for (const SquadChange& change : changes) SendHandle::SendGS_SQUAD_UNREGISTER_REQ(change.squad, change.unregister);
    for (const SquadChange& change : changes) SendHandle::SendGS_SQUAD_REGISTER_REQ(change.squad, change.regist);
    return !changes.empty();
}

std::vector<ObjID> AssignUnits(UnitPool& pool, EnumCategory units, std::int64_t capacity, int slots, TooDear tooDear) {
    struct Candidate {
        std::uint64_t unit;
        std::int64_t tier;
    };
    std::vector<Candidate> candidates;
    for (const auto& [unit, count] : pool) {
        if (ObjID::GetCategory(unit) != units || count < 1) continue;
        const auto* const row = QdtManager::GetQDTUnit<IQDTBattleUnit>(ObjID(unit));
        // A unit without a row counts as tier 0 and so comes after those of higher tiers.
        candidates.push_back({unit, row ? row->GetTier() : 0});
    }
    // The sort is stable and the pool is ordered by content id, so units of equal tier are taken
    // in rising order of id.
    std::ranges::stable_sort(candidates, std::greater(), &Candidate::tier);
    std::vector<ObjID> assigned;
    for (const auto& [unit, tier] : candidates) {
        if (static_cast<int>(assigned.size()) >= slots) break;
        const std::int64_t cost = GetCommandCostPerUnit(unit);
        // With Skip, a unit that is too dear gets a count of 0 below and is passed over without
        // using a slot.
        if (capacity < cost && tooDear == TooDear::Stop) break;
        // With 100 points, 10 units at 8 points and 50 at 3, all 10 of the first are taken (80
        // points), then 20 / 3 = 6 of the second, and 2 points stay unused. A unit that costs
        // nothing is taken whole.
        const std::int64_t count = cost > 0 ? std::min(pool[unit], capacity / cost) : pool[unit];
        if (count < 1) continue;
        capacity -= count * cost;
        // The caller's pool shrinks, which is how a later hero finds only what is left.
        pool[unit] -= count;
        assigned.push_back(ObjID(unit, count));
    }
    return assigned;
}

std::vector<SquadChange> CollectAutoAssignSquadLists(std::span<const ObjID> heroes) {
    UnitPool pool;
    for (const auto& [id, unit] : User::UnitContainer().Repository()) pool[id.ContentID()] += unit->Count;
    std::vector<SquadChange> changes;
    for (const ObjID& id : heroes) {
        const auto hero = User::HeroContainer().GetData(id);
        const auto squad = hero ? User::SquadContainer().GetData(hero->SquadID) : nullptr;
        if (!squad) continue;
        SquadChange change{squad->MyObjID, squad->GetUnitList(), {}};
        const std::int64_t capacity = hero->GetMaxCommandPoint();
        // A hero without points or without a row keeps an empty regist, and his present units are
        // not put into the pool.
        if (capacity >= 1 && hero->GetQDTDEFAULT()) {
            // His own units return to the pool just before his turn, so he can get them again, and
            // what he leaves can go to later heroes. Earlier heroes had no access to them.
            for (const ObjID& unit : change.unregister) pool[unit.ContentID()] += unit.Value1();
            change.regist = AssignUnits(pool, hero->GetUnitType(), capacity, COMMON_CONST_INFO::SQUAD_UNIT_SLOT_LIMIT);
        }
        changes.push_back(std::move(change));
    }
    return changes;
}

TroopSlots GetTroopSlotUseInfo() {
    TroopSlots slots;
    const auto& squads = User::SquadContainer();
    const auto& marches = Field::FieldTaskContainer();
    for (const auto& [id, squad] : squads.Repository()) {
        // A squad on a march counts while that march is in the container; one without a march
        // counts only as support.
        const bool counts =
            squad->FieldTaskID.IsEmpty() ? squads.IsSquadSupport(id) : marches.Contains(squad->FieldTaskID);
        if (!counts || squad->HostID.IsEmpty()) continue;
        auto group = std::ranges::find_if(slots.groups, [&](const TroopSlots::Group& each) {
            // Host and march must both match. Three squads on one march to one host form one
            // group, so with one scout Count() gives 2.
            return each.host == squad->HostID && each.march == squad->FieldTaskID;
        });
        if (group == slots.groups.end()) {
            // Inserting at the end returns an iterator to the new group, which stays valid for the
            // push_back below.
            group = slots.groups.insert(group, {squad->HostID, squad->FieldTaskID, {}});
        }
        group->squads.push_back(id);
    }
    for (const auto& march : marches.GetDataByKind(EnumFieldTaskKind::Scout)) {
        // The container can hold marches of other owners, and those take none of the player's
        // slots.
        if (march->OwnerID == User::ObjID()) slots.scouts.push_back(march->MyObjID);
    }
    return slots;
}
int GetActiveTroopSlotCount() {
    return COMMON_CONST_INFO::DEFAULT_CAPACITY_TASK_TROOP +
           COMMON_HERO_INFO::Instance().GetAddTroopSlotCountByHero(User::HeroContainer().Count());
}
int GetBattleSquadSlotCount() {
    // A missing row and a slot count of 0 both fall back to the general limit.
    const auto* const row = COMMON_BUILDING_CASTLE_INFO::Instance().GetTABLE(User::CastleLevel());
    return row && row->SquadSlotCount != 0 ? static_cast<int>(row->SquadSlotCount)
                                           : COMMON_CONST_INFO::BATTLE_SQUAD_LIMIT_MAX;
}

}  // namespace game::Util
