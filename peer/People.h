// The other players, and the guilds that they have founded. All parts of the server take them from here, so that nobody
// is somebody else in another window.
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
                              kFirstRival = 9'001;  // the other rivals have the next ids
inline constexpr int kRivals = 4, kOpenDoor = 1, kOldGuard = 2;
constexpr std::int64_t PowerInArena(std::int64_t rival) {  // a new player beats the first rival
    constexpr std::int64_t kPowers[kRivals] = {1'300, 1'600, 1'900, 2'400};
    return kPowers[rival - kFirstRival];
}

struct Person {
    std::int64_t id;
    std::string_view name;
    int level;  // of the headquarters and of the commander
    std::int64_t power;
    int hero;        // KIND in COMMON_HERO_INFO, of a hero who leads soldiers
    int guild = 0;   // its number; 0: no guild
    int server = 1;  // ServerID in COMMON_SERVER_INFO
    game::answer::INFO_USER Tell() const;
    std::string Outpost() const { return "Fort" + std::string(name); }
};
std::span<const Person> People();
const Person* FindPerson(std::int64_t id);  // null: nobody, or the player himself
const Person* FindPerson(std::string_view name);
const Person& KnownPerson(std::int64_t id);    // throws if nobody has this id
std::string FirstNameOf(std::int64_t player);  // until the player chooses another
std::string NameOf(std::int64_t player, const Diary& diary);

struct OtherGuild {
    int number;
    std::string_view name, nickName;
    game::EnumGuildJoinType joinType;
};
std::span<const OtherGuild> OtherGuilds();
const OtherGuild* FindGuild(int number);    // null: none, or the player's own guild
bool IsGuildCalled(std::string_view name);  // whether one of these guilds has this name or tag
std::vector<Person> MembersOf(int guild);   // the master comes first

}  // namespace peer
