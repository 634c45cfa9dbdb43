/*
 * Checks that gzip data survives a round trip and that damaged or oversized data is refused.
 * Decompress has to read several members in a row, verify each end and stop at the caller's limit.
 * The damaged samples are cut from one good archive, so each differs from it in a single way.
 */
#include <gtest/gtest.h>

#include "core/system/Gzip.h"

namespace game {
namespace {

using Bytes = std::vector<std::uint8_t>;

// A fixed generator gives the same bytes in every run. They hardly shrink, unlike the long run of
// one letter.
Bytes Noise(std::size_t size) {
    Bytes noise(size);
    std::uint32_t state = 1;
    for (std::uint8_t& byte : noise)
        byte = static_cast<std::uint8_t>((state = state * 1'664'525 + 1'013'904'223) >> 24);
    return noise;
}

Bytes operator+(Bytes first, const Bytes& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

TEST(Gzip, GivesBackWhatWasPacked) {
    const Bytes samples[] = {{}, {7}, Bytes(3'000'000, 'a'), Noise(100'000)};
    for (const Bytes& plain : samples) {
        SCOPED_TRACE(plain.size());
        EXPECT_EQ(*Util::GZipHelper::Decompress(Util::GZipHelper::Compress(plain)), plain);
    }
}

TEST(Gzip, ReadsAllMembersAndOnlyWholeOnes) {
    const Bytes large = Util::GZipHelper::Compress(Bytes(5000, 'a'));
    const Bytes small = Util::GZipHelper::Compress({{'b'}});
    Bytes wrongSum = large;
    // A member ends with a 4 byte check sum and a 4 byte size, so the fifth byte from the end
    // belongs to the sum.
    wrongSum[wrongSum.size() - 5] ^= 1;
    struct Case {
        const char* name;
        Bytes packed;
        std::uint32_t maxSize;
        std::optional<std::size_t> size;
    };
    // The size at the end covers the last member only: it says 1 where 5001 come out, so it can't
    // be used to reserve the whole. A result exactly as large as the limit is allowed. Cutting 12
    // bytes takes the 8 at the end and 4 of the data, while cutting 6 leaves half of the check
    // sum.
    const Case cases[] = {
        {"nothing", {}, 9, 0},
        {"two members, of which the last is small", large + small, 5001, 5001},
        {"padding after the end", large + Bytes(8), 5000, 5000},
        {"cut in the data", Bytes(large.begin(), large.end() - 12), 5000, {}},
        {"cut in the check sum", Bytes(large.begin(), large.end() - 6), 5000, {}},
        {"the second member cut", large + Bytes(small.begin(), small.end() - 9), 6000, {}},
        {"a wrong check sum", wrongSum, 5000, {}},
        {"no gzip data", {'P', 'K', 3, 4}, 5000, {}},
        {"one byte too many", large, 4999, {}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        const auto plain = Util::GZipHelper::Decompress(c.packed, c.maxSize);
        EXPECT_EQ(plain.Ok() ? std::optional(plain->size()) : std::nullopt, c.size) << plain.Why();
    }
}

}  // namespace
}  // namespace game
