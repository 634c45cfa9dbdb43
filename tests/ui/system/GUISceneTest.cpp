/*
 * Exercises how the GUI scene opens, draws, stacks, closes and destroys displays, using small
 * windows and popups that count their callbacks. A test opens one through the scene, raises events
 * or input, lets frames pass and compares the counters. Closed displays are usually kept and
 * opened again, so counters run on across openings. The event hub, the history and LocalData are
 * shared beyond a single display, which is why some tests clear or reset them.
 */
#include "data/local/LocalData.h"
#include "engine/Named.h"
#include "engine/Plugin.h"
#include "events/ClientEvents.h"
#include "events/GameEvent.h"
#include "net/IPACKET_ERROR.h"
#include "net/proto/GS_FIELD.h"
#include "ui/GuiFixture.h"
#include "ui/main/IMainMenuBar.h"
#include "ui/system/GUIWorkspace.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/PopupDisplay.h"
#include "ui/system/WindowDisplay.h"
#include "world/camera/GameCameraController.h"

namespace game {
namespace {

struct DATA_BASE_INFO_MISSION {
    // The struct is raised as an event under this name. Raising the bare name brings no missions
    // along, which is logged for a window that wants them.
    static constexpr std::string_view ID = "BOTH.DATA_BASE_INFO_MISSION";
    int done = 0;
};

class GUI_TestWindow final : public WindowDisplay {
public:
    // Chooses how an opening goes: it shows a tab, closes itself from within OnOpened, or throws
    // there.
    struct PARAM {
        int tab = 0;
        bool closeAtOnce = false;
        bool fail = false;
    };
    Bound<Button> btn_Close{"btn_Close"}, btn_Next{"btn_Next"};
    int tab = 0, ticks = 0, refreshes = 0, missionsDone = 0, answers = 0, mailsShown = 0;
    bool cameBack = false;
    std::string told;  // which controls were used

protected:
    void OnBuilt() override {
        using Me = GUI_TestWindow;
        BindControlEvent(btn_Close, &Me::OnClickClose);
        BindControlEvent(btn_Next, &Me::OnTurn, 5);
        BindControlEvent(btn_Next, &Me::OnTurn, 1);  // replaces the 5
        // The first tick comes with the first frame after the opening and the next ones every half
        // second, until the window closes.
        Every(500ms, &Me::Tick);
        // The parameter is optional here, whereas GUI_TestNotice demands one. An opening without
        // it must start from the defaults, or the failure of an earlier opening would repeat
        // itself.
        TakeParam(m_param);
        ReceiveGameEvent(&Me::OnMissions);
        // Two events lead to the same part, so both arriving in one frame must still draw it once.
        // The part is also drawn at each opening.
        Draws(&Me::ShowMails, {ID::DATA_BASE_INFO_MAIL, ID::DATA_BASE_INFO_GUILD});
        ReceivePacket(&Me::GS_FIELD_TASK_ACCELERATION_ACK);
    }
    // The ways to fail or close come first, so tab keeps its old value in both. cameBack tells
    // whether the window was reached by going back through the history.
    void OnOpened(const Param&) override {
        if (m_param.fail) throw std::runtime_error("no such mission");
        if (m_param.closeAtOnce) return Close();
        tab = m_param.tab;
        cameBack = HistoryManager::Instance().CheckPreviousWindow<GUI_TestWindow>();
    }
    void OnRefreshed(const Param&, bool) override { ++refreshes; }
    // Builds a record such as "extra2 ", the control's name followed by the number of the event
    // type.
    void OnControlEvent(Component& control, eControlEventType type) override {
        if (type != eControlEventType::Unassigned)
            told += control.object().name + std::to_string(static_cast<int>(type)) + ' ';
    }

private:
    void OnClickClose() { Close(); }
    void OnTurn(int by) { tab += by; }
    void Tick() { ++ticks; }
    void ShowMails() { ++mailsShown; }
    void OnMissions(const DATA_BASE_INFO_MISSION& missions) {
        missionsDone += missions.done;
        // Raises the same event while it is still being handled. Three missions add 3 and then 1,
        // and as 1 isn't above 1 the nesting ends there, at 4.
        if (missions.done > 1) GameEventHandler::Instance().InvokeDispatchedEvent(DATA_BASE_INFO_MISSION{1});
    }
    void GS_FIELD_TASK_ACCELERATION_ACK(const proto::GS_FIELD_TASK_ACCELERATION_ACK&) { ++answers; }

    PARAM m_param;
};
const Named<GUI_TestWindow> s_window;

class GUI_TestPopup final : public PopupDisplay {
public:
    Bound<Button> btn_Close{"btn_Close"};
    Bound<Input> input_Name{"input_Name"};

protected:
    void OnBuilt() override { m_closeButtons.emplace_back(btn_Close); }
};
const Named<GUI_TestPopup> s_popup;

struct GUI_TestTalk final : WindowDisplay {
    Bound<Button> btn_Next{"btn_Next"};
    // Places the window in the layer above the popups, so a touch on it must not count as one
    // outside the popup below.
    int DisplayLayerID() const override { return MainGUIManager::OverPopup; }

protected:
    void OnBuilt() override {}
};
const Named<GUI_TestTalk> s_talk;

struct GUI_TestNotice final : PopupDisplay {
    struct PARAM {
        double seconds = 0;
    };
    PARAM param;
    int opened = 0, closed = 0;

protected:
    void OnBuilt() override {
        // Without a parameter the opening is refused before OnOpened runs, so neither opened nor
        // closed changes.
        NeedParam(param);
        Draws(&GUI_TestNotice::Show);
    }
    void OnOpened(const Param&) override { ++opened; }
    void OnClosed(bool) override { ++closed; }

private:
    // Runs at each drawing and so restarts the countdown whenever the notice is opened again. Zero
    // seconds means that it stays.
    void Show() { CloseAfter(param.seconds); }
};
const Named<GUI_TestNotice> s_notice;

using Display = GuiFixture;

TEST_F(Display, IsBuiltOnceAndTicksFromOpeningToClosing) {
    GUI_TestWindow& window = *Open<GUI_TestWindow>({.tab = 2});
    step(0.01);
    EXPECT_EQ(window.ticks, 1);
    step(0.5);
    EXPECT_EQ(window.ticks, 2);
    window.btn_Next->click();
    // No parameter is given, so the tab remains at 3, that is 2 plus the one turn.
    EXPECT_EQ(Open<GUI_TestWindow>(), &window);  // only refreshes the window
    EXPECT_EQ(window.tab, 3);
    EXPECT_EQ(window.refreshes, 2);
    window.btn_Close->click();
    EXPECT_FALSE(window.IsOpened());
    step(0.5);
    EXPECT_EQ(window.ticks, 2);
    // The instance is the same after closing, so the window was kept and not built a second time.
    EXPECT_EQ(Open<GUI_TestWindow>({.tab = 7})->InstanceID(), window.InstanceID());
}

TEST_F(Display, IsGoneWhenItClosesOrFailsWhileOpening) {
    EXPECT_FALSE(Open<GUI_TestWindow>({.closeAtOnce = true}));
    // Empties the log, so that the single entry counted below comes from the failed opening.
    takeLog();
    EXPECT_FALSE(Open<GUI_TestWindow>({.fail = true}));
    EXPECT_EQ(takeLog().size(), 1u);
    EXPECT_TRUE(Open<GUI_TestWindow>());  // neither spoils the next opening
    EXPECT_FALSE(scene->OpenDisplay("GUI_NotBuiltYet"));
    EXPECT_NE(takeLog().back().find("GUI_NotBuiltYet"), std::string::npos);
}

TEST_F(Display, ReportsWhereItFailed) {
    std::string reported;
    // Collects the text that would go to the platform's log, which is the second argument of the
    // call.
    setPlugin("LogPlugin", {{"Log", [&](const PluginArguments& arguments) {
                                 reported += std::get<std::string>(arguments[1]);
                                 return PluginValue();
                             }}});
    Open<GUI_TestWindow>({.fail = true});
    // The function above refers to a local variable, so it has to be removed before the test ends.
    setPlugin("LogPlugin", {});
    for (const char* const part : {"opening of GUI_TestWindow", ": no such mission\n", "GUIDisplayBase::Open("}) {
        EXPECT_NE(reported.find(part), std::string::npos) << part << " isn't in " << reported;
    }
}

TEST_F(Display, HearsEventsAndAnswersWhileItIsOpen) {
    GUI_TestWindow& window = *Open<GUI_TestWindow>();
    GameEventHandler::Instance().InvokeDispatchedEvent(DATA_BASE_INFO_MISSION{3});  // the window raises another event
    EXPECT_EQ(window.missionsDone, 4);

    const IPACKET_ERROR refused{0, 31, "full"};
    // A refusal arrives without a packet and with an error instead. The handler takes a reference
    // to a packet, so it must not be called.
    scene->OnPacketReceived(ePACKET_ID::GS_FIELD_TASK_ACCELERATION_ACK, nullptr, &refused);
    EXPECT_EQ(window.answers, 0);
    window.Close();
    GameEventHandler::Instance().InvokeDispatchedEvent(DATA_BASE_INFO_MISSION{3});
    EXPECT_EQ(window.missionsDone, 4);
}

TEST_F(Display, IsDrawnAnewWithoutBeingOpenedAgain) {
    GUI_TestWindow& window = *Open<GUI_TestWindow>({.tab = 2});
    window.btn_Next->click();
    scene->RefreshAll();  // as after each login
    // One drawing came with the opening and one with RefreshAll. The refresh count and the turned
    // tab stay as they were, which shows that the window wasn't opened again.
    EXPECT_EQ(window.mailsShown, 2);
    EXPECT_EQ(window.refreshes, 1);
    EXPECT_EQ(window.tab, 3);
}

TEST_F(Display, HearsOfControlsThatOnlyItsTemplateKnows) {
    auto& window = *Open<GUI_TestWindow>();
    const auto add = [&](const char* name) -> SceneObject& {
        SceneObject& control = window.object().findOrMake(name);
        // The reporter is added by its class name, as a template would bring it, and the window
        // has no member bound to either control.
        control.add(*engine::findClass("UIControlReporter"));
        return control;
    };
    auto& extra = add("extra").add<Button>();
    auto& word = add("word").add<Input>();
    step(3);
    extra.onClick();
    word.type("Kim");
    word.submit();
    EXPECT_EQ(window.told, "extra2 word4 word3 ");
    // While events are held back, a click still reaches the button but no longer the window, so
    // the record doesn't grow.
    window.SetHoldCtrlEvent(true);
    extra.onClick();
    EXPECT_EQ(window.told, "extra2 word4 word3 ");
}

TEST_F(Display, DrawsAPartOnceAFrameHoweverOftenItsEventsCome) {
    GUI_TestWindow& window = *Open<GUI_TestWindow>({});
    EXPECT_EQ(window.mailsShown, 1);
    auto& hub = GameEventHandler::Instance();
    // Each call raises the event at once and also queues it. Ten notices in all must lead to one
    // drawing, and not before the next frame.
    for (int i = 0; i < 5; ++i) hub.InvokeAndAddEvent(ID::DATA_BASE_INFO_MAIL);
    EXPECT_EQ(window.mailsShown, 1);
    step();
    EXPECT_EQ(window.mailsShown, 2);
    for (int i = 0; i < 5; ++i) hub.InvokeDispatchedEvent(ID::DATA_BASE_INFO_GUILD);  // no update event follows these
    step();
    step();
    EXPECT_EQ(window.mailsShown, 3);
    Open<GUI_TestWindow>({.tab = 1});  // it is open already
    // Opening a window that is already open draws it right away, without waiting for a frame.
    EXPECT_EQ(window.mailsShown, 4);
    for (int i = 0; i < 5; ++i) window.DrawSoon();
    EXPECT_EQ(window.mailsShown, 4);
    step();
    step();
    EXPECT_EQ(window.mailsShown, 5);

    takeLog();
    hub.InvokeDispatchedEvent(DATA_BASE_INFO_MISSION::ID);
    EXPECT_EQ(takeLog().size(), 1u) << "the missions are missing";
}

TEST_F(Display, OpensOnlyWithWhatItNeedsAndGoesByItself) {
    EXPECT_FALSE(Open<GUI_TestNotice>());
    // The refused opening has still built the notice, so it can be found and its counters read.
    const Ref<GUI_TestNotice> notice = scene->GetDisplay<GUI_TestNotice>();
    EXPECT_EQ(notice->opened + notice->closed, 0);
    Open<GUI_TestNotice>({.seconds = 2});
    step(1.5);
    // After the next step 3 seconds have passed since the first opening but 1.5 since this one, so
    // the notice is still there. One more second makes 2.5, which is past the 2.
    Open<GUI_TestNotice>({.seconds = 2});  // the time begins anew
    step(1.5);
    EXPECT_TRUE(notice->IsOpened());
    step(1);
    EXPECT_FALSE(notice->IsOpened());
    Open<GUI_TestNotice>({.seconds = 0});  // 0: the notice stays
    step(9);
    EXPECT_TRUE(notice->IsOpened());
    // Drawing again calls CloseAfter with the remembered 0, which mustn't be taken for a countdown
    // that has ended.
    scene->RefreshAll();  // as when the language changes
    EXPECT_TRUE(notice->IsOpened());
}

TEST_F(Display, EscapeAndTouchesReachTheTopmostPopup) {
    GUI_TestWindow& window = *Open<GUI_TestWindow>();
    GUI_TestPopup& popup = *Open<GUI_TestPopup>();
    step();
    EXPECT_GT(popup.CurrentDisplayPanelDepth(), window.CurrentDisplayPanelDepth());
    // A step of depth within a layer is worth 512, which leaves room for the panels inside a
    // display.
    EXPECT_EQ(popup.CurrentDisplayPanelDepth(), 327680 + (1 << 9));  // the popups' layer, depth 1 in it
    EXPECT_TRUE(scene->Workspace()->ActivatedBackgroundBlokder());

    tap(popup.input_Name->object());  // a tap inside, after which the input takes the keys
    keyPressed(Key::Escape);
    step();
    EXPECT_TRUE(popup.IsOpened());
    // The first Escape went to the selected input. With nothing selected, the next one reaches the
    // popup.
    UiCamera::select(nullptr);
    keyPressed(Key::Escape);
    step();
    EXPECT_FALSE(popup.IsOpened());
    EXPECT_TRUE(window.IsOpened());

    Open<GUI_TestPopup>();
    step();
    EXPECT_TRUE(tap(*Open<GUI_TestTalk>()->btn_Next));
    EXPECT_TRUE(popup.IsOpened()) << "the talk lies above it";
    // The talk has to go first, or the tap below wouldn't meet the popup's blocker as the topmost
    // thing.
    scene->CloseDisplay<GUI_TestTalk>();
    step();
    EXPECT_FALSE(tap(*window.btn_Next));  // the blocker takes it, and the popup closes
    EXPECT_FALSE(popup.IsOpened());
    EXPECT_EQ(window.tab, 0);
}

TEST_F(Display, LaysItsPanelsOutInTheirOrder) {
    auto& display = *scene->CreateDisplay("GUI_TestPopup");
    SceneObject& root = display.RootPanel()->object();
    std::vector<Panel*> panels{display.RootPanel()};
    for (const char* name : {"a", "b", "c"}) panels.push_back(&(new SceneObject(name, &root))->add<Panel>());
    // Panels are ranked by their old depths and not by their place in the tree. The two with 5 are
    // lowest and share 100, then 9 becomes 102 and 30 becomes 104, so ranks lie 2 apart and equal
    // depths stay equal.
    const int before[] = {9, 30, 5, 5}, after[] = {102, 104, 100, 100};
    for (std::size_t i = 0; i < 4; ++i) panels[i]->depth = before[i];
    display.SetCurrentDisplayPanelDepth(100);
    for (std::size_t i = 0; i < 4; ++i) EXPECT_EQ(panels[i]->depth, after[i]);
    EXPECT_EQ(display.CurrentDisplayHighestPanelDepth(), 104);

    const Ref<SceneObject> shop = root.child("a"), blocker = root.child("b");
    GUIDisplaySetting& setting = *display.DisplaySetting();
    // The two lists work against each other: objects in the first are shown while the display is
    // active, those in the second while it isn't.
    setting.m_activeObjectsWhenActivate.push_back(shop);
    setting.m_activeObjectsWhenDeactivate.push_back(blocker);
    display.Open();
    for (const bool active : {true, false}) {
        setting.ActivateObjects(active);
        EXPECT_EQ(shop->active(), active);
        EXPECT_EQ(blocker->active(), !active);
    }
}

TEST_F(Display, LeavesNoBlockerAndComesBackOnTopAfterAForcedClose) {
    GUI_TestPopup& first = *Open<GUI_TestPopup>();
    // Makes a second popup from the same template, so that two of a kind are open together.
    auto& second = *scene->CreateDisplay("GUI_TestPopup", true);
    second.Open();
    step();
    // Closed and reopened within one frame. The popup must move behind the second in the list of
    // opened displays, which puts it on top, and must not be listed twice.
    first.Close(true);
    first.Open();
    step();
    EXPECT_EQ(GUIScene::MainGUIManager()->OpenedDisplays(), (std::vector<GUIDisplayBase*>{&second, &first}));
    first.Close(true);
    second.Close(true);
    step();
    EXPECT_FALSE(scene->Workspace()->ActivatedBackgroundBlokder());
}

TEST_F(Display, MayBeDestroyedWhileItOpensOrCloses) {
    // Destroys the display from inside its own callback, while the code that opens or closes it is
    // still running. The pointer can still be asked whether the object is terminating right
    // afterwards.
    const Callable<void(GUIDisplayBase&)> destroy(
        [this](GUIDisplayBase& display) { scene->DestroyDisplay(&display, true); });
    auto* window = scene->CreateDisplay<GUI_TestWindow>();
    window->onOpenedCallback.add([&](GUIDisplayBase& display, const Param&, bool) { destroy(display); });
    window->Open();
    EXPECT_TRUE(window->IsTerminating());
    window = Open<GUI_TestWindow>();
    window->onClosedCallback.add([&](GUIDisplayBase& display, bool) { destroy(display); });
    window->Close();
    EXPECT_TRUE(window->IsTerminating());
    EXPECT_TRUE(GUIScene::MainGUIManager()->OpenedDisplays().empty());
}

TEST_F(Display, StaysForItsClosedLifetime) {
    Ref<GUI_TestWindow> window = Open<GUI_TestWindow>();
    window->SetClosedLifeTime(2);
    window->Close();
    pass(1);
    EXPECT_TRUE(window);
    // Four seconds after closing, the limit of 2 has passed and the reference has become empty.
    // The next opening has to build the window anew.
    pass(3);
    EXPECT_FALSE(window);
    EXPECT_TRUE(Open<GUI_TestWindow>());
}

TEST_F(Display, HistoryLeadsBackWithWhatWasShown) {
    auto& history = HistoryManager::Instance();
    // The history is shared, so entries from earlier tests would otherwise be found below those
    // pushed here.
    history.ClearUIStack();
    GUI_TestWindow::PARAM param{.tab = 4};
    history.Push_History<GUI_TestWindow>(param);
    history.Push_History<GUI_TestPopup>();
    history.Push_History<GUI_TestWindow>(param);  // moves the earlier entry to the top
    // Changed after the push. The window must still come back with tab 4, which shows that the
    // history keeps its own copy of the parameter.
    param.tab = 9;
    history.UndoUIHistory();
    EXPECT_EQ(scene->GetDisplay<GUI_TestWindow>()->tab, 4);
    EXPECT_TRUE(scene->GetDisplay<GUI_TestWindow>()->cameBack);
    EXPECT_TRUE(history.CheckPreviousWindow<GUI_TestPopup>());
    // The window's earlier entry was moved and not doubled, so the popup is next and nothing
    // remains after it.
    history.UndoUIHistory();
    EXPECT_TRUE(scene->IsDisplayOpened<GUI_TestPopup>());
    EXPECT_FALSE(history.HasHistory());
}

TEST_F(Display, GroupsStayHiddenWhileAnyoneHoldsThem) {
    scene->HideHUDGroup("a");
    // Holds are counted for each name. After two for "a" and one for "b", one release of each
    // leaves "a" with a single hold, so the bars stay hidden until its last release.
    scene->HideHUDGroup("a");
    scene->HideHUDGroup("b");
    scene->ShowHUDGroup("a");
    scene->ShowHUDGroup("b");
    EXPECT_TRUE(scene->HiddenHUDs());
    scene->ShowHUDGroup("a");
    EXPECT_FALSE(scene->HiddenHUDs());
}

// The bars and all other windows are seen through the same camera.
TEST_F(Display, GroupsDoNotShowWhatAnotherHides) {
    using Layer = GUIWorkspace::UICameraLayer;
    const auto layer = [](Layer shown) { return GUIWorkspace::GetRenderLayer(shown); };
    Camera& camera = *scene->Workspace()->MainCamera();
    camera.object().layer = layer(Layer::UI);
    // Starts with every layer visible, so any bit that is missing later was cleared by a step
    // below.
    camera.cullingMask = ~0u;
    const auto shows = [&](Layer shown) { return (camera.cullingMask >> layer(shown) & 1) != 0; };
    struct Step {
        void (GUIScene::*change)(std::string_view);
        bool bars, windows;
    };
    // Each step builds on the state the last one left. Once the bars and then the whole UI are
    // hidden, showing the UI brings back the windows alone, because the bars are still held. In
    // the other order, releasing the bars shows nothing until the UI is released too.
    const Step steps[] = {
        {&GUIScene::HideMainMenuGroup, false, true},  // the sniper's scope
        {&GUIScene::HideUIGroup, false, false},       // a cutscene
        {&GUIScene::ShowUIGroup, false, true},        {&GUIScene::HideUIGroup, false, false},
        {&GUIScene::ShowMainMenuGroup, false, false}, {&GUIScene::ShowUIGroup, true, true},
    };
    for (const Step& step : steps) {
        // The step is a reference into the array, so the difference is its index, which names the
        // failing step.
        SCOPED_TRACE(&step - steps);
        (scene->*step.change)("a");
        EXPECT_EQ(shows(Layer::UI_MainMenuGroup), step.bars);
        EXPECT_EQ(shows(Layer::UI), step.windows);
    }
}

TEST_F(Display, DestroyedWindowsHideNothing) {
    // The hold is in a window's name. Once the displays are destroyed nobody could release it, so
    // their destruction has to.
    scene->HideHUDGroup("GUI_TestWindow");
    scene->DestroyAllDisplays(false);  // a reboot
    EXPECT_FALSE(scene->HiddenHUDs());
}

class GUI_TestBar final : public WindowDisplay, public IMainMenuBar {
public:
    bool away = false;
    void OnAppearMenu() override { away = false; }
    void OnDisappearMenu() override { away = true; }
};
const Named<GUI_TestBar> s_bar;

TEST_F(Display, MainBarsMakeWayForTheCameraIfThePlayerWants) {
    std::vector<GUI_TestBar*> bars;
    for (const char* id : {"GUI_MainTopMenuBar", "GUI_MainRightMenuBar", "GUI_MainBottomMenuBar"}) {
        // Three names lead to one template, which gives three separate bars that each note whether
        // they were sent away.
        scene->RegisterDisplayPrefabPath(id, "GUI_TestBar");
        bars.push_back(dynamic_cast<GUI_TestBar*>(scene->OpenDisplay(id)));
    }
    const auto areAway = [&] { return std::ranges::count(bars, true, &GUI_TestBar::away); };
    LocalData::Fixed_UI = false;
    // A drag of the camera leaves the bars alone while the setting is off and sends all three away
    // once it is on.
    GameCameraController::OnDragStartProceEvent(true);
    EXPECT_EQ(areAway(), 0);
    LocalData::Fixed_UI = true;
    GameCameraController::OnDragStartProceEvent(true);
    EXPECT_EQ(areAway(), 3);
    scene->AppearMainMenuGroup(false);
    EXPECT_EQ(areAway(), 0);

    GameCameraController::OnDragStartProceEvent(true);
    // The setting is turned off while the bars are away. Opening the main screen's windows must
    // bring them back all the same.
    LocalData::Fixed_UI = false;
    scene->OpenDefaultMainScreenWindows();
    EXPECT_EQ(areAway(), 0);
    EXPECT_TRUE(scene->ShownDefaultMainScreenWindow());
    scene->CloseAllWindowExceptMainScreenWindows();
    EXPECT_TRUE(bars[0]->IsOpened());
    scene->CloseDefaultMainScreenWindows();
    EXPECT_FALSE(bars[0]->IsOpened());
    // These settings are static, so a changed value would carry over into the tests that follow.
    LocalData::Reset();
}

}  // namespace
}  // namespace game
