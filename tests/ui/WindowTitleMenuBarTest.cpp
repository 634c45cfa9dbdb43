/*
 * Tests the title bar that windows share. A window gets it when GUI_WindowTitleMenuBar is opened
 * with that window as targetDisplay, and the bar takes its titles from the interfaces the window
 * implements. There is one bar: it moves to a newer window, goes back to the one below when that
 * closes, and closes with the last. The fixture opens a window first and then its bar. Further
 * tests follow the Escape key and the history that leads back to earlier windows.
 */
#include "GuiFixture.h"
#include "engine/Named.h"
#include "ui/battles/GUI_FirstKill.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/player/GUI_CommanderRankup.h"
#include "ui/system/HistoryManager.h"

namespace game {
namespace {

class GUI_TitledWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    std::string MainTitle() const override { return "Market"; }
    bool ConfirmToPressESCFromTitleMenu() override { return mayLeave; }
    // The answer to Escape; while it is false, the key must leave the window open.
    bool mayLeave = true;
};
const Named<GUI_TitledWindow> s_window;

class GUI_BuildingWindow final : public WindowDisplay,
                                 public IUseWindowTitleMenuBar,
                                 public IUseWindowTitleMenuBarBuildingInfo {
public:
    // A window that also gives building info is titled by its building's name, so this text must
    // not turn up on the bar.
    std::string MainTitle() const override { return "never shown"; }
    std::string BuildingNameTitle() const override { return "Barracks"; }
    std::string BuildingLevelTitle() const override { return "7"; }
};
const Named<GUI_BuildingWindow> s_building;

struct TitleBar : GuiFixture {
    TitleBar() {
        window = Open<GUI_TitledWindow>();
        bar = Open<GUI_WindowTitleMenuBar>({.targetDisplay = window});
    }
    Ref<GUI_TitledWindow> window;
    Ref<GUI_WindowTitleMenuBar> bar;
};

TEST_F(TitleBar, ServesAWindowUntilThatCloses) {
    EXPECT_EQ(bar->m_lblMenuBarTitle->text, "Market");
    EXPECT_TRUE(scene->FullScreenMode());
    EXPECT_TRUE(scene->Workspace()->IsHoldingInputToWorld());

    GUI_BuildingWindow& building = *Open<GUI_BuildingWindow>();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = building, .justRefresh = true});  // drawn before it asks for the bar
    const auto gold = eWindowTitleMenuBarStyle::GoldOnly;
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = building, .style = gold, .fullScreen = false});
    // The labels are joined so that a leftover main title fails the test as well: it would give
    // "MarketBarracks".
    EXPECT_EQ(bar->m_lblMenuBarTitle->text + bar->m_lblBuildingNameTitle->text, "Barracks");
    EXPECT_EQ(bar->m_lblBuildingLevelTitle->text, "7");
    EXPECT_GT(bar->CurrentDisplayPanelDepth(), building.CurrentDisplayPanelDepth()) << "its buttons can be reached";
    EXPECT_FALSE(scene->Workspace()->IsHoldingInputToWorld());
    // The style's number is an index into m_activateList, and just that one entry may be active.
    for (std::size_t i = 0; i < bar->m_activateList.size(); ++i) {
        EXPECT_EQ(bar->m_activateList[i]->activeSelf(), i == static_cast<std::size_t>(gold));
    }
    window->Close();  // the bar belongs to the other window by now
    EXPECT_TRUE(bar->IsOpened());
    building.Close();
    EXPECT_FALSE(bar->IsOpened());
    EXPECT_FALSE(scene->FullScreenMode());
}

TEST_F(TitleBar, GoesBackToTheWindowBelow) {
    GUI_BuildingWindow& building = *Open<GUI_BuildingWindow>();
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = building, .openChattingBar = false, .HelpPopupKIND = 3});
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = window});  // the window below has only been drawn anew
    EXPECT_EQ(bar->m_lblBuildingNameTitle->text, "Barracks");
    // The building's request named a HelpPopupKIND and the fixture's request for the other window
    // named none, so the button's state changes with the window served.
    EXPECT_TRUE(bar->m_btnHelp->isEnabled());
    building.Close();
    EXPECT_TRUE(bar->IsOpened()) << "or nobody could leave the window below";
    EXPECT_EQ(bar->m_lblMenuBarTitle->text, "Market");
    EXPECT_FALSE(bar->m_btnHelp->isEnabled());
    window->Close();
    EXPECT_FALSE(bar->IsOpened());
}

TEST_F(TitleBar, LeavesNoWayBackOnTheMainScreen) {
    HistoryManager::Instance().Push_History<GUI_BuildingWindow>();
    step();
    EXPECT_TRUE(HistoryManager::Instance().HasHistory());
    window->Close();  // not by its back button
    step();
    EXPECT_FALSE(HistoryManager::Instance().HasHistory()) << "a later window's back button would lead there";
}

TEST_F(TitleBar, LeadsBackToTheWindowBefore) {
    HistoryManager::Instance().Push_History<GUI_BuildingWindow>();
    window->mayLeave = false;
    step();
    // A refused Escape must leave the history alone too, since the second press still has to lead
    // to GUI_BuildingWindow.
    keyPressed(Key::Escape);
    step();
    EXPECT_TRUE(window->IsOpened());
    window->mayLeave = true;
    keyPressed(Key::Escape);
    step();
    EXPECT_FALSE(window->IsOpened());
    EXPECT_FALSE(bar->IsOpened());
    EXPECT_TRUE(scene->IsDisplayOpened("GUI_BuildingWindow"));
}

TEST_F(TitleBar, LeavesTheKeyToWhatCelebratesAboveItsWindow) {
    Open<GUI_FirstKill>({ObjID(EnumCategory::Monster, 1), {}});
    Open<GUI_CommanderRankup>({.prev = 1, .curr = 2});
    // The window opened last takes the first Escape and the one opened before it takes the second.
    // The titled window must outlast both presses.
    for (const char* const above : {"GUI_CommanderRankup", "GUI_FirstKill"}) {
        step();
        ASSERT_TRUE(scene->IsDisplayOpened(above));
        keyPressed(Key::Escape);
        step();
        EXPECT_FALSE(scene->IsDisplayOpened(above));
        EXPECT_TRUE(window->IsOpened());
    }
}

}  // namespace
}  // namespace game
