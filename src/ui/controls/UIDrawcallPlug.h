// Sits on the root of an effect or a model inside a window. It finds the socket above it, or makes one. A worker (see
// UIDrawcallSettings.cpp) turns the socket's place in the drawing order into parameters for the renderers below.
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

    static void SetExternalWorker(ExternalWorker worker);  // null: `parameter` stays as it is
    int RenderQueueOffset() const { return m_renderQOffset; }
    void SetRenderQueueOffset(int offset);  // -1: below the socket's widget, 0: with it, 1: above it
    UIDrawcallSocket* TargetSocket() const;
    bool IsPlugged() const;  // has a socket, and is still below it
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
