#include <gtest/gtest.h>

#include "engine/Plugin.h"
#include "engine/Test.h"
#include "platform/device/ZQPlugin.h"

namespace game {
namespace {

TEST(ZQPlugin, BringsAPictureToTheLastWhoAskedForIt) {
    engine::setPlugin("NAndroidPlugin", {{"openGallery", [](auto&) {
                                              engine::answerObject("ZQPluginReciver", "CallUpdateProfilepathChange",
                                                                   "picture.png");
                                              return engine::PluginValue();
                                          }}});
    std::string heard;
    ZQPlugin::OpenGallery([&](auto& path) { heard += "1:" + path; });
    ZQPlugin::OpenGallery([&](auto& path) { heard += "2:" + path; });
    engine::step();
    EXPECT_EQ(heard, "2:picture.png");
    engine::reset();
}

TEST(ZQPlugin, DoesWithoutOneThatDoesntAnswer) {
    EXPECT_TRUE(ZQPlugin::IsNetworkReachable());
    EXPECT_FALSE(ZQPlugin::IsEmulator());
    EXPECT_EQ(ZQPushPlugin::GetPushToken(), "");
    EXPECT_THROW(ZQPlugin::SetCopyBufferString("x"), std::runtime_error);
}

}  // namespace
}  // namespace game
