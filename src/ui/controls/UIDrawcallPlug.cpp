/*
 * Ties an effect to a socket above it and hands the result on to receivers. Once started, each
 * notice from the socket leads to Refresh, which lets the worker renew `parameter` and then raises
 * onNotify. Reboot looks for a socket at once and leaves the rest to SearchSocket if there is
 * none.
 */
#include "ui/controls/UIDrawcallPlug.h"

#include "engine/Named.h"
#include "ui/controls/UIDrawcallSocket.h"
#include "world/effects/EffectManager.h"

namespace game {

void UIDrawcallPlug::SetExternalWorker(ExternalWorker worker) {
    s_worker = std::move(worker);
}
void UIDrawcallPlug::SetRenderQueueOffset(int offset) {
    // Clamped before the comparison, so asking for 5 when the offset is already 1 causes no
    // refresh.
    offset = std::clamp(offset, -1, 1);
    if (std::exchange(m_renderQOffset.value, offset) != offset) Refresh();
}
UIDrawcallSocket* UIDrawcallPlug::TargetSocket() const {
    return m_wpSocket;
}
bool UIDrawcallPlug::IsPlugged() const {
    return m_wpSocket && object().isUnder(m_wpSocket->object());
}
int UIDrawcallPlug::CurRenderQueue() const {
    return m_wpSocket ? m_wpSocket->CurRenderQueue() + m_renderQOffset : -1;
}

void UIDrawcallPlug::AttackToSocket(UIDrawcallSocket* socket) {
    if (!socket) return;
    // Detaching first keeps the plug subscribed to one socket at a time, even if the same one is
    // given again.
    DetachFromSocket();
    socket->onNotify.add({this, &UIDrawcallPlug::OnNotifyFromSocket});
    m_wpSocket = socket;
}
void UIDrawcallPlug::DetachFromSocket() {
    if (m_wpSocket) m_wpSocket->onNotify.remove({this, &UIDrawcallPlug::OnNotifyFromSocket});
    m_wpSocket = nullptr;
}
UIDrawcallSocket* UIDrawcallPlug::CreateSocketAtRuntime() {
    SceneObject* parent = object().parent();
    return parent && !EffectManager::Holds(*parent) ? &parent->add<UIDrawcallSocket>() : nullptr;
}

// Takes two frames: while a window is being put together, the socket may still be added, or the plug moved.
Routine UIDrawcallPlug::SearchSocket() {
    for (const bool last : {false, true}) {
        co_await nextFrame();
        if (IsPlugged()) co_return;
        DetachFromSocket();
        auto* socket = object().getAbove<UIDrawcallSocket>();
        // The first pass takes only an existing socket, and a null one is ignored by
        // AttackToSocket. The second may create one on the parent.
        AttackToSocket(socket || !last ? socket : CreateSocketAtRuntime());
        Refresh();
    }
}

void UIDrawcallPlug::Refresh() {
    // An inactive plug misses the notice, but onEnable catches up.
    if (!object().active() || !m_wpSocket) return;
    // The worker must run before the notice, since receivers read `parameter` when they get it.
    if (s_worker) parameter = s_worker(*this);
    onNotify(*this);
}
void UIDrawcallPlug::OnNotifyFromSocket(UIDrawcallSocket&) {
    if (m_started) Refresh();
}
void UIDrawcallPlug::Reboot() {
    if (!m_started) return;
    DetachFromSocket();
    AttackToSocket(object().getAbove<UIDrawcallSocket>());
    Refresh();
    if (!m_wpSocket) run(SearchSocket());
}

void UIDrawcallPlug::start() {
    m_started = true;
    Reboot();
}
void UIDrawcallPlug::onEnable() {
    // Before start(), Reboot returns at once, so the first search is left to start().
    IsPlugged() ? Refresh() : Reboot();
}
void UIDrawcallPlug::onDisable() {
    // A socket that is still above is kept for the next onEnable; one that the plug has been moved
    // away from is dropped.
    if (!IsPlugged()) DetachFromSocket();
}

static const Named<UIDrawcallPlug> s_named;

}  // namespace game
