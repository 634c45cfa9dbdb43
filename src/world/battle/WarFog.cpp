/*
 * Holds the fog as a mask with a byte for each cell and answers whether an area or a line touches
 * a hidden one. Set unpacks the bits into the mask, recreating it when a size changes, and then
 * softens it. Publish hands the state to the shaders; the fog is on only if it was asked for and a
 * mask exists. World positions become cells through ScaleX and ScaleZ.
 */
#include "world/battle/WarFog.h"

#include <algorithm>
#include <cmath>

#include "core/QDebug.h"
#include "engine/Renderer.h"

namespace game {

static constexpr const char* kTexture = "WarFog";  // the name by which shaders know the mask

// m_shown is kept, so the fog comes back by itself when Set next creates a mask.
void WarFog::Reset() {
    m_mask.clear();
    m_width = m_height = m_mapWidth = m_mapHeight = 0;
    Publish();
}
void WarFog::Create(int width, int height, int mapWidth, int mapHeight) {
    // Negative sizes become 0, as the casts below would turn them into huge numbers.
    m_width = std::max(width, 0);
    m_height = std::max(height, 0);
    m_mapWidth = mapWidth;
    m_mapHeight = mapHeight;
    m_mask.assign(static_cast<std::size_t>(m_width) * static_cast<std::size_t>(m_height), 255);
}
void WarFog::Show(bool show) {
    m_shown = show;
    if (show && m_mask.empty()) QDebug::LogError("maskTexture should create first.");
    Publish();
}
void WarFog::Publish() const {
    const bool on = m_shown && !m_mask.empty();
    engine::globalShaderValues["_WARFOG"] = int(on);
    engine::globalShaderValues["_G_WarfogTex"] = on ? kTexture : "";
    if (on) {
        engine::globalShaderValues["_G_WarfogArea"] =
            engine::Vec4(0, 0, static_cast<float>(m_mapWidth), static_cast<float>(m_mapHeight));
    }
}

void WarFog::Set(std::span<const std::uint8_t> bits, int width, int height, int mapWidth, int mapHeight) {
    if (bits.empty()) return;
    if (width != m_width || height != m_height || mapWidth != m_mapWidth || mapHeight != m_mapHeight) {
        Create(width, height, mapWidth, mapHeight);
        Publish();
    }
    const auto columns = static_cast<std::size_t>(m_width), rows = static_cast<std::size_t>(m_height);
    // Surplus bits are ignored, and cells without a bit keep their value. An empty mask skips the
    // loop, so columns is not 0 in the divisions.
    for (std::size_t i = 0; i < std::min(m_mask.size(), bits.size() * 8); ++i) {
        const std::size_t x = i % columns, z = i / columns;
        const bool isBorder = x == 0 || z == 0 || x + 1 == columns || z + 1 == rows;
        // Bits count from the lowest: cell 10 is bit 2 of byte 1. Cells on the border are hidden
        // whatever their bit says.
        m_mask[i] = !isBorder && (bits[i / 8] >> i % 8 & 1) ? 255 : 0;
    }
    // Softens the mask in place, so the cells above and to the left are soft already.
    constexpr float kNinth = 0.11111111f;
    for (std::size_t z = 1; z + 1 < rows; ++z) {
        for (std::size_t x = 1; x + 1 < columns; ++x) {
            float sum = 0;
            for (std::size_t row = z - 1; row <= z + 1; ++row) {
                for (std::size_t column = x - 1; column <= x + 1; ++column) {
                    sum += kNinth * static_cast<float>(m_mask[column + row * columns]);
                }
            }
            // In a wide mask with all bits set, the first inner cell has five border neighbours of
            // 0 and gets 4 * 255 / 9 = 113. The next one already reads that 113 and gets 154. The
            // limit of 255 guards the cast against rounding.
            m_mask[x + z * columns] = static_cast<std::uint8_t>(std::min(sum, 255.0f));
        }
    }
}

bool WarFog::IsOverlaped(engine::Vec3 position, float radius) const {
    if (!m_shown || ScaleX() <= 0 || ScaleZ() <= 0) return false;
    // Places beyond the map are clamped to the border cells. With 128 cells over 1024 units, x =
    // 100 and radius 10 cover the cells 11 to 14.
    const auto cell = [](float at, int count) { return static_cast<int>(std::clamp(at, 0.0f, float(count - 1))); };
    const int left = cell(std::floor((position.x - radius) * ScaleX()), m_width);
    const int right = cell(std::ceil((position.x + radius) * ScaleX()), m_width);
    const int near = cell(std::floor((position.z - radius) * ScaleZ()), m_height);
    const int far = cell(std::ceil((position.z + radius) * ScaleZ()), m_height);
    for (int z = near; z <= far; ++z) {
        for (int x = left; x <= right; ++x) {
            // Only exactly 0 is hidden. A hidden cell that softening has raised, say to 28 by one
            // seen neighbour, doesn't count.
            if (m_mask[static_cast<std::size_t>(x + z * m_width)] == 0) return true;
        }
    }
    return false;
}
bool WarFog::IsOverlaped(engine::Vec3 begin, engine::Vec3 end, float precision) const {
    if (!m_shown || ScaleX() <= 0 || ScaleZ() <= 0) return false;
    const engine::Vec2 from(begin.x * ScaleX(), begin.z * ScaleZ()), to(end.x * ScaleX(), end.z * ScaleZ());
    const engine::Vec2 direction = engine::normalize(to - from);
    const float whole = engine::length(to - from);
    // The walk is measured in cells, and precision must be above 0 or it wouldn't advance. The end
    // itself isn't tested, and a line without length touches nothing.
    for (float at = 0; at < whole; at += precision) {
        const engine::Vec2 place = from + direction * at;
        // Once the line leaves the mask, the rest isn't looked at. The lower limit is -1 because
        // the cast to int turns -0.5 into cell 0.
        if (place.x <= -1 || place.y <= -1 || place.x >= float(m_width) || place.y >= float(m_height)) return false;
        if (m_mask[static_cast<std::size_t>(int(place.x) + int(place.y) * m_width)] == 0) return true;
    }
    return false;
}

}  // namespace game
