// A player's barrack: a soldier takes 100 food and a moment, and joins those in reserve.
//     answers.push_back(Make(barrack.Train(request, now)));
//     if (const int count = barrack.TakeReady(now)) field.Join(count);
#pragma once
#include <cstdint>

#include "net/answer/GS_BUILDING.h"
#include "net/proto/GS_BUILDING.h"

namespace peer {

class Barrack {
public:
    static constexpr std::int64_t kFirstFood = 12'000;
    // Times are game time in milliseconds.
    game::answer::GS_BUILDING_PRODUCT_ACK Train(const game::proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now);
    int TakeReady(std::int64_t now);  // how many have finished since the last time

private:
    std::int64_t m_food = kFirstFood, m_end = 0;
    int m_tasks = 0, m_inTraining = 0;
};

}  // namespace peer
