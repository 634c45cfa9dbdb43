// Shows how long a battle still lasts. Near its end the numbers turn red and beat every second.
//     BattleClock clock{"lblTimer_Minute", "lblTimer_Second", "fx_ui_battletimer_label_start"};
// A white clock beats once instead of turning red, and its layout contains the colon.
//     BattleClock clock{"lblTimer_Minute", "lblTimer_Second", "fx_ui_battlecitytimer_label_start", BattleClock::White};
//     clock.Refresh();  // in each frame; false: the battle has no time limit
#pragma once
#include "engine/Animator.h"
#include "engine/Widgets.h"

namespace game {
using namespace engine;

class BattleClock {
public:
    static constexpr int kRedFrom = 30, kBeatsFrom = 10;  // seconds
    enum Look { TurnsRed, White };
    BattleClock(const char* minute, const char* second, std::string_view beat, Look look = TurnsRed)
        : m_minute(minute), m_second(second), m_animator(second), m_beat(beat), m_look(look) {}
    bool Refresh();
    std::string Text() const { return m_minute->shownText() + m_second->shownText(); }
    bool IsRed() const { return m_left <= kRedFrom; }
    bool Beats() const { return m_left <= kBeatsFrom; }

private:
    Bound<Label> m_minute, m_second;
    Bound<Animator> m_animator;
    bool IsWarning();
    std::string_view m_beat;
    Look m_look;
    std::int64_t m_left = -1;
    bool m_isWarned = true;  // that the battle ends soon; no warning if it begins with less than kRedFrom left
};

}  // namespace game
