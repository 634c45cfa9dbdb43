/*
 * Checks which lines and circles the fog hides and how its mask is sized from the bits it is
 * given.
 */
#include <gtest/gtest.h>

#include "world/battle/WarFog.h"

namespace game {
namespace {

TEST(WarFogs, HideTheirEdgesAndWhatNobodySees) {
    WarFog fog;
    // Eight bytes are 64 bits, one for each of the 8 by 8 cells; spread over 16 by 16, a cell is 2
    // wide.
    const std::vector<std::uint8_t> all(8, 0xFF);
    fog.Show(true);
    fog.Set(all, 8, 8, 16, 16);
    struct Case {
        const char* name;
        engine::Vec3 from, to;
        bool hidden;
    };
    const Case cases[] = {
        {"in the open", {6, 0, 6}, {10, 0, 10}, false},
        {"out to the edge", {6, 0, 6}, {15, 0, 6}, true},
        {"from outside", {-5, 0, 6}, {10, 0, 6}, false},
        {"nowhere", {6, 0, 6}, {6, 0, 6}, false},
    };
    for (const Case& c : cases) EXPECT_EQ(fog.IsOverlaped(c.from, c.to, 0.3f), c.hidden) << c.name;
    EXPECT_FALSE(fog.IsOverlaped({8, 0, 8}, 2));
    EXPECT_TRUE(fog.IsOverlaped({8, 0, 8}, 7));
    EXPECT_LT(fog.Mask()[9], 255) << "soft beside the edge";
    fog.Show(false);
    EXPECT_FALSE(fog.IsOverlaped({8, 0, 8}, 7));
}

TEST(WarFogs, TakeNoMoreBitsThanTheyHaveCells) {
    WarFog fog;
    // The cells set the size of the mask, 4 x 5 = 20, so 780 of these 800 bits are left over.
    fog.Set(std::vector<std::uint8_t>(100, 0xFF), 4, 5, 16, 16);
    EXPECT_EQ(fog.Mask().size(), 20U);
    fog.Set(std::vector<std::uint8_t>(1, 0xFF), 9, 9, 16, 16);  // fewer bits than cells
    EXPECT_EQ(fog.Mask().size(), 81U);
}

}  // namespace
}  // namespace game
