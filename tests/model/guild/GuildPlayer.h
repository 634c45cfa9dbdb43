// Puts the player, whose id is 7, into a guild with the members that the test names.
//     JoinGuild(50, {Member(7, Rank::R4), Member(8, Rank::R1)});
#pragma once
#include "handlers/Receive.h"
#include "model/User.h"
#include "model/guild/GuildMemberContainer.h"
#include "model/guild/MyGuild.h"
#include "model/player/UserBaseData.h"
#include "net/answer/GS_GUILD.h"

namespace game {

using Rank = EnumGuildMemberRank;

inline ObjID Guild(int id) {
    return ObjID(EnumCategory::Guild, 0, id);
}
inline ObjID Player(int id) {
    return ObjID(EnumCategory::User, 0, id);
}
inline answer::INFO_GUILD_MEMBER Member(int userID, Rank rank, bool connected = false) {
    return {.UserInfo = answer::INFO_USER{.UserID = userID, .Name = "P" + std::to_string(userID)},
            .Rank = rank,
            .LoginStatus = connected};
}
inline void JoinGuild(int id, std::vector<answer::INFO_GUILD_MEMBER> members, answer::INFO_GUILD guild = {}) {
    User::UserBaseData().MyObjID = Player(7);
    guild.GuildBase = answer::INFO_GUILD_BASE{.GuildID = Guild(id), .NickName = "G" + std::to_string(id)};
    Receive(answer::GS_GUILD_JOIN_ACK{.GuildMember = std::move(members), .GuildInfo = std::move(guild)});
}

}  // namespace game
