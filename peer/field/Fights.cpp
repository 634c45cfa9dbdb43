#include "peer/field/Fights.h"

#include "core/Enums.h"
#include "net/answer/INFO_SQUAD.h"
#include "peer/People.h"
#include "peer/field/FieldMap.h"
#include "peer/field/Siege.h"
#include "peer/field/Trip.h"
#include "peer/mail/FieldReports.h"
#include "peer/player/Power.h"
#include "peer/troops/Squads.h"

namespace peer {

using namespace game;

static bool IsHunt(const Trip& trip) {
    return trip.march.DefenderID.Category() == EnumCategory::Monster;
}

static std::vector<answer::INFO_SQUAD> AllOf(const Trip& trip) {
    auto squads = trip.march.AttackerSquads;
    if (trip.joined != 0) squads.push_back(TroopOf(KnownPerson(trip.joined), kSoldiersOfAlly));
    return squads;
}

std::int64_t Fights::PowerOf(const Trip& trip) const {
    return IsHunt(trip) ? SoldiersPower(AllOf(trip), m_squads.Arms()) : TroopPower(AllOf(trip));
}

bool Fights::IsStrongEnough(const Trip& trip, double times) const {
    const ObjID& target = trip.march.DefenderID;
    const std::int64_t whole = GarrisonOf(target).power;
    const std::int64_t theirs =
        target == Siege::kCity && m_siege.IsUnderFire() ? whole * (10'000 - Siege::kDamage) / 10'000 : whole;
    // Knowing a monster's weak spots takes a tenth off its power, as in COMMON_CONST_INFO.
    const bool isStudied = target.ContentID() == m_studied.ContentID();
    const auto left = static_cast<double>(isStudied ? theirs * 9 / 10 : theirs);
    return Wins(PowerOf(trip), HelpFor(AllOf(trip), trip.help), static_cast<std::int64_t>(left * times));
}

bool Fights::WillBeNarrow(const Trip& trip) const {
    constexpr double kEven = 1.1;  // the client has said that the fight is even and costs soldiers
    return IsHunt(trip) && WillWin(trip) && !IsStrongEnough(trip, kEven);
}

double Fights::LostByWinner(const Trip& trip) const {
    return peer::LostByWinner(PowerOf(trip), GarrisonOf(trip.march.DefenderID).power);
}

void Fights::Fight(Trip& trip) {
    const ObjID& target = trip.march.DefenderID;
    const bool isOfCity = target == Siege::kCity, isOfTower = target == Siege::kTower;
    if ((isOfCity && !m_siege.IsFoughtFor()) || (isOfTower && !m_siege.IsTowerFoughtFor())) {
        trip.hasTurned = true;
        return;
    }
    trip.hasWon = WillWin(trip);
    trip.hasLost = !trip.hasWon;
    if (trip.hasWon) {
        trip.narrowWins = WillBeNarrow(trip) ? trip.fights : 0;
        if (trip.narrowWins > 0) m_squads.Bury(trip.march.AttackerSquads, trip.narrowWins);
        if (trip.isTakenOver) m_won = trip.march.GameObjID;
        if (isOfCity) m_siege.Take();
        if (isOfTower) m_siege.TakeTower();
        return;
    }
    trip.fights = 1;  // a defeat ends the series that the player has ordered
    m_squads.Bury(trip.march.AttackerSquads);
    // Before such a fight the client warns the player that the monster is much stronger.
    const bool isWarned = IsHunt(trip) && !FieldMap::IsOfRaid(target);
    if (isWarned && !IsStrongEnough(trip, 0.5)) m_squads.Wound(trip.march.AttackerSquads[0]);
}

}  // namespace peer
