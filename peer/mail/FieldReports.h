// The mail reports of marches to other players and cities: what the scouts have seen, or how the fight went. Of hunts,
// only lost ones have a report here.
//     if (const auto report = ReportOf(march, target, who)) answers.push_back(Make(mailbox.Bring(*report, now)));
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/answer/INFO_SQUAD.h"
#include "peer/SampleRows.h"

namespace peer {
class Armoury;
struct Person;

constexpr std::int64_t kPlunder = 200;  // iron that a raid brings; one hero can carry it
constexpr int kSoldiersOfAlly = 40;     // of a friend who joins a march of the player

// The defenders of a place.
struct Garrison {
    int soldiers = 0;
    std::int64_t power = 0;  // as in TroopPower; of monsters, as in SoldiersPower
};
Garrison GarrisonOf(const game::ObjID& target);
game::answer::INFO_SQUAD TroopOf(const Person& person, int soldiers);  // the squad that this person leads
// How many units are out of a fight, and how many of them are lost for good, as the client reads it.
std::string FateOf(const game::answer::INFO_UNIT& unit, int out, int lost);
const SampleRow* MonsterRow(const game::ObjID& monster);  // none: it isn't a monster
std::int64_t RewardsOf(const game::ObjID& monster);       // in COMMON_REWARDS_INFO; 0: none

// Letters that come at a known time get their number from that time, not from a counter. For daily letters it is the
// day since 1970.
enum class Series { Counted, League, Step, Season, Threat, Revenge, War, Missile, Copy, Power };
constexpr std::int64_t kMostOfSeries = 100'000;

struct Letter {
    game::EnumMailCategory category{};
    game::EnumMail type{};
    std::string title, subtitle, contents;  // keys of texts, or a text that somebody wrote
    std::vector<std::string> names;         // fill the gaps in `contents`
    int level = 0;                          // of the opponent; 0: there is none
    std::vector<game::ObjID> rewards;       // which the player still has to take
    std::vector<game::ObjID> plunder;       // already received
    std::vector<std::uint8_t> report;       // details of the march; empty: there are none
    bool isLost = false;                    // whether the fight was lost
    std::uint64_t replay = 0;               // the fight's number in ShownFight; 0: no replay
    Series series = Series::Counted;
    std::int64_t number = 0;  // in its series
    bool staysLong = false;   // for a month, since the player may be away
};

struct Marcher {
    std::string name;
    int castleLevel = 0;
    const Person* ally = nullptr;    // friend who went along; null: nobody
    std::vector<game::ObjID> buffs;  // those that helped the soldiers, as reports list them
    bool hasLost = false;
    bool isForNothing = false;         // his squads bring no plunder
    const Armoury* armoury = nullptr;  // equipment of his heroes; it only counts in fights with monsters
};
// None: there are no reports about such a target.
std::optional<Letter> ReportOf(const game::answer::INFO_FIELD_TASK& march,
                               const game::answer::INFO_SIMPLE_GAMEOBJECT& target, const Marcher& player);
// How the defence of the player's base went. `iron`: what he won by it, or lost if it is negative.
Letter ReportOfDefence(const game::answer::INFO_FIELD_TASK& march,
                       const std::vector<game::answer::INFO_SQUAD>& defenders, const Marcher& player,
                       std::int64_t iron);

}  // namespace peer
