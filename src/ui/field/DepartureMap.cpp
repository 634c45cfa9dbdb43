#include "ui/field/DepartureMap.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace game {
using engine::Vec2;

struct Icon {
    Vec2 at{0, 0};
    float radius = 0, scale = 1;
};
static Vec2 Direction(Vec2 way) {
    const float length = std::hypot(way.x, way.y);
    return length < 0.00001f ? Vec2(0) : way / length;
}
// Distance of the farthest icon from the middle, where 1 is the edge of the room; 0 when all icons lie in the middle.
static float Excess(const std::vector<Icon>& icons, Vec2 room) {
    float most = 0;
    for (const Icon& icon : icons) {
        most = std::max({most, std::abs(icon.at.x) / (room.x / 2), std::abs(icon.at.y) / (room.y / 2)});
    }
    return most;
}
static void Fit(std::vector<Icon>& icons, Vec2 room, bool alsoIcons) {
    const float excess = Excess(icons, room);
    if (excess == 0) return;
    for (Icon& icon : icons) {
        icon.at /= excess;
        if (alsoIcons) icon.scale = 1 / excess;
    }
}

// Pushes overlapping icons outwards, each away from the next one inside. The first round moves only the outermost pair.
// Each further round begins one pair further inside, so that a pushed icon pushes those outside of it.
static void PushApart(std::vector<Icon>& icons) {
    std::vector<Icon> before = icons;
    for (std::size_t first = icons.size(); first-- > 0;) {
        for (std::size_t i = first; i + 1 < icons.size(); ++i) {
            const Icon& inner = icons[i];
            Icon& outer = icons[i + 1];
            const float apart = inner.radius * inner.scale + outer.radius * outer.scale;
            const Vec2 way = outer.at - inner.at;
            if (std::hypot(way.x, way.y) >= apart) continue;
            outer.at = inner.at + Direction(before[i + 1].at - before[i].at) * apart;
        }
        before = icons;
    }
}

std::vector<MapSpot> PlaceOnMap(FieldCell middle, std::span<const FieldCell> places, const MapSizes& sizes) {
    constexpr float kMiddle = 80;  // radius of the icon in the middle
    const float half = std::sqrt(0.5f);
    std::vector<Icon> icons = {{.radius = kMiddle}};
    for (const FieldCell& place : places) {
        const auto x = static_cast<float>(place.x - middle.x), y = static_cast<float>(place.y - middle.y);
        icons.push_back({{(x - y) * half, (x + y) * half}, std::max(sizes.icon.x, sizes.icon.y) / 2});
    }
    const Vec2 room = sizes.map - sizes.icon;
    Fit(icons, room, false);

    std::vector<std::size_t> order(icons.size());  // nearest first
    std::iota(order.begin(), order.end(), std::size_t{0});
    std::ranges::stable_sort(order, {}, [&](std::size_t i) { return std::hypot(icons[i].at.x, icons[i].at.y); });
    std::vector<Icon> sorted;
    for (const std::size_t i : order) sorted.push_back(icons[i]);
    PushApart(sorted);
    if (Excess(sorted, room) > 1) Fit(sorted, room, true);

    std::vector<MapSpot> spots(places.size());
    for (std::size_t i = 0; i < order.size(); ++i) {
        if (order[i] > 0) spots[order[i] - 1] = {sorted[i].at, sorted[i].scale};
    }
    return spots;
}

}  // namespace game
