#include "ui/controls/CountSelector.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "core/content/Defines.h"
#include "core/text/Number.h"

namespace game {

CountSelector::CountSelector(const Names& names)
    : m_slider(names.slider),
      m_minus(names.minus),
      m_plus(names.plus),
      m_max(names.max),
      m_input(names.input),
      m_step(names.step),
      m_sliderFromLeast(names.sliderFromLeast),
      m_sliderRoundsDown(names.sliderRoundsDown),
      m_stepsClick(names.stepsClick),
      m_sliderSounds(names.sliderSounds),
      m_clearedIsLeast(names.clearedIsLeast),
      m_zeroIsNone(names.zeroIsNone),
      m_tooManyIsRefused(names.tooManyIsRefused) {}

void CountSelector::BindControls(GUIDisplay& window) {
    BindStep(window, m_minus, -1);
    BindStep(window, m_plus, 1);
    Listen(window, m_max, [this] { Change(m_most); });
    Listen(
        window, m_slider, [this] { OnSlider(); }, m_sliderSounds ? Defines::SFX_UI_BUTTON_SLIDER : "");
    Listen(
        window, m_input, [this] { OnInput(); }, "");
    if (m_input) m_input->onSubmit.add({window, [this] { TakeTyped(); }});
}

// The longer the button is held, the larger its steps.
void CountSelector::BindStep(GUIDisplay& window, HeldButton& button, std::int64_t direction) {
    constexpr int kPatience = 4, kNextGear = 30;  // tenths of a second
    const auto step = [this, direction](int repeats) {
        Change(Next(direction * ((repeats + kPatience) / kNextGear * 5 + 1)));
    };
    button.Repeat(window, step, {}, m_stepsClick ? kClickSound : "");
}

void CountSelector::Limit(std::int64_t least, std::int64_t most, bool orNone) {
    m_orNone = orNone;
    m_least = least;
    m_most = most;
    for (UIButtonEx* const button : {m_minus.button.get(), m_plus.button.get(), m_max.get()})
        SetUsable(button, least <= most);
    Set(m_count);
}
void CountSelector::SetSliderEnd(std::int64_t end) {
    if (std::exchange(m_sliderEnd, end) != end) ShowCount();
}
void CountSelector::Select(std::int64_t count) {
    m_isPlayersChoice = false;
    Set(count);
}
void CountSelector::Propose(std::int64_t count) {
    if (!m_isPlayersChoice) Set(count);
}
void CountSelector::Choose(std::int64_t count) {
    m_isPlayersChoice = true;
    Set(count);
}
void CountSelector::Set(std::int64_t count) {
    m_count = Allowed(count);
    ShowCount();
    m_onCount(m_count);
}
std::int64_t CountSelector::Allowed(std::int64_t count) const {
    if (m_least > m_most || (m_orNone && count <= 0)) return 0;
    return std::clamp(count, m_least, m_most);
}
void CountSelector::Take(std::int64_t count) {
    const std::int64_t before = m_count;
    m_isPlayersChoice = m_isPlayersChoice || count != before;
    m_count = count;
    ShowCount();
    if (m_count != before) m_onCount(m_count);
}

// Rounds `count` down so that it and the base make a full step, but not below the first full step above the base.
std::int64_t CountSelector::OnFullStep(std::int64_t count) const {
    if (!m_base) return count;
    const std::int64_t first = m_step - *m_base % m_step;
    return std::max((*m_base + count) / m_step * m_step - *m_base, first);
}
// Upwards this goes to a full step; downwards it subtracts whole steps.
std::int64_t CountSelector::Next(std::int64_t steps) const {
    const std::int64_t next = m_count + steps * m_step;
    if (m_orNone && steps < 0 && next < m_least) return 0;
    return steps < 0 && next > 0 ? next : OnFullStep(next);
}
void CountSelector::OnSlider() {
    const std::int64_t from = SliderBegin(), length = SliderEnd() - from;
    const float part = m_slider->value, span = static_cast<float>(length);
    if (m_orNone && part <= 0) return Change(0);
    const std::int64_t count =
        from + std::llrint(m_sliderRoundsDown ? double(std::floor(part * span)) : double(part) * double(length));
    // Between two steps, the slider rounds up.
    const bool hasSteps = m_base && m_step > 1;
    const std::int64_t next = hasSteps ? count / m_step * m_step + m_step : count;
    const std::int64_t chosen = count < m_most ? OnFullStep(next) : m_most;
    Change(settleSlider ? settleSlider(chosen) : chosen);
}
std::int64_t CountSelector::Typed() const {
    return ParseNumber<std::int64_t>(*m_input->value).value_or(m_clearedIsLeast ? m_least : m_count);
}
void CountSelector::OnInput() {
    if (m_input->value->empty()) {
        if (!m_clearedIsLeast) return;
        Change(m_least);
        m_input->value = "";  // stays empty while the player types
        return;
    }
    const bool isUnfinished = Typed() > 0 && Typed() < m_least && m_least <= m_most;
    if (!isUnfinished) TakeTyped();
}
void CountSelector::TakeTyped() {
    const std::int64_t typed = Typed();
    if (m_tooManyIsRefused && (typed < 0 || typed > m_most)) return ShowCount();
    typed == 0 && m_zeroIsNone ? Take(0) : Change(typed);
    // If nothing may be chosen, the window still hears of the input: it may have something else to show in the field.
    if (typed != m_count && m_least > m_most) m_onCount(m_count);
}

// Sets the slider without an event, since the caller already knows the count.
void CountSelector::ShowCount() {
    if (m_slider) {
        const std::int64_t from = SliderBegin(), end = SliderEnd();
        const double part = end > from ? double(std::max(m_count, from) - from) / double(end - from) : m_count > 0;
        m_slider->value.set(static_cast<float>(part));
    }
    if (m_input) m_input->value = std::to_string(m_count);
}

}  // namespace game
