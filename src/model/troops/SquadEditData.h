// A hero's squad while the player changes it: what he leads, what is in reserve, and how much more he can lead.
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
        bool IsExistInSquad = false;   // it takes a place, even with no unit
        std::int64_t TotalCount() const { return SquadCount + RemainCount; }
    };

    explicit SquadEditData(const ObjID& hero);
    void Refresh();  // the server has told of squads or units; what the player chose stays, as far as there are units

    void Add(std::uint64_t unit);  // as many as fit
    void Remove(std::uint64_t unit);
    void SetCount(std::uint64_t unit, std::int64_t count);
    bool IsValidForChangeValue(std::uint64_t unit, std::int64_t count) const;  // whether he could lead so many

    const std::map<std::uint64_t, LocalUnitData>& All() const { return m_units; }  // by content
    std::vector<ObjID> Units() const;                                              // of the squad, counts in Value1
    std::int64_t GetEditableTotalUnitCount(std::uint64_t unit) const;  // the most of them that he could lead
    std::int64_t TotalCC() const;                                      // command points, as are these
    std::int64_t MaxCC() const { return m_maxCC; }
    int EmptySlotCount() const;  // negative with too many kinds of units

    // Why the squad can't be taken as it is; 0 when it can.
    enum FailedReason : unsigned {
        INVALID_HERO_DATA = 2,
        SQUAD_USING = 4,
        SQUAD_STATE_EQUAL_FIRST = 8,  // nothing has changed; the only reason that doesn't forbid to fill it anew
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
