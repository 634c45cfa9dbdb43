/*
 * Answers from a fake native plugin are sent to the receiver object by name and reach ZQPlugin's
 * callbacks on the next step. The tests check that a callback is used up by one answer and what
 * the calls return when no plugin is there.
 */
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
    // The second request replaces the first one's callback before an answer is delivered, so the
    // first caller hears nothing.
    ZQPlugin::OpenGallery([&](auto& path) { heard += "2:" + path; });
    engine::step();
    EXPECT_EQ(heard, "2:picture.png");
    engine::reset();
}

TEST(ZQPlugin, TellsOnceHowThePlayerAnsweredForAPermission) {
    std::string heard;
    ZQPlugin::SetPermissionCallback([&](auto& answer) { heard += answer + ";"; });
    const auto answer = [](const char* message, const char* text) {
        engine::answerObject("ZQPluginReciver", message, text);
        engine::step();
    };
    answer("CallUpdatePermissionChange", "granted");
    answer("CallUpdatePermissionChange", "again");
    // Just "1" means yes; "0" and even "true" mean no. Each text is sent twice, and the second
    // finds no callback left, which gives one entry per round.
    for (const char* text : {"1", "0", "true"}) {
        ZQPlugin::SetIOSPermissionCallback([&] { heard += "yes;"; }, [&] { heard += "no;"; });
        answer("CallUpdateiOSPermissionChange", text);
        answer("CallUpdateiOSPermissionChange", text);
    }
    EXPECT_EQ(heard, "granted;yes;no;no;");
    engine::reset();
}

TEST(ZQPlugin, DoesWithoutOneThatDoesntAnswer) {
    EXPECT_TRUE(ZQPlugin::IsNetworkReachable());
    EXPECT_FALSE(ZQPlugin::IsEmulator());
    EXPECT_EQ(ZQPushPlugin::GetPushToken(), "");
    // Questions have a default answer without a plugin, but a command that can't be carried out
    // throws.
    EXPECT_THROW(ZQPlugin::SetCopyBufferString("x"), std::runtime_error);
}

}  // namespace
}  // namespace game
