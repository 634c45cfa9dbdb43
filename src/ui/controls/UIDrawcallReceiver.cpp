/*
 * Applies the plug's parameter to the renderer's materials through the worker. The first time
 * comes from CatchUp, which polls in update until the plug has started; later ones come from the
 * plug's onNotify, which needs no update.
 */
#include "ui/controls/UIDrawcallReceiver.h"

#include "engine/Named.h"

namespace game {

void UIDrawcallReceiver::SetExternalWorker(ExternalWorker worker) {
    s_worker = std::move(worker);
}
void UIDrawcallReceiver::UpdateDrawcallStates() {
    if (IsValid() && s_worker) s_worker(m_parentPlug->parameter, object().get<Renderer>()->materials);
}
void UIDrawcallReceiver::OnChangedRenderQ(UIDrawcallPlug&) {
    if (object().active()) UpdateDrawcallStates();
}

void UIDrawcallReceiver::start() {
    m_started = true;
    if (m_parentPlug) m_parentPlug->onNotify.add({this, &UIDrawcallReceiver::OnChangedRenderQ});
    CatchUp();
}
// Stays enabled only until both the receiver and the plug have started.
void UIDrawcallReceiver::CatchUp() {
    // Without a plug or a renderer there is nothing to wait for, so the receiver is disabled at
    // once.
    if (IsValid() && (!m_started || !m_parentPlug->Started())) return;
    UpdateDrawcallStates();
    setEnabled(false);
}

static const Named<UIDrawcallReceiver> s_named;

}  // namespace game
