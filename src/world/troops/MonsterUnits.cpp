/*
 * Keeps the units that act for a monster, so that one call of Tell reaches them. Create takes the
 * MonsterUnitFSM on the object itself if there is one, and otherwise destroys the old units and
 * builds new ones under the slots.
 */
#include "world/troops/MonsterUnits.h"

#include "core/Enums.h"
#include "world/troops/FieldUnits.h"

namespace game {

static std::int64_t UnitOf(const ObjID& id) {
    return FieldUnitID(id.Category(), static_cast<std::int64_t>(id.KIND()), WhoseUnit::Other);
}
void MonsterUnits::Create(const ObjID& monster, const List<ObjID>& units) {
    if (auto* const whole = object().get<MonsterUnitFSM>()) {
        whole->unitID = UnitOf(monster);
        m_units = {*whole};
        return;
    }
    for (const auto& old : std::exchange(m_units, {})) destroy(old->object());
    std::array<Ref<MonsterUnitFSM>, 3> standing;
    for (const ObjID& unit : units) {
        const auto place = static_cast<std::size_t>(unit.Value1());
        // A negative place turns into a huge number in the cast and is left out here, too.
        if (place >= standing.size()) continue;
        if (standing[place]) destroy(standing[place]->object());  // of two at one place, the last one stays
        standing[place] = MakeFieldUnit(UnitOf(unit), *slots[place]).getOrAdd<MonsterUnitFSM>();
        standing[place]->unitID = UnitOf(unit);
    }
    for (const auto& unit : standing) {
        if (unit) m_units.push_back(unit);
    }
}
void MonsterUnits::Tell(const std::function<void(MonsterUnitFSM&)>& what) const {
    // `what` must not call Create, which changes this list while the loop runs over it.
    for (const auto& unit : m_units) what(*unit);
}

}  // namespace game
