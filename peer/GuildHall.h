// Two guilds: one takes everybody, the other wants a letter first. Who founds his own is alone there, and reserves the
// sieges of cities. Which one a player belongs to is forgotten when he goes.
//     answers.push_back(Make(hall.Join(guild, userID)));
#pragma once
#include <string>
#include <vector>

#include "net/answer/GS_GUILD.h"
#include "net/answer/GS_RANK.h"
#include "net/proto/GS_GUILD.h"

namespace peer {

class GuildHall {
public:
    std::vector<game::answer::INFO_GUILD_LIST> List(std::string_view word = {}) const;  // whose names hold it
    game::answer::INFO_GUILD_BASE Describe(const game::ObjID& guild) const;
    std::vector<game::answer::INFO_GUILD_MEMBER> Members(const game::ObjID& guild) const;

    game::answer::GS_GUILD_JOIN_ACK Join(const game::ObjID& guild, std::int64_t userID);
    game::answer::GS_GUILD_CREATE_ACK Found(const game::proto::GS_GUILD_CREATE_REQ& asked, std::int64_t userID);
    void Leave() { m_userID = 0; }

    using Reservations = std::vector<game::answer::INFO_SIEGEWAR_RESERVATION>;  // all that his guild has
    Reservations Reserve(const std::vector<game::ObjID>& cities);
    Reservations Cancel(const std::vector<game::ObjID>& cities);
    game::answer::GS_RANK_GUILD_CITY_ACK RankByCities() const;

private:
    std::string m_name, m_nickName;  // of his own
    game::ObjID m_guild;             // where he is a member
    std::int64_t m_userID = 0;       // 0: nowhere
    Reservations m_reserved;
};

}  // namespace peer
