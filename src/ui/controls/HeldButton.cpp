/*
 * Tells a tap from a hold with one flag. Each press clears m_wasHeld and starts a routine, which
 * sets the flag once the wait is over; a release stops the routine. The tap handler then does
 * nothing if the flag is set. Bind and Repeat differ just in the routine and callbacks they hand
 * to Begin.
 */
#include "ui/controls/HeldButton.h"

#include <algorithm>

#include "data/tables/CLIENT_CONST_INFO.h"

namespace game {

static auto Pause(std::chrono::duration<double> time) {
    return realSeconds(time.count());
}

void HeldButton::Begin(GUIDisplay& window, std::function<void()> tapped, std::function<Routine()> hold,
                       std::string_view sfxID) {
    if (!button) return;
    // The handlers capture `this`, so the HeldButton must stay at its address for as long as the
    // button can call them.
    const auto tap = [this, tapped = std::move(tapped)] {
        if (!m_wasHeld) tapped();
    };
    Listen(window, button, tap, sfxID);
    button->onPress.add({window, [this, hold = std::move(hold)] {
                             m_wasHeld = false;
                             m_holding.stop();
                             m_holding = button->run(hold());
                         }});
    button->onRelease.add({window, [this] {
                               m_holding.stop();
                               if (m_wasHeld && m_answers.released) m_answers.released();
                           }});
}

void HeldButton::Bind(GUIDisplay& window, Answers answers) {
    m_answers = std::move(answers);
    Begin(
        window, [this] { m_answers.tapped(); }, [this] { return WaitAndTell(); }, kClickSound);
}
Routine HeldButton::WaitAndTell() {
    co_await realSeconds(CLIENT_CONST_INFO::TOOLTIP_CREATE_DELAYTIME);
    m_wasHeld = true;
    m_answers.held();
}

void HeldButton::Repeat(GUIDisplay& window, std::function<void(int)> work, const Pace& pace, std::string_view sfxID) {
    m_work = std::move(work);
    Begin(
        window, [this] { m_work(0); }, [this, pace] { return RepeatWhileHeld(pace); }, sfxID);
}
static bool IsUnderFinger(const SceneObject& object) {
    return std::ranges::any_of(activeTouches(), [&](const Touch& touch) {
        return touch.pressed.get() == &object && touch.current.get() == &object;
    });
}
Routine HeldButton::RepeatWhileHeld(Pace pace) {
    co_await Pause(pace.patience);
    // With the default pace, the work is called after 0.5 s with 1, after 0.6 s with 2, and so on.
    for (int repeats = 1; button->active(); co_await Pause(pace.interval)) {
        // `continue` still awaits the interval in the loop's head, and `repeats` doesn't grow
        // meanwhile.
        if (!IsUnderFinger(button->object())) continue;  // the finger has slid off the button, and may come back
        m_wasHeld = true;
        m_work(repeats++);
    }
}

}  // namespace game
