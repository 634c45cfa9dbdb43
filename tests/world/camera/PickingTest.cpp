/*
 * Checks the box, grid and bit helpers of Util with small shapes that can be worked out by hand.
 */
#include <gtest/gtest.h>

#include "engine/Collider.h"
#include "world/camera/Picking.h"

namespace game {
namespace {

TEST(Picking, FindsTheGroundThatATurnedBoxCovers) {
    engine::SceneObject& object = *new engine::SceneObject("box");
    object.localPosition = {10, 3, 20};
    object.localRotation = engine::fromEuler({0, 45, 0});
    auto& box = object.add<engine::BoxCollider>();
    box.size = {3, 2, 3};
    std::vector<std::size_t> sizes;
    for (const auto& column : Util::GetInsideVerticesXZDim(box)) {
        sizes.push_back(column.size());
        for (const Vec3& point : column) EXPECT_EQ(point.y, 3);
    }
    // Half the diagonal of the 3 by 3 base is about 2.12, so the column through the middle holds
    // the 5 whole steps from -2 to 2, those beside it 3, then 1, then none.
    EXPECT_EQ(sizes, (std::vector<std::size_t>{0, 1, 3, 5, 3, 1, 0}));

    object.localRotation = {1, 0, 0, 0};
    const auto corners = Util::GetColliderVertices(box);
    EXPECT_EQ(corners[1], Vec3(8.5f, 4, 18.5f));
    EXPECT_EQ(corners[4], Vec3(11.5f, 2, 21.5f));
    EXPECT_FALSE(Util::IsIn(box, {10, 4.5f, 20}));
}

TEST(Picking, PacksAPlanFromTheLowestBit) {
    std::vector<bool> bits(9);
    bits[0] = bits[8] = true;
    // Bits 0 and 8 are each the lowest of their byte.
    EXPECT_EQ(Util::BitArrayToByteArray(bits), (std::vector<std::uint8_t>{1, 1}));
    for (const auto [width, wanted] : {std::pair(0, 8), {8, 8}, {9, 16}}) {
        EXPECT_EQ(Util::CalcSquareBitWidth(width), wanted) << width;
    }
}

}  // namespace
}  // namespace game
