// The services that the account is linked to and the client's store, as the login server numbers them.
#pragma once
#include <string>
#include <string_view>

#include "platform/sdk/ZQCorvaneSettings.h"

namespace game {

class QuillonPlatformAuthHelper {
public:
    enum class eAccountStoreType { GOOGLE_PLAY = 1, APPSTORE, ONESTORE, FACKBOOK_GAMEROOM, NETEASE, END };
    enum class eAccountLinkType { EMAIL = 1, GOOGLE, FACEBOOK, APPLE, GAMEROOM, GAMECENTER, KAKAO, GUEST, END };

    static void SetStoreType(eAccountStoreType type);
    static void SetStoreTypeByCorvane(ZQCorvaneSettings::Market market);

    static void AddLinkFlag(eAccountLinkType type);
    static void RemoveLinkFlag(eAccountLinkType type);
    static bool HasAnyFlag(eAccountLinkType type);
    static int GetLinkFlag();  // bit n stands for type n
    static void ClearLinkFlag();
    static void AddLinkFlagByCorvane(int loginType);            // a Corvane::Auth::AuthType
    static void AddLinkFlagByString(std::string_view service);  // "google"

    static std::string GetJsonString();
};

}  // namespace game
