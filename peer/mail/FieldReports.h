// How a march to another player or a city has ended, as the mail tells it: what the scouts have seen, or how the fight
// went. Of hunts it tells only those that he has lost.
//     if (const auto report = ReportOf(march, target, who)) answers.push_back(Make(post.Bring(*report, now)));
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

constexpr std::int64_t kPlunder = 200;  // iron that his squads bring from there: one hero can carry it
constexpr int kSoldiersOfAlly = 40;     // who joins a march of his

// Who defends a place.
struct Garrison {
    int soldiers = 0;
    std::int64_t power = 0;  // as TroopPower has it; of monsters, as SoldiersPower does
};
Garrison GarrisonOf(const game::ObjID& target);
game::answer::INFO_SQUAD TroopOf(const Person& person, int soldiers);  // with whom he marches
// How many of them are out of a fight, and lost by it, as the client reads that.
std::string FateOf(const game::answer::INFO_UNIT& unit, int out, int lost);
std::optional<SampleRow> MonsterRow(const game::ObjID& monster);  // none: it is something else
std::int64_t RewardsOf(const game::ObjID& monster);               // in COMMON_REWARDS_INFO; 0: none

// Letters that come at a known time are numbered by it, and not counted. Of those that come once a day it is the day,
// since 1970.
enum class Series { Counted, League, Step, Season, Threat, Revenge, War, Missile, Copy };
constexpr std::int64_t kMostOfSeries = 100'000;

struct Letter {
    game::EnumMailCategory category{};
    game::EnumMail type{};
    std::string title, subtitle, contents;  // keys of texts, or what somebody wrote
    std::vector<std::string> names;         // for the places of its contents
    int level = 0;                          // of whom it speaks; 0: of nobody
    std::vector<game::ObjID> rewards;       // to be taken
    std::vector<game::ObjID> plunder;       // that came by itself
    std::vector<std::uint8_t> report;       // empty: there is no more to it
    bool isLost = false;                    // the fight that it tells of
    std::uint64_t replay = 0;               // of the fight, as ShownFight has it; 0: there is none
    Series series = Series::Counted;
    std::int64_t number = 0;  // in its series
    bool staysLong = false;   // a month: he may have been away
};

struct Marcher {
    std::string name;
    int castleLevel = 0;
    const Person* ally = nullptr;    // who went along, if anybody
    std::vector<game::ObjID> buffs;  // that have helped his soldiers, as reports tell them
    bool hasLost = false;
    bool isForNothing = false;         // his squads bring no plunder
    const Armoury* armoury = nullptr;  // of his heroes, where it decides: in fights with monsters
};
// None: what stands there has no report.
std::optional<Letter> ReportOf(const game::answer::INFO_FIELD_TASK& march,
                               const game::answer::INFO_SIMPLE_GAMEOBJECT& target, const Marcher& player);
// How the player's base was defended, and the iron that he has won there, or lost.
Letter ReportOfDefence(const game::answer::INFO_FIELD_TASK& march,
                       const std::vector<game::answer::INFO_SQUAD>& defenders, const Marcher& player,
                       std::int64_t iron);

}  // namespace peer
