// A player's barrack: a soldier takes 100 food for each step of his tier and a moment, and joins those in
// reserve.
//     answers.push_back(Make(barrack.Train(request, now)));
//     if (const int count = barrack.TakeReady(now)) field.Join(count, barrack.Kind());
#pragma once
#include <cstdint>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_ASSET.h"
#include "net/proto/GS_BUILDING.h"

namespace peer {

class Barrack {
public:
    static constexpr std::int64_t kFood = 100;  // for a soldier of the first tier
    // Times are game time in milliseconds.
    game::answer::GS_BUILDING_PRODUCT_ACK Train(const game::proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now);
    int TakeReady(std::int64_t now);  // how many have finished since the last time
    int Kind() const { return m_kind; }

    game::answer::INFO_ASSET Food() const;
    void AddFood(std::int64_t amount) { m_food += amount; }

private:
    std::int64_t m_food = 12'000, m_end = 0;
    int m_tasks = 0, m_inTraining = 0, m_kind = 1;
};

}  // namespace peer
