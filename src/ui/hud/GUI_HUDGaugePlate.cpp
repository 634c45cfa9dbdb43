/*
 * Glides two bars to new values and closes the plate after them. Start replaces a bar's running
 * tween and notes its end one second ahead. CloseAfterGlides reads both ends again after each
 * frame, so a value set while closing still extends the wait, up to four seconds in total.
 */
#include "ui/hud/GUI_HUDGaugePlate.h"

#include "engine/Frame.h"
#include "engine/Named.h"

namespace game {

void GUI_HUDGaugePlate::OnOpened(const Param&) {
    // A tween left from the last opening could otherwise overwrite the values set below.
    for (Glide* glide : {&m_left, &m_right}) glide->tween.cancel(), *glide = {};
    m_progLeft->value = clamp01(m_param.LeftGauge);
    m_progRight->value = clamp01(m_param.RightGauge);
    m_closing = false;
}
void GUI_HUDGaugePlate::SetGauge(float left, float right) {
    Start(m_left, *m_progLeft, left);
    Start(m_right, *m_progRight, right);
}
void GUI_HUDGaugePlate::Start(Glide& glide, ProgressBar& bar, float to) {
    glide.tween.cancel();
    const float from = bar.value;
    if (from == to) return;
    glide.end = frame().time + 1;
    const auto move = [bar = Ref(bar), from, to](float part) { bar->value = lerp(from, to, part); };
    glide.tween = tween(1, move, &object());
}

void GUI_HUDGaugePlate::ReserveClose() {
    if (!std::exchange(m_closing, true)) run(CloseAfterGlides());
}
Routine GUI_HUDGaugePlate::CloseAfterGlides() {
    const double latest = frame().time + 4;
    do {
        co_await nextFrame();
    } while (frame().time < std::min(latest, std::max(m_left.end, m_right.end)));
    Close();
}

static const Named<GUI_HUDGaugePlate> s_named;

}  // namespace game
