// Touches and keys: where the fingers are, and which objects are told.
//
// A touch goes to the topmost collider under it. The components of that object receive it if they are TouchListeners,
// and also as messages such as "OnPress", "OnClick" and "OnDrag".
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
    Ref<SceneObject> current = {};  // the object under the finger
    Ref<SceneObject> last = {};     // the object under it before its last move
    Ref<SceneObject> pressed = {};  // the object on which it began
    Ref<SceneObject> dragged = {};
    double pressTime = 0;
    bool dragStarted = false;
    bool clickAllowed = true;  // false once a drag has begun
    bool longPressed = false;
};

// Turns the touches of an object into events, for objects whose own components don't handle them:
//     background->getOrAdd<TouchEvents>().onDrag.add({this, &GUI_ChatPopup::OnDragRows});
class TouchEvents : public Component, public TouchListener {
public:
    Event<void(bool)> onPress;
    Event<void()> onClick, onDragStart, onDragEnd;
    Event<void(Vec2)> onDrag;
    Event<void(SceneObject*)> onDragOver, onDragOut, onDrop;  // with the dragged object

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

// A component for a camera: sends touches to the objects that the camera shows.
class UiCamera : public Component {
public:
    static void describe(Class<UiCamera>& c) { c.copiesWhole(); }
    unsigned eventMask = ~0u;  // layers that it sends touches to

    static inline const Touch* currentTouch = nullptr;  // null outside of events
    static int currentTouchID();                        // -1 without one
    static inline Ref<SceneObject> hoveredObject;
    static inline Ref<SceneObject> selectedObject;
    static inline Ref<SceneObject> fallThrough;  // receives touches that hit nothing
    static inline Event<void(SceneObject*, bool)> onAnyPress;
    static inline Event<void(SceneObject*)> onAnyClick;
    static inline Event<void(SceneObject*, Vec2)> onAnyDrag;
    static inline Event<void(SceneObject*, Key)> onAnyKey;
    static inline Event<void(Vec2)> onScreenResize;

    static inline bool ignoreAllEvents = false;  // no touch and no key reaches anybody
    static void startIgnoring() { ignoreAllEvents = true; }
    static void stopIgnoring() { ignoreAllEvents = false; }

    static void select(SceneObject* object);
    static UiCamera* forLayer(int layer);
};

// Input from the platform. It is handled at the start of the next frame.
void touchDown(int id, Vec2 position);
void touchMoved(int id, Vec2 position);
void touchUp(int id);
void keyPressed(Key key);
void mouseScrolled(Vec2 position, float delta);
const std::list<Touch>& activeTouches();  // a touch that is just ending is still included
Vec2 pointerPosition();                   // position of the first finger, or its last one

// Touches the object itself, as there is no picture to aim at. Something above it that covers the whole screen gets the
// touch instead, as from a real finger. Handled at once; false: the object wasn't touched.
bool tap(SceneObject& object);
bool tap(const Component& control);
bool hold(SceneObject& object, double seconds);
bool drag(SceneObject& object, Vec2 by, int steps = 5);

}  // namespace engine
