// Fingers and keys: where they are, and who hears of them.
//
// A touch goes to the topmost collider under it. Its object's components hear of it as TouchListeners, and by the
// messages "OnPress", "OnClick", "OnDrag" and the like.
#pragma once
#include <list>

#include "engine/Callable.h"
#include "engine/SceneObject.h"

namespace engine {

enum class Key { None, Escape, Menu, Enter, Tab, Backspace, Left, Right, Up, Down, Space };

class TouchListener {
public:
    virtual ~TouchListener() = default;
    virtual void touchHovered(bool /*over*/) {}
    virtual void touchPressed(bool /*down*/) {}
    virtual void touchClicked() {}
    virtual void touchLongPressed() {}
    virtual void touchDragStarted() {}
    virtual void touchDragged(Vec2 /*delta*/) {}
    virtual void touchDragEnded() {}
    virtual void touchDraggedOver(SceneObject* /*dragged*/) {}
    virtual void touchDraggedOut(SceneObject* /*dragged*/) {}
    virtual void touchDropped(SceneObject* /*dragged*/) {}
    virtual void touchScrolled(float /*delta*/) {}
    virtual void touchSelected(bool /*selected*/) {}
    virtual void touchKey(Key /*key*/) {}
};

struct Touch {
    int id = 0;
    Vec2 position = {};  // pixels from the bottom left
    Vec2 delta = {}, totalDelta = {};
    Ref<SceneObject> current = {};  // what is under it
    Ref<SceneObject> last = {};     // what was, a moment ago
    Ref<SceneObject> pressed = {};  // where it began
    Ref<SceneObject> dragged = {};
    double pressTime = 0;
    bool dragStarted = false;
    bool clickAllowed = true;  // false once it was dragged away
    bool longPressed = false;
};

// Lets others hear of the touches of an object that has no answer of its own:
//     background->getOrAdd<TouchEvents>().onDrag.add({this, &GUI_ChatPopup::OnDragRows});
class TouchEvents : public Component, public TouchListener {
public:
    Event<void(bool)> onPress;
    Event<void()> onClick, onDragStart, onDragEnd;
    Event<void(Vec2)> onDrag;
    Event<void(SceneObject*)> onDragOver, onDragOut, onDrop;  // with what is dragged

    void awake() override;
    void touchPressed(bool down) override { onPress(down); }
    void touchClicked() override { onClick(); }
    void touchDragStarted() override { onDragStart(); }
    void touchDragEnded() override { onDragEnd(); }
    void touchDragged(Vec2 delta) override { onDrag(delta); }
    void touchDraggedOver(SceneObject* dragged) override { onDragOver(dragged); }
    void touchDraggedOut(SceneObject* dragged) override { onDragOut(dragged); }
    void touchDropped(SceneObject* dragged) override { onDrop(dragged); }
};

// On a camera: it sends touches to what it shows.
class UiCamera : public Component {
public:
    static void describe(Class<UiCamera>& c) { c.copiesWhole(); }
    unsigned eventMask = ~0u;  // layers that it sends touches to
    bool handles2D = false;

    static inline const Touch* currentTouch = nullptr;  // during an event
    static int currentTouchID();                        // -1 without one
    static inline Ref<SceneObject> hoveredObject;
    static inline Ref<SceneObject> selectedObject;
    static inline Ref<SceneObject> fallThrough;  // hears what hits nothing
    static inline Event<void(SceneObject*, bool)> onAnyPress;
    static inline Event<void(SceneObject*)> onAnyClick;
    static inline Event<void(SceneObject*, Vec2)> onAnyDrag;
    static inline Event<void(SceneObject*, Key)> onAnyKey;
    static inline Event<void(Vec2)> onScreenResize;

    static inline bool ignoreAllEvents = false;  // no touch and no key reaches anybody
    static void startIgnoring() { ignoreAllEvents = true; }
    static void stopIgnoring() { ignoreAllEvents = false; }

    static void select(SceneObject* object);
    static bool isOverUI();  // the touch is on something of the windows
    static UiCamera* forLayer(int layer);
};

// What the platform tells. Answered first thing in the next frame.
void touchDown(int id, Vec2 position);
void touchMoved(int id, Vec2 position);
void touchUp(int id);
void keyPressed(Key key);
void mouseScrolled(Vec2 position, float delta);
const std::list<Touch>& activeTouches();  // while one ends, it is still among them
Vec2 pointerPosition();                   // of the first finger, or where the last one was

// A touch that aims at an object itself: there are no pictures to aim by. What covers the whole screen above the
// object takes the touch, as it would from a finger. Answered at once; false when nothing could be touched.
bool tap(SceneObject& object);
bool tap(const Component& control);
bool hold(SceneObject& object, double seconds);
bool drag(SceneObject& object, Vec2 by, int steps = 5);

}  // namespace engine
