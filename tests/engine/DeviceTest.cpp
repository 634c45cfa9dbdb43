/*
 * Checks how the engine stands in for a device: alerts, turning the screen, pausing, reading
 * resources and calling plugins. A test acts as the user or the system would, by clicking, turning
 * or pausing, and then looks at the resulting state. Much of that state is global, so a test puts
 * back or clears what it has changed before the next one runs.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/Application.h"
#include "engine/Camera.h"
#include "engine/Device.h"
#include "engine/Plugin.h"
#include "engine/Resources.h"
#include "engine/Screen.h"
#include "engine/Test.h"

namespace {
using namespace engine;

TEST(Device, AnAlertClosesBeforeItsButtonActs) {
    bool ended = false;
    showAlert({"Warning",
               "Allow it?",
               {{"OK",
                 [] {
                     // Opened from within the first alert's button, so that alert has to be gone
                     // by then, or it would be confused with this one.
                     showAlert({"Thanks", "", {{"Close"}}});
                 }},
                {"END", [&] { ended = true; }}}});
    // No alert shown so far has this button: the second one comes only with the click on "OK".
    EXPECT_FALSE(clickAlert("Close"));
    EXPECT_TRUE(clickAlert("OK"));
    EXPECT_TRUE(clickAlert("Close"));
    EXPECT_FALSE(ended);
    EXPECT_TRUE(device().alerts.empty());
}

TEST(Screen, TurnsOnlyWhereItMay) {
    const Screen before = screen();
    screen().safePart = {0.1f, 0, 0.8f, 1};
    setScreenSize({1000, 500});
    setScreenOrientation(ScreenOrientation::AutoRotation);
    turnDevice(DeviceOrientation::LandscapeRight);
    // Turning to the right isn't allowed yet, so the screen stays as it was.
    EXPECT_EQ(screen().orientation, ScreenOrientation::LandscapeLeft);
    screen().mayTurnToLandscapeRight = true;
    // Laid flat in between, so that the next turn is again a change of position.
    turnDevice(DeviceOrientation::FaceUp);
    turnDevice(DeviceOrientation::LandscapeRight);
    EXPECT_EQ(screen().orientation, ScreenOrientation::LandscapeRight);
    // The safe part is given in shares of the screen: 0.1 * 1000 = 100 from the left and 0.8 *
    // 1000 = 800 wide, at the full height of 500.
    EXPECT_EQ(safeArea(), (Rect{100, 0, 800, 500}));
    setScreenOrientation(ScreenOrientation::Portrait);
    // Going upright swaps width and height. From here the orientation is fixed, so turning the
    // device changes nothing.
    EXPECT_EQ(screenSize(), Vec2(500, 1000));
    turnDevice(DeviceOrientation::LandscapeRight);
    EXPECT_EQ(screen().orientation, ScreenOrientation::Portrait);
    screen() = before;
    setScreenSize({1280, 720});
}

TEST(Application, TellsOfChangesOnce) {
    std::string heard;
    application().onPause.add([&](bool paused) { heard += paused ? 'p' : 'r'; });
    pauseApplication();
    pauseApplication();
    pauseApplication(false);
    EXPECT_EQ(heard, "pr");
    // The callback refers to `heard`, which ends with this test.
    application().onPause.clear();
}

TEST(Resources, AreFoundByPathWithinTheirFolder) {
    const std::string assets = assetsFolder();
    setAssetsFolder(dataFolder() + "/assets/");
    std::filesystem::create_directories(assetsFolder() + "/resources/qdt");
    // Starts with a UTF-8 byte order mark, which is left out when read as text but kept when read
    // as bytes.
    std::ofstream(assetsFolder() + "/resources/qdt/text_fixed.qdt") << "\xEF\xBB\xBF[TABLE]";
    // Lies beside the resources folder, where the paths with ".." below would lead, so a null
    // there isn't merely due to a missing file.
    std::ofstream(assetsFolder() + "/secret.txt") << "secret";
    EXPECT_EQ(textResource("qdt/text_fixed"), "[TABLE]");
    EXPECT_EQ(textResource("qdt/text_fixed.qdt"), "[TABLE]");
    EXPECT_EQ(byteResource("qdt/text_fixed"), "\xEF\xBB\xBF[TABLE]");
    // In turn: part of a file's name, a folder, nothing, two ways out of the folder, and an
    // absolute path.
    for (const std::string path : {"qdt/text", "qdt", "", "../secret", "qdt/../../secret", "/etc/hostname"}) {
        EXPECT_FALSE(textResource(path)) << path;
    }
    setAssetsFolder(assets);
}

struct PluginReceiver : Component {
    // Ties the message's name, by which a plugin answers, to the method that receives it.
    static void describe(Class<PluginReceiver>& c) { c.message<&PluginReceiver::OnComplete>("onComplete"); }
    std::string heard;
    void OnComplete(std::string text) { heard += text; }
};

TEST(Plugin, AnswersAtOnceAndLater) {
    setPlugin("NPushPlugin", {{"IsInitPlugin", [](const PluginArguments&) { return true; }},
                              {"Login", [](const PluginArguments& arguments) {
                                   answerObject("PluginObject", "onComplete", std::get<std::string>(arguments.at(0)));
                                   // An answer to an object that doesn't exist is dropped without
                                   // an error.
                                   answerObject("nobody", "onComplete", "");
                                   return PluginValue();
                               }}});
    auto& receiver = (new SceneObject("PluginObject"))->add<PluginReceiver>();
    EXPECT_TRUE(callPlugin<bool>("NPushPlugin", "IsInitPlugin"));
    callPlugin("NPushPlugin", "Login", "{}", 1, true);
    // The plugin has answered during the call, but the message is delivered only in the next
    // frame.
    EXPECT_EQ(receiver.heard, "");
    step();
    EXPECT_EQ(receiver.heard, "{}");
    // The function returns a bool, and asking for another type throws instead of converting it.
    EXPECT_THROW(callPlugin<std::string>("NPushPlugin", "IsInitPlugin"), std::runtime_error);
    EXPECT_THROW(callPlugin("NPushPlugin", "Logout"), std::runtime_error);
    // An empty set of functions takes the plugin away, so later calls throw.
    setPlugin("NPushPlugin", {});
    EXPECT_THROW(callPlugin("NPushPlugin", "Login"), std::runtime_error);
    destroyNow(receiver.object());
}

}  // namespace
