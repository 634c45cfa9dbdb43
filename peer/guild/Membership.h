// The player's guild and its members as they are now, and what the player is told of them.
#pragma once
#include <cstdint>
#include <vector>

#include "core/Enums.h"
#include "net/answer/INFO_GUILD.h"
#include "peer/Answer.h"
#include "peer/guild/GuildFair.h"

namespace peer {
struct Player;
struct Person;

GuildFair::Time Time(Player& me);
game::answer::INFO_GUILD_BASE Translated(Player& me, game::answer::INFO_GUILD_BASE guild);  // its description
game::answer::INFO_GUILD GuildNow(Player& me);
std::vector<game::answer::INFO_GUILD_MEMBER> MembersNow(Player& me);
game::answer::INFO_GUILD_MEMBER MemberNow(Player& me);                 // the player as a member, with all that he has
void Complete(Player& me, game::answer::INFO_GUILD_MEMBER& member);    // adds who is online, and the player's own data
std::vector<game::answer::INFO_GUILD_MEMBER> MeetMembers(Player& me);  // notes that the player knows all of them now

Answer TellMember(Player& me);                    // the player's changed data as a member
void TellWhoComes(Player& me, Answers& answers);  // members who have come or gone since the last call
void TellHelp(Player& me, Answers& answers);      // that other members need, or give the player when he has asked
Answers TakeIn(Player& me, const Person& person);
Answer RaiseGuild(Player& me, std::int64_t given, game::EnumResourcePoint coins);  // by what the player has given

}  // namespace peer
