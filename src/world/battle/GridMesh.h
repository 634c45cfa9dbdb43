// Coloured cells that lie on the ground of a battle map, row by row. Rays can hit them.
//     mesh.Init(10, 20, 4, 3);
//     mesh.RefreshHeight(0.1f);
//     mesh.RefreshColor(11, 21, red);
#pragma once
#include <vector>

#include "engine/Collider.h"

namespace game {
using namespace engine;

class GridMesh final : public Collider {
public:
    std::vector<Vec3> vertices;  // two triangles for each cell, without shared corners
    std::vector<Color> colors;   // one for each vertex

    void Init(int offsetCellX, int offsetCellZ, int widthCellCount, int heightCellCount, const Color& color = {});
    void RefreshHeight(float offsetY);  // offsetY: above the ground, or above 0 where there is none
    void RefreshColor(int cellX, int cellZ, const Color& color);
    std::optional<float> hit(const Ray& ray) const override;
    Bounds bounds() const override;

private:
    int m_x = 0, m_z = 0, m_width = 0, m_height = 0;
};

}  // namespace game
