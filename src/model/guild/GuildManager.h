// Whether the player can join or found a guild, and how large his own one is.
//     if (GuildManager::CanJoinGuild() == FailedReason::NONE) ...
#pragma once
#include <string>

#include "core/Ptr.h"
#include "model/field/FieldTaskContainer.h"
#include "model/guild/GuildRules.h"

namespace game {
struct GuildBaseInfoObj;

namespace GuildManager {

// Whoever has left guilds waits before the next one, longer each time; the first time is free.
FailedReason CanJoinGuild();
FailedReason CanInviteJoinGuild();  // by an invitation
FailedReason CanCreateGuild();
std::string GetGuildJoinRemainTimeString();  // empty: he needn't wait
std::string GetGuildInviteJoinRemainTimeString();
std::int64_t GetWaitAfterLeaving();  // seconds, if he left his guild now

// Of the player's own guild as it is now, of another one as the server told.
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
