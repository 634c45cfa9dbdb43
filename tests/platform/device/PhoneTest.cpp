#include <gtest/gtest.h>

#include "engine/Device.h"
#include "engine/Plugin.h"
#include "platform/device/Phone.h"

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
    setPlugin("NAndroidPlugin", {});
    device().reachability = Reachability::None;
    EXPECT_FALSE(Util::IsNetworkReachable());
    device() = before;
}

}  // namespace
}  // namespace game
