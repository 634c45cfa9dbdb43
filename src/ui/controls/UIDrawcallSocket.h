// Effects and models inside a window are drawn in the order of its widgets. Their root carries a UIDrawcallPlug, each
// renderer a UIDrawcallReceiver, and the widget that they go with this socket:
//     socket (where is the widget drawn?) -> plug (a little above or below it) -> receivers (tell the materials)
#pragma once
#include "engine/Widgets.h"

namespace game {

class UIDrawcallSocket final : public Component {
public:
    Link<SceneObject> m_hookingObject{"m_hookingObject"};  // has the widget. When set, plugs hear of every frame
    Event<void(UIDrawcallSocket&)> onNotify;

    void SetHookingObject(SceneObject* hooked);
    Widget* TargetWidget() const { return m_wpWidget; }
    bool TakeTargetWidget();
    static Widget* FindTargetWidget(const SceneObject& target);  // one that draws something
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
