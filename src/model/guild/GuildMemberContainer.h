// Who is in the player's guild.
#pragma once
#include <cstdint>

namespace game {

struct GuildMemberObj {
    std::int64_t MemberJoinTime = 0;  // seconds since 1970
};

class GuildMemberContainer {
public:
    static const GuildMemberObj* MyMember();  // the player; null without a guild
};

}  // namespace game
