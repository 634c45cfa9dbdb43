// Cells of the field map, in columns x and rows y. Each cell is one unit of the world wide.
//     const CellRect ground = CellRect{{record.PosX, record.PosY}, size, size};  // what stands there
//     if (ground.Grown(2).Clipped().Overlaps(other)) ...
#pragma once
#include <algorithm>
#include <compare>
#include <cstddef>
#include <functional>

namespace game {

struct FieldCell {
    static constexpr int kMapSize = 1024;  // cells in each direction

    int x = 0, y = 0;

    constexpr bool IsOnMap() const { return 0 <= x && x < kMapSize && 0 <= y && y < kMapSize; }
    constexpr FieldCell Clipped() const {  // the nearest one on the map
        return {std::clamp(x, 0, kMapSize - 1), std::clamp(y, 0, kMapSize - 1)};
    }
    auto operator<=>(const FieldCell&) const = default;
};

struct CellRect {
    FieldCell first;  // the cell with the lowest column and row
    int width = 0, height = 0;

    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }
    constexpr bool Holds(FieldCell cell) const {
        return first.x <= cell.x && cell.x < first.x + width && first.y <= cell.y && cell.y < first.y + height;
    }
    constexpr bool Overlaps(const CellRect& other) const { return !Shared(other).IsEmpty(); }
    constexpr CellRect Shared(const CellRect& other) const {  // the cells that lie in both
        const FieldCell from{std::max(first.x, other.first.x), std::max(first.y, other.first.y)};
        return {from, std::max(std::min(first.x + width, other.first.x + other.width) - from.x, 0),
                std::max(std::min(first.y + height, other.first.y + other.height) - from.y, 0)};
    }
    constexpr CellRect Clipped() const {  // the part on the map
        return Shared({{0, 0}, FieldCell::kMapSize, FieldCell::kMapSize});
    }
    constexpr CellRect Grown(int cells) const {  // on every side
        return {{first.x - cells, first.y - cells}, width + 2 * cells, height + 2 * cells};
    }
    bool operator==(const CellRect&) const = default;
};

}  // namespace game

template <>
struct std::hash<game::FieldCell> {
    std::size_t operator()(const game::FieldCell& cell) const {
        return static_cast<std::size_t>(cell.x) << 32 ^ static_cast<std::size_t>(cell.y);
    }
};
