// What the player's units can't see in a battle: a mask over its map, for the shaders, and for skills that can't be
// aimed into the fog.
#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "engine/Math.h"

namespace game {

class WarFog {
public:
    // A bit for each cell, row by row, the lowest one first; set: seen. The map's size is in units of the world.
    void Set(std::span<const std::uint8_t> bits, int width, int height, int mapWidth, int mapHeight);
    void Create(int width, int height, int mapWidth, int mapHeight);  // all hidden
    void Reset();
    void Show(bool show);

    // Whether any hidden cell is touched. Never while the fog isn't shown.
    bool IsOverlaped(engine::Vec3 position, float radius) const;
    bool IsOverlaped(engine::Vec3 begin, engine::Vec3 end, float precision) const;  // in steps of so many cells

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
