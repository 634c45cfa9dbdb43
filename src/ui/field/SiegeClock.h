// Counts down to a city's next siege, or to the end of the current one. For a tower it shows the siege of its city.
//     SiegeClock siege{"lbl_SeizeWarRemainTime", "prog_SeizeWarRemainTime"};
//     siege.Show(cityOrTower);  // once a second; hidden while no siege is known
#pragma once
#include "core/ObjID.h"
#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

struct SiegeClock {
    explicit SiegeClock(const char* label, const char* bar = nullptr) : label(label), bar(bar) {}
    void Show(const ObjID& cityOrTower) const;

    Bound<Label> label;
    Bound<ProgressBar> bar;  // how much of the current siege has passed
};

}  // namespace game
