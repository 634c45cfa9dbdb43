// The player's guild and its members as they are now, and what he hears of them.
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
game::answer::INFO_GUILD_MEMBER MemberNow(Player& me);                 // the player, with all that he has there
void Complete(Player& me, game::answer::INFO_GUILD_MEMBER& member);    // if it is the player
std::vector<game::answer::INFO_GUILD_MEMBER> MeetMembers(Player& me);  // he is told of all

Answer TellMember(Player& me);                    // what has changed of him
void TellWhoComes(Player& me, Answers& answers);  // and goes, since then
void TellHelp(Player& me, Answers& answers);      // that others need, or give him as he has asked
Answers TakeIn(Player& me, const Person& person);
Answer RaiseGuild(Player& me, std::int64_t given, game::EnumResourcePoint coins);  // by what he has given to its work

}  // namespace peer
