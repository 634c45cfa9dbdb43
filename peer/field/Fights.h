// Fights on the field map, where the stronger side wins. Old Guard's city is weaker under fire, and a monster whose
// weak spots he knows.
//     if (fights.WillWin(trip)) …
#pragma once
#include "core/ObjID.h"

namespace peer {
class Siege;
class Squads;
struct Trip;

class Fights {
public:
    Fights(Siege& siege, Squads& squads) : m_siege(siege), m_squads(squads) {}

    void Study(const game::ObjID& monster) { m_studied = monster; }
    bool WillWin(const Trip& trip) const { return IsStrongEnough(trip, 1); }
    bool WillBeNarrow(const Trip& trip) const;    // a hunt that costs soldiers though they win
    double LostByWinner(const Trip& trip) const;  // a part of his side
    void Fight(Trip& trip);                       // or turn, where nobody is left to fight
    bool HasWon(const game::ObjID& march) const { return march == m_won; }  // the last one whose fight he has led

private:
    std::int64_t PowerOf(const Trip& trip) const;
    bool IsStrongEnough(const Trip& trip, double times) const;  // with 0.5 for half as many of them

    Siege& m_siege;
    Squads& m_squads;
    game::ObjID m_studied, m_won;
};

}  // namespace peer
