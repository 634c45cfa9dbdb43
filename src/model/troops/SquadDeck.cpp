/*
 * A row of places for squads, of which the first m_open can be filled. An empty ObjID marks a free
 * place, so removing a squad leaves a gap that the next Add fills, and the others keep their
 * places.
 */
#include "model/troops/SquadDeck.h"

#include <algorithm>

#include "model/User.h"
#include "model/heroes/HeroContainer.h"

namespace game {

// Bad numbers are clamped: 3 places with 5 open become 3 open, and negative numbers become 0.
SquadDeck::SquadDeck(int places, int open)
    : m_places(static_cast<std::size_t>(std::max(places, 0))), m_open(std::clamp(open, 0, std::max(places, 0))) {}

void SquadDeck::Unlock(int open) {
    // Never closes places: the current m_open is the lower bound.
    m_open = std::clamp(open, m_open, static_cast<int>(m_places.size()));
}

std::vector<ObjID> SquadDeck::Squads() const {
    std::vector<ObjID> squads = m_places;
    std::erase(squads, ObjID());
    return squads;
}
std::vector<ObjID> SquadDeck::Heroes() const {
    std::vector<ObjID> heroes;
    for (const ObjID& squad : Squads()) {
        if (const auto hero = User::HeroContainer().GetHeroBySquadID(squad)) heroes.push_back(hero->MyObjID);
    }
    return heroes;
}
bool SquadDeck::Has(const ObjID& squad) const {
    return !squad.IsEmpty() && std::ranges::find(m_places, squad) != m_places.end();
}
int SquadDeck::FreeCount() const {
    return static_cast<int>(std::count(m_places.begin(), m_places.begin() + m_open, ObjID()));
}

bool SquadDeck::Add(const ObjID& squad) {
    const auto end = m_places.begin() + m_open;
    const auto free = std::find(m_places.begin(), end, ObjID());
    // A squad can stand in the deck only once, and an empty id would look like a free place.
    if (free == end || squad.IsEmpty() || Has(squad)) return false;
    *free = squad;
    return true;
}
bool SquadDeck::Remove(const ObjID& squad) {
    const auto place = std::ranges::find(m_places, squad);
    // Without the IsEmpty check an empty id would match a free place and count as removed.
    if (squad.IsEmpty() || place == m_places.end()) return false;
    *place = ObjID();
    return true;
}
void SquadDeck::Set(std::span<const ObjID> squads) {
    std::ranges::fill(m_places, ObjID());
    // Add drops duplicates, empty ids and whatever exceeds the open places, without a report to
    // the caller.
    for (const ObjID& squad : squads) Add(squad);
}

}  // namespace game
