/*
 * Finds the widget whose place in the drawing order effects should follow, and tells the plugs
 * about it. The widget is searched for once and kept in m_wpWidget; notices go out on start, on
 * enabling and, with a hooked object, in lateUpdate.
 */
#include "ui/controls/UIDrawcallSocket.h"

#include "engine/Named.h"

namespace game {

// Compares the exact type: a plain Widget draws nothing, while any class derived from it counts as
// drawing.
static bool Draws(const Widget& widget) {
    return typeid(widget) != typeid(Widget);
}

Widget* UIDrawcallSocket::FindTargetWidget(const SceneObject& target) {
    for (const SceneObject* at = &target; at; at = at->parent()) {
        Widget* widget = at->get<Widget>();
        if (widget && Draws(*widget)) return widget;
    }
    const Panel* panel = target.getAbove<Panel>();
    if (!panel) return nullptr;
    for (Widget* widget : panel->object().getAll<Widget>()) {
        // Widgets that belong to another panel, such as one nested in this panel, are passed over.
        if (Draws(*widget) && widget->panel() == panel) return widget;
    }
    return nullptr;
}

bool UIDrawcallSocket::TakeTargetWidget() {
    if (!m_wpWidget) m_wpWidget = FindTargetWidget(m_hookingObject ? *m_hookingObject : object());
    return m_wpWidget;
}
void UIDrawcallSocket::SetHookingObject(SceneObject* hooked) {
    // Null is let through on purpose of the first test: it always starts a new search, from the
    // socket's own object.
    if (hooked && hooked == m_hookingObject.get()) return;
    m_hookingObject = Ref<SceneObject>(hooked);
    m_wpWidget = nullptr;
    TakeTargetWidget();
}
void UIDrawcallSocket::InvokeCallbacks() {
    if (m_wpWidget) onNotify(*this);
}

void UIDrawcallSocket::start() {
    m_started = true;
    // A socket that finds no widget switches itself off, which also ends its lateUpdate.
    TakeTargetWidget() ? InvokeCallbacks() : setEnabled(false);
}
void UIDrawcallSocket::onEnable() {
    if (m_started && TakeTargetWidget()) InvokeCallbacks();
}
void UIDrawcallSocket::lateUpdate() {
    if (m_hookingObject && m_wpWidget && m_wpWidget->isVisible()) InvokeCallbacks();
}

static const Named<UIDrawcallSocket> s_named;

}  // namespace game
