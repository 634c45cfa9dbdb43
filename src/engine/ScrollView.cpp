/*
 * Moves a panel's content under a fixed visible area. Touches reach ScrollView through
 * DragScrollView: press begins or ends a drag, drag moves the content and gathers momentum, and
 * lateUpdate lets that momentum run out after the release. Each movement goes through
 * moveRelative, which keeps position, clipping and scroll bars in step. SpringPanel pulls the
 * panel to a target, either back within its bounds or, for CenterOnChild, to the child nearest the
 * middle. Bounds are cached, so they must be invalidated when the content changes.
 */
#include "engine/ScrollView.h"

#include <algorithm>
#include <cmath>

#include "engine/Frame.h"

namespace engine {

// Returns how far a movement goes in this time, and slows it down. Speeds are in units per frame of 1/60 s.
static Vec3 Dampened(Vec3& speed, float strength, float seconds) {
    constexpr float kFrames = 60;
    // The speed decays exponentially and the distance is its integral, so the path doesn't depend
    // on the frame rate. With strength 9 and 1/60 s, 0.861 of the speed is left and the movement
    // is 0.929 times the speed. The strength must not be 0.
    const float left = std::exp(-strength * seconds);
    const Vec3 moved = speed * ((1 - left) / strength * kFrames);
    speed *= left;
    return moved;
}

// Collects the corners of active widgets at any depth, in the panel's own coordinates. An inactive
// child hides everything below it. The first corner starts the box, so that the panel's origin
// isn't included by accident.
static void Grow(Bounds& box, bool& any, const SceneObject& panel, const SceneObject& at) {
    for (const SceneObject* child : at.children()) {
        if (!child->active()) continue;
        if (const auto* widget = child->get<Widget>()) {
            for (const Vec3& corner : widget->worldCorners()) {
                const Vec3 place = panel.toLocal(corner);
                any ? box.grow(place) : void(box = {place, {}});
                any = true;
            }
        }
        Grow(box, any, panel, *child);
    }
}

// Measured in the panel's own coordinates, so moving the panel leaves the cached box valid. Added,
// removed or shifted children don't.
Bounds ScrollView::bounds() {
    if (std::exchange(m_boundsKnown, true)) return m_bounds;
    bool any = false;
    m_bounds = {};
    Grow(m_bounds, any, object(), object());
    return m_bounds;
}

// With disableDragIfFits, content can be dragged only if it sticks out of the view in a direction
// that may move.
bool ScrollView::shouldMove() {
    if (!disableDragIfFits) return true;
    const Rect view = panel().localRect();
    const Bounds content = bounds();
    return (canMoveHorizontally() && (content.min().x < view.x || content.max().x > view.right())) ||
           (canMoveVertically() && (content.min().y < view.y || content.max().y > view.top()));
}

void ScrollView::OnScrollBar() {
    // Set while updateScrollbars writes the bars, whose changes must not move the content in turn.
    if (m_updatingBars) return;
    const Vec2 now = dragAmount();
    // A direction without a bar keeps its present amount.
    setDragAmount(horizontalScrollBar ? static_cast<float>(horizontalScrollBar->value) : now.x,
                  verticalScrollBar ? static_cast<float>(verticalScrollBar->value) : now.y, false);
}

void ScrollView::start() {
    checkScrollbars();
    for (ProgressBar* bar : {horizontalScrollBar.get(), verticalScrollBar.get()}) {
        if (bar) bar->onChange.add({this, &ScrollView::OnScrollBar});
    }
    updateScrollbars();
}
void ScrollView::onDisable() {
    m_pressed = m_dragged = m_moving = false;
    currentMomentum = {};
}

void ScrollView::resetPosition() {
    invalidateBounds();
    const Vec2 offset = pivotOffset(contentPivot);
    // Amounts count from the top, hence the reversed y.
    setDragAmount(offset.x, 1 - offset.y, false);
    updateScrollbars();
}
// Takes the position from the bars after the content changed, then writes back what was reached.
void ScrollView::updatePosition() {
    if (!horizontalScrollBar && !verticalScrollBar) return;
    invalidateBounds();
    OnScrollBar();
    updateScrollbars();
}

// Tells which share of the hidden content lies before the view: with content from 0 to 300 and a
// view from 50 to 150, 200 are hidden and the amount is 50 / 200 = 0.25. The result stays within 0
// and 1 even when content is dragged past its end.
Vec2 ScrollView::dragAmount() {
    const Rect view = panel().localRect();
    const Bounds content = bounds();
    const auto part = [](float low, float high, float from, float to) {
        const float hidden = (high - low) - (to - from);
        return hidden <= 0 ? 0 : clamp01((from - low) / hidden);
    };
    return {part(content.min().x, content.max().x, view.x, view.right()),
            1 - part(content.min().y, content.max().y, view.y, view.top())};
}

void ScrollView::setDragAmount(float x, float y, bool updateBars) {
    // A running spring would pull the content away from the new place.
    disableSpring();
    const Rect view = panel().localRect();
    const Vec2 soft = panel().clipping == Clipping::Soft ? panel().clipSoftness : Vec2();
    const Bounds content = bounds();
    if (content.size == Vec3()) return;
    // Where on the content the left and top edges of the view should lie. Content that fits stays at its start.
    const float left = lerp(content.min().x - soft.x, content.max().x + soft.x - view.width, x);
    // y grows upwards, so amount 0 shows the content's upper end and 1 its lower end.
    const float top = lerp(content.max().y + soft.y, content.min().y - soft.y + view.height, y);
    Vec3 offset;
    // For content from 0 to 300, a view from 0 to 100 and x = 0.25, left is 50 without softness.
    // The panel then moves by -50.
    if (canMoveHorizontally()) offset.x = view.x - (content.size.x <= view.width ? content.min().x - soft.x : left);
    if (canMoveVertically()) offset.y = view.top() - (content.size.y <= view.height ? content.max().y + soft.y : top);
    moveRelative(offset);
    if (updateBars) updateScrollbars(false);
}

void ScrollView::updateScrollbars(bool recalculate) {
    if (recalculate) invalidateBounds();
    if (!horizontalScrollBar && !verticalScrollBar) return;
    const Vec2 amount = dragAmount();
    m_updatingBars = true;
    if (horizontalScrollBar) horizontalScrollBar->value = amount.x;
    if (verticalScrollBar) verticalScrollBar->value = amount.y;
    m_updatingBars = false;
}

// Returns whether a correction was needed; up to 0.1 units are ignored. Only MomentumAndSpring
// without `instant` glides back, otherwise the content jumps and loses its momentum.
bool ScrollView::restrictWithinBounds(bool instant, bool horizontal, bool vertical) {
    const Bounds content = bounds();
    const Vec3 low = content.min(), high = content.max();
    Vec3 offset = panel().constrainOffset({low.x, low.y}, {high.x, high.y});
    if (!horizontal || !canMoveHorizontally()) offset.x = 0;
    if (!vertical || !canMoveVertically()) offset.y = 0;
    if (length(offset) <= 0.1f) return false;
    if (!instant && dragEffect == DragEffect::MomentumAndSpring) {
        springTo(object().localPosition + offset);
    } else {
        moveRelative(offset);
        currentMomentum = {};
    }
    return true;
}

// The panel and its clipping move by opposite amounts. Changing just one of them would shift the
// visible area along with the content.
void ScrollView::moveRelative(Vec3 offset) {
    object().localPosition += offset;
    panel().clipOffset -= Vec2{offset.x, offset.y};  // the visible area stays in place
    updateScrollbars(false);
}

SpringPanel& ScrollView::springTo(Vec3 localPosition, float strength) {
    // Keeps lateUpdate watching, so that onStoppedMoving follows once the spring has ended.
    m_moving = true;
    return SpringPanel::begin(object(), localPosition, strength);
}
void ScrollView::disableSpring() {
    if (auto* spring = object().get<SpringPanel>()) spring->setEnabled(false);
}

Vec3 ScrollView::momentumAhead() const {
    // A copy, because Dampened slows down what it is given. The result is the distance of the next
    // 2 seconds.
    Vec3 speed = currentMomentum;
    return dragEffect == DragEffect::None ? Vec3() : Dampened(speed, dampenStrength, 2);
}

void ScrollView::press(bool down) {
    if (down) invalidateBounds();  // rows may have been added since
    // Whether the content fits matters only for a press; a release must always get through to end
    // the drag.
    if (!active() || (down && !shouldMove())) return;
    m_pressed = down;
    if (down) {
        currentMomentum = {};
        disableSpring();
        return;
    }
    // A press without a drag ends here, without onDragFinished.
    if (!std::exchange(m_dragged, false)) return;
    if (centerOnChild) {
        centerOnChild->recenter();
    } else if (restrictWithinPanel) {
        restrictWithinBounds(dragEffect == DragEffect::None);
    }
    m_moving = true;
    onDragFinished();
}

void ScrollView::drag(Vec2 delta) {
    if (!m_pressed || !active()) return;
    if (!std::exchange(m_dragged, true)) onDragStarted();
    Vec3 offset{canMoveHorizontally() ? delta.x : 0, canMoveVertically() ? delta.y : 0, 0};
    // Content that is dragged past its end follows the finger only half as far.
    const Bounds content = bounds();
    const Vec3 back = panel().constrainOffset({content.min().x, content.min().y}, {content.max().x, content.max().y});
    if (restrictWithinPanel && length(back) > 0.01f)
        offset *= dragEffect == DragEffect::MomentumAndSpring ? 0.5f : 0.0f;
    // Adds 0.67 of the scaled movement to the momentum: with momentumAmount 35 and an offset of
    // 10, that is 10 * 0.35 * 0.67 = 2.345.
    currentMomentum = lerp(currentMomentum, currentMomentum + offset * (0.01f * momentumAmount), 0.67f);
    moveRelative(offset);
}
void ScrollView::scroll(float delta) {
    if (!active() || scrollWheelFactor == 0) return;
    disableSpring();
    const float push = delta * scrollWheelFactor * momentumAmount;
    // The wheel moves vertically if the view can, and horizontally only if it can't.
    currentMomentum += canMoveVertically() ? Vec3{0, -push, 0} : Vec3{push, 0, 0};
    m_moving = true;
}

// Runs the momentum first and then waits for a spring. Only when both have ended is the stop
// reported, once.
void ScrollView::lateUpdate() {
    if (m_pressed || !m_moving) return;
    const float seconds = static_cast<float>(frame().realDelta);
    if (dragEffect != DragEffect::None && length(currentMomentum) > 0.01f) {
        moveRelative(Dampened(currentMomentum, dampenStrength, seconds));
        onMomentumMove();
        if (restrictWithinPanel && !centerOnChild) restrictWithinBounds(false);
        return;
    }
    currentMomentum = {};
    const auto* spring = object().get<SpringPanel>();
    if (spring && spring->active()) return;
    // Cleared before the callback, so that a movement started there isn't forgotten.
    m_moving = false;
    onStoppedMoving();
}

// A panel has one spring, so a new target replaces the one before.
SpringPanel& SpringPanel::begin(SceneObject& panel, Vec3 localPosition, float strength) {
    auto& spring = panel.getOrAdd<SpringPanel>();
    spring.target = localPosition;
    spring.strength = strength;
    spring.setEnabled(true);
    return spring;
}
void SpringPanel::update() {
    const Vec3 before = object().localPosition;
    // Covers a share of the remaining way that depends on the time passed: with strength 8 and 0.1
    // s it is 0.55, so from 0 towards 100 it reaches 55. Since that alone would never quite
    // arrive, the last 0.1 units are skipped.
    Vec3 next = lerp(before, target, 1 - std::exp(-strength * static_cast<float>(frame().realDelta)));
    const bool arrived = length(next - target) < 0.1f;
    if (arrived) next = target;
    auto* view = object().get<ScrollView>();
    // A scroll view has to move its clipping and bars as well.
    view ? view->moveRelative(next - before) : void(object().localPosition = next);
    if (!arrived) return;
    // Disabled before the callback, so that a spring started there stays enabled.
    setEnabled(false);
    onFinished();
}

void DragScrollView::onEnable() {
    // A view that is already set is kept; otherwise the search starts at the parent. Without a
    // view, touches have no effect.
    if (!scrollView && object().parent()) scrollView = Ref<ScrollView>(object().parent()->getAbove<ScrollView>());
}
void DragScrollView::touchPressed(bool down) {
    if (scrollView) scrollView->press(down);
}
void DragScrollView::touchDragged(Vec2 delta) {
    if (scrollView) scrollView->drag(delta);
}
void DragScrollView::touchScrolled(float delta) {
    if (scrollView) scrollView->scroll(delta);
}

void CenterOnChild::start() {
    // From now on, releasing a drag centres a child instead of restricting the content to its
    // bounds.
    if (auto* view = scrollView()) view->centerOnChild = Ref<CenterOnChild>(*this);
    recenter();
}
void CenterOnChild::recenter() {
    const auto* view = scrollView();
    if (!view) return;
    const Rect area = view->panel().localRect();
    const Vec3 middle = view->object().toWorld({area.center().x, area.center().y, 0});
    SceneObject* nearest = nullptr;
    for (SceneObject* child : object().children()) {
        if (!child->active()) continue;
        // Of two children equally far away, the earlier one wins. Without an active child nothing
        // moves.
        if (!nearest || length(child->position() - middle) < length(nearest->position() - middle)) nearest = child;
    }
    centerOn(nearest);
}
void CenterOnChild::centerOn(SceneObject* target) {
    if (!target) return;
    springToMiddle(target->position());
    // Reported as the spring starts, not when the child arrives.
    onCenter(target);
}
void CenterOnChild::springToMiddle(Vec3 worldPlace) {
    auto* view = scrollView();
    if (!view) return;
    const Rect area = view->panel().localRect();
    // Both places are in the panel's coordinates: with the middle at 0 and the child at x = 120,
    // the panel has to move by -120.
    Vec3 offset = Vec3{area.center().x, area.center().y, 0} - view->object().toLocal(worldPlace);
    if (!view->canMoveHorizontally()) offset.x = 0;
    if (!view->canMoveVertically()) offset.y = 0;
    offset.z = 0;
    SpringPanel& spring = view->springTo(view->object().localPosition + offset, springStrength);
    // The spring is reused, so without this each call would add another Finish.
    spring.onFinished.clear();
    spring.onFinished.add({this, &CenterOnChild::Finish});
}

}  // namespace engine
