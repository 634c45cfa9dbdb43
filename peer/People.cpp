/*
 * Holds a fixed cast of other players and their guilds, and finds them by id, number or name. The
 * finders search two constant tables and return pointers into them, which stay valid while the
 * program runs. People refer to a guild by its number, which MembersOf follows. NameOf works
 * differently: it derives a player's name from his deeds in the diary.
 */
#include "peer/People.h"

#include <algorithm>
#include <stdexcept>

#include "core/Enums.h"
#include "core/text/ByteText.h"
#include "core/text/CodePoints.h"
#include "net/messages/Protocol.h"
#include "net/proto/GS_USER.h"
#include "peer/Diary.h"

namespace peer {

using namespace game;

// Nobody here has the name of a hero. The first member of each guild is its master.
static constexpr Person kPeople[] = {
    {kNeighbour, "Nora", 5, 9'000, 2},       {kKim, "Kim", 4, 4'500, 1},
    {kOutlaw, "Eve", 5, 8'000, 3},           {kInvader, "Tariq", 5, 7'500, 4, 0, 3},
    {501, "Ada", 3, 5'000, 1, kOpenDoor},    {kBen, "Ben", 3, 4'500, 2, kOpenDoor},
    {kApplicant, "Cem", 3, 4'000, 2},        {504, "Dora", 3, 4'000, 1},
    {601, "Olga", 10, 60'000, 3, kOldGuard}, {602, "Otto", 9, 50'000, 4, kOldGuard},
    {kFirstRival, "Pavel", 3, 3'500, 1},     {kFirstRival + 1, "Quinn", 4, 5'500, 1},
    {kFirstRival + 2, "Rosa", 5, 7'000, 1},  {kFirstRival + 3, "Sven", 6, 11'000, 1},
};
// The numbers are those in the guild column of kPeople. 0 must stay free, since it means no guild
// there.
static constexpr OtherGuild kGuilds[] = {{kOpenDoor, "Open Door", "OPN", EnumGuildJoinType::Free},
                                         {kOldGuard, "Old Guard", "OLD", EnumGuildJoinType::Confirm}};

// One level serves as both LV and CastleLV. The guild isn't filled in here; Know adds it.
answer::INFO_USER Person::Tell() const {
    constexpr int kPortrait = 2;  // a row of CLIENT_COMMANDER_PORTRAIT_INFO
    return {.UserID = id,
            .Name = name,
            .HeroModelID = kPortrait,
            .LV = level,
            .CastleLV = level,
            .BattlePower = power,
            .CommanderRank = 1};
}
std::span<const Person> People() {
    return kPeople;
}
const Person* FindPerson(std::int64_t id) {
    const auto* const person = std::ranges::find(kPeople, id, &Person::id);
    return person == std::end(kPeople) ? nullptr : person;
}
// Compares whole names in lower case: ada finds Ada, but ad finds nobody.
const Person* FindPerson(std::string_view name) {
    const auto* const person =
        std::ranges::find(kPeople, ToLowerCase(name), [](const Person& each) { return ToLowerCase(each.name); });
    return person == std::end(kPeople) ? nullptr : person;
}
// For ids that must be in the table, so that callers need no test for null.
const Person& KnownPerson(std::int64_t id) {
    if (const Person* const person = FindPerson(id)) return *person;
    throw std::out_of_range("nobody has this id: " + std::to_string(id));
}
std::string FirstNameOf(std::int64_t player) {
    return "Player" + std::to_string(player);
}
// Starts with the first name and lets each renaming in the diary replace it, so the last one
// counts. Without any, player 7 is Player7. A message that can't be opened leaves the name as it
// was.
std::string NameOf(std::int64_t player, const Diary& diary) {
    std::string name = FirstNameOf(player);
    for (const Deed& deed : diary.Of(player)) {
        if (deed.request != ePACKET_ID::GS_USER_NAME_UPDATE_REQ) continue;
        if (const auto* const renamed = Open<proto::GS_USER_NAME_UPDATE_REQ>(deed.message))
            name = Util::GetString(renamed->Name());
    }
    return name;
}

std::span<const OtherGuild> OtherGuilds() {
    return kGuilds;
}
const OtherGuild* FindGuild(int number) {
    const auto* const guild = std::ranges::find(kGuilds, number, &OtherGuild::number);
    return guild == std::end(kGuilds) ? nullptr : guild;
}
// The tag counts as well as the name, in any case: both opn and open door are found.
bool IsGuildCalled(std::string_view name) {
    const std::string wanted = ToLowerCase(name);
    return std::ranges::any_of(kGuilds, [&](const OtherGuild& guild) {
        return ToLowerCase(guild.name) == wanted || ToLowerCase(guild.nickName) == wanted;
    });
}
// Keeps the order of kPeople, on which the master's place depends: guild 1 gives Ada, then Ben. 0
// gives all those without a guild.
std::vector<Person> MembersOf(int guild) {
    std::vector<Person> members;
    std::ranges::copy_if(kPeople, std::back_inserter(members), [&](const Person& each) { return each.guild == guild; });
    return members;
}

}  // namespace peer
