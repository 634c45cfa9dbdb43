// Draws the border of a guild's or a city's land on the field map, in a colour that depends on the owner.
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
    int ObjectShowLV = -1;            // show level of the field's view; from far away each guild has its own colour
    std::optional<Side> ForcedColor;  // replaces the owner's colour, to show whether something may be built there
    bool ColorForceWhite = false;     // the claim on the land isn't in force yet

    void GenerateLines(std::vector<Vec3> corners);  // corners: once around the land
    void RefreshLineColor();
};

}  // namespace game
