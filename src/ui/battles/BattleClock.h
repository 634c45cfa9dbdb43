// How long a battle still lasts. Near its end the numbers turn red and beat with each second.
//     BattleClock clock{"lblTimer_Minute", "lblTimer_Second", "fx_ui_battletimer_label_start"};
//     clock.Refresh();  // in each frame; false: it lasts as long as it takes
#pragma once
#include "engine/Animator.h"
#include "engine/Widgets.h"

namespace game {
using namespace engine;

class BattleClock {
public:
    static constexpr int kRedFrom = 30, kBeatsFrom = 10;  // seconds
    BattleClock(const char* minute, const char* second, std::string_view beat)
        : m_minute(minute), m_second(second), m_animator(second), m_beat(beat) {}
    bool Refresh();
    std::string Text() const { return m_minute->shownText() + m_second->shownText(); }
    bool IsRed() const { return m_left <= kRedFrom; }
    bool Beats() const { return m_left <= kBeatsFrom; }

private:
    Bound<Label> m_minute, m_second;
    Bound<Animator> m_animator;
    std::string_view m_beat;
    std::int64_t m_left = -1;
};

}  // namespace game
