/*
 * Checks how bit flags treat unusual indexes and masks, and that a OnceFlag lets an action through
 * only once.
 */
#include <gtest/gtest.h>

#include "core/OnceFlag.h"
#include "core/containers/BitFlag.h"

namespace game {
namespace {

TEST(BitFlag, TakesAnyIndex) {
    // Indexes wrap at 32, or at 64 in a LongFlag: 32 becomes bit 0 and -1 the top bit. Bit 9 is
    // lost in a byte.
    const struct {
        const char* name;
        std::uint64_t flag, expected;
    } cases[] = {
        {"a bit that a byte hasn't got", ByteFlag().IndexedOn(9), 0},
        {"around the end", ByteFlag().IndexedOn(32), 1},
        {"backwards", IntFlag().IndexedOn(-1), 0x80000000},
        {"a high bit", LongFlag().IndexedOn(40), 1ull << 40},
        {"backwards in a long one", LongFlag().IndexedOn(-1), 1ull << 63},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        EXPECT_EQ(c.flag, c.expected);
    }
}

TEST(BitFlag, TellsSomeBitsFromAll) {
    // 5 and 6 share only the bit of value 4, which is enough for IsOn but not for IsOnExactly.
    const ShortFlag flag = 5;
    EXPECT_TRUE(flag.IsOn(6));
    EXPECT_FALSE(flag.IsOnExactly(6));
    EXPECT_TRUE(flag.IsOnExactly(4));
    EXPECT_FALSE(flag.IsOnExactly(0));
    EXPECT_TRUE(ShortFlag().Full().Off(5).On(5).IsFull());
}

TEST(OnceFlag, RunsOnceEvenWhenTheActionFailsOrAsksAgain) {
    OnceFlag flag;
    int runs = 0;
    const auto run = [&] {
        ++runs;
        // The flag must be set before the action starts, or this inner call would run too.
        EXPECT_FALSE(flag.RunOnce([&] { ++runs; }));
        throw 1;
    };
    EXPECT_THROW(flag.RunOnce(run), int);
    EXPECT_FALSE(flag.RunOnce(run));
    EXPECT_EQ(runs, 1);
}

}  // namespace
}  // namespace game
