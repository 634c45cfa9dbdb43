// A gauge that slides to its new value. When it falls, a second bar behind it follows more slowly, so that the player
// sees what has just been lost.
//     TrailingGauge points{"prg_SkillGauge_Bar", "prg_SkillGauge_Back"};
//     points.Set(1);                                 // at once
//     points.SlideTo(0.4f, {.front = …, .back = …});
#pragma once
#include "engine/Widgets.h"

namespace game {
using namespace engine;

class TrailingGauge {
public:
    struct Times {  // seconds
        float front = 0, back = 0;
    };
    TrailingGauge(const char* front, const char* back) : m_front(front), m_back(back) {}
    void Set(float part);
    void SlideTo(float part, const Times& times);
    float Part() const { return m_part; }  // the value that it shows or slides to
    bool IsFalling() const { return m_back->value > m_part; }

private:
    Routine Slide(float part, Times times);

    Bound<ProgressBar> m_front, m_back;
    RoutineHandle m_sliding;
    float m_part = 1;
};

}  // namespace game
