#include "pending/NotBuilt.h"
#include "platform/AccountManager.h"
#include "platform/CorvaneLoginManager.h"
#include "platform/QuillonPlatformAuthHelper.h"

namespace game {

std::vector<Corvane::Service> Corvane::LocalUserServices() {
    NotBuilt("Corvane::LocalUserServices");
    return {};
}
bool AccountManager::ShowBlockMsg(EnumBlockType) {
    NotBuilt("AccountManager::ShowBlockMsg");
    return false;
}
bool CorvaneLoginManager::IsGuestUser() {
    NotBuilt("CorvaneLoginManager::IsGuestUser");
    return true;
}
void CorvaneLoginManager::SetGameLanguage(eLANGUAGE_CODE) {
    NotBuilt("CorvaneLoginManager::SetGameLanguage");
}
void CorvaneLoginManager::ClientLogOut() {
    NotBuilt("CorvaneLoginManager::ClientLogOut");
}
void CorvaneLoginManager::OnLinkAccountInfo(const std::optional<LinkAccount>&) {
    NotBuilt("CorvaneLoginManager::OnLinkAccountInfo");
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
