/*
 * Builds small scenes, drives them frame by frame with step(), and checks what the components'
 * hooks left behind: words in Recorder::calls, or counters such as those of Witness. These are
 * static, so they outlast the components, and the tests that compare the log clear it first.
 * destroy lets an object finish the frame, while destroyNow ends it at once but leaves its memory
 * until the next step; several tests rely on that to touch dead objects. Later tests check events,
 * messages, searches, cloning, placement and smoothing.
 */
#include <gtest/gtest.h>

#include "engine/Test.h"
#include "engine/Widgets.h"

namespace {
using namespace engine;

struct Recorder : Component {
    static inline std::string calls;
    void awake() override { calls += "awake "; }
    void onEnable() override { calls += "enable "; }
    void start() override { calls += "start "; }
    void update() override { calls += "update "; }
    void onDisable() override { calls += "disable "; }
    void onDestroy() override { calls += "destroy "; }
};

TEST(Scene, CallsTheHooksInTheirOrder) {
    Recorder::calls.clear();
    auto& parent = *new SceneObject("parent");
    // The parent is hidden before the child gets its Recorder, so no hook may run until the parent
    // is shown.
    parent.setActive(false);
    auto& child = *new SceneObject("child", &parent);
    child.add<Recorder>();
    EXPECT_EQ(Recorder::calls, "");
    parent.setActive(true);
    step();
    parent.setActive(false);
    parent.setActive(true);
    const Ref<SceneObject> kept = parent;
    destroy(parent);
    EXPECT_TRUE(kept);  // it lives until the end of the frame
    step();
    EXPECT_FALSE(kept);
    // Showing the parent gives "awake enable", the first step "start update", and hiding and
    // showing "disable enable" without a second start. The destroyed parent still takes part in
    // the last step, hence one more "update" before "disable destroy".
    EXPECT_EQ(Recorder::calls, "awake enable start update disable enable update disable destroy ");
}

struct Early : Component {
    static void describe(Class<Early>& c) { c.order(-1); }
    void update() override { Recorder::calls += "early "; }
};
struct Opener : Component {
    // This object appears while the frame is already starting components. Its Recorder must still
    // start in the same frame, before any component updates.
    void start() override { (new SceneObject("late"))->add<Recorder>(); }
};
TEST(Scene, StartsBeforeItUpdatesAndKeepsTheOrderOfClasses) {
    Recorder::calls.clear();
    (new SceneObject("opener"))->add<Opener>();
    (new SceneObject("early"))->add<Early>();
    step();
    EXPECT_EQ(Recorder::calls, "awake enable start early update ");
}

struct Selfish : Component {
    int value = 7;
    void update() override {
        destroyNow(object());
        value = 8;  // the memory is still valid
    }
};
TEST(Scene, AnObjectMayDestroyItselfInItsOwnMethod) {
    Ref<Selfish> selfish = (new SceneObject("selfish"))->add<Selfish>();
    step();
    EXPECT_FALSE(selfish);
    // Access through a Ref whose target is gone throws, so a stale Ref can't reach memory that was
    // given back.
    EXPECT_THROW(selfish->value = 1, std::logic_error);
    EXPECT_TRUE(rootObjects().empty());
}

// Calls a function of the test in one of its hooks, once.
struct Meddler : Component {
    std::string_view hook;
    std::function<void(Meddler&)> meddle;
    void Reach(std::string_view name) {
        // The function is taken out before it is called. A hook that it sets off in turn then
        // finds meddle empty and can't call it again, and the running function no longer depends
        // on the member that held it.
        if (hook == name && meddle) std::exchange(meddle, {})(*this);
    }
    void awake() override { Reach("awake"); }
    void onDisable() override { Reach("disable"); }
    void onDestroy() override { Reach("destroy"); }
};
// Counts in pairs: constructor and destructor, awake and onDestroy, onEnable and onDisable. A hook
// that is left out or called twice leaves its counter off balance, so all three must be 0 once
// every Witness is gone.
struct Witness : Component {
    static inline int alive = 0, awake_ = 0, on = 0;
    Witness() { ++alive; }
    ~Witness() override { --alive; }
    void awake() override { ++awake_; }
    void onEnable() override { ++on; }
    void update() override { EXPECT_TRUE(active()); }
    void onDisable() override { --on; }
    void onDestroy() override { --awake_; }
};
// Each case interferes with the scene from within a hook of the first child, while the engine is
// still going through the objects. The Witnesses beside it and on the second child must get their
// paired hooks all the same.
TEST(Scene, NobodyIsForgottenWhenHooksChangeTheScene) {
    struct Case {
        const char* name;
        const char* hook;
        void (*meddle)(Meddler&);
    };
    const Case cases[] = {
        {"ends itself as it wakes", "awake", [](Meddler& me) { destroyNow(me); }},
        {"ends its object as it wakes", "awake", [](Meddler& me) { destroyNow(me.object()); }},
        {"ends its object as that is hidden", "disable", [](Meddler& me) { destroyNow(me.object()); }},
        {"ends the parent, too", "disable", [](Meddler& me) { destroyNow(*me.object().parent()); }},
        {"ends its object once more", "destroy", [](Meddler& me) { destroyNow(me.object()); }},
        {"ends a neighbour", "destroy", [](Meddler& me) { destroyNow(*me.object().get<Witness>()); }},
        {"switches itself on", "destroy", [](Meddler& me) { me.setEnabled(false), me.setEnabled(true); }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        auto& parent = *new SceneObject("parent");
        // Everything is put together under a hidden parent, so that the Meddler has its hook and
        // function before the first awake can run.
        parent.setActive(false);
        for (const char* name : {"first", "second"}) {
            auto& child = *new SceneObject(name, &parent);
            if (name == std::string("first")) {
                auto& meddler = child.add<Meddler>();
                meddler.hook = c.hook;
                meddler.meddle = c.meddle;
            }
            child.add<Witness>();
            child.add<Witness>();
        }
        parent.setActive(true);
        EXPECT_EQ(Witness::on, Witness::awake_);
        // Whatever happens to the first child, the two Witnesses on the second must be on. Equal
        // counters mean that nobody was woken without being enabled.
        EXPECT_GE(Witness::on, 2);
        step();
        // Takes one of the second child's two Witnesses away, so that the rest of the case runs
        // with a component already removed.
        destroyNow(*parent.find("second")->get<Witness>());
        step();
        parent.setActive(false);
        EXPECT_EQ(Witness::on, 0);
        // In the case that ends the parent, too, the parent is already destroyed here. No step has
        // passed since, so the reference still leads to valid memory, and both calls must bear a
        // dead object.
        parent.setActive(true);
        destroyNow(parent);
        step();
        EXPECT_EQ(Witness::on, 0);
        EXPECT_EQ(Witness::awake_, 0);
        EXPECT_EQ(Witness::alive, 0);
        EXPECT_TRUE(takeLog().empty());
    }
}

struct Stubborn : Component {
    static inline int updates = 0;
    // Showing the object while it is being taken down tries to bring it back to life.
    void onDisable() override { object().setActive(true); }
    void update() override { ++updates; }
};
TEST(Scene, NobodyEscapesByShowingHimself) {
    auto& stubborn = (new SceneObject("stubborn"))->add<Stubborn>();
    step();
    destroyNow(stubborn.object());
    step();
    step();
    // The one update is from the step before destroyNow. The two steps after it must add none.
    EXPECT_EQ(Stubborn::updates, 1);
}

TEST(Scene, TheDeadTakeNothingAndAreNobodyElse) {
    auto& dead = (new SceneObject("dead"))->add<Witness>();
    auto& other = *new SceneObject("other");
    destroyNow(dead.object());
    // This Ref is made from a component that is already dead, and must be empty nevertheless.
    const Ref<Witness> late = dead;
    EXPECT_THROW(new SceneObject("child", &dead.object()), std::logic_error);
    EXPECT_THROW(dead.object().add<Witness>(), std::logic_error);
    // A dead object can neither take a child nor become one, so both directions are tried.
    EXPECT_THROW(other.setParent(&dead.object()), std::logic_error);
    EXPECT_THROW(dead.object().setParent(&other), std::logic_error);
    step();
    for (int i = 0; i < 3; ++i) other.add<Witness>();  // they may reuse the memory of the destroyed one
    // Even if a new Witness now lies at the old address, the Ref must not take it for the former
    // one.
    EXPECT_FALSE(late);
}

TEST(Scene, RefusesARoutineOnAnInactiveObject) {
    auto& host = (new SceneObject("host"))->add<Recorder>();
    host.object().setActive(false);
    // The refusal shows twice: run returns something false, and the log names the component's
    // class and its object.
    EXPECT_FALSE(host.run([]() -> Routine { co_await nextFrame(); }));
    EXPECT_EQ(takeLog(), std::vector<std::string>{"a routine on the inactive Recorder on host"});
}

// Only the default constructor counts. A clone made by the implicit copy constructor would be
// missed, and alive would end below 0.
struct Counted : Component {
    static inline int alive = 0, heard = 0;
    Counted() { ++alive; }
    ~Counted() override { --alive; }
    void OnEvent() { ++heard; }
};
TEST(Scene, NothingHearsOrOutlivesItsDestruction) {
    Counted::heard = 0;
    auto& counted = (new SceneObject("counted"))->add<Counted>();
    counted.object().clone();
    Event<void()> event;
    event.add({&counted, &Counted::OnEvent});
    event();
    destroyNow(counted.object());
    event();
    EXPECT_EQ(Counted::heard, 1);
    // Goes through a copy of the list, so that the loop doesn't depend on what destroy does to the
    // roots meanwhile.
    for (const Ref<SceneObject> root : std::vector<Ref<SceneObject>>(rootObjects().begin(), rootObjects().end())) {
        destroy(*root);
    }
    // Something that isn't part of the scene follows the same rule: it is destroyed by the end of
    // the frame, and its Ref becomes empty.
    const Ref<Texture> picture = new Texture;
    destroy(*picture);
    step();
    EXPECT_EQ(Counted::alive, 0);
    EXPECT_FALSE(picture);
}

// The call with 0 makes a call with 1 from inside its first lasting listener. The inner call runs
// through to "end1"; then the model is removed and deleted, so the outer call must skip it.
// "last0" deletes the event itself, after which neither "end0" nor "late" may come.
TEST(Scene, ListenersMayComeAndGoWhileTheyAreCalled) {
    struct Model {
        std::string heard;
        void OnEvent(int depth) { heard += "model" + std::to_string(depth) + ' '; }
    };
    std::string heard;
    auto event = std::make_unique<Event<void(int)>>();
    auto model = std::make_unique<Model>();
    event->addOnce([&](int) { heard += "once "; });
    event->add([&](int depth) {
        heard += "first" + std::to_string(depth) + ' ';
        if (depth > 0) return;
        (*event)(1);
        event->remove({model.get(), &Model::OnEvent});
        event->add([&](int) { heard += "late "; });
        // The model keeps its own text, so "model1" appears only here, after "end1", although it
        // was heard before "last1".
        heard += model->heard;
        model.reset();
    });
    event->add({model.get(), &Model::OnEvent});
    event->add([&](int depth) {
        heard += "last" + std::to_string(depth) + ' ';
        if (depth == 0) event.reset();
    });
    event->add([&](int depth) { heard += "end" + std::to_string(depth) + ' '; });
    (*event)(0);
    EXPECT_EQ(heard, "once first0 first1 last1 end1 model1 last0 ");
}

TEST(Scene, APlainFunctionIsAListenerLikeAnother) {
    static int heard;
    heard = 0;
    struct By {
        static void One(int) { ++heard; }
        static void Ten(int) { heard += 10; }
    };
    Event<void(int)> event;
    event.add(&By::One);
    event.add(&By::Ten);
    event(0);
    EXPECT_TRUE(event.remove(&By::One));
    EXPECT_FALSE(event.has(&By::One));
    event(0);
    // The first call adds 1 and 10. After One is removed, the second adds only 10, which makes 21.
    EXPECT_EQ(heard, 21);
}

struct Listener : Component {
    static void describe(Class<Listener>& c) {
        // Messages are found by the names given here, and the order belongs to the class.
        c.order(7).message<&Listener::OnCount>("OnCount").message<&Listener::OnAny>("OnAny");
        c.message<&Listener::OnText>("OnText").message<&Listener::OnEnd>("OnEnd");
    }
    void OnCount(int count) { heard += count; }
    void OnText(std::string_view text) { heard += static_cast<int>(text.size()); }
    void OnAny() { ++heard; }
    void OnEnd() { ++heard, destroyNow(object()); }
    int heard = 0;
};
// Declares nothing but its base, so the messages and the order of 7 must come from there.
struct DerivedListener : Listener {
    static void describe(Class<DerivedListener>& c) { c.base<Listener>(); }
};
TEST(Scene, DeliversMessagesThatTheMethodTakes) {
    auto& object = *new SceneObject("listener");
    auto& listener = object.add<DerivedListener>();
    EXPECT_TRUE(object.send("OnCount", 5));
    EXPECT_TRUE(object.send("OnAny", std::string("ignored")));
    EXPECT_FALSE(object.send("OnCount", std::string("five")));
    EXPECT_FALSE(object.send("OnNothing"));
    // 5 from OnCount and 1 from OnAny, which takes no argument and ignores the one it is sent.
    // Text for an int and an unknown name are refused and change nothing.
    EXPECT_EQ(listener.heard, 6);
    EXPECT_TRUE(object.send("OnText", "four"));
    EXPECT_TRUE(object.send("OnText", std::string("four")));
    EXPECT_EQ(listener.heard, 14);
    EXPECT_EQ(listener.classInfo().order, 7);
    object.setActive(false);
    EXPECT_FALSE(object.broadcast("OnAny"));
    auto& second = object.add<Listener>();
    // The object is still inactive: broadcast passed it over, but a direct send reaches it. The
    // first listener destroys the object, so the second must not be called any more.
    EXPECT_TRUE(object.send("OnEnd"));
    EXPECT_EQ(second.heard, 0);  // it was destroyed together with the first
}

TEST(Scene, FindsActiveObjects) {
    // The hidden object comes first and has the same name and tag as the shown one, so a search
    // that overlooked its state would return it.
    auto& hidden = *new SceneObject("mark", new SceneObject("window"));
    auto& shown = *new SceneObject("mark", hidden.parent());
    auto& below = *new SceneObject("below", &shown);
    hidden.setActive(false);
    hidden.tag = shown.tag = "Mark";
    EXPECT_EQ(findObject("mark"), &shown);
    EXPECT_EQ(findObject("mark/below"), &below);
    EXPECT_EQ(findObject("/window/mark/below"), &below);
    // A leading slash starts at the roots, and "mark" lies below "window".
    EXPECT_EQ(findObject("/mark"), nullptr);
    EXPECT_EQ(findTagged("Mark"), std::vector{&shown});
}

struct Slot {
    Bound<Label> lblCount{"lblCount"};
};
struct Rewards : Component {
    BoundGroups<Slot> slots{"slots", 2};
    BoundGroup<Slot> bonus{"bonus"};
    BoundList<Sprite> stars{"stars", 3};
    Link<Label> chosen{"chosen"};
    Bound<Panel> own{""};  // on the same object, added after this component
    Setting<int> m_rows{"m_rows", 2};
    int shown = 0;
};
TEST(Scene, ClonesSettingsAndWidgetsButStartsAnew) {
    auto& original = (new SceneObject("rewards"))->add<Rewards>();
    original.slots[1].lblCount->text = "12";
    original.bonus->lblCount->text = "7";
    original.stars[2]->color = {1, 0, 0, 1};
    // The link leads to a label inside the cloned object. In the copy it must lead to the copy's
    // counterpart, not back to the original.
    original.chosen = *original.slots[1].lblCount;
    original.m_rows = 5;
    original.shown = 3;
    original.own->depth = 4;
    auto& copy = *original.object().clone().get<Rewards>();
    EXPECT_EQ(copy.slots[1].lblCount->text, "12");
    EXPECT_EQ(copy.object().find("bonus/lblCount")->get<Label>(), copy.bonus->lblCount);
    EXPECT_EQ(copy.bonus->lblCount->text, "7");
    EXPECT_EQ(copy.stars[2]->alpha, 1);
    EXPECT_EQ(copy.stars[2]->color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(copy.chosen.get(), copy.slots[1].lblCount.get());  // the copy's own label
    EXPECT_NE(copy.chosen.get(), original.chosen.get());
    // The default is 2, so 5 can only come from the original. The plain field "shown" isn't a
    // Setting and starts at 0 again.
    EXPECT_EQ(copy.m_rows, 5);
    EXPECT_EQ(copy.shown, 0);
    EXPECT_EQ(copy.own->depth, 4);
}

TEST(Scene, KeepsWorldOrLocalPlaceUnderAnotherParent) {
    auto& parent = *new SceneObject("parent");
    parent.localPosition = {10, 0, 0};
    parent.localRotation = fromEuler({0, 90, 0});
    parent.localScale = {2, 2, 2};
    auto& child = *new SceneObject("child");
    child.localPosition = {1, 2, 3};
    // The parent is moved, turned and doubled in size, yet the child must stay at (1, 2, 3) with a
    // world scale of 1, so its local values have to change.
    child.setParent(&parent, Keep::World);
    EXPECT_NEAR(length(child.position() - Vec3(1, 2, 3)), 0, 1e-4);
    EXPECT_NEAR(length(child.scale() - Vec3(1, 1, 1)), 0, 1e-4);
    // One forward becomes 2 by the parent's scale, points right after the turn by 90 degrees, and
    // ends at 10 + 2 = 12.
    child.localPosition = {0, 0, 1};
    EXPECT_NEAR(length(child.position() - Vec3(12, 0, 0)), 0, 1e-4);  // the parent's rotation turns forward into right
    // This would make a circle, as the child is already below the parent. It is refused with one
    // entry in the log.
    parent.setParent(&child);
    EXPECT_EQ(parent.parent(), nullptr);
    EXPECT_EQ(takeLog().size(), 1u);
}

TEST(Math, GlidesTheShortWayRound) {
    float angle = 350, speed = 0;
    for (int i = 0; i < 100; ++i) {
        // From 350 to 10 the short way is 20 degrees up, so the angle passes 360 and nears 370
        // instead of jumping to 10.
        angle = smoothDampAngle(angle, 10, speed, 0.2f, 1000, 0.02f);
        EXPECT_GE(angle, 350);
    }
    EXPECT_NEAR(angle, 370, 0.1);
}

TEST(Math, TurnsComeBackAndHuesMakeColours) {
    const Vec3 angles[] = {{0, 0, 0}, {30, 200, 10}, {350, 5, 90}, {90, 40, 0}};
    for (const Vec3& turn : angles) {
        const Vec3 back = toEuler(fromEuler(turn));
        // Angles are compared as turns, since 350 and -10 mean the same. The last one looks
        // straight along the vertical, where turns about two of the axes coincide.
        for (int axis = 0; axis < 3; ++axis) EXPECT_NEAR(deltaAngle(turn[axis], back[axis]), 0, 0.1) << turn.x;
    }
    // With full value and a saturation of 0.75 the lowest channel is 1 - 0.75 = 0.25. A hue of 20
    // degrees is a third of the way from red to yellow, so green is 0.25 + 0.75 / 3 = 0.5.
    const Color orange = Color::fromHsv(20 / 360.0f, 0.75f, 1);
    EXPECT_NEAR(orange.r, 1, 1e-5);
    EXPECT_NEAR(orange.g, 0.5f, 1e-5);
    EXPECT_NEAR(orange.b, 0.25f, 1e-5);
    float speed = 0, at = 0;
    for (int i = 0; i < 300; ++i) at = smoothDamp(at, 10, speed, 0.3f, 1e9f, 1.0f / 60);
    EXPECT_NEAR(at, 10, 0.01);
}

}  // namespace
