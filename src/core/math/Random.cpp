/*
 * Draws from one generator for each thread, seeded by the random device at that thread's first
 * draw, so threads share no state.
 */
#include "core/math/Random.h"

#include <random>

namespace game {

static std::mt19937& Lot() {
    thread_local std::mt19937 lot{std::random_device()()};
    return lot;
}

std::size_t RandomBelow(std::size_t count) {
    return count ? std::uniform_int_distribution<std::size_t>(0, count - 1)(Lot()) : 0;
}
float RandomBetween(float from, float to) {
    return from < to ? std::uniform_real_distribution<float>(from, to)(Lot()) : from;
}

}  // namespace game
