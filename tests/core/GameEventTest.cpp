/*
 * Checks the two ways in which game events reach their listeners. The dispatcher calls listeners
 * at once, one event after another, and queues what they raise meanwhile; the updater collects
 * event IDs and tells each listener of them together when InvokeEvents is called. GameEventHandler
 * joins both in one shared hub. Listeners append to `heard`, so the expected text shows who was
 * called, with what and in which order.
 */
#include <gtest/gtest.h>

#include "core/QDebug.h"
#include "core/events/GameEventHandler.h"
#include "engine/SceneObject.h"
#include "engine/Test.h"

namespace {
using namespace game;
using enum eEventPriority;

// An event that carries data names its own ID, so the hub can raise it without being given one.
struct MAIL_READ {
    static constexpr std::string_view ID = "BOTH.MAIL_READ";
    std::string title;
};

struct Dispatching : testing::Test {
    EventDispatchHandler dispatcher;
    std::string heard;

    engine::Callable<void(std::string_view, const EventParam&)> Hear(std::string name) {
        return
            [this, name](std::string_view eventID, const EventParam&) { heard += name + std::string(eventID) + " "; };
    }
    // Each event raises the next one: 1 raises 2, and so on up to `last`.
    void RaiseInTurn(int last) {
        // Raising from within the listener queues the next event, which makes a chain of any
        // length from one InvokeEvent.
        dispatcher.AttachWholeListener(
            [this, last](std::string_view eventID, const EventParam&) {
                const int next = std::stoi(std::string(eventID)) + 1;
                if (next <= last) dispatcher.InvokeEvent(std::to_string(next));
            },
            Highest);
    }
};

TEST_F(Dispatching, CallsWholeListenersFirstThenByPriorityThenAsTheyCame) {
    dispatcher.AttachListener(Hear("low"), Lowest, {"X"});
    // X is listed twice but heard once.
    dispatcher.AttachListener(Hear("one"), Normal, {"X", "X", "Y"});
    dispatcher.AttachListener(Hear("two"), Normal, {"X"});
    dispatcher.AttachListener(Hear("high"), Highest, {"X"});
    dispatcher.AttachWholeListener(Hear("whole"), Lowest);
    dispatcher.InvokeEvent("X");
    dispatcher.InvokeEvent("Y");
    dispatcher.InvokeEvent("Z");
    EXPECT_EQ(heard, "wholeX highX oneX twoX lowX wholeY oneY wholeZ ");
}

TEST_F(Dispatching, KnowsAListenerByItsCallback) {
    const auto callback = Hear("");
    EXPECT_TRUE(dispatcher.AttachListener(callback, Normal, {"X"}));
    // Attaching a known callback adds its new IDs to the old ones; X is still heard only once.
    EXPECT_TRUE(dispatcher.AttachListener(callback, Normal, {"X", "Y"}));
    // A callback listens either to listed IDs or to everything. It has to be detached before it
    // can change from one to the other, as at the end of this test.
    EXPECT_FALSE(dispatcher.AttachWholeListener(callback, Normal));
    EXPECT_FALSE(dispatcher.AttachListener(Hear(""), Normal, {}));
    EXPECT_FALSE(dispatcher.AttachListener({}, Normal, {"X"}));
    dispatcher.InvokeEvent("X");
    dispatcher.InvokeEvent("Y");
    dispatcher.DetachListener(callback);
    dispatcher.InvokeEvent("X");
    EXPECT_EQ(heard, "X Y ");

    EXPECT_TRUE(dispatcher.AttachWholeListener(callback, Normal));
    EXPECT_FALSE(dispatcher.AttachListener(callback, Normal, {"X"}));
}

TEST_F(Dispatching, KeepsWhatAListenerRaisesUntilAllHaveHeardTheCurrentEvent) {
    std::vector<std::string> titles;
    dispatcher.AttachListener(
        [&](std::string_view, const EventParam&) {
            // The temporary is gone by the time its listener is called, so the queue has to own
            // the data. The title is too long for the string's inner buffer, so a mere reference
            // to it would show.
            dispatcher.InvokeEvent(MAIL_READ::ID, MAIL_READ{"a title that is too long to be kept in place"});
            dispatcher.InvokeEvent("Y");
            // Attached during X, it isn't called for X any more, but it does hear Y, which was
            // already queued.
            dispatcher.AttachListener(Hear("late"), Normal, {"X", "Y"});
        },
        Highest, {"X"});
    dispatcher.AttachListener(Hear(""), Normal, {"X", "Y"});
    dispatcher.AttachListener(
        [&](std::string_view, const EventParam& param) {
            // Asking for a type the event doesn't carry gives null.
            EXPECT_FALSE(param.As<std::string>());
            titles.push_back(param.As<MAIL_READ>()->title);
            EXPECT_TRUE(dispatcher.InvokingNow());
        },
        Normal, {MAIL_READ::ID});
    dispatcher.InvokeEvent("X");
    EXPECT_EQ(heard, "X Y lateY ");
    EXPECT_EQ(titles, std::vector<std::string>{"a title that is too long to be kept in place"});
    EXPECT_FALSE(dispatcher.InvokingNow());
}

TEST_F(Dispatching, GoesOnAfterAListenerThatThrows) {
    // Empties the log, so that only this test's lines are compared.
    engine::takeLog();
    dispatcher.AttachListener([](std::string_view, const EventParam&) { throw std::runtime_error("broken"); }, Highest,
                              {"X"});
    dispatcher.AttachListener(Hear(""), Normal, {"X"});
    dispatcher.InvokeEvent("X");
    // The listener that threw stays attached, so the log gets a second line.
    dispatcher.InvokeEvent("X");
    EXPECT_EQ(heard, "X X ");
    EXPECT_EQ(engine::takeLog(), std::vector<std::string>(2, "a listener of X: broken"));
}

TEST_F(Dispatching, LogsLongChainsAndCutsEndlessOnes) {
    struct Case {
        const char* name;
        int last;
        const char* log;
    };
    // Chains are logged from five events on and cut after ten.
    const Case cases[] = {
        {"short", 4, ""},
        {"long", 5, "invoked count is 5!!! - firstEventID: 1 ~ finishedEventID: 5"},
        {"endless", 1000, "invoked count is 10!!! - firstEventID: 1 ~ finishedEventID: 10"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        // Removes the listener of the case before, which would otherwise raise events here too.
        dispatcher.Reset();
        engine::takeLog();
        RaiseInTurn(c.last);
        dispatcher.InvokeEvent("1");
        const std::vector<std::string> log = engine::takeLog();
        ASSERT_EQ(log.size(), *c.log ? 1 : 0);
        if (*c.log) EXPECT_TRUE(log[0].ends_with(c.log)) << log[0];
    }
    // After the cut the chain goes on, and no new event is lost.
    dispatcher.AttachListener(Hear(""), Normal, {"11", "2000"});
    // Event 11, raised just before the cut, still waits in the queue. It goes first, then 2000,
    // and the 12 that 11 raises lines up behind them.
    dispatcher.InvokeEvent("2000");
    EXPECT_EQ(heard, "11 2000 ");
}

TEST_F(Dispatching, EndsTheWalkWhenAListenerClearsEverything) {
    dispatcher.AttachListener(Hear(""), Normal, {"X", "Y"});
    dispatcher.AttachListener(
        [&](std::string_view, const EventParam&) {
            // Y is queued and then lost with the Reset, as is the rest of the walk for X. The
            // listener attached afterwards has to wait for the next X.
            dispatcher.InvokeEvent("Y");
            dispatcher.Reset();
            dispatcher.AttachListener(Hear("new"), Normal, {"X"});
        },
        Highest, {"X"});
    dispatcher.InvokeEvent("X");
    EXPECT_EQ(heard, "");
    dispatcher.InvokeEvent("X");
    EXPECT_EQ(heard, "newX ");
}

struct Listener : engine::Component {
    // Static, so that it can still be read when the components are destroyed.
    static inline int calls = 0;
    void OnGameEvent(std::string_view, const EventParam&) { ++calls; }
    void OnUpdateGameEvent(const EventIDs&) { ++calls; }
};

TEST_F(Dispatching, ForgetsDestroyedComponents) {
    engine::reset();
    const auto Make = [] { return &(new engine::SceneObject("listener"))->add<Listener>(); };
    Listener::calls = 0;
    Listener* const gone = Make();
    Listener* const detached = Make();
    for (Listener* listener : {gone, detached}) {
        dispatcher.AttachListener({listener, &Listener::OnGameEvent}, Normal, {"X"});
    }
    // Object and method together identify the listener, so a newly made pair finds the one
    // attached above.
    dispatcher.DetachListener({detached, &Listener::OnGameEvent});
    dispatcher.InvokeEvent("X");
    EXPECT_EQ(Listener::calls, 1);
    // Destroyed without being detached: the dispatcher must leave it out by itself, and the count
    // stays at 1.
    engine::destroyNow(gone->object());
    dispatcher.InvokeEvent("X");
    EXPECT_EQ(Listener::calls, 1);
    engine::destroyNow(detached->object());
    engine::step();
}

struct Updating : testing::Test {
    EventUpdateHandler updater;
    std::string heard;

    engine::Callable<void(const EventIDs&)> Hear(std::string name) {
        return [this, name](const EventIDs& eventIDs) {
            // The IDs are written without a gap: "bothAB" is one call with A and B, not two.
            heard += name;
            for (const std::string& id : eventIDs) heard += id;
            heard += " ";
        };
    }
};

// A listener receives all the IDs raised, not only those it asked for, which is why "b" hears AB.
// The second InvokeEvents has nothing left to tell.
TEST_F(Updating, TellsEachListenerOnceOfAllThatWasRaised) {
    updater.AttachListener(Hear("low"), Lowest, {"A"});
    updater.AttachListener(Hear("both"), Normal, {"A", "B"});
    updater.AttachListener(Hear("other"), Normal, {"C"});
    updater.AttachListener(Hear("b"), Normal, {"B"});
    updater.AttachWholeListener(Hear("whole"), Lowest);
    updater.AddEvents(std::vector{"A", "B", "A"});
    updater.InvokeEvents();
    updater.InvokeEvents();
    EXPECT_EQ(heard, "wholeAB bothAB bAB lowAB ");
}

TEST_F(Updating, LeavesForTheNextUpdateWhatIsRaisedInThisOne) {
    updater.AttachListener(
        [&](const EventIDs&) {
            // B is kept for the next update, and the nested InvokeEvents calls nobody. The
            // exception doesn't keep the other listener from hearing A.
            updater.AddEvent("B");
            updater.InvokeEvents();
            throw std::runtime_error("broken");
        },
        Highest, {"A"});
    updater.AttachListener(Hear(""), Normal, {"A", "B"});
    updater.AddEvent("A");
    updater.InvokeEvents();
    EXPECT_EQ(heard, "A ");
    updater.InvokeEvents();
    EXPECT_EQ(heard, "A B ");
}

TEST_F(Updating, HoldsBackRepeatsAndForgetsAsTold) {
    updater.AttachWholeListener(Hear(""), Normal);
    // While this is set, InvokeEvents keeps the collected IDs, so A and B arrive in a single call
    // later.
    updater.skipUpdate = true;
    for (const char* id : {"A", "B"}) {
        updater.AddEvent(id);
        updater.InvokeEvents();
    }
    updater.skipUpdate = false;
    updater.InvokeEvents();
    EXPECT_EQ(heard, "AB ");

    updater.AddEvent("C");
    updater.ClearAllEvent();
    updater.InvokeEvents();
    EXPECT_EQ(heard, "AB ");

    // This ID is told on every InvokeEvents, though nobody has added it.
    updater.definedIDToAlwaysUpdate = "tick";
    updater.InvokeEvents();
    updater.InvokeEvents();
    EXPECT_EQ(heard, "AB tick tick ");
}

TEST(GameEventHub, RaisesAnEventUnderItsOwnOrAnotherIDAtOnceAndForTheNextUpdate) {
    auto& hub = GameEventHandler::Instance();
    // The hub is shared by the whole program, so listeners of other tests are dropped first. The
    // Reset at the end is needed as well, since the listeners below refer to local variables.
    hub.Reset();
    std::string heard;
    hub.Dispatcher().AttachWholeListener(
        [&](std::string_view eventID, const EventParam& param) {
            heard += std::string(eventID) + ":" + (param ? param.As<MAIL_READ>()->title : "") + " ";
        },
        Normal);
    hub.Updater().AttachWholeListener([&](const EventIDs& eventIDs) { heard += *eventIDs.begin() + "!"; }, Normal);
    hub.InvokeDispatchedEvent(MAIL_READ{"one"});
    // The ID given here replaces the event's own, while the data stays a MAIL_READ.
    hub.InvokeDispatchedEvent("DISPATCH.OTHER", MAIL_READ{"two"});
    hub.InvokeDispatchedEvent("DISPATCH.PLAIN");
    // Heard twice: at once with its data, and on the next update as a bare ID.
    hub.InvokeAndAddEvent(MAIL_READ{"three"});
    hub.Updater().InvokeEvents();
    hub.Reset();
    hub.InvokeDispatchedEvent("DISPATCH.PLAIN");
    EXPECT_EQ(heard, "BOTH.MAIL_READ:one DISPATCH.OTHER:two DISPATCH.PLAIN: BOTH.MAIL_READ:three BOTH.MAIL_READ!");
}

}  // namespace
