/*
 * Flips a signal between on and off by the clock and hands each new state to OnTurn, which the
 * subclasses turn into active objects, alpha or colour. Step runs from start and update: it shows
 * the starting state, then flips when the current state's delay is over. OnTurn runs before the
 * events, so their listeners find the new look in place.
 */
#include "ui/buttons/ToggleSignal.h"

#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

template <class Call>
static void As(ToggleSignalBase& signal, const Call& call) {
    ToggleSignalBase::current = signal;
    call();
    ToggleSignalBase::current = nullptr;
}

void ToggleSignalBase::Reload() {
    m_started = false;
    m_count = 0;
    m_curOn = m_startAtOn;
}
void ToggleSignalBase::ForceResetAsStart() {
    Reload();
    OnTurn(m_startAtOn);
}
void ToggleSignalBase::SetApplyAsTurnOn(bool on) {
    As(*this, [&] {
        OnTurn(on);
        (on ? onTurnOn : onTurnOff)();
    });
}

void ToggleSignalBase::Step() {
    const double now = m_ignoreTimeScale ? frame().realTime : frame().time;
    // The first step after Reload starts the clock and shows the starting state, which doesn't
    // count as a change.
    if (!std::exchange(m_started, true)) {
        m_impactTime = now;
        SetApplyAsTurnOn(m_curOn);
    }
    if (now - m_impactTime < (m_curOn ? m_onDelay : m_offDelay)) return;
    m_curOn = !m_curOn;
    // Counts from this frame: with a delay of 1, a frame that comes after 3.5 seconds causes one
    // change, not three.
    m_impactTime = now;
    ++m_count;
    SetApplyAsTurnOn(m_curOn);
    // With m_changeCount 3 and a start at on, the signal goes off, on, off and ends there.
    if (m_changeCount < 1 || m_count < m_changeCount) return;
    As(*this, [&] {
        OnFinished();
        onFinished();
    });
    setEnabled(false);
}

template <class T, class Call>
static void ForEach(const Links<T>& objects, const Call& call) {
    for (const auto& each : objects) {
        if (each) call(*each);
    }
}
void ToggleSignalActive::OnTurn(bool on) {
    ForEach(m_onObjects, [&](SceneObject& each) { each.setActive(on); });
    ForEach(m_offObjects, [&](SceneObject& each) { each.setActive(!on); });
}
void ToggleSignalAlpha::OnTurn(bool on) {
    ForEach(m_onObjects, [&](UIRect& each) { each.alpha = on ? m_onFactor : m_offFactor; });
    ForEach(m_offObjects, [&](UIRect& each) { each.alpha = on ? m_offFactor : m_onFactor; });
}
void ToggleSignalColor::OnTurn(bool on) {
    ForEach(m_onObjects, [&](Widget& each) { each.color = on ? m_onFactor : m_offFactor; });
    ForEach(m_offObjects, [&](Widget& each) { each.color = on ? m_offFactor : m_onFactor; });
}

static const Named<ToggleSignalActive> s_active;
static const Named<ToggleSignalAlpha> s_alpha;
static const Named<ToggleSignalColor> s_color;

}  // namespace game
