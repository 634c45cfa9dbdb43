// Effects and models inside a window are drawn in the order of its widgets. This takes three components: this socket on
// the widget, a UIDrawcallPlug on the effect's root, and a UIDrawcallReceiver on each of its renderers:
//     socket (where is the widget drawn?) -> plug (a little above or below it) -> receivers (tell the materials)
#pragma once
#include "engine/Widgets.h"

namespace game {

class UIDrawcallSocket final : public Component {
public:
    Link<SceneObject> m_hookingObject{"m_hookingObject"};  // holds the widget; if set, plugs are notified each frame
    Event<void(UIDrawcallSocket&)> onNotify;

    void SetHookingObject(SceneObject* hooked);
    Widget* TargetWidget() const { return m_wpWidget; }
    bool TakeTargetWidget();
    static Widget* FindTargetWidget(const SceneObject& target);  // skips widgets that draw nothing
    int CurRenderQueue() const { return m_wpWidget ? m_wpWidget->renderQueue() : -1; }
    void InvokeCallbacks();

    void start() override;
    void onEnable() override;
    void lateUpdate() override;

private:
    Ref<Widget> m_wpWidget;
    bool m_started = false;
};

}  // namespace game
