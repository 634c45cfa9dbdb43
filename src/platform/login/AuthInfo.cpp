/*
 * Answers the game's questions about the saved and the current login, and brings the saved record
 * of linked services up to date. The questions combine LocalData with what the platform's Auth
 * reports now.
 */
#include "platform/login/AuthInfo.h"

#include <algorithm>

#include "core/QDebug.h"
#include "core/text/Text.h"
#include "data/local/LocalData.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/PlayGame.h"
#include "platform/sdk/QuillonPlatformAuthHelper.h"
#include "platform/sdk/User.h"
#include "platform/servers/S3URL.h"
#include "platform/servers/VersionCheckInfo.h"

namespace game {
using Corvane::Auth;

std::string Util::GetAuthURL() {
    if (S3URL::CurrentServer) return S3URL::CurrentServer->authserver + "/auth";
    QDebug::LogError("S3URL.CurrentServer == null");
    return "";
}
bool Util::HasStoredAuthInfo() {
    return LocalData::AccountID != "" && LocalData::AccountPW != "" && LocalData::AuthEncryptKey != "";
}
bool Util::HasAuthInfo() {
    return HasStoredAuthInfo() && !GetAuthURL().empty();
}
bool Util::IsGUEST() {
    // Before the platform has logged in, it may not know a current type. The type saved at the
    // last login then decides.
    return Auth::GetCurrentAuthType() == Auth::GUEST || LocalData::LastLoginType == Auth::GUEST;
}
bool Util::IsGoogleLogin() {
    return Auth::GetCurrentAuthType() == Auth::GOOGLE;
}
bool Util::IsAchievement() {
    return IsGoogleLogin() && Corvane::PlayGame::IsAuthenticated();
}

// Writes all four flags each time, so a service that is no longer linked is turned off. Without a
// local user the list stays empty and all four become false.
void LocalData::RefreshServiceStatus() {
    const std::pair<CacheValue<bool>&, std::string_view> links[] = {{UseFacebookLogin, "facebook"},
                                                                    {UseGoogleLogin, "google"},
                                                                    {UseAppleLogin, "sign_in_with_apple"},
                                                                    {UseEmailLogin, "corvane"}};
    std::vector<std::string> linked;
    if (const auto user = Corvane::User::LocalUser()) {
        for (const Corvane::Service& service : user->Services) {
            // The comparison below is exact, so "GOOGLE" has to become "google" first.
            if (service.Status == 1) linked.push_back(ToLower(service.ServiceType));
        }
    }
    // isLinked is a reference, so the assignment changes the LocalData value itself.
    for (const auto& [isLinked, service] : links) isLinked = std::ranges::find(linked, service) != linked.end();
    if (!CorvaneLoginManager::IsGuestUser()) {
        for (const std::string& service : linked) QuillonPlatformAuthHelper::AddLinkFlagByString(service);
    }
    QuillonPlatformAuthHelper::AddLinkFlagByCorvane(1);  // 1: a guest's login
}

}  // namespace game
