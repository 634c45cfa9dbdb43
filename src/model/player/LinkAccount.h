// Describes the character that an account is linked to, so that the player can tell it from another one of his own.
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
