#include "core/math/Random.h"

#include <random>

namespace game {

std::size_t RandomBelow(std::size_t count) {
    thread_local std::mt19937 random{std::random_device()()};
    return count ? std::uniform_int_distribution<std::size_t>(0, count - 1)(random) : 0;
}

}  // namespace game
