// The session with the game server.
#pragma once
#include <cstdint>

namespace game {

class NetGame {
public:
    static void SetID(std::int64_t userID);  // goes out with every message
};

}  // namespace game
