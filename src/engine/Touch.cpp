/*
 * Turns fingers, keys and the mouse wheel into calls of TouchListener, messages to objects and the
 * general events of UiCamera. The input functions only queue what happened; processTouches empties
 * the queue, finds the object under each place and hands it to Begin, Move or End. These keep one
 * Touch for each finger from press to release. The simulated fingers of tap, hold and drag bypass
 * the queue and the search by place, but go through the same three functions.
 */
#include "engine/Touch.h"

#include <algorithm>
#include <cmath>

#include "engine/Camera.h"
#include "engine/Collider.h"
#include "engine/Frame.h"
#include "engine/FrameSteps.h"
#include "engine/Layers.h"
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
// A list, because currentTouch and AimedTouch hold on to a touch by its address while others come
// and go.
static std::list<Touch> s_touches;
// Follows the first touch in the list and keeps its last place after the finger is lifted.
static Vec2 s_pointer;

// Notifies the components of an object, by the interface TouchListener and by message.
template <class Value, class Call>
static void Tell(SceneObject* object, std::string_view message, const Value& value, Call&& call) {
    if (!object || !object->active()) return;
    // A copy, because a handler may add or destroy components. For the same reason each one is
    // checked again just before its turn.
    const std::vector<Component*> components = object->components();
    for (Component* component : components) {
        auto* listener = isAlive(*component) ? dynamic_cast<TouchListener*>(component) : nullptr;
        if (!listener || !component->active()) continue;
        guarded([&] { return std::string(message) + " to " + component->describe(); }, [&] { call(*listener); });
    }
    // The message comes after the listeners, one of which may have destroyed the object.
    if (isAlive(*object)) object->send(message, value);
}
static void Tell(SceneObject* object, std::string_view message, void (TouchListener::*call)()) {
    Tell(object, message, 0, [&](TouchListener& listener) { (listener.*call)(); });
}
// Takes a Ref, because the object may be destroyed by its own handler.
static void TellPress(Ref<SceneObject> object, bool down) {
    Tell(object, "OnPress", down, [&](TouchListener& listener) { listener.touchPressed(down); });
    // This is called even if no object was hit or the object has just been destroyed; the Ref is
    // then null.
    UiCamera::onAnyPress(object, down);
}
static void TellKey(Ref<SceneObject> object, Key key) {
    Tell(object, "OnKey", key, [&](TouchListener& listener) { listener.touchKey(key); });
    UiCamera::onAnyKey(object, key);
}

// Objects of the UI are ordered by the depth of their panels and widgets, not by their distance.
static long TouchDepth(const SceneObject& object) {
    // The panel outweighs the widget as long as widget depths stay below 1000: panel 2 with widget
    // 5 gives 2005 and beats panel 1 with widget 900, which gives 1900.
    constexpr long kWidgetsInAPanel = 1000;
    const Widget* widget = object.getAbove<Widget>();
    const Panel* panel = object.getAbove<Panel>();
    return (panel ? panel->depth * kWidgetsInAPanel : 0) + (widget ? widget->depth : 0);
}
static bool IsUI(const SceneObject& object) {
    return object.getAbove<UIRect>() != nullptr;
}

// The nearest panel that clips the object; null: there is none.
static const Panel* ClippingPanel(const SceneObject& object) {
    for (const SceneObject* at = &object; at; at = at->parent()) {
        const auto* panel = at->get<Panel>();
        if (panel && (panel->clipping == Clipping::Soft || panel->clipping == Clipping::Texture)) return panel;
    }
    return nullptr;
}
// Objects that are scrolled out of view can't be touched.
static bool IsClipped(const RayHit& hit) {
    const Panel* panel = ClippingPanel(hit.object());
    if (!panel) return false;
    // Compared in the panel's own space, so it holds wherever the panel has been moved.
    const Vec3 place = panel->object().toLocal(hit.point);
    return !panel->localRect().contains({place.x, place.y});
}

static SceneObject* ObjectAt(Vec2 position) {
    std::vector<Camera*> cameras = activeCameras();
    // The cameras are asked from last to first. The first one with a hit that isn't clipped
    // decides, and the others aren't asked.
    std::reverse(cameras.begin(), cameras.end());
    for (const Camera* camera : cameras) {
        const auto* sends = camera->object().get<UiCamera>();
        if (!sends || !sends->active()) continue;
        auto hits =
            castRayAll(camera->screenPointToRay(position), camera->farPlane, camera->cullingMask & sends->eventMask);
        // Must come before the choice, or something scrolled out of view could win by its depth.
        std::erase_if(hits, IsClipped);
        SceneObject* top = nullptr;
        for (const RayHit& hit : hits) {
            if (!IsUI(hit.object())) continue;
            // At equal depth the earlier hit stays.
            if (!top || TouchDepth(hit.object()) > TouchDepth(*top)) top = &hit.object();
        }
        // An object of the UI wins over other hits of the same camera, however near those are.
        if (top || !hits.empty()) return top ? top : &hits.front().object();
    }
    return UiCamera::fallThrough;
}

// What a finger that aims at the object would hit: a collider above it that covers the screen, else the object itself.
static SceneObject* Covering(SceneObject& target) {
    SceneObject* top = &target;
    if (!IsUI(target)) return top;
    forEachCollider([&](Collider& collider) {
        const auto* box = dynamic_cast<const BoxCollider*>(&collider);
        // Only boxes at least as wide and as high as the whole UI count as covers.
        if (!box || box->size.x < uiSize().x || box->size.y < uiSize().y || !IsUI(collider.object())) return;
        if (ClippingPanel(collider.object())) return;
        // Comparing with the best so far leaves the topmost cover.
        if (TouchDepth(collider.object()) > TouchDepth(*top)) top = &collider.object();
    });
    return top;
}

// Makes a touch the current one while its handlers run. It puts back the one before, so a handler
// that itself calls tap finds its own touch current again afterwards.
struct CurrentTouch {
    explicit CurrentTouch(const Touch& touch) : before(std::exchange(UiCamera::currentTouch, &touch)) {}
    ~CurrentTouch() { UiCamera::currentTouch = before; }
    const Touch* before;
};

static void Place(Touch& touch, Vec2 position) {
    // Needs the old position, so it comes before the assignment: from (10, 10) to (14, 10) the
    // delta is (4, 0).
    touch.delta = position - touch.position;
    touch.position = position;
    if (&touch == &s_touches.front()) s_pointer = position;
}

static void Begin(Touch& touch, SceneObject* object) {
    const CurrentTouch now(touch);
    // Placing the touch where it already is sets its delta to 0 and updates the pointer.
    Place(touch, touch.position);
    touch.current = touch.last = touch.pressed = object;
    // Real time, so that a long press is still recognized while the game's time stands still.
    touch.pressTime = frame().realTime;
    UiCamera::hoveredObject = object;
    TellPress(object, true);
    // A press anywhere but on the selected object takes the selection away. It comes after the
    // handlers, so they still see the old selection.
    if (touch.pressed != UiCamera::selectedObject) UiCamera::select(nullptr);
}

static void TellDragged(SceneObject* object, std::string_view message, const Touch& touch,
                        void (TouchListener::*call)(SceneObject*)) {
    Tell(object, message, touch.dragged.get(), [&](TouchListener& listener) { (listener.*call)(touch.dragged); });
}

static void Move(Touch& touch, Vec2 position, SceneObject* object) {
    const CurrentTouch now(touch);
    Place(touch, position);
    // This is the way from the start, not the length of the path: moving 8 right and 8 back gives
    // 0 and starts no drag.
    touch.totalDelta += touch.delta;
    touch.last = std::exchange(touch.current, Ref<SceneObject>(object));
    UiCamera::hoveredObject = object;
    if (!touch.dragStarted && length(touch.totalDelta) > kDragThreshold) {
        touch.dragStarted = true;
        // Once a drag has begun, the touch can't become a click, even if the finger returns.
        touch.clickAllowed = false;
        // The object that was pressed is dragged, though the finger may be over another one by
        // now.
        touch.dragged = touch.pressed;
        Tell(touch.dragged, "OnDragStart", &TouchListener::touchDragStarted);
    }
    if (!touch.dragStarted) return;
    // The move that starts the drag is reported too, but with its own delta only. After two moves
    // of 6, the first OnDrag has 6, not 12.
    Tell(touch.dragged, "OnDrag", touch.delta, [&](TouchListener& listener) { listener.touchDragged(touch.delta); });
    UiCamera::onAnyDrag(touch.dragged, touch.delta);
    if (touch.last.get() == touch.current.get()) return;
    // The object that the finger left hears of it before the one that it entered.
    TellDragged(touch.last, "OnDragOut", touch, &TouchListener::touchDraggedOut);
    TellDragged(touch.current, "OnDragOver", touch, &TouchListener::touchDraggedOver);
}

// The order is fixed: end of the drag, release, then either drop or click. Handlers of the last
// two can rely on the release having been told.
static void End(Touch& touch) {
    const CurrentTouch now(touch);
    if (touch.dragStarted) Tell(touch.dragged, "OnDragEnd", &TouchListener::touchDragEnded);
    TellPress(touch.pressed, false);
    if (touch.dragStarted) {
        // The drop goes to the object under the finger, which is told what was dragged.
        TellDragged(touch.current, "OnDrop", touch, &TouchListener::touchDropped);
    } else if (touch.clickAllowed && touch.pressed && touch.pressed.get() == touch.current.get()) {
        // A click needs press and release on the same object. A text field is selected first, so
        // it already has the selection when OnClick arrives.
        if (touch.pressed->get<Input>()) UiCamera::select(touch.pressed);
        Tell(touch.pressed, "OnClick", &TouchListener::touchClicked);
        UiCamera::onAnyClick(touch.pressed);
    }
}

void TouchEvents::awake() {
    // ObjectAt finds objects by their colliders.
    object().getOrAdd<BoxCollider>();
}

int UiCamera::currentTouchID() {
    // Outside the handling of a touch there is no current one, and the result is -1.
    return currentTouch ? currentTouch->id : -1;
}
void UiCamera::select(SceneObject* object) {
    if (selectedObject.get() == object) return;
    // The new selection is in place before anyone is told, so both handlers see it. The old object
    // hears first.
    SceneObject* const before = std::exchange(selectedObject, Ref<SceneObject>(object));
    Tell(before, "OnSelect", false, [](TouchListener& listener) { listener.touchSelected(false); });
    Tell(object, "OnSelect", true, [](TouchListener& listener) { listener.touchSelected(true); });
}
UiCamera* UiCamera::forLayer(int layer) {
    for (const Camera* camera : activeCameras()) {
        auto* sends = camera->object().get<UiCamera>();
        if (sends && hasLayer(camera->cullingMask, layer)) return sends;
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
const std::list<Touch>& activeTouches() {
    return s_touches;
}
Vec2 pointerPosition() {
    return s_pointer;
}

static void Process(const RawTouch& raw) {
    if (raw.kind == RawTouch::KeyPressed) {
        // Keys have no place on the screen, so they go to the selected object or else to the one
        // that takes what nothing else does.
        TellKey(UiCamera::selectedObject ? UiCamera::selectedObject.get() : UiCamera::fallThrough.get(), raw.key);
        return;
    }
    if (raw.kind == RawTouch::Scrolled) {
        Tell(ObjectAt(raw.position), "OnScroll", raw.scroll,
             [&](TouchListener& listener) { listener.touchScrolled(raw.scroll); });
        return;
    }
    // A second press with a known id is ignored, and so are moves and releases of an unknown one.
    auto touch = std::find_if(s_touches.begin(), s_touches.end(), [&](const Touch& t) { return t.id == raw.id; });
    if (raw.kind == RawTouch::Down && touch == s_touches.end()) {
        // The touch must be in the list before Begin, because Place compares it with the first
        // one.
        s_touches.push_back({raw.id, raw.position});
        Begin(s_touches.back(), ObjectAt(raw.position));
    } else if (raw.kind == RawTouch::Moved && touch != s_touches.end()) {
        Move(*touch, raw.position, ObjectAt(raw.position));
    } else if (raw.kind == RawTouch::Up && touch != s_touches.end()) {
        touch->current = ObjectAt(touch->position);  // a window may have opened over what was pressed
        End(*touch);
        s_touches.erase(touch);
    }
}

// While events are ignored, keeps only the release of fingers that were down before, so that their touches still end.
static void KeepEndsOnly() {
    std::erase_if(s_raw, [](const RawTouch& raw) {
        const bool known =
            std::any_of(s_touches.begin(), s_touches.end(), [&](const Touch& t) { return t.id == raw.id; });
        return raw.kind != RawTouch::Up || !known;
    });
}

void processTouches() {
    // A text field would still take what the player types after its window has closed.
    if (UiCamera::selectedObject && !UiCamera::selectedObject->active()) UiCamera::select(nullptr);
    if (UiCamera::ignoreAllEvents) return KeepEndsOnly();
    // A finger that doesn't move sends no event, and would otherwise keep its old delta.
    for (Touch& touch : s_touches) touch.delta = {};
    // The queue is emptied first, so input that handlers add waits for the next call.
    for (const RawTouch& raw : std::exchange(s_raw, {})) {
        // If a handler starts the ignoring halfway, the rest goes back into the queue, from which
        // only the needed releases are kept.
        UiCamera::ignoreAllEvents ? s_raw.push_back(raw) : Process(raw);
    }
    if (UiCamera::ignoreAllEvents) KeepEndsOnly();  // a touch handled above has just set it
    for (Touch& touch : s_touches) {
        // Told once for each touch, after a second of real time without a drag. The release can
        // still be a click, as clickAllowed stays as it was.
        if (touch.longPressed || touch.dragStarted || frame().realTime - touch.pressTime < kLongPress) continue;
        touch.longPressed = true;
        const CurrentTouch now(touch);
        Tell(touch.pressed, "OnLongPress", &TouchListener::touchLongPressed);
    }
}

void resetTouches() {
    s_raw.clear();
    s_touches.clear();
    s_pointer = {};
    UiCamera::stopIgnoring();
    UiCamera::currentTouch = nullptr;
    UiCamera::onAnyPress.clear();
    UiCamera::onAnyClick.clear();
    UiCamera::onAnyDrag.clear();
    UiCamera::onAnyKey.clear();
    UiCamera::onScreenResize.clear();
}

// The object needs an enabled collider of its own; one on a child doesn't count.
static bool CanBeTouched(const SceneObject& object) {
    const auto* collider = object.get<Collider>();
    return !UiCamera::ignoreAllEvents && object.active() && collider && collider->enabled();
}

// A simulated finger on an object. It goes up when this is destroyed.
struct AimedTouch {
    explicit AimedTouch(SceneObject* met) : touch(s_touches.emplace_back()) {
        touch.id = ++s_lastID;
        Begin(touch, met);
    }
    ~AimedTouch() {
        End(touch);
        // Found by address, since this is the very touch that was added.
        s_touches.remove_if([&](const Touch& other) { return &other == &touch; });
    }
    static inline int s_lastID = 1000;  // real fingers have lower ones
    Touch& touch;
};

bool tap(SceneObject& object) {
    return hold(object, 0);
}
bool tap(const Component& control) {
    return tap(control.object());
}
// False means that the object can't be touched or that something covers it. In the second case the
// cover gets the press and release instead.
bool hold(SceneObject& object, double seconds) {
    if (!CanBeTouched(object)) return false;
    SceneObject* const met = Covering(object);
    // Decided before the press, whose handlers may destroy the object.
    const bool reached = met == &object;
    const AimedTouch finger(met);
    pass(seconds);
    return reached;
}
bool drag(SceneObject& object, Vec2 by, int steps) {
    if (!CanBeTouched(object)) return false;
    SceneObject* const met = Covering(object);
    const bool reached = met == &object;
    const AimedTouch finger(met);
    for (int i = 1; i <= steps; ++i) {
        // With (100, 0) and 4 steps, the places are 25, 50, 75 and 100, so the drag starts at the
        // first. The finger counts as staying over what it pressed, which therefore also gets the
        // drop.
        Move(finger.touch, by * (static_cast<float>(i) / static_cast<float>(steps)), finger.touch.pressed);
        // A step after each move spreads the drag over time instead of making it one jump.
        step();
    }
    return reached;
}

}  // namespace engine
