// The log of the platform's services, which says something only while their settings ask for it. What players' devices
// and servers confide is not for it: tokens, providers' secrets, the player's own data.
#pragma once
#include <string_view>

namespace game::Corvane {

void JLog(std::string_view message);

}  // namespace game::Corvane
