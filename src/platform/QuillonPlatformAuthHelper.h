// The services that an account is linked to, as the login server counts them.
#pragma once
#include <string_view>

namespace game {

class QuillonPlatformAuthHelper {
public:
    static void AddLinkFlagByString(std::string_view service);
    static void AddLinkFlagByCorvane(int loginType);
};

}  // namespace game
