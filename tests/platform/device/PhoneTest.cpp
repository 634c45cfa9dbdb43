/*
 * Fake plugins and a changed device check what the phone helpers conclude about the network, push
 * messages and the platform's number.
 */
#include <gtest/gtest.h>

#include "engine/Device.h"
#include "engine/Plugin.h"
#include "platform/device/Phone.h"
#include "platform/device/PushLogin.h"

namespace game {
namespace {
using namespace engine;

TEST(Phone, IsReachableWhenPluginAndEngineSaySo) {
    const Device before = device();
    EXPECT_TRUE(Util::IsNetworkReachable());  // no plugin to ask
    for (const bool answer : {true, false}) {
        setPlugin("NAndroidPlugin", {{"isNetworkReachable", [=](const PluginArguments&) { return answer; }}});
        EXPECT_EQ(Util::IsNetworkReachable(), answer);
    }
    // With the plugin's methods gone, the engine's own reachability decides.
    setPlugin("NAndroidPlugin", {});
    device().reachability = Reachability::None;
    EXPECT_FALSE(Util::IsNetworkReachable());
    device() = before;
}

TEST(Phone, TellsWhomAPushIsFor) {
    struct Case {
        const char *message, *uid;  // null: nobody
    };
    // The event is JSON text inside a JSON string, so it is parsed twice. A uid without an sn
    // counts for nobody, and unreadable or empty text gives no login instead of an error.
    const Case cases[] = {
        {R"({"pushEvent": "{\"sn\": \"7\", \"uid\": \"u\"}"})", "u"},
        {R"({"pushEvent": "{\"uid\": \"u\"}"})", nullptr},
        {R"({"other": 1})", nullptr},
        {"no JSON", nullptr},
        {"", nullptr},
    };
    for (const Case& c : cases) {
        setPlugin("NPushPlugin", {{"getPushJson", [&](const PluginArguments&) { return std::string(c.message); }}});
        const auto login = Util::PushLoginCheck();
        // No login and a null uid both become an empty string, so one comparison serves all cases.
        EXPECT_EQ(login ? login->uid : "", c.uid ? c.uid : "") << c.message;
    }
    // The method refers to a case of the loop, so it mustn't outlive it.
    setPlugin("NPushPlugin", {});
}

TEST(Phone, IsCountedByTheServersWithItsKind) {
    const int cases[][2] = {{0, 3}, {7, 2}, {8, 3}, {11, 2}, {17, 0}};  // a platform, and the servers' number for it
    for (const auto& [platform, number] : cases)
        EXPECT_EQ(Util::GetPlayerPlatform(static_cast<Platform>(platform)), number) << platform;
}

}  // namespace
}  // namespace game
