// The other players, and the guilds that they have founded. Whoever tells of them takes it from here, so that nobody is
// somebody else in another window.
//     const Person* const ada = FindPerson(501);
//     for (const Person& member : MembersOf(1)) …
#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "net/answer/INFO_USER.h"

namespace peer {

class Diary;

inline constexpr std::int64_t kNeighbour = 1, kKim = 2, kOutlaw = 3, kInvader = 4, kBen = 502, kApplicant = 503,
                              kFirstRival = 9'001;  // the rivals have the next numbers
inline constexpr int kRivals = 4, kOpenDoor = 1, kOldGuard = 2;
constexpr std::int64_t PowerInArena(std::int64_t rival) {  // a newcomer beats the first
    constexpr std::int64_t kPowers[kRivals] = {1'300, 1'600, 1'900, 2'400};
    return kPowers[rival - kFirstRival];
}

struct Person {
    std::int64_t id;
    std::string_view name;
    int level;  // of his headquarters, and of himself
    std::int64_t power;
    int hero;        // whom he shows, as COMMON_HERO_INFO has it: one who leads soldiers
    int guild = 0;   // its number; 0: none
    int server = 1;  // of COMMON_SERVER_INFO
    game::answer::INFO_USER Tell() const;
    std::string Outpost() const { return "Fort" + std::string(name); }
};
std::span<const Person> People();
const Person* FindPerson(std::int64_t id);  // null: there is none, as for the player
const Person* FindPerson(std::string_view name);
const Person& KnownPerson(std::int64_t id);    // one of those above
std::string FirstNameOf(std::int64_t player);  // until he chooses another
std::string NameOf(std::int64_t player, const Diary& diary);

struct OtherGuild {
    int number;
    std::string_view name, nickName;
    game::EnumGuildJoinType joinType;
};
std::span<const OtherGuild> OtherGuilds();
const OtherGuild* FindGuild(int number);    // null: there is none, as for the player's own
bool IsGuildCalled(std::string_view name);  // one of these, by its name or tag
std::vector<Person> MembersOf(int guild);   // its master first

}  // namespace peer
