// Fights on the field map, where the stronger side wins. Old Guard's city is weaker under fire, and so is a monster
// whose weak spots the player knows.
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
    bool WillBeNarrow(const Trip& trip) const;    // a hunt that is won but costs soldiers
    double LostByWinner(const Trip& trip) const;  // the part of the player's side that is out of the fight when it wins
    void Fight(Trip& trip);                       // or turns back, if nobody is left to fight
    bool HasWon(const game::ObjID& march) const { return march == m_won; }  // of the last fight that the player led

private:
    std::int64_t PowerOf(const Trip& trip) const;
    bool IsStrongEnough(const Trip& trip, double times) const;  // times: factor for the enemy's power

    Siege& m_siege;
    Squads& m_squads;
    game::ObjID m_studied, m_won;
};

}  // namespace peer
