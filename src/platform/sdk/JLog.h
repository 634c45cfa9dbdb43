// Logs a message of the platform's services while Settings::LogMode is DEBUG. Never log secrets of players' devices or
// of the servers: tokens, providers' secrets, the player's own data.
#pragma once
#include <string_view>

namespace game::Corvane {

void JLog(std::string_view message);

}  // namespace game::Corvane
