// Where heroes recover whom a monster has wounded that was more than twice as strong, as long as two others are
// well: in six seconds for each dollar that it takes to heal them at once, which COMMON_HERO_INFO tells.
//     const auto healing = infirmary.Receive(*field.HeroOf(id), now);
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
    // In dollars, less with each minute that has passed.
    static std::int64_t PriceOf(const game::answer::INFO_HERO& hero, const game::answer::INFO_TIMEDTASK& healing,
                                std::int64_t now);
    std::vector<game::ObjID> TakeHealed(std::int64_t now);  // since the last time
    const std::vector<game::answer::INFO_TIMEDTASK>& Work() const { return m_work; }

private:
    std::vector<game::answer::INFO_TIMEDTASK> m_work;
    int m_works = 10'000;  // apart from those of buildings
};

}  // namespace peer
