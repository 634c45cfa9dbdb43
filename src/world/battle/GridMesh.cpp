#include "world/battle/GridMesh.h"

#include <algorithm>

#include "world/Picking.h"

namespace game {

static constexpr int kCorners = 6;

void GridMesh::Init(int offsetCellX, int offsetCellZ, int widthCellCount, int heightCellCount, const Color& color) {
    m_x = offsetCellX, m_z = offsetCellZ, m_width = widthCellCount, m_height = heightCellCount;
    vertices.clear();
    for (int row = 0; row < m_height; ++row) {
        for (int column = 0; column < m_width; ++column) {
            const auto x = static_cast<float>(m_x + column), z = static_cast<float>(m_z + row);
            const Vec3 near(x, 0, z), far(x, 0, z + 1), nearRight(x + 1, 0, z), farRight(x + 1, 0, z + 1);
            vertices.insert(vertices.end(), {near, far, nearRight, far, farRight, nearRight});
        }
    }
    colors.assign(vertices.size(), color);
}

void GridMesh::RefreshHeight(float offsetY) {
    for (Vec3& vertex : vertices)
        vertex = Util::GetGroundPos(vertex, offsetY).value_or(Vec3(vertex.x, offsetY, vertex.z));
}

void GridMesh::RefreshColor(int cellX, int cellZ, const Color& color) {
    const int column = cellX - m_x, row = cellZ - m_z;
    if (column < 0 || column >= m_width || row < 0 || row >= m_height) return;
    std::fill_n(colors.begin() + (column + m_width * row) * kCorners, kCorners, color);
}

}  // namespace game
