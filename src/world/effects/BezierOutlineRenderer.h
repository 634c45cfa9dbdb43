// The border of a guild's or a city's land on the field map, in the colour of whom it belongs to.
#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/Bound.h"
#include "engine/Renderer.h"

namespace game {
using namespace engine;

class BezierOutlineRenderer final : public Component {
public:
    enum class Side { Ally, Enemy };

    Bound<LineRenderer> Line{""};
    Setting<float> curveOffset{"curveOffset", 0.2f};
    Setting<int> curveSegment{"curveSegment", 2};
    Setting<Color> ally{"ally"}, enemy{"enemy"}, city{"city"}, areafunctionclose{"areafunctionclose"};

    std::int64_t ColorID = 0;         // the guild that owns the land, or the city's kind
    int ObjectShowLV = -1;            // from far away each guild has its own colour
    std::optional<Side> ForcedColor;  // whoever owns it: where something may be built
    bool ColorForceWhite = false;     // it doesn't count yet

    void GenerateLines(std::vector<Vec3> corners);  // once around
    void RefreshLineColor();
};

}  // namespace game
