/*
 * Keeps a timed task for each hero who is being healed, with the hero's ID in GameObjID. Receive
 * appends a task, Find looks it up by its number for PriceOf, and TakeHealed removes the tasks
 * that are due and returns their heroes.
 */
#include "peer/heroes/Infirmary.h"

#include <algorithm>

#include "core/Enums.h"
#include "peer/heroes/HeroCamp.h"

namespace peer {

using namespace game;

static std::int64_t DollarsFor(const answer::INFO_HERO& hero) {
    const auto row = HeroRow(hero.HeroID, hero.LV);
    return row ? row->Value("RecoveryCost", "Resource.4") : 0;
}

answer::INFO_TIMEDTASK Infirmary::Receive(const answer::INFO_HERO& hero, std::int64_t now) {
    constexpr std::int64_t kMSForDollar = 6'000;
    return m_work.emplace_back(
        answer::INFO_TIMEDTASK{.TaskUID = ++m_works,
                               .GameObjID = hero.HeroID,
                               .BeginTime = now,
                               .EndTime = now + DollarsFor(hero) * kMSForDollar,
                               .Acceleration = static_cast<std::int16_t>(EnumAcceleration::Repair),
                               .Count = 1});
}
answer::INFO_TIMEDTASK* Infirmary::Find(std::int64_t task) {
    const auto found = std::ranges::find(m_work, task, [](const auto& each) { return std::int64_t{each.TaskUID}; });
    // The pointer goes stale once Receive or TakeHealed changes the vector.
    return found == m_work.end() ? nullptr : &*found;
}
std::int64_t Infirmary::PriceOf(const answer::INFO_HERO& hero, const answer::INFO_TIMEDTASK& healing,
                                std::int64_t now) {
    const std::int64_t time = healing.EndTime - healing.BeginTime, left = healing.EndTime - now;
    // Rounds up, so a started dollar counts in full. A hero of 10 dollars takes 60,000 ms; with
    // 30,001 left the price is 6, and with 30,000 it is 5. The first test also keeps a hero
    // without a cost from dividing by zero.
    return time <= 0 || left <= 0 ? 0 : (DollarsFor(hero) * left + time - 1) / time;
}
std::vector<ObjID> Infirmary::TakeHealed(std::int64_t now) {
    std::vector<ObjID> healed;
    std::erase_if(m_work, [&](const auto& task) {
        if (now < task.EndTime) return false;
        healed.push_back(task.GameObjID);
        return true;
    });
    return healed;
}

}  // namespace peer
