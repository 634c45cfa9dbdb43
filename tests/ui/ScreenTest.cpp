/*
 * Checks how panels fit the screen, how input is blocked, and how a window gets the events of its
 * tabs and buttons. The panel tests set a screen and a safe area and compare the resulting clip
 * regions, whose position is the offset of their centre from the centre of the screen. The window
 * tests use a small window that writes each event into a list, so that order and repetition can be
 * checked together.
 */
#include "GuiFixture.h"
#include "core/InputBlock.h"
#include "engine/Named.h"
#include "engine/Screen.h"
#include "platform/device/DisplayDeviceManager.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/buttons/UIXRadioButton.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScreenInfo.h"
#include "ui/system/ScreenSizeAdjustment.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace {

using ScreenInfo = GuiFixture;

TEST_F(ScreenInfo, PanelsFitTheScreenAndItsSafeArea) {
    struct Case {
        const char* name;
        ScreenSize screen;
        Rect safe;
        Rect limit, full;
    };
    // With the notch, the safe centre is 44 + 1236 / 2 = 662, which is 22 right of 640. The full
    // variant takes the larger margin from both sides: 1280 - 2 * 44 = 1192. Upright, the margins
    // are 34 and 1280 - 34 - 1199 = 47, so the centre is at 34 + 599.5 - 640 = -6.5 and the full
    // height is 1280 - 2 * 47 = 1186.
    const Case cases[] = {
        {"no safe area", {1280, 720}, {0, 0, 1280, 720}, {0, 0, 1280, 720}, {0, 0, 1280, 720}},
        {"a notch on the left", {1280, 720}, {44, 0, 1236, 720}, {22, 0, 1236, 720}, {0, 0, 1192, 720}},
        {"upright, with two bars", {720, 1280}, {0, 34, 720, 1199}, {0, -6.5f, 720, 1199}, {0, 0, 720, 1186}},
    };
    Panel& panel = (new SceneObject("area"))->add<Panel>();
    panel.clipping = Clipping::None;
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        GUIScreenInfo::DisplayResolution = GUIScreenInfo::LogicalScreenSize = c.screen;
        GUIScreenInfo::LogicalSafeArea = c.safe;
        // Both adjustments write to the same panel, so the result of this one has to be read
        // before the other runs.
        panel.object().getOrAdd<LimitScreenSizeAdjustment>().CalculateScreenSize();
        EXPECT_EQ(panel.clipRegion, c.limit);
        auto& full = panel.object().getOrAdd<FullScreenSizeAdjustment>();
        full.safeAreaMarginToBothSide = true;
        full.CalculateScreenSize();
        EXPECT_EQ(panel.clipRegion, c.full);
        EXPECT_EQ(panel.clipping, Clipping::ConstrainOnly);
    }
}

TEST_F(ScreenInfo, TheWorkspaceFollowsTheScreen) {
    // This is a copy. The screen is shared, so it is put back at the end, and the workspace then
    // reads it again.
    const engine::Screen before = screen();
    GUIWorkspace& workspace = *scene->Workspace();
    auto& area = (new SceneObject("area", &workspace.object()))->add<Panel>();
    area.object().add<LimitScreenSizeAdjustment>();
    workspace.m_anchorableTargetPanels.emplace_back(area);
    screen().safePart = {0.1f, 0, 0.8f, 1};
    // A change of orientation alone doesn't make the panel take up the new safe part; the width
    // stays at 1280. Only the change of resolution does, giving 0.8 * 1280 = 1024, while the root
    // panel keeps the whole screen.
    DisplayDeviceManager::Instance().onNotifyScreen(DisplayDeviceManager::DeviceOrientationChanged);
    step();
    EXPECT_EQ(area.clipRegion.width, 1280);
    DisplayDeviceManager::Instance().onNotifyScreen(DisplayDeviceManager::ResolutionChanged);
    step();
    EXPECT_EQ(area.clipRegion, (Rect{0, 0, 1024, 720}));
    EXPECT_EQ(workspace.ScreenUIRootPanel()->viewSize(), Vec2(1280, 720));
    screen() = before;
    workspace.SetScreenInfos();
}

TEST_F(ScreenInfo, InputIsBlockedAsLongAsAnyoneHoldsIt) {
    // Blocks are counted here: two holds and one release leave input blocked.
    Util::BlockInput(true);
    Util::BlockInput(true);
    Util::BlockInput(false);
    EXPECT_TRUE(Util::IsBlockedInput());
    Util::BlockInput("Portrait", true);
    // The holds without a name are now all released, and the one for "Portrait" alone keeps input
    // blocked.
    Util::BlockInput(false);
    EXPECT_TRUE(Util::IsBlockedInput());
    Util::BlockInput("Portrait", true);
    // "Portrait" has been held twice; the last argument releases both holds at once.
    Util::BlockInput("Portrait", false, true);
    EXPECT_FALSE(Util::IsBlockedInput());
    Util::BlockInputToWorld(true);
    EXPECT_TRUE(Util::IsBlockedInputToWorld());
    scene->object().setActive(false);
    destroyNow(scene->object());
    // When the scene is gone there is no input to block, so the call has no effect.
    Util::BlockInput(true);
    EXPECT_FALSE(Util::IsBlockedInput());
}

// All events go into one list and are told apart by value: tabs give 0 to 2, the button 7, and
// levels 10 plus their index.
class GUI_TabWindow final : public WindowDisplay {
public:
    Tabs tabs{"btn_Tab", "go_Page", 3};
    // Tabs count from 0, so this is the page of the third tab.
    Bound<SceneObject> page{"go_Page2"};
    Bound<Label> lbl_Hint{"lbl_Hint"};
    Bound<UIXRadioButton> rdo_Level{"rdo_Level"};
    BoundList<UIXRadioButtonItem> levels{"rdo_Level/level", 2};
    Bound<UIButtonEx> btn_Use{"btn_Use"};
    std::vector<int> heard;

protected:
    // Handlers are bound before the window opens, because OnOpened selects the first tab and that
    // choice must already reach OnTab.
    void OnBuilt() override {
        tabs.Bind(this, &GUI_TabWindow::OnTab);
        BindControlEvent(rdo_Level, &GUI_TabWindow::OnLevel);
        BindControlEvent(btn_Use, &GUI_TabWindow::OnTab, 7);
    }
    void OnOpened(const Param&) override { tabs.Select(0); }

private:
    void OnLevel() { heard.push_back(10 + rdo_Level->CheckedItemIndex()); }
    void OnTab(int tab) {
        heard.push_back(tab);
        Show(lbl_Hint, tab == 0);
    }
};
const Named<GUI_TabWindow> s_window;

TEST_F(ScreenInfo, TabsShowTheirPage) {
    auto& window = *Open<GUI_TabWindow>();
    EXPECT_FALSE(window.page->activeSelf());
    window.tabs.Tab(2)->click();
    EXPECT_TRUE(window.page->activeSelf());
    EXPECT_FALSE(window.lbl_Hint->active());
    window.tabs.Tab(2)->click();                                    // already chosen, so nothing happens
    EXPECT_EQ(window.tabs.Tab(0)->state(), ButtonState::Disabled);  // only its look: it can still be clicked
    window.tabs.Tab(0)->click();
    EXPECT_EQ(window.tabs.Tab(0)->state(), ButtonState::Normal);
    // The leading 0 comes from opening the window; the second click on tab 2 has left no entry.
    EXPECT_EQ(window.heard, (std::vector<int>{0, 2, 0}));
}

TEST_F(ScreenInfo, AWindowHearsOfItsOwnControls) {
    auto& window = *Open<GUI_TabWindow>();
    // Opening has already recorded tab 0, which isn't part of this test.
    window.heard.clear();
    for (int i = 0; i < 2; ++i) {  // the second click changes nothing
        window.levels[1]->click();
        step();
    }
    window.btn_Use->click();
    EXPECT_EQ(window.heard, (std::vector<int>{11, 7}));
}

}  // namespace
}  // namespace game
