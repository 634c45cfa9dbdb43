#include "pending/NotBuilt.h"
#include "platform/CorvaneLoginManager.h"
#include "platform/QuillonPlatformAuthHelper.h"

namespace game {

std::vector<Corvane::Service> Corvane::LocalUserServices() {
    NotBuilt("Corvane::LocalUserServices");
    return {};
}
bool CorvaneLoginManager::IsGuestUser() {
    NotBuilt("CorvaneLoginManager::IsGuestUser");
    return true;
}
void CorvaneLoginManager::ShowAccountConnectUI() {
    NotBuilt("CorvaneLoginManager::ShowAccountConnectUI");
}
void QuillonPlatformAuthHelper::AddLinkFlagByString(std::string_view) {
    NotBuilt("QuillonPlatformAuthHelper::AddLinkFlagByString");
}
void QuillonPlatformAuthHelper::AddLinkFlagByCorvane(int) {
    NotBuilt("QuillonPlatformAuthHelper::AddLinkFlagByCorvane");
}

}  // namespace game
