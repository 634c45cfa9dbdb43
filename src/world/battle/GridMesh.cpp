/*
 * Builds a flat sheet of coloured cells, lays it on the ground and tests rays against it. Init
 * makes the triangles and one colour for each vertex. RefreshHeight then moves the vertices and
 * RefreshColor repaints one cell, so both come after Init and are undone when it runs again. hit
 * and bounds read the same vertices and turn them into world space at each call.
 */
#include "world/battle/GridMesh.h"

#include <algorithm>

#include "world/camera/Picking.h"

namespace game {

static constexpr int kCorners = 6;

void GridMesh::Init(int offsetCellX, int offsetCellZ, int widthCellCount, int heightCellCount, const Color& color) {
    m_x = offsetCellX, m_z = offsetCellZ, m_width = widthCellCount, m_height = heightCellCount;
    vertices.clear();
    for (int row = 0; row < m_height; ++row) {
        for (int column = 0; column < m_width; ++column) {
            const auto x = static_cast<float>(m_x + column), z = static_cast<float>(m_z + row);
            const Vec3 near(x, 0, z), far(x, 0, z + 1), nearRight(x + 1, 0, z), farRight(x + 1, 0, z + 1);
            // Both triangles wind the same way. RefreshColor relies on six entries for each cell,
            // stored row by row.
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
    // In a grid from (10, 20) with width 4, cell (11, 21) is column 1 of row 1: it starts at (1 +
    // 4) * 6 = 30 and fills colours 30 to 35.
    std::fill_n(colors.begin() + (column + m_width * row) * kCorners, kCorners, color);
}

// How far along the ray it meets the triangle; empty if it doesn't.
static std::optional<float> Meet(const Ray& ray, Vec3 corner, Vec3 second, Vec3 third) {
    const Vec3 one = second - corner, other = third - corner, away = ray.origin - corner;
    const Vec3 across = cross(ray.direction, other), over = cross(away, one);
    const float size = dot(one, across);
    if (size == 0) return {};
    // a and b are the hit point's shares of the two edges, so it lies inside when neither is
    // negative and their sum is at most 1. The divisor is 0 for a ray parallel to the triangle,
    // which is why that case leaves earlier.
    const float a = dot(away, across) / size, b = dot(ray.direction, over) / size, far = dot(other, over) / size;
    return a >= 0 && b >= 0 && a + b <= 1 && far >= 0 ? std::optional(far) : std::nullopt;
}
std::optional<float> GridMesh::hit(const Ray& ray) const {
    std::optional<float> nearest;
    for (std::size_t i = 0; i + 2 < vertices.size(); i += 3) {
        const auto far = Meet(ray, object().toWorld(vertices[i]), object().toWorld(vertices[i + 1]),
                              object().toWorld(vertices[i + 2]));
        if (far && (!nearest || *far < *nearest)) nearest = far;
    }
    return nearest;
}
Bounds GridMesh::bounds() const {
    Bounds box{object().toWorld(vertices.empty() ? Vec3(0) : vertices.front()), {}};
    for (const Vec3& vertex : vertices) box.grow(object().toWorld(vertex));
    return box;
}

}  // namespace game
