// A 32-bit hash built by chained calls: `HashCode::Start1.Hash1(kind).Hash1(level)`. Numbers hash the same everywhere.
#pragma once
#include <cstdint>
#include <functional>

namespace game {

// Each step returns a new HashCode and leaves the old one alone, so the result of a call must be
// used.
class HashCode {
public:
    static const HashCode Start1, Start2;

    constexpr explicit HashCode(std::int32_t value) : m_value(static_cast<std::uint32_t>(value)) {}
    constexpr operator std::int32_t() const { return static_cast<std::int32_t>(m_value); }

    template <class T>
    constexpr HashCode Hash1(const T& part) const {
        // The arithmetic is unsigned, so an overflow just wraps around. A part that hashes to 2
        // turns 17 into 17 * 31 + 2 = 529.
        return HashCode(static_cast<std::int32_t>(m_value * 31 + Of(part)));
    }
    template <class T>
    constexpr HashCode Hash2(const T& part) const {
        return HashCode(static_cast<std::int32_t>(m_value * 16777619 ^ Of(part)));
    }

private:
    template <class T>
    static constexpr std::uint32_t Of(const T& part) {
        return static_cast<std::uint32_t>(std::hash<T>()(part));
    }

    std::uint32_t m_value;
};
// Defined outside the class, because HashCode is still incomplete within its own body.
inline constexpr HashCode HashCode::Start1(17);
inline constexpr HashCode HashCode::Start2(-2128831035);

}  // namespace game
