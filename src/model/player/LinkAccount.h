// A player as he is told from another one of his own: the one that an account is linked to.
#pragma once
#include <cstdint>
#include <string>

namespace game {

struct LinkAccount {
    std::string userName;
    int userLevel = 0;
    std::string guildName;
    std::uint64_t portraitIndex = 0;
    int serverId = 0;
};

}  // namespace game
