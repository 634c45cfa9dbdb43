// Places the bases and outposts that squads can leave from on a small map around their target.
//     const std::vector<MapSpot> spots = PlaceOnMap(target, starts);
// The field's axes run diagonally on this map. The farthest place touches the map's edge, however near it is. Icons of
// places at about the same distance are pushed apart.
#pragma once
#include <span>
#include <vector>

#include "core/FieldCell.h"
#include "engine/Math.h"

namespace game {

struct MapSpot {
    engine::Vec2 at{0, 0};  // offset from the middle of the map
    float scale = 1;        // of its icon
};
struct MapSizes {
    engine::Vec2 map{900, 520}, icon{120, 120};
};
std::vector<MapSpot> PlaceOnMap(FieldCell middle, std::span<const FieldCell> places, const MapSizes& sizes = {});

}  // namespace game
