// The logged-in player's account.
#pragma once
#include <cstdint>

namespace game {

class User {
public:
    static std::int64_t UserID();  // 0 before the login
};

}  // namespace game
