#include <gtest/gtest.h>

#include "engine/Test.h"
#include "engine/Widgets.h"

namespace {
using namespace engine;

struct Scene : testing::Test {
    Scene() { reset(); }
};

struct Recorder : Component {
    static inline std::string calls;
    void awake() override { calls += "awake "; }
    void onEnable() override { calls += "enable "; }
    void start() override { calls += "start "; }
    void update() override { calls += "update "; }
    void onDisable() override { calls += "disable "; }
    void onDestroy() override { calls += "destroy "; }
};

TEST_F(Scene, CallsTheHooksInTheirOrder) {
    Recorder::calls.clear();
    auto& parent = *new SceneObject("parent");
    parent.setActive(false);
    auto& child = *new SceneObject("child", &parent);
    child.add<Recorder>();
    EXPECT_EQ(Recorder::calls, "");
    parent.setActive(true);
    step();
    parent.setActive(false);
    parent.setActive(true);
    destroy(parent);
    step();
    EXPECT_EQ(Recorder::calls, "awake enable start update disable enable update disable destroy ");
}

struct Early : Component {
    static void describe(Class<Early>& c) { c.order(-1); }
    void update() override { Recorder::calls += "early "; }
};
struct Opener : Component {
    void start() override { (new SceneObject("late"))->add<Recorder>(); }
};
TEST_F(Scene, StartsBeforeItUpdatesAndKeepsTheOrderOfClasses) {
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
        value = 8;  // still our memory
    }
};
TEST_F(Scene, AnObjectMayDestroyItselfInItsOwnMethod) {
    Ref<Selfish> selfish = (new SceneObject("selfish"))->add<Selfish>();
    step();
    EXPECT_FALSE(selfish);
    EXPECT_THROW(selfish->value = 1, std::logic_error);
    EXPECT_TRUE(rootObjects().empty());
}

TEST_F(Scene, RefusesARoutineOnAnInactiveObject) {
    auto& host = (new SceneObject("host"))->add<Recorder>();
    host.object().setActive(false);
    EXPECT_FALSE(host.run([]() -> Routine { co_await nextFrame(); }));
    EXPECT_EQ(takeLog(), std::vector<std::string>{"a routine on the inactive Recorder on host"});
}

struct Counted : Component {
    static inline int alive = 0, heard = 0;
    Counted() { ++alive; }
    ~Counted() override { --alive; }
    void OnEvent() { ++heard; }
};
TEST_F(Scene, NothingHearsOrOutlivesItsDestruction) {
    Counted::heard = 0;
    auto& counted = (new SceneObject("counted"))->add<Counted>();
    counted.object().clone();
    Event<void()> event;
    event.add({&counted, &Counted::OnEvent});
    event();
    destroyNow(counted.object());
    event();
    EXPECT_EQ(Counted::heard, 1);
    for (const Ref<SceneObject> root : std::vector<Ref<SceneObject>>(rootObjects().begin(), rootObjects().end())) {
        destroy(*root);
    }
    const Ref<Texture> picture = new Texture;
    destroy(*picture);
    step();
    EXPECT_EQ(Counted::alive, 0);
    EXPECT_FALSE(picture);
}

struct Listener : Component {
    static void describe(Class<Listener>& c) {
        c.message<&Listener::OnCount>("OnCount").message<&Listener::OnAny>("OnAny");
    }
    void OnCount(int count) { heard += count; }
    void OnAny() { ++heard; }
    int heard = 0;
};
struct DerivedListener : Listener {};
TEST_F(Scene, DeliversMessagesThatTheMethodTakes) {
    auto& object = *new SceneObject("listener");
    auto& listener = object.add<DerivedListener>();
    EXPECT_TRUE(object.send("OnCount", 5));
    EXPECT_TRUE(object.send("OnAny", std::string("ignored")));
    EXPECT_FALSE(object.send("OnCount", std::string("five")));
    EXPECT_FALSE(object.send("OnNothing"));
    EXPECT_EQ(listener.heard, 6);
    listener.object().setActive(false);
    EXPECT_FALSE(object.broadcast("OnAny"));
}

struct Slot {
    Bound<Label> lblCount{"lblCount"};
};
struct Rewards : Component {
    BoundGroups<Slot> slots{"slots", 2};
    BoundList<Sprite> stars{"stars", 3};
    Link<Label> chosen{"chosen"};
    Setting<int> m_rows{"m_rows", 2};
    int shown = 0;
};
TEST_F(Scene, ClonesSettingsAndWidgetsButStartsAnew) {
    auto& original = (new SceneObject("rewards"))->add<Rewards>();
    original.slots[1].lblCount->text = "12";
    original.stars[2]->color = {1, 0, 0, 1};
    original.chosen = *original.slots[1].lblCount;
    original.m_rows = 5;
    original.shown = 3;
    auto& copy = *original.object().clone().get<Rewards>();
    EXPECT_EQ(copy.slots[1].lblCount->text, "12");
    EXPECT_EQ(copy.stars[2]->alpha, 1);
    EXPECT_EQ(copy.stars[2]->color, (Color{1, 0, 0, 1}));
    EXPECT_EQ(copy.chosen.get(), copy.slots[1].lblCount.get());  // its own, not the original's
    EXPECT_NE(copy.chosen.get(), original.chosen.get());
    EXPECT_EQ(copy.m_rows, 5);
    EXPECT_EQ(copy.shown, 0);
}

TEST_F(Scene, KeepsWorldOrLocalPlaceUnderAnotherParent) {
    auto& parent = *new SceneObject("parent");
    parent.localPosition = {10, 0, 0};
    parent.localRotation = fromEuler({0, 90, 0});
    parent.localScale = {2, 2, 2};
    auto& child = *new SceneObject("child");
    child.localPosition = {1, 2, 3};
    child.setParent(&parent, Keep::World);
    EXPECT_NEAR(length(child.position() - Vec3(1, 2, 3)), 0, 1e-4);
    EXPECT_NEAR(length(child.scale() - Vec3(1, 1, 1)), 0, 1e-4);
    child.localPosition = {0, 0, 1};
    EXPECT_NEAR(length(child.position() - Vec3(12, 0, 0)), 0, 1e-4);  // ahead has become right
    parent.setParent(&child);
    EXPECT_EQ(parent.parent(), nullptr);
    EXPECT_EQ(takeLog().size(), 1u);
}

TEST(Math, TurnsAndColoursComeBack) {
    const Vec3 angles[] = {{0, 0, 0}, {30, 200, 10}, {350, 5, 90}, {90, 40, 0}};
    for (const Vec3& turn : angles) {
        const Vec3 back = toEuler(fromEuler(turn));
        for (int axis = 0; axis < 3; ++axis) EXPECT_NEAR(deltaAngle(turn[axis], back[axis]), 0, 0.1) << turn.x;
    }
    const Color orange{1, 0.5f, 0.25f, 1};
    const Hsv hsv = toHsv(orange);
    const Color back = Color::fromHsv(hsv.hue, hsv.saturation, hsv.value);
    EXPECT_NEAR(back.r, orange.r, 1e-5);
    EXPECT_NEAR(back.g, orange.g, 1e-5);
    EXPECT_NEAR(back.b, orange.b, 1e-5);
    float speed = 0, at = 0;
    for (int i = 0; i < 300; ++i) at = smoothDamp(at, 10, speed, 0.3f, 1e9f, 1.0f / 60);
    EXPECT_NEAR(at, 10, 0.01);
}

}  // namespace
