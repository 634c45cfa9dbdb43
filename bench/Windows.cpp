// Many windows at once: opening them, closing them, and an event that all of them hear.
#include <benchmark/benchmark.h>

#include "core/events/GameEventHandler.h"
#include "data/assets/ResourcesEx.h"
#include "engine/Named.h"
#include "engine/Test.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WindowDisplay.h"

using namespace game;

// Times opening 1000 windows, closing 1000 windows and sending one event to 200. MakeScene()
// resets everything and clones a scene, OpenWindows() fills it and runs one frame, and each
// benchmark resets again at its end. The windows subscribe to three events when they are built;
// MailsChanged is the one that is sent, and heard counts its arrivals.
struct MailsChanged {
    static constexpr std::string_view ID = "BOTH.DATA_BASE_INFO_MAIL";
};

class GUI_MeasuredWindow final : public WindowDisplay {
public:
    // With the sprites and buttons this makes 16 + 8 + 6 = 30, the number in the names of the
    // benchmarks.
    BoundList<Label> labels{"lbl", 16};
    BoundList<Sprite> sprites{"spr", 8};
    BoundList<Button> buttons{"btn", 6};
    int heard = 0;

protected:
    void OnBuilt() override {
        using Me = GUI_MeasuredWindow;
        // Refill does nothing, so these bindings add their own cost but no work of a handler.
        for (const auto& button : buttons) BindControlEvent(button, &Me::Refill);
        ReceiveGameEvent("BOTH.DATA_BASE_INFO_ITEM", &Me::Refill);
        ReceiveGameEvent("BOTH.DATA_BASE_INFO_HERO", &Me::Refill);
        ReceiveGameEvent(MailsChanged::ID, &Me::OnMails);
    }

private:
    void Refill() {}
    void OnMails(const MailsChanged&) { ++heard; }
};
static const Named<GUI_MeasuredWindow> s_window;

static GUIScene& MakeScene() {
    reset();
    GameEventHandler::Instance().Reset();
    auto* scene = ResourcesEx::Load<SceneObject>("ui/_system/_uiscene")->clone().get<GUIScene>();
    step();
    return *scene;
}
static std::vector<GUI_MeasuredWindow*> OpenWindows(GUIScene& scene, int count) {
    std::vector<GUI_MeasuredWindow*> windows;
    for (int i = 0; i < count; ++i) {
        windows.push_back(scene.CreateDisplay<GUI_MeasuredWindow>(true));
        windows.back()->Open();
    }
    // One frame for all windows together. It counts in OpensWindows and falls outside the measured
    // time in the other two.
    step();
    return windows;
}

static void OpensWindows(benchmark::State& state) {
    for (auto _ : state) {
        // Each iteration needs an empty scene, and making it must not count.
        state.PauseTiming();
        GUIScene& scene = MakeScene();
        state.ResumeTiming();
        OpenWindows(scene, 1000);
    }
    reset();
}
BENCHMARK(OpensWindows)->Name("Windows/open 1000 of 30 controls")->Unit(benchmark::kMillisecond);

static void ClosesWindows(benchmark::State& state) {
    for (auto _ : state) {
        state.PauseTiming();
        const auto windows = OpenWindows(MakeScene(), 1000);
        state.ResumeTiming();
        for (GUI_MeasuredWindow* window : windows) window->Close();
        // Work that closing leaves to the next frame is measured as well.
        step();
    }
    reset();
}
BENCHMARK(ClosesWindows)->Name("Windows/close 1000 of 30 controls")->Unit(benchmark::kMillisecond);

static void TellsWindows(benchmark::State& state) {
    const auto windows = OpenWindows(MakeScene(), 200);
    for (auto _ : state) GameEventHandler::Instance().InvokeDispatchedEvent(MailsChanged());
    // Without this check, an event that reaches nobody would pass as a very fast one.
    if (windows.back()->heard == 0) state.SkipWithError("nobody heard");
    reset();
}
BENCHMARK(TellsWindows)->Name("Windows/an event to 200")->Unit(benchmark::kMicrosecond);
