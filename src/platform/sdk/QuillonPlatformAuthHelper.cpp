#include "platform/sdk/QuillonPlatformAuthHelper.h"

#include "core/QDebug.h"
#include "core/text/Json.h"
#include "core/text/Text.h"
#include "platform/sdk/Auth.h"

namespace game {

using Store = QuillonPlatformAuthHelper::eAccountStoreType;
using Link = QuillonPlatformAuthHelper::eAccountLinkType;
using Corvane::Auth;

static Store s_storeType = Store::GOOGLE_PLAY;
static int s_linkFlag = 0;

void QuillonPlatformAuthHelper::SetStoreType(eAccountStoreType type) {
    s_storeType = type;
}
void QuillonPlatformAuthHelper::SetStoreTypeByCorvane(ZQCorvaneSettings::Market market) {
    using Corvane::Market;
    static constexpr std::pair<Market, Store> kStores[] = {{Market::APPLE_STORE, Store::APPSTORE},
                                                           {Market::GOOGLE, Store::GOOGLE_PLAY},
                                                           {Market::ONESTORE, Store::ONESTORE},
                                                           {Market::FACEBOOK_GAMEROOM, Store::FACKBOOK_GAMEROOM}};
    for (const auto& [known, store] : kStores) {
        if (known == market) return SetStoreType(store);
    }
    QDebug::LogError("QuillonPlatformAuthHelper::SetStoreTypeByCorvane - Not Supported StoreType: {0}", market);
}

void QuillonPlatformAuthHelper::AddLinkFlag(eAccountLinkType type) {
    s_linkFlag |= 1 << static_cast<int>(type);
}
void QuillonPlatformAuthHelper::RemoveLinkFlag(eAccountLinkType type) {
    s_linkFlag &= ~(1 << static_cast<int>(type));
}
bool QuillonPlatformAuthHelper::HasAnyFlag(eAccountLinkType type) {
    return s_linkFlag & 1 << static_cast<int>(type);
}
int QuillonPlatformAuthHelper::GetLinkFlag() {
    return s_linkFlag;
}
void QuillonPlatformAuthHelper::ClearLinkFlag() {
    s_linkFlag = 0;
}

void QuillonPlatformAuthHelper::AddLinkFlagByCorvane(int loginType) {
    static constexpr std::pair<int, Link> kLinks[] = {
        {Auth::GUEST, Link::GUEST},           {Auth::EMAIL, Link::EMAIL},   {Auth::JOIN, Link::EMAIL},
        {Auth::FACEBOOK, Link::FACEBOOK},     {Auth::GOOGLE, Link::GOOGLE}, {Auth::FB_GAMEROOM, Link::GAMEROOM},
        {Auth::GAMECENTER, Link::GAMECENTER}, {Auth::APPLE, Link::APPLE}};
    for (const auto& [known, link] : kLinks) {
        if (known == loginType) return AddLinkFlag(link);
    }
    QDebug::LogError("QuillonPlatformAuthHelper::AddLinkFlagByCorvane - Not Supported LinkType: {0}", loginType);
}
void QuillonPlatformAuthHelper::AddLinkFlagByString(std::string_view service) {
    const std::string name = ToLower(service);
    const auto holds = [&](std::string_view part) { return name.find(part) != name.npos; };
    if (name == "corvane") return AddLinkFlag(Link::EMAIL);
    if (name == "facebook") return AddLinkFlag(Link::FACEBOOK);
    if (name == "google") return AddLinkFlag(Link::GOOGLE);
    if (holds("gameroom")) return AddLinkFlag(Link::GAMEROOM);
    if (holds("gamecenter")) return AddLinkFlag(Link::GAMECENTER);
    if (name == "sign_in_with_apple") return AddLinkFlag(Link::APPLE);
    QDebug::LogError("QuillonPlatformAuthHelper::AddLinkFlagByString - Not Supported LinkType: {0}", service);
}

std::string QuillonPlatformAuthHelper::GetJsonString() {
    static constexpr std::string_view kStores[] = {"GOOGLE_PLAY", "APPSTORE", "ONESTORE", "FACKBOOK_GAMEROOM",
                                                   "NETEASE"};
    static constexpr std::string_view kLinks[] = {"EMAIL",    "GOOGLE",     "FACEBOOK", "APPLE",
                                                  "GAMEROOM", "GAMECENTER", "KAKAO",    "GUEST"};
    Json::Object stores, links;
    for (int i = 0; const std::string_view store : kStores)
        stores.emplace_back(store, ++i == static_cast<int>(s_storeType));
    for (int i = 0; const std::string_view link : kLinks)
        links.emplace_back(link, HasAnyFlag(static_cast<eAccountLinkType>(++i)));
    return Json(Json::Object{{"store", std::move(stores)}, {"link", std::move(links)}}).Write();
}

}  // namespace game
