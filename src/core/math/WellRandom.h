// Random numbers that are the same on every device for the same seed. Each draw takes one word of the stream.
#pragma once
#include <array>
#include <cstdint>

namespace game {

class WellRandom {
public:
    explicit WellRandom(std::int32_t seed) { Seed(seed); }

    void Seed(std::int32_t seed);  // 0 and -1 give nothing but zeros
    std::int32_t GetSeedValue() const { return m_seedValue; }
    std::int32_t CallCount() const { return m_callCount; }  // draws since the last seed

    std::int32_t Next();                                     // 0 or more
    float NextFloat();                                       // from 0 to 1, both included
    std::int32_t Range(std::int32_t min, std::int32_t max);  // both included
    float Range(float min, float max);
    double Range(double min, double max);

private:
    std::uint32_t Draw();

    std::array<std::uint32_t, 16> m_state;
    std::uint32_t m_index;
    std::int32_t m_seedValue;
    std::int32_t m_callCount;
};

}  // namespace game
