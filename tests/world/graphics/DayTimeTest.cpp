/*
 * Steps the clock through one sunrise and checks that the day-night value climbs from 0 to 0.5,
 * then stays there.
 */
#include <gtest/gtest.h>

#include "engine/Test.h"
#include "world/graphics/DayTime.h"

namespace game {
namespace {

TEST(DayTime, RisesOnceToNoon) {
    Util::sunRiseStart = true;
    EXPECT_EQ(Util::GetDayNightValue_Sunrise(), 0);
    for (int i = 0; i < 10; ++i) engine::step(1), Util::GetDayNightValue_Sunrise();
    // Ten steps bring half of 0.5, so eleven more, 21 together, end just past the rise.
    EXPECT_NEAR(Util::GetDayNightValue_Sunrise(), 0.25, 0.03);
    for (int i = 0; i < 11; ++i) engine::step(1), Util::GetDayNightValue_Sunrise();
    EXPECT_EQ(Util::GetDayNightValue_Sunrise(), 0.5);
    EXPECT_FALSE(Util::sunRiseStart);
    Util::sunRiseStartTime = 0;
    EXPECT_EQ(Util::GetDayNightValue_AfterLevel5(), 0.5) << "for beginners";
    engine::reset();
}

}  // namespace
}  // namespace game
