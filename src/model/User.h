// The logged-in player's account.
#pragma once
#include <cstdint>
#include <string>

namespace game {

class User {
public:
    static std::int64_t UserID();   // 0 before the login
    static std::string UserName();  // what all players call him
};

}  // namespace game
