// A scroll view shows a part of larger content, which a finger can drag. The other classes here help it.
#pragma once
#include "engine/Widgets.h"

namespace engine {

enum class ScrollMovement { Horizontal, Vertical, Unrestricted };
enum class DragEffect { None, Momentum, MomentumAndSpring };

class CenterOnChild;
class SpringPanel;

// It needs a panel that clips, on the same object. The object's children are the content; scrolling moves the object.
class ScrollView : public Component, public TouchListener {
public:
    static void describe(Class<ScrollView>& c) { c.copiesWhole(); }
    ScrollMovement movement = ScrollMovement::Vertical;
    DragEffect dragEffect = DragEffect::MomentumAndSpring;
    Pivot contentPivot = Pivot::TopLeft;
    bool restrictWithinPanel = true;
    bool disableDragIfFits = false;
    float momentumAmount = 35;
    float dampenStrength = 9;
    float scrollWheelFactor = 0.25f;
    Link<ProgressBar> horizontalScrollBar{"horizontalScrollBar"}, verticalScrollBar{"verticalScrollBar"};
    Link<CenterOnChild> centerOnChild{"centerOnChild"};
    Event<void()> onDragStarted, onDragFinished, onMomentumMove, onStoppedMoving;
    Vec3 currentMomentum;

    Panel& panel() const { return object().getOrAdd<Panel>(); }
    virtual Bounds bounds();  // of the content, in the panel's space
    void invalidateBounds() { m_boundsKnown = false; }
    bool canMoveHorizontally() const { return movement != ScrollMovement::Vertical; }
    bool canMoveVertically() const { return movement != ScrollMovement::Horizontal; }
    bool shouldMove();  // false: the content fits, and disableDragIfFits is set

    void resetPosition();                                          // to the start of the content, as contentPivot says
    void updatePosition();                                         // scrolls to where the scroll bars are
    void setDragAmount(float x, float y, bool updateBars = true);  // 0 is left or top, 1 is right or bottom
    Vec2 dragAmount();
    virtual void checkScrollbars() {}
    void updateScrollbars(bool recalculate = true);
    bool restrictWithinBounds(bool instant, bool horizontal = true, bool vertical = true);
    void moveRelative(Vec3 offset);  // in the panel's space
    SpringPanel& springTo(Vec3 localPosition, float strength = 13);
    void disableSpring();
    Vec3 momentumAhead() const;  // how far the current movement will still go

    virtual void press(bool down);
    virtual void drag(Vec2 delta);
    void scroll(float delta);

    void start() override;
    void lateUpdate() override;
    void onDisable() override;
    void touchPressed(bool down) override { press(down); }
    void touchDragged(Vec2 delta) override { drag(delta); }
    void touchScrolled(float delta) override { scroll(delta); }

private:
    void OnScrollBar();
    Bounds m_bounds;
    bool m_boundsKnown = false, m_pressed = false, m_dragged = false, m_moving = false, m_updatingBars = false;
};

// Moves a scroll view's panel to a place, as a spring would.
class SpringPanel : public Component {
public:
    static void describe(Class<SpringPanel>& c) { c.copiesWhole(); }
    Vec3 target;
    float strength = 10;
    Event<void()> onFinished;
    static SpringPanel& begin(SceneObject& panel, Vec3 localPosition, float strength);
    void update() override;
};

// Passes touches of a child, such as a button, on to the scroll view around it.
class DragScrollView : public Component, public TouchListener {
public:
    static void describe(Class<DragScrollView>& c) { c.copiesWhole(); }
    Link<ScrollView> scrollView{"scrollView"};
    void onEnable() override;
    void touchPressed(bool down) override;
    void touchDragged(Vec2 delta) override;
    void touchScrolled(float delta) override;
};

// Ends every movement of the scroll view with one of this object's children in the middle.
class CenterOnChild : public Component {
public:
    static void describe(Class<CenterOnChild>& c) { c.copiesWhole(); }
    float springStrength = 8;
    float nextPageThreshold = 0;
    Event<void()> onFinished;
    Event<void(SceneObject*)> onCenter;

    ScrollView* scrollView() const { return object().getAbove<ScrollView>(); }
    virtual void recenter();
    void centerOn(SceneObject* target);
    void start() override;

protected:
    void springToMiddle(Vec3 worldPlace);  // brings that place to the middle of the view

private:
    void Finish() { onFinished(); }
};

}  // namespace engine
