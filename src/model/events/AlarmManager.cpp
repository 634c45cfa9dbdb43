/*
 * Keeps one pending alarm per named source and rings it from Update when its time has passed. Add
 * asks a source at once, and Update asks it again after its alarm is due or, without an alarm,
 * when the waiting time is over.
 */
#include "model/events/AlarmManager.h"

#include <vector>

#include "core/GameFlow.h"
#include "core/time/RealTimer.h"
#include "model/events/GameAlarms.h"

namespace game {

void AlarmManager::State::Ask() {
    // The old alarm is dropped first, so a source that fails is left without one and is asked
    // again ten seconds later.
    alarm.reset();
    engine::guarded("an alarm", [&] { alarm = next(); });
    askAgain = RealTimer::Now() + 10s;
}

void AlarmManager::Add(std::string_view name, Source next) {
    State& source = m_sources[std::string(name)];
    source.next = std::move(next);
    source.Ask();
}
void AlarmManager::Remove(std::string_view name) {
    const auto found = m_sources.find(name);
    if (found != m_sources.end()) m_sources.erase(found);
}
void AlarmManager::Reset() {
    m_sources.clear();
    Add("Siege", NextSiegeAlarm);
    Add("SiegeEnd", NextSiegeEndAlarm);
    Add("CityReward", NextCityRewardAlarm);
    Add("Invasion", NextInvasionAlarm);
    Add("AchieveHero", NextAchieveHeroAlarm);
    AskForBuffAlarms();
}

void AlarmManager::Update() {
    if (!GameFlow::IsInGame()) return;
    std::vector<Alarm> due;  // rung after the loop, because an alarm may add and remove sources
    for (auto& [name, source] : m_sources) {
        if (source.alarm && RealTimer::IsPastTime(source.alarm->time)) {
            // The alarm is moved out before Ask, which would otherwise discard it unrung.
            due.push_back(std::move(*source.alarm));
            source.Ask();
        } else if (!source.alarm && RealTimer::IsPastTime(source.askAgain)) {
            source.Ask();
        }
    }
    for (const Alarm& alarm : due) alarm.ring(RealTimer::Now() - alarm.time);
}

}  // namespace game
