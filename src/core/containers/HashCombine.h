// Hashes several numbers into one, with the same result on every device; buff keys are made this way. Each part is
// hashed byte by byte (FNV-1a) and folded into the result, so the order and width of the parts matter.
#pragma once
#include <concepts>
#include <cstdint>

namespace game {

class HashCombine {
public:
    constexpr std::uint64_t Result() const { return m_seed; }

    template <std::integral Part>
    constexpr HashCombine& Combine(Part part) {
        m_seed ^= Hasher(static_cast<std::uint64_t>(part), sizeof part) + SeedValue(m_seed);
        return *this;
    }

    // Hashes the lowest `size` bytes of `value`, the lowest byte first.
    static constexpr std::uint64_t Hasher(std::uint64_t value, int size) {
        std::uint64_t hash = 0xCBF29CE484222325;
        for (int i = 0; i < size; ++i) hash = (hash ^ (value >> 8 * (i & 7) & 0xFF)) * 0x100000001B3;
        return hash;
    }
    static constexpr std::uint64_t SeedValue(std::uint64_t seed) { return (seed << 6) + (seed >> 2) + 0x9E3779B9; }

private:
    std::uint64_t m_seed = 0;
};

}  // namespace game
