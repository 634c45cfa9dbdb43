// Packs and unpacks gzip data, which the server uses for big answers, battle reports, replays and mail bodies.
#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "core/Result.h"

namespace game::Util {

struct GZipHelper {
    // Far more than any genuine answer needs, yet too little for a forged one to exhaust the memory.
    static constexpr std::uint32_t kMaxSize = 256 << 20;

    static std::vector<std::uint8_t> Compress(std::span<const std::uint8_t> buffer);
    // Fails unless the buffer holds complete gzip data. An empty buffer gives an empty result.
    static Result<std::vector<std::uint8_t>> Decompress(std::span<const std::uint8_t> buffer,
                                                        std::uint32_t maxSize = kMaxSize);
};

}  // namespace game::Util
