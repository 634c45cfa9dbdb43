/*
 * Splits the time left into four units and colours their plates, then restarts the leaf's tweens
 * whenever its second changes.
 */
#include "ui/shop/FlipClock.h"

#include <algorithm>

#include "core/text/Format.h"
#include "core/time/RealTimer.h"
#include "data/shown/FontColor.h"

namespace game {

// A plate is red until its unit and all larger ones have run out.
static void Paint(Widget& plate, bool isLeft) {
    plate.setColorNoAlpha(isLeft ? Util::MakeColor(152, 66, 43) : Util::MakeColor(59, 83, 113));
}

void FlipClock::Update(DateTime endTimeUTC) {
    const TimeSpan span = std::max(endTimeUTC - RealTimer::UtcNow(), TimeSpan());
    // Rounded up, so 0.4 s left still counts as 1 and the labels reach zero only when the time is
    // over.
    const std::int64_t left = std::chrono::ceil<std::chrono::seconds>(span).count();
    const std::int64_t units[] = {left / 86'400, left / 3'600 % 24, left / 60 % 60, left % 60};
    const auto second = static_cast<int>(std::max<std::int64_t>(left - 1, 0) % 60);  // the leaf shows the next second
    bool isLeft = false;
    for (std::size_t i = 0; i < kUnits; ++i) {
        isLeft |= units[i] > 0;
        arrlbl_Time[i]->text = *Format("{0:D2}", units[i]);
        Paint(*arrspr_Time[i], isLeft);
    }

    // Calls within the same second stop here, or each would start the turn again.
    if (m_seconds == second) return;
    m_seconds = second;
    lbl_TimeBG->text = *Format("{0:D2}", second);
    // With 61 s left the leaf shows 00 but is painted as left, for a minute remains; with 1 s left
    // it shows 00 and is not.
    Paint(*spr_TimeBG, left >= 60 || second > 0);
    for (TweenScale* const tween : {tw_sprTimeBG.get(), tw_lblTimeBG.get()}) {
        tween->resetToBeginning();
        tween->playForward();
    }
}

}  // namespace game
