/*
 * Holds the player's squads and tells what they consist of, where they are and whether they are
 * busy. SetData overwrites a squad from a message record and hands the record's heroes to the
 * HeroContainer. Counts filter `Units` through IsTroop, so entries of other categories stay stored
 * but don't count. Questions about place combine FieldTaskID and HostID with the field's
 * containers. The queue of notices is separate from the squads and works first in, first out.
 */
#include "model/troops/SquadContainer.h"

#include <algorithm>
#include <utility>

#include "core/QDebug.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "model/User.h"
#include "model/events/PresentConditionManager.h"
#include "model/field/FODIsle.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/UnitContainer.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_HERO.h"
#include "net/proto/INFO_SQUAD.h"
#include "net/proto/INFO_UNIT.h"

namespace game {
// Instantiates the template in this file, where the .inl with its definitions is included.
template class TDefaultObjContainer<SquadContainer, ObjID, SquadObj, DATA_BASE_INFO_SQUAD>;

void SquadObj::SetData(const proto::INFO_SQUAD& record) {
    Take(FieldTaskID, record.FieldTaskID());
    Take(HostID, record.HostID());
    // A record without a host means the home base. Storing its id lets the checks below compare
    // HostID with IsleObjID directly.
    if (HostID.IsEmpty()) HostID = User::Instance().IsleObjID;
    // Just 0 and 1 are taken over as they are; a 2, for example, becomes Invalid.
    State = record.State() == 0 || record.State() == 1 ? static_cast<EnumSquadState>(record.State())
                                                       : EnumSquadState::Invalid;
    Take(DefenceSlot, record.DefensiveSlot());
    Take(CombatOrder, record.CombatOrder());
    Take(InCombat, record.InCombat());
    // The record replaces the whole list, so a unit that it no longer names disappears. Counts of
    // 0 aren't stored.
    Units.clear();
    for (const auto& unit : record.Units()) {
        if (unit.Count() > 0) Units[static_cast<std::uint64_t>(unit.ContentID())] = unit.Count();
    }
    auto& heroes = User::HeroContainer();
    // The heroes follow the squads' event lock: while squad events are held back, the heroes are
    // upserted under their own container's lock too.
    if (User::SquadContainer().LockedDispatchEvent()) {
        heroes.LockGameEvent([&] { heroes.Upsert(record.Heroes()); });
    } else {
        heroes.Upsert(record.Heroes());
    }
}

static bool IsTroop(EnumCategory category) {
    return category == EnumCategory::Soldier || category == EnumCategory::Vehicle || category == EnumCategory::Aircraft;
}
static bool IsTroop(std::uint64_t contentID) {
    return IsTroop(ObjID::GetCategory(contentID));
}
std::int32_t SquadObj::GetCount(EnumCategory units) const {
    std::int32_t sum = 0;
    for (const auto& [id, count] : Units) sum += IsTroop(id) && ObjID::GetCategory(id) == units ? count : 0;
    return sum;
}
std::int32_t SquadObj::GetCount(std::uint64_t kind, EnumCategory units) const {
    const auto found = Units.find(ObjID::MakeContentID(units, kind));
    // Asking for a category that isn't a troop gives 0, even if `Units` has such an entry.
    return found != Units.end() && IsTroop(found->first) ? found->second : 0;
}
std::int32_t SquadObj::GetTotalCount() const {
    std::int32_t sum = 0;
    for (const auto& [id, count] : Units) sum += IsTroop(id) ? count : 0;
    return sum;
}
std::int64_t SquadObj::GetControlPoint() const {
    std::int64_t points = 0;
    // Cost per unit times count, summed: 100 units at 2 points and 10 at 5 take 250.
    for (const auto& [id, count] : Units) points += IsTroop(id) ? Util::GetCommandCostPerUnit(id) * count : 0;
    return points;
}
std::vector<ObjID> SquadObj::GetUnitList() const {
    std::vector<ObjID> units;
    for (const auto& [id, count] : Units) {
        if (IsTroop(id)) units.push_back(ObjID(id, count));
    }
    return units;
}
std::pair<EnumCategory, std::int64_t> SquadObj::GetHighestTierUnitInfo() const {
    std::vector<ObjID> units = GetUnitList();
    if (units.empty()) return {};
    // `Units` is a std::map, so the list is sorted by content id and its last entry has the
    // highest one. Picking the category this way relies on that order; an unordered map would
    // break it.
    const EnumCategory last = units.back().Category();
    std::erase_if(units, [&](const ObjID& unit) { return unit.Category() != last; });
    // At least the last unit survives the erase, so there is an element to dereference. With 80
    // soldiers, 50 vehicles of tier 3 and 20 of tier 5, the result is Vehicle and 20.
    const auto best = std::ranges::max_element(units, {}, [](const ObjID& unit) { return UnitObj(unit).Tier(); });
    return {last, best->Value1()};
}

ObjID SquadContainer::ExportObjID(const proto::INFO_SQUAD& record) {
    return record.GameObjID();
}
std::int64_t SquadContainer::GetCount(const ObjID& id, EnumCategory category) const {
    if (category == EnumCategory::Hero) return User::HeroContainer().GetHeroBySquadID(id) ? 1 : 0;
    // A wrong category is just logged. The call goes on and ends with 0, because the squad's count
    // filters by IsTroop as well.
    if (!IsTroop(category)) QDebug::LogError("Invalid Category : {0}", static_cast<int>(category));
    const auto squad = GetData(id);
    return squad ? squad->GetCount(category) : 0;
}
std::vector<Ptr<const SquadObj>> SquadContainer::GetSquadsAt(const ObjID& host) const {
    std::vector<Ptr<const SquadObj>> squads;
    for (const ObjID& id : m_byHost->GetValues(host)) squads.push_back(GetData(id));
    return squads;
}
bool SquadContainer::IsUsingSquad(const ObjID& id) const {
    const auto squad = GetData(id);
    if (!squad) return false;
    // A task id alone isn't enough: the task must also be among the player's own. Otherwise the
    // host decides, and a squad at one of the player's own places counts as free.
    if (!squad->FieldTaskID.IsEmpty() && Field::FieldTaskContainer().GetMyData(squad->FieldTaskID)) return true;
    return !Field::FieldObjectContainer().IsMyFieldObject(squad->HostID);
}
bool SquadContainer::IsSquadSupport(const ObjID& id) const {
    const auto squad = GetData(id);
    if (!squad || squad->HostID.IsEmpty() || squad->HostID == User::Instance().IsleObjID) return false;
    const auto host = Field::FieldObjectContainer().GetGlobalObjectData(squad->HostID);
    // A host that the field has no data for counts as somebody else's, so the answer is yes when
    // in doubt.
    return !host || host->OwnerID != User::ObjID();
}
bool SquadContainer::IsConstructing(const ObjID& id) const {
    const auto squad = GetData(id);
    if (!squad || squad->HostID == User::Instance().IsleObjID) return false;
    const auto outpost = Field::FieldObjectContainer().GetGlobalObjectData<FODIsleOutpost>(squad->HostID);
    // Here missing outpost data means no, unlike in IsSquadSupport. The owner isn't checked.
    return outpost && outpost->Status == EnumOutpostStatus::Constructing;
}
HashMap<std::uint64_t, std::int32_t> SquadContainer::GetCategoryAllSquadUnit(EnumCategory units, bool skipOut) const {
    HashMap<std::uint64_t, std::int32_t> all;
    for (const auto& [id, squad] : Repository()) {
        // `skipOut` leaves out squads with a march. Those stationed away from home without one
        // still count.
        if (skipOut && !squad->FieldTaskID.IsEmpty()) continue;
        for (const auto& [unit, count] : squad->Units) {
            // Adds up over the squads: 100 and 50 of the same unit give one entry with 150.
            if (IsTroop(unit) && ObjID::GetCategory(unit) == units) all[unit] += count;
        }
    }
    return all;
}

void SquadContainer::AddSquadNoticeQueueData(const SquadNoticeQueueData& notice) {
    // None is what PopSquadNoticeQueueData returns for an empty queue, so a queued None would look
    // like the end to a caller.
    if (notice.eState != SquadNoticeQueueData::State::None) m_notices.push_back(notice);
}
SquadNoticeQueueData SquadContainer::PopSquadNoticeQueueData() {
    if (m_notices.empty()) return {};
    // Copied before pop_front, which destroys the element.
    const SquadNoticeQueueData oldest = m_notices.front();
    m_notices.pop_front();
    return oldest;
}
void SquadContainer::ClearSquadNoticeQueueData() {
    m_notices.clear();
    // The condition manager is cleared along with the queue, so the two don't disagree about squad
    // notices.
    PresentConditionManager::Instance().ClearSquadNotice();
}

}  // namespace game
