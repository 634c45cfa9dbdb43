// The squads that the player puts together for a departure, each in a place of its own.
//     SquadDeck deck(rules.slots, rules.openSlots);
//     deck.Add(squad);  // into the first free place; the locked ones behind stay empty
#pragma once
#include <span>
#include <vector>

#include "core/ObjID.h"

namespace game {

class SquadDeck {
public:
    SquadDeck() = default;
    SquadDeck(int places, int open);

    const std::vector<ObjID>& Places() const { return m_places; }  // an empty id for a free place
    bool IsLocked(int place) const { return place >= m_open; }
    int OpenCount() const { return m_open; }
    void Unlock(int open);

    std::vector<ObjID> Squads() const;
    std::vector<ObjID> Heroes() const;  // of the squads that have one
    bool Has(const ObjID& squad) const;
    int FreeCount() const;  // open places

    bool Add(const ObjID& squad);  // false: there is no place, or it is there already
    bool Remove(const ObjID& squad);
    void Set(std::span<const ObjID> squads);  // replaces all squads; only as many as there are places

private:
    std::vector<ObjID> m_places;
    int m_open = 0;
};

}  // namespace game
