// When a city's next siege begins, or how long the one that runs still lasts. A tower stands for its city.
//     SiegeClock siege{"lbl_SeizeWarRemainTime", "prog_SeizeWarRemainTime"};
//     siege.Show(cityOrTower);  // in a tick; hidden while none is known
#pragma once
#include "core/ObjID.h"
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

struct SiegeClock {
    explicit SiegeClock(const char* label, const char* bar = nullptr) : label(label), bar(bar) {}
    void Show(const ObjID& cityOrTower) const;

    Bound<Label> label;
    Bound<ProgressBar> bar;  // how much of it has passed
};

}  // namespace game
