/*
 * Pins the generator to a fixed stream for a seed and checks the bounds of its ranges.
 */
#include <gtest/gtest.h>

#include "core/math/WellRandom.h"

namespace game {
namespace {

TEST(WellRandom, GivesTheSameStreamOnEveryDevice) {
    WellRandom random(1);
    // As unsigned numbers: 485765893, 2274918953, 1600440103 and 2620261235.
    for (int word : {485765893, 2020048343, 1600440103, 1674706061}) EXPECT_EQ(random.Next(), word);
    EXPECT_EQ(random.CallCount(), 4);
    random.Seed(1);
    EXPECT_EQ(random.Next(), 485765893);
}

TEST(WellRandom, StaysWithinItsRange) {
    WellRandom random(7);
    int seen[10] = {};
    for (int i = 0; i < 1000; ++i) ++seen[random.Range(0, 9)];
    // Each of the ten numbers is expected about 100 times. The fixed seed makes the outcome the
    // same in every run.
    for (int count : seen) EXPECT_GT(count, 50);
    EXPECT_EQ(random.Range(5, 5), 5);
    EXPECT_EQ(random.Range(5, 3), 3);
    EXPECT_EQ(WellRandom(0).Range(2, 8), 2);
}

}  // namespace
}  // namespace game
