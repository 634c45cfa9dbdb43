// The fog over those parts of a battle's map that the player's units can't see. It is a mask, which shaders draw;
// skills can't be aimed into it.
#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/Math.h"

namespace game {

class WarFog {
public:
    // `bits` has a bit for each cell, row by row, the lowest one first; 1 means seen. The map's size is in units of the
    // world.
    void Set(std::span<const std::uint8_t> bits, int width, int height, int mapWidth, int mapHeight);
    void Create(int width, int height, int mapWidth, int mapHeight);  // all seen
    void Reset();
    void Show(bool show);

    // Whether the area or the line touches any hidden cell. Always false while the fog isn't shown.
    bool IsOverlaped(engine::Vec3 position, float radius) const;
    bool IsOverlaped(engine::Vec3 begin, engine::Vec3 end, float precision) const;  // precision: cells per step

    std::span<const std::uint8_t> Mask() const { return m_mask; }  // 0 is hidden, 255 seen, softened at the edges

private:
    void Publish() const;
    float ScaleX() const { return m_mapWidth > 0 ? static_cast<float>(m_width) / static_cast<float>(m_mapWidth) : 0; }
    float ScaleZ() const {
        return m_mapHeight > 0 ? static_cast<float>(m_height) / static_cast<float>(m_mapHeight) : 0;
    }

    bool m_shown = false;
    int m_width = 0, m_height = 0, m_mapWidth = 0, m_mapHeight = 0;
    std::vector<std::uint8_t> m_mask;
};

}  // namespace game
