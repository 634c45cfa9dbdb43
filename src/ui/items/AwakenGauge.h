// Shows how far a piece of equipment has come since its last awakening: a bar with an arrow that moves along it. Once
// the bar is full, the next attempt succeeds.
//     AwakenGauge gauge{{.bar = "prgPoints", .arrow = "goArrow", .end = "goEnd",
//                        .points = "lblPoints", .most = "lblMost"}};
//     gauge.Show(piece->AwakenExp, row->Consume01EXP);
#pragma once
#include <optional>

#include "engine/Widgets.h"

namespace game {

class AwakenGauge {
public:
    struct Names {
        const char *bar, *arrow, *end, *points, *most;
    };
    explicit AwakenGauge(const Names& names);
    void Show(double points, std::int64_t most);  // parts of a point let the bar move smoothly
    void ShowMax();                               // the piece can't be awakened any more

    static float PartOf(double points, std::int64_t most);  // the filled part of the bar

    engine::Bound<engine::ProgressBar> bar;
    engine::Bound<engine::Label> lblPoints, lblMost;
    engine::Bound<engine::SceneObject> arrow, end, goProgressFull{"goProgressFull"};

private:
    void Fill(float part);
    std::optional<float> m_start;  // where the arrow is at first
};

}  // namespace game
