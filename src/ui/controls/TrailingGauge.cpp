/*
 * Moves two progress bars to a common value, either at once or over time. Set and SlideTo both
 * stop a running slide first, so that two routines never write to the same bars.
 */
#include "ui/controls/TrailingGauge.h"

#include <algorithm>

#include "engine/Frame.h"

namespace game {

void TrailingGauge::Set(float part) {
    m_sliding.stop();
    m_part = part;
    m_front->value = m_back->value = part;
}
void TrailingGauge::SlideTo(float part, const Times& times) {
    if (!m_front->active()) return Set(part);  // nobody sees it
    m_sliding.stop();
    m_part = part;
    m_sliding = m_front->run(Slide(part, times));
}

Routine TrailingGauge::Slide(float part, Times times) {
    const float front = m_front->value;
    // A slide may interrupt another, so the back bar starts from where it stands, but never behind
    // the front one.
    const float back = std::max<float>(m_back->value, front);
    // When the value rises, both bars take the front's time and nothing trails.
    const float backTime = part < front ? times.back : times.front;
    for (float passed = 0; passed < std::max(times.front, backTime); co_await nextFrame()) {
        passed += static_cast<float>(frame().delta);
        m_front->value = lerp(front, part, passed / times.front);
        m_back->value = lerp(back, part, passed / backTime);
    }
    // With both times 0 the loop is skipped, and the value is set here.
    m_front->value = m_back->value = part;
}

}  // namespace game
