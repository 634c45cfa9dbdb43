#include "platform/sdk/Settings.h"

#include <stdexcept>

#include "engine/Assets.h"
#include "engine/Preferences.h"

namespace game::Corvane {

Json AuthProvider::ForPlugin() const {
    static constexpr struct {
        Corvane::AuthProviderType type;
        std::string_view id, name, clientKey, providerKey;
    } kLooks[] = {
        {AuthProviderType::GOOGLE, "5", "GOOGLE", "google_client_id", "google_server_id"},
        {AuthProviderType::FACEBOOK, "4", "FACEBOOK", "facebook_app_client_token", "facebook_app_id"},
        {AuthProviderType::GAMECENTER, "-1", "GAMECENTER", "", ""},
        {AuthProviderType::APPLE, "31", "APPLE", "", ""},
        {AuthProviderType::VTC, "38", "VTC", "vtc_client_id", "vtc_client_secret"},
    };
    for (const auto& look : kLooks) {
        if (look.type != AuthProviderType) continue;
        Json::Object members = {{"auth_thpe_name", look.name}, {"auth_type", look.id}};
        if (!look.clientKey.empty()) {
            members.emplace_back(look.clientKey, AuthProviderClientID);
            members.emplace_back(look.providerKey, AuthProviderID);
        }
        return members;
    }
    throw std::invalid_argument("Unexpected auth type: " + std::to_string(static_cast<int>(AuthProviderType)));
}

Settings& Settings::Instance() {
    static Settings settings = [] {
        const auto* const asset = dynamic_cast<engine::Asset*>(engine::loadResource("CorvaneSettings"));
        return asset ? Util::JsonToObject<Settings>(asset->text).value_or(Settings()) : Settings();
    }();
    return settings;
}

Settings::Providers& Settings::ProvidersOf(Platform platform) {
    switch (platform) {
        case Platform::AOS:
            return _aosAuthProviders;
        case Platform::IOS:
            return _iosAuthProviders;
        case Platform::WEB_GL:
            return _webGLAuthProviders;
        default:
            return _windowsAuthProviders;
    }
}

void Settings::AddAuthProvider(const AuthProvider& provider) {
    ProvidersOf(provider.Platform)[provider.AuthProviderType] = provider;
    engine::Preferences& preferences = engine::preferences();
    if (provider.AuthProviderType == AuthProviderType::FACEBOOK)
        preferences.set("Corvane_FaceBookAppID", provider.AuthProviderID);
    if (provider.AuthProviderType == AuthProviderType::GOOGLE)
        preferences.set("Corvane_GoogleClientID", provider.AuthProviderClientID);
    preferences.save();
}

std::vector<AuthProvider> Settings::AuthProviders() const {
    std::vector<AuthProvider> providers;
    for (const auto& [type, provider] : _aosAuthProviders) providers.push_back(provider);
    return providers;
}

}  // namespace game::Corvane
