// One number out of several, the same on every device: buff keys are made with it. Each part is hashed by its bytes
// (FNV-1a) and folded into the sum, so order and width of the parts matter.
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

    // Of the lowest `size` bytes, lowest first.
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
