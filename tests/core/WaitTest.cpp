/*
 * A component that writes down what it hears shows when event handlers run and how a routine
 * waits. DoorView collects the traces of its handlers and of its routine in one string, heard, so
 * that order and number of calls can be checked. Open sends a DOOR_OPENED through the shared
 * GameEventHandler, and engine::step() lets the engine go on before the result is read. Ask waits
 * first for an answer through a Coming and then for an event, while its Held blocks input and
 * hides the main menu.
 */
#include <gtest/gtest.h>

#include "core/InputBlock.h"
#include "core/events/GameEventCome.h"
#include "core/events/Hear.h"
#include "core/jobs/Coming.h"
#include "core/jobs/Held.h"
#include "engine/Test.h"
#include "ui/GuiFixture.h"

namespace {
using namespace game;

struct DOOR_OPENED {
    static constexpr std::string_view ID = "DISPATCH.DOOR_OPENED";
    int door = 0;
};

struct DoorView : engine::Component {
    std::string heard;
    std::function<void(int)> answer;

    void awake() override {
        Hear(this, &DoorView::OnOpened);
        Hear(this, &DoorView::Refresh, {DOOR_OPENED::ID, "UPDATE.LIGHT"});
    }
    void OnOpened(const DOOR_OPENED& opened) { heard += std::to_string(opened.door); }
    void Refresh() { heard += "r"; }

    engine::Routine Ask() {
        const Held held{Hold::Touches, Hold::MainMenu};
        const Coming<int> come;
        // The caller's end of the wait: a later answer(7) lets come.Come() go on, and *come is
        // then 7.
        answer = come;
        co_await come.Come();
        heard += "=" + std::to_string(*come);
        co_await GameEventCome<DOOR_OPENED>([](const DOOR_OPENED& opened) { return opened.door == 2; });
        heard += "!";
    }
};

struct Waiting : GuiFixture {
    static void Open(int door) { GameEventHandler::Instance().InvokeAndAddEvent(DOOR_OPENED{door}); }
    DoorView& view = (new engine::SceneObject("door"))->add<DoorView>();
};

TEST_F(Waiting, AComponentHearsWhileItIsActive) {
    Open(1), Open(2);
    engine::step();
    // Both events reach OnOpened, but Refresh runs once for the two: 1, 2, then r.
    EXPECT_EQ(view.heard, "12r");
    view.object().setActive(false);
    Open(3);
    engine::step();
    EXPECT_EQ(view.heard, "12r");
    engine::destroy(view.object());
    engine::step();
    Open(4);
    engine::step();
}

TEST_F(Waiting, ARoutineGoesOnWithTheAnswerAndTheWantedEvent) {
    const std::size_t listeners = GameEventHandler::Instance().Dispatcher().ListenerCount();
    view.run(view.Ask());
    view.setEnabled(false);  // so that only the routine is heard
    engine::step();
    view.answer(7);
    engine::step();
    Open(1);
    engine::step();
    // Door 1 fails the condition, so the routine still waits and has added only the answer.
    EXPECT_EQ(view.heard, "=7");
    Open(2);
    Open(3);
    engine::step();
    EXPECT_EQ(view.heard, "=7!");
    EXPECT_EQ(GameEventHandler::Instance().Dispatcher().ListenerCount(), listeners);
}

TEST_F(Waiting, WhatARoutineHoldsIsFreeHoweverItEnds) {
    const auto held = [&] { return Util::IsBlockedInput() && scene->HiddenMainMenuGroup() && Held::Is(Hold::Touches); };
    const auto free = [&] { return !Util::IsBlockedInput() && !scene->HiddenMainMenuGroup(); };
    engine::RoutineHandle first = view.run(view.Ask()), second = view.run(view.Ask());
    EXPECT_TRUE(held());
    first.stop();
    // The second routine still has its own Held, so stopping the first frees nothing yet.
    EXPECT_TRUE(held());
    engine::destroy(view.object());
    engine::step();
    EXPECT_TRUE(free());
}

}  // namespace
