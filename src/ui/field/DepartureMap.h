// Where the places from which squads can leave lie on a small map around the one where they go.
//     const std::vector<MapSpot> spots = PlaceOnMap(target, starts);
// The field's axes lie diagonally there. The farthest place touches the edge, however near it is, and none hides
// another.
#pragma once
#include <span>
#include <vector>

#include "core/FieldCell.h"
#include "engine/Math.h"

namespace game {

struct MapSpot {
    engine::Vec2 at{0, 0};  // from the middle
    float scale = 1;        // of its icon
};
struct MapSizes {
    engine::Vec2 map{900, 520}, icon{120, 120};
};
std::vector<MapSpot> PlaceOnMap(FieldCell middle, std::span<const FieldCell> places, const MapSizes& sizes = {});

}  // namespace game
