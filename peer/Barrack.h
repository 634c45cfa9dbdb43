// A player's barrack: COMMON_UNIT_SOLDIER_INFO says how much food and how many seconds each soldier takes. When all of
// an order are ready they join those in reserve. By and by those who stand there loaf about, until he drills them, for
// which he finds what COMMON_BUILDING_BARRACK_INFO says.
//     answers.push_back(Make(barrack.Train(request, now)));
//     if (const int count = barrack.TakeReady(now)) field.Join(count, barrack.Kind());
#pragma once
#include <cstdint>

#include "net/answer/GS_BUILDING.h"
#include "net/answer/INFO_ASSET.h"
#include "net/answer/INFO_TIMEDTASK.h"
#include "net/proto/GS_BUILDING.h"

namespace peer {

class Barrack {
public:
    static bool CanTrain(int kind, int level);  // of the barrack
    static std::int64_t FoodFor(int kind, std::int64_t count);
    static std::int64_t SecondsFor(int kind, std::int64_t count);

    // Times are game time in milliseconds.
    game::answer::GS_BUILDING_PRODUCT_ACK Train(const game::proto::GS_BUILDING_PRODUCT_REQ& asked, std::int64_t now);
    int TakeReady(std::int64_t now);  // how many have finished since the last time
    int Kind() const { return static_cast<int>(m_work.KIND); }
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);
    std::vector<game::answer::INFO_TIMEDTASK> Work() const;

    void Begin(std::int64_t now) { m_drillTime = now; }
    bool IsIdle(int level, std::int64_t now) const;               // a drill is due
    std::vector<game::ObjID> Drill(int level, std::int64_t now);  // its reward; empty when none is due

    game::answer::INFO_ASSET Food() const;
    void AddFood(std::int64_t amount) { m_food += amount; }

private:
    std::int64_t m_food = 12'000;
    game::answer::INFO_TIMEDTASK m_work;  // of none when nobody is in training
    int m_tasks = 0;
    std::int64_t m_drillTime = 0;  // the last one
};

}  // namespace peer
