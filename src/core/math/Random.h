// Draws by lot: any number from 0 up to, but not including, `count`, each as likely as the others.
//     const Tip& tip = tips[RandomBelow(tips.size())];
// What must come out the same on every device is drawn by WellRandom.
#pragma once
#include <cstddef>
#include <utility>

namespace game {

std::size_t RandomBelow(std::size_t count);  // 0 of nothing
float RandomBetween(float from, float to);

void Shuffle(auto& list) {
    for (std::size_t left = list.size(); left > 1; --left) std::swap(list[RandomBelow(left)], list[left - 1]);
}

}  // namespace game
