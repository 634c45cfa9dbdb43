// Tells which user a push message is for, if the player has opened the game with one.
#pragma once
#include <optional>
#include <string>

namespace game::Util {

struct PushLogin {
    std::string uid, sn;
};
std::optional<PushLogin> PushLoginCheck();  // none without a message, or when it names no user or serial number

}  // namespace game::Util
