#include "engine/Touch.h"

#include <algorithm>
#include <cmath>

#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "engine/FrameSteps.h"
#include "engine/Widgets.h"

namespace engine {

static constexpr float kDragThreshold = 10;  // pixels
static constexpr double kLongPress = 1;      // seconds

struct RawTouch {
    enum Kind { Down, Moved, Up, KeyPressed, Scrolled } kind;
    int id = 0;
    Vec2 position = {};
    Key key = Key::None;
    float scroll = 0;
};
static std::vector<RawTouch> s_raw;
static std::vector<Touch> s_touches;

// Tells the components of an object, by interface and by message.
template <class Value, class Call>
static void Tell(SceneObject* object, std::string_view message, const Value& value, Call&& call) {
    if (!object) return;
    const std::vector<Component*> components = object->components();
    for (Component* component : components) {
        auto* listener = isAlive(*component) ? dynamic_cast<TouchListener*>(component) : nullptr;
        if (!listener || !component->active()) continue;
        guarded([&] { return std::string(message) + " to " + component->describe(); }, [&] { call(*listener); });
    }
    if (isAlive(*object)) object->send(message, value);
}
static void Tell(SceneObject* object, std::string_view message, void (TouchListener::*call)()) {
    Tell(object, message, 0, [&](TouchListener& listener) { (listener.*call)(); });
}
static void TellPress(SceneObject* object, bool down) {
    Tell(object, "OnPress", down, [&](TouchListener& listener) { listener.touchPressed(down); });
    UiCamera::onAnyPress(object, down);
}
static void TellKey(SceneObject* object, Key key) {
    Tell(object, "OnKey", key, [&](TouchListener& listener) { listener.touchKey(key); });
    UiCamera::onAnyKey(object, key);
}

// Windows lie in the order of their panels and widgets, not of their distance.
static long TouchDepth(const SceneObject& object) {
    constexpr long kWidgetsInAPanel = 1000;
    const Widget* widget = object.getAbove<Widget>();
    const Panel* panel = object.getAbove<Panel>();
    return (panel ? panel->depth * kWidgetsInAPanel : 0) + (widget ? widget->depth : 0);
}
static bool IsUI(const SceneObject& object) {
    return object.getAbove<UIRect>() != nullptr;
}

// The panel that shows only a part of what lies under it; null when all is shown.
static const Panel* ClippingPanel(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->parent()) {
        const auto* panel = at->get<Panel>();
        if (panel && (panel->clipping == Clipping::Soft || panel->clipping == Clipping::Texture)) return panel;
    }
    return nullptr;
}
// What a list has scrolled out of view can't be touched.
static bool IsClipped(const RayHit& hit) {
    const Panel* panel = ClippingPanel(hit.object());
    if (!panel) return false;
    const Vec3 place = panel->object().toLocal(hit.point);
    return !panel->localRect().contains({place.x, place.y});
}

static SceneObject* ObjectAt(Vec2 position) {
    std::vector<Camera*> cameras = activeCameras();
    std::reverse(cameras.begin(), cameras.end());
    for (const Camera* camera : cameras) {
        const auto* sends = camera->object().get<UiCamera>();
        if (!sends || !sends->active()) continue;
        auto hits =
            castRayAll(camera->screenPointToRay(position), camera->farPlane, camera->cullingMask & sends->eventMask);
        std::erase_if(hits, IsClipped);
        SceneObject* top = nullptr;
        for (const RayHit& hit : hits) {
            if (!IsUI(hit.object())) continue;
            if (!top || TouchDepth(hit.object()) > TouchDepth(*top)) top = &hit.object();
        }
        if (top || !hits.empty()) return top ? top : &hits.front().object();
    }
    return UiCamera::fallThrough;
}

// What a finger that aims at the object would meet: a screen-wide collider above it, if there is one.
static SceneObject* Covering(SceneObject& target) {
    SceneObject* top = &target;
    if (!IsUI(target)) return top;
    forEachCollider([&](Collider& collider) {
        const auto* box = dynamic_cast<const BoxCollider*>(&collider);
        if (!box || box->size.x < uiSize().x || box->size.y < uiSize().y || !IsUI(collider.object())) return;
        if (ClippingPanel(collider.object())) return;
        if (TouchDepth(collider.object()) > TouchDepth(*top)) top = &collider.object();
    });
    return top;
}

struct CurrentTouch {
    explicit CurrentTouch(const Touch& touch) : before(std::exchange(UiCamera::currentTouch, &touch)) {}
    ~CurrentTouch() { UiCamera::currentTouch = before; }
    const Touch* before;
};

static void Begin(Touch& touch, SceneObject* object) {
    const CurrentTouch now(touch);
    touch.current = touch.last = touch.pressed = object;
    touch.pressTime = frame().realTime;
    UiCamera::hoveredObject = object;
    TellPress(object, true);
    if (object != UiCamera::selectedObject) UiCamera::select(nullptr);
}

static void Move(Touch& touch, Vec2 position, SceneObject* object) {
    const CurrentTouch now(touch);
    touch.delta = position - touch.position;
    touch.position = position;
    touch.totalDelta += touch.delta;
    touch.last = std::exchange(touch.current, Ref<SceneObject>(object));
    UiCamera::hoveredObject = object;
    if (!touch.dragStarted && length(touch.totalDelta) > kDragThreshold) {
        touch.dragStarted = true;
        touch.clickAllowed = false;
        touch.dragged = touch.pressed;
        Tell(touch.dragged, "OnDragStart", &TouchListener::touchDragStarted);
    }
    if (!touch.dragStarted) return;
    SceneObject* const dragged = touch.dragged;
    Tell(dragged, "OnDrag", touch.delta, [&](TouchListener& listener) { listener.touchDragged(touch.delta); });
    UiCamera::onAnyDrag(dragged, touch.delta);
    if (touch.last.get() == touch.current.get()) return;
    Tell(touch.last, "OnDragOut", dragged, [&](TouchListener& listener) { listener.touchDraggedOut(dragged); });
    Tell(touch.current, "OnDragOver", dragged, [&](TouchListener& listener) { listener.touchDraggedOver(dragged); });
}

static void End(Touch& touch) {
    const CurrentTouch now(touch);
    SceneObject* const object = touch.pressed;
    TellPress(object, false);
    if (touch.dragStarted) {
        Tell(touch.dragged, "OnDragEnd", &TouchListener::touchDragEnded);
        SceneObject* const dragged = touch.dragged;
        Tell(touch.current, "OnDrop", dragged, [&](TouchListener& listener) { listener.touchDropped(dragged); });
    } else if (touch.clickAllowed && touch.pressed && touch.pressed.get() == touch.current.get()) {
        if (touch.pressed->get<Input>()) UiCamera::select(touch.pressed);
        Tell(touch.pressed, "OnClick", &TouchListener::touchClicked);
        UiCamera::onAnyClick(touch.pressed);
    }
}

int UiCamera::currentTouchID() {
    return currentTouch ? currentTouch->id : -1;
}
void UiCamera::select(SceneObject* object) {
    if (selectedObject.get() == object) return;
    SceneObject* const before = std::exchange(selectedObject, Ref<SceneObject>(object));
    Tell(before, "OnSelect", false, [](TouchListener& listener) { listener.touchSelected(false); });
    Tell(object, "OnSelect", true, [](TouchListener& listener) { listener.touchSelected(true); });
}
bool UiCamera::isOverUI() {
    return hoveredObject && hoveredObject.get() != fallThrough.get() && IsUI(*hoveredObject);
}
UiCamera* UiCamera::forLayer(int layer) {
    for (const Camera* camera : activeCameras()) {
        auto* sends = camera->object().get<UiCamera>();
        if (sends && camera->cullingMask >> layer & 1) return sends;
    }
    return nullptr;
}

void touchDown(int id, Vec2 position) {
    s_raw.push_back({RawTouch::Down, id, position});
}
void touchMoved(int id, Vec2 position) {
    s_raw.push_back({RawTouch::Moved, id, position});
}
void touchUp(int id) {
    s_raw.push_back({RawTouch::Up, id});
}
void keyPressed(Key key) {
    s_raw.push_back({RawTouch::KeyPressed, 0, {}, key});
}
void mouseScrolled(Vec2 position, float delta) {
    s_raw.push_back({RawTouch::Scrolled, 0, position, Key::None, delta});
}
const std::vector<Touch>& activeTouches() {
    return s_touches;
}

static void Process(const RawTouch& raw) {
    if (raw.kind == RawTouch::KeyPressed) {
        TellKey(UiCamera::selectedObject ? UiCamera::selectedObject.get() : UiCamera::fallThrough.get(), raw.key);
        return;
    }
    if (raw.kind == RawTouch::Scrolled) {
        Tell(ObjectAt(raw.position), "OnScroll", raw.scroll,
             [&](TouchListener& listener) { listener.touchScrolled(raw.scroll); });
        return;
    }
    auto touch = std::find_if(s_touches.begin(), s_touches.end(), [&](const Touch& t) { return t.id == raw.id; });
    if (raw.kind == RawTouch::Down && touch == s_touches.end()) {
        s_touches.push_back({raw.id, raw.position});
        Begin(s_touches.back(), ObjectAt(raw.position));
    } else if (raw.kind == RawTouch::Moved && touch != s_touches.end()) {
        Move(*touch, raw.position, ObjectAt(raw.position));
    } else if (raw.kind == RawTouch::Up && touch != s_touches.end()) {
        Touch ending = *touch;
        s_touches.erase(touch);
        End(ending);
    }
}

// A finger that was down when the ignoring began is still known to go up when it ends.
static void KeepEndsOnly() {
    std::erase_if(s_raw, [](const RawTouch& raw) {
        const bool known =
            std::any_of(s_touches.begin(), s_touches.end(), [&](const Touch& t) { return t.id == raw.id; });
        return raw.kind != RawTouch::Up || !known;
    });
}

void processTouches() {
    if (UiCamera::ignoreAllEvents) return KeepEndsOnly();
    for (Touch& touch : s_touches) touch.delta = {};
    for (const RawTouch& raw : std::exchange(s_raw, {})) Process(raw);
    for (Touch& touch : s_touches) {
        if (touch.longPressed || touch.dragStarted || frame().realTime - touch.pressTime < kLongPress) continue;
        touch.longPressed = true;
        const CurrentTouch now(touch);
        Tell(touch.pressed, "OnLongPress", &TouchListener::touchLongPressed);
    }
}

void resetTouches() {
    s_raw.clear();
    s_touches.clear();
    UiCamera::stopIgnoring();
    UiCamera::currentTouch = nullptr;
    UiCamera::onAnyPress.clear();
    UiCamera::onAnyClick.clear();
    UiCamera::onAnyDrag.clear();
    UiCamera::onAnyKey.clear();
    UiCamera::onScreenResize.clear();
}

static bool CanBeTouched(const SceneObject& object) {
    const auto* collider = object.get<Collider>();
    return !UiCamera::ignoreAllEvents && object.active() && collider && collider->enabled();
}

static constexpr int kAimedTouch = 1000;  // no finger has this id

bool tap(SceneObject& object) {
    if (!CanBeTouched(object)) return false;
    SceneObject* const hit = Covering(object);
    Touch touch{kAimedTouch};
    Begin(touch, hit);
    End(touch);
    return hit == &object;
}
bool tap(const Component& control) {
    return tap(control.object());
}
bool hold(SceneObject& object, double seconds) {
    if (!CanBeTouched(object)) return false;
    SceneObject* const hit = Covering(object);
    s_touches.push_back({kAimedTouch});
    Begin(s_touches.back(), hit);
    pass(seconds);
    Process({RawTouch::Up, kAimedTouch});
    return hit == &object;
}
bool drag(SceneObject& object, Vec2 by, int steps) {
    if (!CanBeTouched(object)) return false;
    SceneObject* const hit = Covering(object);
    s_touches.push_back({kAimedTouch});
    Begin(s_touches.back(), hit);
    for (int i = 1; i <= steps && !s_touches.empty(); ++i) {
        Move(s_touches.back(), by * (static_cast<float>(i) / static_cast<float>(steps)), hit);
        step();
    }
    Process({RawTouch::Up, kAimedTouch});
    return hit == &object;
}

}  // namespace engine
