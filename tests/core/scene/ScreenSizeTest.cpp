/*
 * Checks the shape, the rounding and the resizing of screen sizes, including sizes and factors
 * that can't be divided by. The expected sizes are even, and a request that makes no sense returns
 * the size unchanged.
 */
#include <gtest/gtest.h>

#include "core/scene/ScreenSize.h"

namespace game {
namespace {

constexpr auto kLying = engine::ScreenOrientation::LandscapeLeft;
constexpr auto kUpright = engine::ScreenOrientation::Portrait;
constexpr auto kEither = engine::ScreenOrientation::AutoRotation;

TEST(ScreenSize, KnowsItsShape) {
    EXPECT_EQ((ScreenSize{1280, 720}).ToString(), "1280x720(1.7778)");
    // The limit lies between 2200 / 1200 = 1.8333 and 2201 / 1200 = 1.8342.
    EXPECT_FALSE((ScreenSize{2200, 1200}).SuperWideAspect());
    EXPECT_TRUE((ScreenSize{2201, 1200}).SuperWideAspect());
    EXPECT_EQ((ScreenSize{0, 720}).Orientation(), kUpright);
    EXPECT_EQ((ScreenSize{0, 720}).LongAspect(), 0);
    EXPECT_EQ(ScreenSize::Zero.Orientation(), kEither);
}

TEST(ScreenSize, MakesEvenSizes) {
    const ScreenSize size{1000, 500}, shape{16, 9};
    const struct {
        const char* name;
        ScreenSize made, expected;
    } cases[] = {
        {"from fractions", ScreenSize::FromLengths(1079.6f, -3.5f), {1080, -2}},
        {"from nonsense", ScreenSize::FromLengths(1e30f, 0.0f / 0.0f), {1 << 30, 0}},
        {"short axis", (ScreenSize{2400, 1080}).ResizeShortAxis(720, kLying), {1600, 720}},
        {"long axis held neither way", size.ResizeLongAxis(1000, kEither), size},
        {"no scale", size.CalcScale(0), size},
        {"in another shape", size.CalcSizeWithAspect(shape, kLying, EnumAspectFit::Exactly), {888, 500}},
        {"in another shape, only growing",
         size.CalcSizeWithAspect(shape, kLying, EnumAspectFit::GrowOnly),
         {1000, 562}},
        {"upright, only growing", size.CalcSizeWithAspect({9, 16}, kUpright, EnumAspectFit::GrowOnly), {1000, 1778}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(c.made, c.expected);
    }
}

}  // namespace
}  // namespace game
