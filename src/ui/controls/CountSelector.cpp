#include "ui/controls/CountSelector.h"

#include <algorithm>
#include <cmath>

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
      m_stepsClick(names.stepsClick) {}

void CountSelector::BindControls(GUIDisplay& window) {
    BindStep(window, m_minus, -1);
    BindStep(window, m_plus, 1);
    Listen(window, m_max, [this] { Change(m_most); });
    Listen(
        window, m_slider, [this] { OnSlider(); }, "sfx_ui_button_slider");
    Listen(
        window, m_input, [this] { OnInput(); }, "");
}

void CountSelector::BindStep(GUIDisplay& window, const Ref<UIButtonEx>& button, std::int64_t direction) {
    if (!button) return;
    const auto step = [this, direction] {
        if (!m_hasRepeated) Change(m_count + direction * m_step);  // else the release would add one more
    };
    Listen(window, button, step, m_stepsClick ? kClickSound : "");
    button->onPress.add({window, [this, &window, button, direction] {
                             m_hasRepeated = false;
                             m_repeating.stop();
                             m_repeating = window.run(RepeatWhileHeld(button, direction));
                         }});
    button->onRelease.add({window, [this] { m_repeating.stop(); }});
}

static bool IsUnderFinger(const SceneObject& object) {
    return std::ranges::any_of(activeTouches(), [&](const Touch& touch) {
        return touch.pressed.get() == &object && touch.current.get() == &object;
    });
}
// The longer it is held, the larger its steps.
Routine CountSelector::RepeatWhileHeld(Ref<UIButtonEx> button, std::int64_t direction) {
    constexpr int kPatience = 5, kNextGear = 30;  // tenths of a second
    co_await seconds(kPatience / 10.0);
    for (int tenths = kPatience; button; co_await seconds(0.1)) {
        if (!IsUnderFinger(button->object())) continue;  // it has slid off, and may come back
        m_hasRepeated = true;
        Change(m_count + direction * m_step * (tenths++ / kNextGear * 5 + 1));
    }
}

void CountSelector::SetRange(std::int64_t least, std::int64_t most) {
    m_least = least;
    m_most = most;
    for (UIButtonEx* const button : {m_minus.get(), m_plus.get(), m_max.get()}) SetUsable(button, least <= most);
    Select(m_count);
}
void CountSelector::Select(std::int64_t count) {
    m_count = m_least > m_most ? 0 : std::clamp(count, m_least, m_most);
    ShowCount();
    m_onCount(m_count);
}
void CountSelector::Change(std::int64_t count) {
    const std::int64_t before = m_count;
    m_count = m_least > m_most ? 0 : std::clamp(count, m_least, m_most);
    ShowCount();
    if (m_count != before) m_onCount(m_count);
}

void CountSelector::OnSlider() {
    const std::int64_t from = m_sliderFromLeast ? m_least : 0;
    Change(from + std::llrint(double(*m_slider->value) * double(m_most - from)));
}
void CountSelector::OnInput() {
    const std::string& typed = m_input->value;
    if (typed.empty()) return;  // about to be typed anew
    Change(ParseNumber<std::int64_t>(typed).value_or(m_count));
}

// Quietly, since whoever changed it knows.
void CountSelector::ShowCount() {
    if (m_slider) {
        const std::int64_t from = m_sliderFromLeast ? m_least : 0;
        const double part = m_most > from ? double(m_count - from) / double(m_most - from) : m_count > 0;
        m_slider->value.set(static_cast<float>(part));
    }
    if (m_input) m_input->value = std::to_string(m_count);
}

}  // namespace game
