/*
 * Checks how names of services become bits in a set of account links, and how that set is written
 * as JSON. The set is static and each call adds to it, so it must be cleared between cases and
 * once more at the end.
 */
#include <gtest/gtest.h>

#include "platform/sdk/QuillonPlatformAuthHelper.h"

namespace game {
namespace {

TEST(QuillonPlatformAuthHelper, CountsServicesByTheNamesOfThePlatform) {
    using enum QuillonPlatformAuthHelper::eAccountLinkType;
    struct Case {
        const char* service;
        QuillonPlatformAuthHelper::eAccountLinkType link;  // END: none
    };
    // A name must match as a whole, so "googles" adds nothing. Nor does "kakao", though the JSON
    // below has a KAKAO entry.
    const Case cases[] = {
        {"Corvane", EMAIL},        {"google", GOOGLE},          {"facebook", FACEBOOK}, {"Sign_In_With_Apple", APPLE},
        {"my_gameroom", GAMEROOM}, {"gamecenter2", GAMECENTER}, {"googles", END},       {"kakao", END}};
    for (const Case& c : cases) {
        SCOPED_TRACE(c.service);
        QuillonPlatformAuthHelper::ClearLinkFlag();
        QuillonPlatformAuthHelper::AddLinkFlagByString(c.service);
        // Each link sets the bit at the place of its enum value, so a link with the value 2 would
        // give 1 << 2 = 4.
        EXPECT_EQ(QuillonPlatformAuthHelper::GetLinkFlag(), c.link == END ? 0 : 1 << static_cast<int>(c.link));
    }
    // The last case left the set empty, so EMAIL is the one link that may be true below.
    QuillonPlatformAuthHelper::AddLinkFlagByCorvane(10);  // registered with an email address
    EXPECT_EQ(QuillonPlatformAuthHelper::GetJsonString(),
              R"({"store":{"GOOGLE_PLAY":true,"APPSTORE":false,"ONESTORE":false,"FACKBOOK_GAMEROOM":false,)"
              R"("NETEASE":false},"link":{"EMAIL":true,"GOOGLE":false,"FACEBOOK":false,"APPLE":false,)"
              R"("GAMEROOM":false,"GAMECENTER":false,"KAKAO":false,"GUEST":false}})");
    QuillonPlatformAuthHelper::ClearLinkFlag();
}

}  // namespace
}  // namespace game
