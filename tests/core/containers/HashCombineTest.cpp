/*
 * Pins hash results to fixed numbers, partly at compile time, so that a change of the arithmetic
 * shows up at once.
 */
#include <gtest/gtest.h>

#include "core/containers/HashCode.h"
#include "core/containers/HashCombine.h"

namespace game {
namespace {

static_assert(HashCombine().Combine(std::uint64_t(1)).Result() == 0x89CD3129BB62695D);
static_assert(HashCombine().Combine(std::uint64_t(1)).Combine(std::uint64_t(2)).Result() == 0xF5B02DD798C1500A);
// Both are the single byte 0xFF, while 255ull in the next check has eight bytes.
static_assert(HashCombine().Combine(std::int8_t(-1)).Result() == HashCombine().Combine(std::uint8_t(255)).Result());
static_assert(HashCombine().Combine(255ull).Result() != HashCombine().Combine(std::uint8_t(255)).Result());

TEST(HashCode, ChainsItsParts) {
    EXPECT_EQ(HashCode::Start1.Hash1(5), 532);
    EXPECT_EQ(HashCode::Start2.Hash2(5), 84696346);
    // 2147483647 * 31 wraps around in 32 bits to 2147483617.
    EXPECT_EQ(HashCode(2147483647).Hash1(0), 2147483617);
}

}  // namespace
}  // namespace game
