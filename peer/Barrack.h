// A player's barrack: a soldier takes 100 food and a moment, and joins those in reserve. It can be raised once, which
// takes a minute, or less for who speeds it up.
//     answers.push_back(Make(barrack.Train(request, now)));
//     if (const int count = barrack.TakeReady(now)) field.Join(count);
#pragma once
#include <cstdint>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/GS_TIMEDTASK.h"
#include "net/answer/INFO_ITEM.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_TIMEDTASK.h"

namespace peer {

class Barrack {
public:
    static constexpr std::int64_t kFirstFood = 12'000;
    // Times are game time in milliseconds.
    game::answer::GS_BUILDING_PRODUCT_ACK Train(const game::proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now);
    int TakeReady(std::int64_t now);  // how many have finished since the last time

    game::answer::GS_BUILDING_UPGRADE_ACK Upgrade(const game::proto::GS_BUILDING_UPGRADE_REQ& asked, std::int64_t now);
    game::answer::GS_TIMEDTASK_ACCELERATION_ACK SpeedUp(const game::proto::GS_TIMEDTASK_ACCELERATION_REQ& asked,
                                                        std::int64_t now);
    int Level(std::int64_t now) const { return m_upgrade.TaskUID != 0 && now >= m_upgrade.EndTime ? 3 : 2; }
    game::answer::INFO_ITEM Accelerators() const;

private:
    game::answer::INFO_ASSET Food() const;

    std::int64_t m_food = kFirstFood, m_end = 0;
    int m_tasks = 0, m_inTraining = 0, m_accelerators = 5;
    game::answer::INFO_TIMEDTASK m_upgrade;
};

}  // namespace peer
