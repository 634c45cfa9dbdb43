// On the root of an effect or a model inside a window. It finds the socket above it, or makes one, and a worker of the
// graphics settings turns the socket's place into what the renderers below must know.
#pragma once
#include <memory>

#include "engine/Widgets.h"

namespace game {

class UIDrawcallSocket;

struct IUIDrawcallParameter {
    virtual ~IUIDrawcallParameter() = default;
};

class UIDrawcallPlug final : public Component {
public:
    using Parameter = std::shared_ptr<IUIDrawcallParameter>;
    using ExternalWorker = Callable<Parameter(UIDrawcallPlug&)>;
    Event<void(UIDrawcallPlug&)> onNotify;
    Parameter parameter;

    static void SetExternalWorker(ExternalWorker worker);  // null: the parameter stays as it is
    int RenderQueueOffset() const { return m_renderQOffset; }
    void SetRenderQueueOffset(int offset);  // below the socket's widget, with it, or above: -1, 0, 1
    UIDrawcallSocket* TargetSocket() const;
    bool IsPlugged() const;  // and still below that socket
    int CurRenderQueue() const;
    bool Started() const { return m_started; }
    void Refresh();
    void Reboot();
    void AttackToSocket(UIDrawcallSocket* socket);
    void DetachFromSocket();

    void start() override;
    void onEnable() override;
    void onDisable() override;

private:
    UIDrawcallSocket* CreateSocketAtRuntime();
    void OnNotifyFromSocket(UIDrawcallSocket& socket);
    Routine SearchSocket();

    static inline ExternalWorker s_worker;
    Setting<int> m_renderQOffset{"m_renderQOffset"};
    Ref<UIDrawcallSocket> m_wpSocket;
    bool m_started = false;
};

}  // namespace game
