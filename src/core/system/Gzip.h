// Gzip data as the server packs it: big answers, battle reports, replays and mail bodies.
#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "core/Result.h"

namespace game::Util {

struct GZipHelper {
    // Far above any honest answer, and low enough that a forged one can't eat the memory.
    static constexpr std::uint32_t kMaxSize = 256 << 20;

    static std::vector<std::uint8_t> Compress(std::span<const std::uint8_t> buffer);
    // Fails on anything but whole gzip data. An empty buffer gives an empty one.
    static Result<std::vector<std::uint8_t>> Decompress(std::span<const std::uint8_t> buffer,
                                                        std::uint32_t maxSize = kMaxSize);
};

}  // namespace game::Util
