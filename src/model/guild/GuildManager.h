// Whether the player can join or found a guild, and how many members a guild has.
//     if (GuildManager::CanJoinGuild() == FailedReason::NONE) ...
#pragma once
#include <string>

#include "core/Ptr.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildRules.h"

namespace game {
struct GuildBaseInfoObj;

namespace GuildManager {

// A player who has left a guild must wait before joining another, longer each time. The first leave costs no wait.
FailedReason CanJoinGuild();
FailedReason CanInviteJoinGuild();  // by an invitation
FailedReason CanCreateGuild();
std::string GetGuildJoinRemainTimeString();  // empty: no need to wait
std::string GetGuildInviteJoinRemainTimeString();
std::int64_t GetWaitAfterLeaving();  // in seconds, if the player left his guild now

// For the player's own guild these return the current numbers, for other guilds what the server last sent.
int GetMemberCount(const GuildBaseInfoObj& guild);
int GetMemberCap(const GuildBaseInfoObj& guild);

struct MemberBattles {
    FieldTaskContainer::Tasks Attack, Defence;
};
MemberBattles GetMemberBattle();

// The guild that the server recommends to a player without one.
void SetRecommendGuild(Ptr<const GuildBaseInfoObj> guild, int infoIndex);
void ClearRecommendGuild(bool tellServer);
bool HasRecommendGuild();

}  // namespace GuildManager
}  // namespace game
