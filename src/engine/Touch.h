// Fingers and keys: where they are, and who hears of them.
//
// A touch goes to the topmost collider under it. Its object's components hear of it as TouchListeners, and by the
// messages "OnPress", "OnClick", "OnDrag" and the like.
#pragma once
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
    virtual void touchDoubleClicked() {}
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

// Touches of an object that its window answers rather than the object itself.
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
const std::vector<Touch>& activeTouches();

// A touch that aims at an object itself: there are no pictures to aim by. What covers the whole screen above the
// object takes the touch, as it would from a finger. Answered at once; false when nothing could be touched.
bool tap(SceneObject& object);
bool tap(const Component& control);
bool hold(SceneObject& object, double seconds);
bool drag(SceneObject& object, Vec2 by, int steps = 5);

}  // namespace engine
