// Where wounded heroes recover. A lost hunt wounds its hero if the monster was more than twice as strong and two other
// heroes are well. He needs six seconds for each dollar that healing at once costs, as in COMMON_HERO_INFO.
//     const auto healing = infirmary.Receive(*squads.HeroOf(id), now);
//     for (const ObjID& hero : infirmary.TakeHealed(now)) …
#pragma once
#include <cstdint>
#include <vector>

#include "net/answer/INFO_HERO.h"
#include "net/answer/INFO_TIMEDTASK.h"

namespace peer {

class Infirmary {
public:
    // Times are game time in milliseconds.
    game::answer::INFO_TIMEDTASK Receive(const game::answer::INFO_HERO& hero, std::int64_t now);
    game::answer::INFO_TIMEDTASK* Find(std::int64_t task);  // null: there is none
    // The price in dollars for healing the hero at once. It falls as the hero recovers.
    static std::int64_t PriceOf(const game::answer::INFO_HERO& hero, const game::answer::INFO_TIMEDTASK& healing,
                                std::int64_t now);
    std::vector<game::ObjID> TakeHealed(std::int64_t now);  // since the last call
    const std::vector<game::answer::INFO_TIMEDTASK>& Work() const { return m_work; }

private:
    std::vector<game::answer::INFO_TIMEDTASK> m_work;
    int m_works = 10'000;  // number of the last task, apart from those of buildings
};

}  // namespace peer
