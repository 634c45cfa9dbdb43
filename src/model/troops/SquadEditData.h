// A hero's squad while the player changes it: what the hero leads, what is in reserve, and how many more he can lead.
//     SquadEditData squad(hero);
//     squad.Add(unit);                     // as many as fit
//     if (squad.FailedReasons() == 0) Util::ReqSetHeroSquad(hero, squad.Units());
#pragma once
#include <map>
#include <vector>

#include "core/ObjID.h"

namespace game {

class SquadEditData {
public:
    struct LocalUnitData {
        std::int64_t SquadCount = 0, RemainCount = 0;
        std::int64_t CostPerUnit = 0;  // command points
        bool IsExistInSquad = false;   // it takes a slot, even with a count of 0
        std::int64_t TotalCount() const { return SquadCount + RemainCount; }
    };

    explicit SquadEditData(const ObjID& hero);
    // Call this when the server has changed squads or units. Keeps the player's choice as far as the units suffice.
    void Refresh();

    void Add(std::uint64_t unit);  // as many as fit
    void Remove(std::uint64_t unit);
    void SetCount(std::uint64_t unit, std::int64_t count);
    bool IsValidForChangeValue(std::uint64_t unit, std::int64_t count) const;  // whether the hero could lead so many

    const std::map<std::uint64_t, LocalUnitData>& All() const { return m_units; }  // by content id
    std::vector<ObjID> Units() const;                                  // of the squad, each with its count in Value1
    std::int64_t GetEditableTotalUnitCount(std::uint64_t unit) const;  // the most that the hero could lead
    std::int64_t TotalCC() const;                                      // in command points, like MaxCC
    std::int64_t MaxCC() const { return m_maxCC; }
    int EmptySlotCount() const;  // negative with too many kinds of units

    // Why the squad can't be saved as it is; 0 when it can.
    enum FailedReason : unsigned {
        INVALID_HERO_DATA = 2,
        SQUAD_USING = 4,
        SQUAD_STATE_EQUAL_FIRST = 8,  // nothing has changed; the squad can still be filled automatically
        HERO_STATE_UNUSUAL = 16
    };
    unsigned FailedReasons() const;

private:
    void Load();
    std::int64_t Room(const LocalUnitData& unit) const;

    ObjID m_heroID;
    std::int64_t m_maxCC = 0;
    std::map<std::uint64_t, LocalUnitData> m_units;
    bool m_changed = false;
};

}  // namespace game
