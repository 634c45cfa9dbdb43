// What the platform's services are told about this client when they start. The resource "CorvaneSettings" can set it: a
// JSON text with the names of the members here.
#pragma once
#include <map>
#include <string>
#include <vector>

#include "core/text/JsonRecord.h"

namespace game::Corvane {

enum class LogLevel { DEBUG = 1, RELEASE = 2 };
enum class Market {
    APPLE_STORE = 0,
    GOOGLE = 1,
    ONESTORE = 2,
    MYCARD = 21,
    FACEBOOK_GAMEROOM = 23,
    ALIPAY = 25,
    AMAZON = 27,
    NETEASE = 29,
    PG_CORVANE = 33,
    FACEBOOK_CLOUD = 39
};
enum class Platform { AOS = 1, IOS = 2, WINDOW = 3, WEB_GL = 4, FACEBOOK_CLOUD = 5 };
enum class AuthProviderType { GOOGLE = 1, FACEBOOK = 2, GAMECENTER = 3, APPLE = 4, VTC = 5 };

// Another service with whose account the player can log in.
struct AuthProvider {
    Corvane::AuthProviderType AuthProviderType{};
    std::string AuthProviderClientID;  // Facebook's client token
    std::string AuthProviderID;        // Google's server id, Facebook's application id, VTC's client secret
    Corvane::Platform Platform = Corvane::Platform::AOS;
    JSON_RECORD(AuthProviderType, AuthProviderClientID, AuthProviderID, Platform)

    Json ForPlugin() const;  // throws for an unknown type
};

struct Settings {
    using Providers = std::map<AuthProviderType, AuthProvider>;

    LogLevel LogMode = LogLevel::RELEASE;
    std::string ClientSecretKey;  // never in a log
    int GameCode = -1;
    std::string AppName, PackageName, AppVersion;
    Market SelectAOSMarket = Market::GOOGLE;
    bool EnableChinaBuild = false, EnableAdmob = false;
    std::string AdMobAOSAppID, AdMobiOSAppID;
    Providers _aosAuthProviders, _iosAuthProviders, _windowsAuthProviders, _webGLAuthProviders;
    JSON_RECORD(LogMode, ClientSecretKey, GameCode, AppName, PackageName, AppVersion, SelectAOSMarket, EnableChinaBuild,
                EnableAdmob, AdMobAOSAppID, AdMobiOSAppID, _aosAuthProviders, _iosAuthProviders, _windowsAuthProviders,
                _webGLAuthProviders)

    Market ActiveMarket = Market::APPLE_STORE;  // not in the resource: set at each start

    static Settings& Instance();
    Providers& ProvidersOf(Platform platform);
    void AddAuthProvider(const AuthProvider& provider);
    std::vector<AuthProvider> AuthProviders() const;  // those for this phone
};

}  // namespace game::Corvane
