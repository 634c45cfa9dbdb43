// Random numbers. RandomBelow(count) returns any number from 0 to count - 1, each with the same probability:
//     const Tip& tip = tips[RandomBelow(tips.size())];
// Use WellRandom for numbers that must be the same on every device.
#pragma once
#include <cstddef>
#include <utility>

namespace game {

std::size_t RandomBelow(std::size_t count);  // 0 if `count` is 0
float RandomBetween(float from, float to);

void Shuffle(auto& list) {
    for (std::size_t left = list.size(); left > 1; --left) std::swap(list[RandomBelow(left)], list[left - 1]);
}

}  // namespace game
