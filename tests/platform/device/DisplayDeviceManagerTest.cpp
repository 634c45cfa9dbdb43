/*
 * A simulated screen is driven frame by frame to check how DisplayDeviceManager picks resolutions,
 * follows rotation, holds frame rates and scales the safe area. Start sets up the display and
 * brings the manager to its initialized state, then collects the notification flags in heard. A
 * test changes the device or gives an order, calls step so that the manager can react, and
 * compares heard or the screen. The screen and the manager's resolutions are shared by the whole
 * process, so the fixture puts them back.
 */
#include <gtest/gtest.h>

#include "core/content/Defines.h"
#include "engine/Application.h"
#include "engine/Camera.h"
#include "engine/Frame.h"
#include "engine/Test.h"
#include "platform/device/DisplayDeviceManager.h"

namespace game {
namespace {
using Manager = DisplayDeviceManager;
using enum eResolutionQuality;
using engine::screen;
using engine::step;

struct DisplayDevice : testing::Test {
    // Copied before a test changes the screen, so that the destructor can restore it.
    const engine::Screen before = screen();
    std::vector<unsigned> heard;

    ~DisplayDevice() override {
        engine::reset();
        screen() = before;
        engine::setScreenSize({1280, 720});
        Manager::FactoryResolution = Manager::DisplayResolution = {};
    }
    Manager& Start(ScreenSize display, float dpi, int highest = Defines::FactorySetting::LIMIT_SHORTAXIS_MAX) {
        engine::reset();
        // SetupFactoryData accepts a size just once, as the two calls below show. Without this
        // reset, a second Start in the same test would be refused.
        Manager::FactoryResolution = {};
        screen().displayWidth = display.width;
        screen().displayHeight = display.height;
        screen().dpi = dpi;
        engine::setScreenSize({display.width, display.height});
        EXPECT_TRUE(Manager::SetupFactoryData(1280, 720, EnumAspectFit::GrowOnly));
        EXPECT_FALSE(Manager::SetupFactoryData(100, 100, EnumAspectFit::GrowOnly));
        Manager& manager = Manager::Instance();
        step();
        manager.Initialize(highest, 540, 132, true, 3);
        for (int i = 0; i < 10; ++i) step();
        EXPECT_TRUE(manager.Initialized());
        // Listening starts after initialization, so heard holds nothing from the start-up frames.
        heard.clear();
        manager.onNotifyScreen.add([this](unsigned flags) { heard.push_back(flags); });
        return manager;
    }
};

TEST_F(DisplayDevice, RecommendsResolutionsThatDiffer) {
    struct Case {
        const char* name;
        ScreenSize display;
        float dpi;
        int highest;
        std::map<eResolutionQuality, ScreenSize> list;
    };
    // The lists keep the display's proportions, up to rounding. For the wide phone, a short side
    // of 720 gives 2340 * 720 / 1080 = 1560, and 540 gives 1170. A quality missing from a list
    // isn't offered: the coarse display has one choice, and the fine one has three.
    const Case cases[] = {
        {"a wide phone", {2340, 1080}, 400, 720, {{High, {1560, 720}}, {Low, {1170, 540}}}},
        {"a coarse display", {1280, 720}, 160, 720, {{High, {1174, 660}}}},
        {"a tablet", {2048, 1536}, 264, 720, {{High, {1280, 960}}, {Low, {1138, 854}}}},
        {"a fine display", {2560, 1440}, 500, 1080, {{High, {1920, 1080}}, {Medium, {1440, 810}}, {Low, {960, 540}}}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(Start(c.display, c.dpi, c.highest).ResolutionList(), c.list);
    }
}

TEST_F(DisplayDevice, FollowsAnOrderUntilTheScreenObeysOrDoesNot) {
    Manager& manager = Start({2340, 1080}, 400);
    EXPECT_TRUE(manager.SetScreenResolution(Low, EnumSaveResolution::WhenChanged));
    EXPECT_FALSE(manager.SetScreenResolution(Low, EnumSaveResolution::No));  // this change is already under way
    // The change needs frames to take effect; it is reported and saved after these two.
    step();
    step();
    EXPECT_EQ(heard.back(), Manager::ResolutionChanged);
    EXPECT_EQ(manager.LoadSettings().size, (ScreenSize{1170, 540}));
    EXPECT_EQ(manager.LoadSettings().quality, Low);

    heard.clear();
    manager.SetScreenResolution(High, EnumSaveResolution::No);
    // Setting the old size again stands for a screen that ignores the order. The manager keeps
    // announcing the change for at least five notifications, then ends it with a single
    // ResolutionChanged rather than trying for ever.
    engine::setScreenSize({1170, 540});  // the screen doesn't obey
    for (int i = 0; i < 10; ++i) step();
    const auto changing = static_cast<std::size_t>(std::ranges::count(heard, Manager::ResolutionChanging));
    EXPECT_GE(changing, 5u);
    EXPECT_EQ(std::ranges::count(heard, Manager::ResolutionChanged), 1);
    Manager::ClearSavedSettings();
    EXPECT_TRUE(manager.LoadSettings().size.IsEmpty());
}

TEST_F(DisplayDevice, TurnsOnlyWithinItsAxis) {
    Manager& manager = Start({2340, 1080}, 400);
    engine::turnDevice(engine::DeviceOrientation::LandscapeRight);
    step();
    EXPECT_EQ(heard.back(), Manager::ScreenOrientationChanged | Manager::DeviceOrientationChanged);
    // The screen is in landscape, so a portrait device leaves it as it is, while a turn from one
    // landscape side to the other is followed.
    engine::turnDevice(engine::DeviceOrientation::Portrait);
    step();
    EXPECT_EQ(screen().orientation, engine::ScreenOrientation::LandscapeRight);
    engine::turnDevice(engine::DeviceOrientation::FaceUp);
    step();
    EXPECT_EQ(heard.back(), Manager::DeviceOrientation);
    // After this order the screen keeps LandscapeLeft even when the device is turned to the other
    // side.
    manager.SetScreenOrientation(engine::ScreenOrientation::LandscapeLeft, false);
    for (int i = 0; i < 3; ++i) step();
    engine::turnDevice(engine::DeviceOrientation::LandscapeRight);
    EXPECT_EQ(screen().orientation, engine::ScreenOrientation::LandscapeLeft);
    // Cleared after the turn, so the whole list must be the one flag that follows the return of
    // the focus.
    heard.clear();
    engine::focusApplication(false);
    engine::focusApplication(true);
    step();
    EXPECT_EQ(heard, std::vector<unsigned>{Manager::DeviceOrientationChanged});  // told once more
}

TEST_F(DisplayDevice, FixedFramesHoldUntilOthersAreForced) {
    Manager& manager = Start({2340, 1080}, 400);
    manager.DefineFrameQuality(eFrameQuality::NormalDefined, 30, 0);
    manager.DefineFrameQuality(eFrameQuality::FastDefined, 0, 1);
    EXPECT_EQ(manager.GetFrameQuality(eFrameQuality::FastDefined), (FrameRate{0, 1}));
    // The 5 asked for comes out as a target of 10, and choosing a quality without force doesn't
    // replace it.
    manager.SetFrameRateForced(5, 1);
    EXPECT_EQ(screen().targetFrameRate, 10);
    manager.SetFrameQuality(eFrameQuality::NormalDefined);
    EXPECT_EQ(screen().targetFrameRate, 10);
    // The forced Default lifts the hold, so restoring brings back the 30 defined for NormalDefined
    // above.
    manager.SetFrameQuality(eFrameQuality::Default, true);
    manager.RestoreDefinedFrameQuality();
    EXPECT_EQ(screen().targetFrameRate, 30);
}

TEST_F(DisplayDevice, ScalesTheSafeAreaToTheWindows) {
    Start({2340, 1080}, 400);
    EXPECT_EQ(Manager::LogicalResolution(), (ScreenSize{1560, 720}));
    EXPECT_EQ(Manager::GetLogicalSafeArea(), (engine::Rect{0, 0, 1560, 720}));
    // The part is given as fractions of the screen and scaled to the logical size: 0.05 * 1560 =
    // 78 and 0.95 * 1560 = 1482.
    screen().safePart = {0.05f, 0, 0.95f, 1};
    EXPECT_EQ(Manager::GetLogicalSafeArea(), (engine::Rect{78, 0, 1482, 720}));
}

}  // namespace
}  // namespace game
