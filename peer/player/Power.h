// How strong a player is: what assets/tables count for each thing that he has.
//     const Power power({.buildings = Buildings(), .units = m_field->Reserve(), …});
//     power.Of(EnumResourcePoint::BattlePowerHero)
// It also weighs the two sides of each fight, by the numbers that the client shows before it and by what helps his
// troops. Who wins an even hunt loses a tenth of his soldiers, who is beaten a quarter.
//     if (Wins(TroopPower(squads), HelpFor(squads, help), garrison.power)) …
#pragma once
#include <cstdint>
#include <map>
#include <vector>

#include "core/Enums.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_BUILDING.h"
#include "net/answer/INFO_EQUIPMENT.h"
#include "net/answer/INFO_LAB.h"
#include "net/answer/INFO_SQUAD.h"
#include "net/answer/INFO_UNIT.h"

namespace peer {

class Armoury;

struct Strength {
    int commanderLevel = 1;
    std::vector<game::answer::INFO_BUILDING> buildings;
    std::vector<game::answer::INFO_LAB> lab;
    std::vector<game::answer::INFO_SQUAD> squads;  // with a hero each
    std::vector<game::answer::INFO_UNIT> reserve;
    std::vector<game::answer::INFO_EQUIPMENT_SLOT> worn;
};

class Power {
public:
    Power() = default;  // none at all
    explicit Power(const Strength& strength);
    std::int64_t Of(game::EnumResourcePoint part) const;
    std::int64_t All() const;
    std::vector<game::answer::INFO_ASSET> Assets() const;  // as the client adds them up
    bool operator==(const Power&) const = default;

private:
    std::map<game::EnumResourcePoint, std::int64_t> m_parts;
};

// By how much each kind of troops fights better than a newcomer's: 1.2 are 20 % more. The others have as much as a
// newcomer, so that at first the powers alone decide.
using Help = std::map<game::EnumCategory, double>;
double HelpFor(const std::vector<game::answer::INFO_SQUAD>& squads, const Help& help);  // together

// Powers are those that the client's windows show before a fight.
constexpr bool Wins(std::int64_t power, double help, std::int64_t theirs) {
    return static_cast<double>(power) * help >= static_cast<double>(theirs);
}
// Whom a defeat costs for good, or so many narrow wins, one after the other. All others recover.
constexpr int Fallen(int soldiers, int narrowWins = 0) {
    if (narrowWins == 0) return soldiers / 4;
    int left = soldiers;
    for (; narrowWins > 0; --narrowWins) left -= left / 10;
    return soldiers - left;
}
// All soldiers of the loser are out of the fight in the end, and this part of the winner's: few where he was twice as
// strong, most in an even fight.
double LostByWinner(std::int64_t power, std::int64_t theirs);
std::int64_t TroopPower(const std::vector<game::answer::INFO_SQUAD>& squads);  // of heroes and soldiers
std::int64_t PowerInFight(const std::vector<game::answer::INFO_SQUAD>& squads, const Help& help);
// By which the client predicts fights with monsters: that of the soldiers, as their heroes and what these wear
// strengthen them.
std::int64_t SoldiersPower(const std::vector<game::answer::INFO_SQUAD>& squads, const Armoury& armoury);

}  // namespace peer
