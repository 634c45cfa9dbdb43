// The player's login with the platform.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/EnumsFwd.h"

namespace game {

namespace Corvane {
struct Service {
    std::string ServiceType;  // "google"
    int Status = 0;           // 1: linked
};
std::vector<Service> LocalUserServices();
}  // namespace Corvane

class CorvaneLoginManager {
public:
    struct LinkAccount {
        std::string userName;
        int userLevel = 0;
        std::string guildName;
        std::uint64_t portraitIndex = 0;
        int serverId = 0;
    };

    static void ClientLogOut();
    static void OnLinkAccountInfo(const std::optional<LinkAccount>& account);  // that the player's own is linked to
    static bool IsGuestUser();
    static void SetGameLanguage(eLANGUAGE_CODE language);  // of its own windows
    static void ShowAccountConnectUI();                    // where guests link their account
};

}  // namespace game
