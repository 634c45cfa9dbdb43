// Counts down the time left of an offer in days, hours, minutes and seconds. A leaf turns over each second.
//     Bound<FlipClock> clock{"FlipClock"};
//     clock->Update(package->EndTime);  // in a tick, as often as you like
#pragma once
#include <optional>

#include "core/time/Time.h"
#include "engine/WidgetTween.h"

namespace game {

class FlipClock final : public Component {
public:
    static constexpr int kUnits = 4;
    void Update(DateTime endTimeUTC);

    BoundList<Label> arrlbl_Time{"arrlbl_Time", kUnits};
    BoundList<Sprite> arrspr_Time{"arrspr_Time", kUnits};  // the plate below each label
    Bound<Sprite> spr_TimeBG{"spr_TimeBG"};                // the leaf that turns over, and its digits
    Bound<Label> lbl_TimeBG{"lbl_TimeBG"};
    Bound<TweenScale> tw_sprTimeBG{"spr_TimeBG"}, tw_lblTimeBG{"lbl_TimeBG"};

private:
    std::optional<int> m_seconds;  // shown on the leaf
};

}  // namespace game
