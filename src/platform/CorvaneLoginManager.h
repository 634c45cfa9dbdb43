// The player's login with the platform.
#pragma once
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
    static bool IsGuestUser();
    static void SetGameLanguage(eLANGUAGE_CODE language);  // of its own windows
    static void ShowAccountConnectUI();                    // where guests link their account
};

}  // namespace game
