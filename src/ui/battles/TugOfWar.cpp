/*
 * Turns two scores into a share and moves the bar and its front to it. Begin makes the next Show
 * draw at once; later calls start a slide from where the bar stands, and Finish jumps to the same
 * target.
 */
#include "ui/battles/TugOfWar.h"

#include <algorithm>
#include <cmath>

#include "engine/Frame.h"

namespace game {

double TugOfWar::PartOf(std::uint64_t own, std::uint64_t other) {
    const double sum = static_cast<double>(own) + static_cast<double>(other);
    // 1 against 2 gives 0.33. The sum is made of doubles, so large scores can't wrap around.
    return sum > 0 ? std::nearbyint(static_cast<double>(own) / sum * 100) / 100 : 0.5;
}
void TugOfWar::Begin() {
    m_sliding.stop();
    m_begins = true;
}
bool TugOfWar::Show(std::uint64_t ownPoints, std::uint64_t otherPoints) {
    m_sliding.stop();
    m_target = static_cast<float>(PartOf(ownPoints, otherPoints));
    if (std::exchange(m_begins, false)) {
        Draw(m_target);
        return false;
    }
    if (own->value == m_target) return false;
    m_sliding = own->run(Slide(m_target));
    return true;
}
void TugOfWar::Finish() {
    if (!m_sliding) return;
    m_sliding.stop();
    Draw(m_target);
}
void TugOfWar::Draw(float part) {
    own->value = part;
    other->value = 1 - part;
    // The middle of the bar is 0: at length 400, a part of 0.75 puts the front at 100.
    front->localPosition = {length * part - length / 2, 0, 0};
    if (onMoved) onMoved(part);
}
Routine TugOfWar::Slide(float part) {
    constexpr float kSeconds = 1;
    co_await seconds(0.1);
    const float from = own->value;
    for (float passed = 0; passed < kSeconds; co_await nextFrame()) {
        passed = std::min(passed + static_cast<float>(frame().delta), kSeconds);
        Draw(lerp(from, part, passed / kSeconds));
    }
    Draw(part);
}

}  // namespace game
