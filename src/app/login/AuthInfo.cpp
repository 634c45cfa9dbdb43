/*
 * Answers questions about the login by combining the current server, the stored account data and
 * the current login type.
 */
#include "app/login/AuthInfo.h"

#include "core/QDebug.h"
#include "data/local/LocalData.h"
#include "platform/sdk/Auth.h"
#include "platform/sdk/PlayGame.h"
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
    // The stored data is checked first, so GetAuthURL, which logs an error while no server is set,
    // is reached only if the account data is there.
    return HasStoredAuthInfo() && !GetAuthURL().empty();
}
bool Util::IsGUEST() {
    // The last login type counts too, so this can hold while the current type is another one.
    return Auth::GetCurrentAuthType() == Auth::GUEST || LocalData::LastLoginType == Auth::GUEST;
}
bool Util::IsGoogleLogin() {
    return Auth::GetCurrentAuthType() == Auth::GOOGLE;
}
bool Util::IsAchievement() {
    return IsGoogleLogin() && Corvane::PlayGame::IsAuthenticated();
}

}  // namespace game
