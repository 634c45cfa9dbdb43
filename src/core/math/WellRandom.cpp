/*
 * Steps through a ring of sixteen words that depends on the seed alone. Every public draw goes
 * through Next and takes exactly one word, so adding, dropping or reordering calls shifts all
 * later results.
 */
#include "core/math/WellRandom.h"

#include <algorithm>
#include <limits>

#include "core/text/Number.h"

namespace game {

static constexpr float kScale = 1.0f / 2147483648.0f;

void WellRandom::Seed(std::int32_t seed) {
    m_index = 0;
    m_seedValue = seed;
    m_callCount = 0;
    // The product is the same for a seed and its complement, so 5 and -6 give the same stream.
    std::uint32_t word = static_cast<std::uint32_t>(seed) * ~static_cast<std::uint32_t>(seed);
    for (std::uint32_t& state : m_state) {
        state = word;
        word *= 37373737;
    }
}

// The WELL512 algorithm.
std::uint32_t WellRandom::Draw() {
    ++m_callCount;
    std::uint32_t a = m_state[m_index];
    std::uint32_t c = m_state[(m_index + 13) & 15];
    const std::uint32_t b = a ^ c ^ a << 16 ^ c << 15;
    c = m_state[(m_index + 9) & 15];
    c ^= c >> 11;
    a = m_state[m_index] = b ^ c;
    const std::uint32_t d = a ^ (a << 5 & 0xDA442D20);
    // Moves one place back in the ring: 0 becomes 15.
    m_index = (m_index + 15) & 15;
    a = m_state[m_index];
    return m_state[m_index] = a ^ b ^ d ^ a << 2 ^ b << 18 ^ c << 28;
}

std::int32_t WellRandom::Next() {
    const auto word = static_cast<std::int32_t>(Draw());
    // The smallest integer has no positive counterpart.
    return word == std::numeric_limits<std::int32_t>::min() ? std::numeric_limits<std::int32_t>::max() : std::abs(word);
}

float WellRandom::NextFloat() {
    // As a float, the largest integer rounds up to 2147483648, so the result can be exactly 1.
    return static_cast<float>(Next()) * kScale;
}

std::int32_t WellRandom::Range(std::int32_t min, std::int32_t max) {
    const auto span = static_cast<std::int32_t>(static_cast<std::uint32_t>(max) - static_cast<std::uint32_t>(min) + 1);
    const float part = static_cast<float>(span) * static_cast<float>(Next()) * kScale;
    // `part` can therefore reach `span`: for 1 to 6 that would give 7, which is cut to 6.
    return static_cast<std::int32_t>(std::min<std::int64_t>(std::int64_t(min) + ToInteger<std::int32_t>(part), max));
}

float WellRandom::Range(float min, float max) {
    return (max - min) * static_cast<float>(Next()) * kScale + min;
}

double WellRandom::Range(double min, double max) {
    return (max - min) * Next() / 2147483647.0 + min;
}

}  // namespace game
