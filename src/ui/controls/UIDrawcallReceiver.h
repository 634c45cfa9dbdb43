// Sits on each renderer of an effect or a model inside a window, and passes the plug's parameters on to the materials.
// It is disabled between the plug's notices.
#pragma once
#include "engine/Renderer.h"
#include "ui/controls/UIDrawcallPlug.h"

namespace game {

class UIDrawcallReceiver final : public Component {
public:
    using ExternalWorker = Callable<void(const UIDrawcallPlug::Parameter&, std::vector<Material>&)>;
    Link<UIDrawcallPlug> m_parentPlug{"m_parentPlug"};

    static void SetExternalWorker(ExternalWorker worker);  // null: the materials stay as they are
    int CurrRenderQueue() const { return m_parentPlug ? m_parentPlug->CurRenderQueue() : -1; }
    bool IsValid() const { return m_parentPlug && object().get<Renderer>(); }
    void UpdateDrawcallStates();

    void start() override;
    void onEnable() override { CatchUp(); }
    void update() override { CatchUp(); }

private:
    void CatchUp();
    void OnChangedRenderQ(UIDrawcallPlug& plug);

    static inline ExternalWorker s_worker;
    bool m_started = false;
};

void InitializeUIDrawcallSettings();  // sets both workers, in UIDrawcallSettings.cpp

}  // namespace game
