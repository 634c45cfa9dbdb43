/*
 * Holds a working copy of one hero's squad, so that counts can be tried out before anything is
 * sent. Load fills a map by content id from two sources, the squad and the reserve, and the edits
 * then move units between SquadCount and RemainCount of an entry while their sum stays the same.
 * Points and slots are computed from the map on demand, so there is no running total to keep in
 * step. The first edit sets m_changed, which makes Refresh keep the player's counts instead of
 * loading anew.
 */
#include "model/troops/SquadEditData.h"

#include <algorithm>

#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/UnitContainer.h"

namespace game {

SquadEditData::SquadEditData(const ObjID& hero) : m_heroID(hero) {
    Load();
}

void SquadEditData::Load() {
    m_units.clear();
    // Cleared before the hero is looked up, so that an unknown hero leaves an empty map and no
    // points rather than old figures.
    m_maxCC = 0;
    const auto hero = User::HeroContainer().GetData(m_heroID);
    if (!hero) return;
    m_maxCC = hero->GetMaxCommandPoint();
    // Squad and reserve share one entry per content id, whichever comes first; the cost is looked
    // up just once, when the entry is made.
    const auto entry = [&](std::uint64_t unit) -> LocalUnitData& {
        const auto [known, isNew] = m_units.try_emplace(unit);
        if (isNew) known->second.CostPerUnit = Util::GetCommandCostPerUnit(unit);
        return known->second;
    };
    if (const auto squad = User::SquadContainer().GetData(hero->SquadID)) {
        for (const ObjID& unit : squad->GetUnitList()) {
            LocalUnitData& led = entry(unit.ContentID());
            led.SquadCount = unit.Value1();
            led.IsExistInSquad = true;
        }
    }
    for (const auto& unit : User::UnitContainer().GetUnits(hero->GetUnitType())) {
        // Records marked InSquad are left out, because the reserve count must not include units
        // that serve in a squad.
        if (!unit->InSquad) entry(unit->MyObjID.ContentID()).RemainCount = unit->Count;
    }
}

void SquadEditData::Refresh() {
    if (!m_changed) return Load();
    const auto hero = User::HeroContainer().GetData(m_heroID);
    if (!hero) return;
    m_maxCC = hero->GetMaxCommandPoint();
    const auto squad = User::SquadContainer().GetData(hero->SquadID);
    for (auto& [id, unit] : m_units) {
        const EnumCategory category = ObjID::GetCategory(id);
        const std::uint64_t kind = ObjID::GetKIND(id);
        // What the player really owns of this kind: the units in the saved squad plus the reserve.
        // The two GetCount calls take kind and category in opposite order.
        const std::int64_t total =
            (squad ? squad->GetCount(kind, category) : 0) + User::UnitContainer().GetCount(category, kind);
        // If the player chose 50 and 40 are left, the squad gets 40 and the reserve 0; with 70
        // left it keeps 50 and the reserve gets 20.
        unit.SquadCount = std::min(unit.SquadCount, total);
        unit.RemainCount = total - unit.SquadCount;
    }
}

std::int64_t SquadEditData::TotalCC() const {
    std::int64_t points = 0;
    for (const auto& [id, unit] : m_units) points += unit.CostPerUnit * unit.SquadCount;
    return points;
}
int SquadEditData::EmptySlotCount() const {
    const auto used = std::ranges::count_if(m_units, [](const auto& entry) { return entry.second.IsExistInSquad; });
    return COMMON_CONST_INFO::SQUAD_UNIT_SLOT_LIMIT - static_cast<int>(used);
}

// How many more units of this kind the hero can lead.
std::int64_t SquadEditData::Room(const LocalUnitData& unit) const {
    const std::int64_t left = m_maxCC - TotalCC();
    // With 17 points left, a cost of 5 and 10 in reserve, 3 more fit. The test for a positive cost
    // also prevents a division by zero.
    return left > 0 && unit.CostPerUnit > 0 ? std::min(left / unit.CostPerUnit, unit.RemainCount) : 0;
}
std::int64_t SquadEditData::GetEditableTotalUnitCount(std::uint64_t id) const {
    const auto unit = m_units.find(id);
    return unit == m_units.end() ? 0 : unit->second.SquadCount + Room(unit->second);
}
bool SquadEditData::IsValidForChangeValue(std::uint64_t id, std::int64_t count) const {
    const auto unit = m_units.find(id);
    if (unit == m_units.end() || count < 0 || count > unit->second.TotalCount() || EmptySlotCount() < 0) return false;
    // Only the difference to the present count is charged. With 90 of 100 points used and 4 units
    // at 5 points each, 6 units are accepted (90 + 10) and 7 are refused (90 + 15).
    return TotalCC() + (count - unit->second.SquadCount) * unit->second.CostPerUnit <= m_maxCC;
}

void SquadEditData::SetCount(std::uint64_t id, std::int64_t count) {
    const auto found = m_units.find(id);
    if (found == m_units.end()) return;
    LocalUnitData& unit = found->second;
    // The total is taken before either count changes. The count is stored as given, so it should
    // have passed IsValidForChangeValue first.
    const std::int64_t total = unit.TotalCount();
    unit.SquadCount = count;
    unit.RemainCount = total - count;
    m_changed = true;
}
void SquadEditData::Add(std::uint64_t id) {
    const auto unit = m_units.find(id);
    if (unit == m_units.end() || unit->second.CostPerUnit == 0) return;
    // Giving the units back first frees their points and returns them to RemainCount, so Room can
    // count them again.
    SetCount(id, 0);
    SetCount(id, Room(unit->second));
    // The slot is taken even if Room gave 0.
    unit->second.IsExistInSquad = true;
}
void SquadEditData::Remove(std::uint64_t id) {
    const auto unit = m_units.find(id);
    // Leaving early for a unit outside the squad keeps m_changed as it was.
    if (unit == m_units.end() || !unit->second.IsExistInSquad) return;
    SetCount(id, 0);
    unit->second.IsExistInSquad = false;
}

std::vector<ObjID> SquadEditData::Units() const {
    std::vector<ObjID> units;
    for (const auto& [id, unit] : m_units) {
        if (unit.IsExistInSquad && unit.SquadCount > 0) units.push_back(ObjID(id, unit.SquadCount));
    }
    return units;
}

unsigned SquadEditData::FailedReasons() const {
    const auto hero = User::HeroContainer().GetData(m_heroID);
    // The other reasons need the hero's data, so this one is returned alone; those below are bits
    // that can be combined.
    if (!hero) return INVALID_HERO_DATA;
    unsigned reasons = 0;
    if (!m_changed) reasons |= SQUAD_STATE_EQUAL_FIRST;
    if (User::SquadContainer().IsUsingSquad(hero->SquadID)) reasons |= SQUAD_USING;
    if (hero->HeroState != EnumHeroState::Usual) reasons |= HERO_STATE_UNUSUAL;
    return reasons;
}

}  // namespace game
