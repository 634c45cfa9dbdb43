// A player's battle power: the sum of what assets/tables count for each thing that he has.
//     const Power power({.buildings = Levels(me), .reserve = me.squads->Reserve(), …});
//     power.Of(EnumResourcePoint::BattlePowerHero)
// The functions below weigh the two sides of a fight, by the powers that the client shows before it and by what helps
// the player's troops. A player who wins an even hunt loses a tenth of his soldiers; one who is beaten loses a quarter.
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
    std::vector<game::answer::INFO_SQUAD> squads;  // each with its hero
    std::vector<game::answer::INFO_UNIT> reserve;
    std::vector<game::answer::INFO_EQUIPMENT_SLOT> worn;
};

class Power {
public:
    Power() = default;  // none at all
    explicit Power(const Strength& strength);
    std::int64_t Of(game::EnumResourcePoint part) const;
    std::int64_t All() const;
    std::vector<game::answer::INFO_ASSET> Assets() const;  // the parts that the client adds up
    bool operator==(const Power&) const = default;

private:
    std::map<game::EnumResourcePoint, std::int64_t> m_parts;
};

// How much better each kind of troops fights than a newcomer's: 1.2 means 20 % better. Opponents fight like newcomers,
// so at first only the powers decide.
using Help = std::map<game::EnumCategory, double>;
double HelpFor(const std::vector<game::answer::INFO_SQUAD>& squads, const Help& help);  // for all squads together

// Powers are those that the client's windows show before a fight.
constexpr bool Wins(std::int64_t power, double help, std::int64_t theirs) {
    return static_cast<double>(power) * help >= static_cast<double>(theirs);
}
// How many soldiers a defeat costs for good, or so many narrow wins in a row. All others recover.
constexpr int Fallen(int soldiers, int narrowWins = 0) {
    if (narrowWins == 0) return soldiers / 4;
    int left = soldiers;
    for (; narrowWins > 0; --narrowWins) left -= left / 10;
    return soldiers - left;
}
// The part of the winner's soldiers that are out of the fight at its end: few if he was twice as strong, most in an
// even fight. All of the loser's are out.
double LostByWinner(std::int64_t power, std::int64_t theirs);
std::int64_t TroopPower(const std::vector<game::answer::INFO_SQUAD>& squads);  // of heroes and soldiers
std::int64_t PowerInFight(const std::vector<game::answer::INFO_SQUAD>& squads, const Help& help);
// The power by which the client predicts fights with monsters: that of the soldiers, strengthened by their heroes and
// the heroes' equipment.
std::int64_t SoldiersPower(const std::vector<game::answer::INFO_SQUAD>& squads, const Armoury& armoury);

}  // namespace peer
