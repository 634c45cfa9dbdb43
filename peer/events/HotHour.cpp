/*
 * Works out from the first login alone when the current or latest hot hour began; nothing else is
 * stored.
 */
#include "peer/events/HotHour.h"

#include "core/Enums.h"
#include "core/text/Json.h"
#include "peer/Clock.h"
#include "peer/People.h"

namespace peer {

using namespace game;

static std::int64_t BeginOf(std::int64_t firstTime, std::int64_t now) {
    constexpr std::int64_t kFirst = 25 * 60, kInterval = 6 * kHourSeconds;
    const std::int64_t since = now - firstTime - kFirst;
    // The remainder is the time since the latest start. Eight hours after the login, 7:35 have
    // passed since the first start and 1:35 since the latest, which was thus at 6:25.
    return since < 0 ? 0 : now - since % kInterval;
}
bool HotHour::IsOn(std::int64_t now) const {
    return now < BeginOf(m_firstTime, now) + kHourSeconds;
}
answer::INFO_MISSION_SCHEDULE HotHour::Event(std::int64_t now) const {
    const std::int64_t begin = BeginOf(m_firstTime, now);
    const Json::Object host{{"UserName", std::string(KnownPerson(kNeighbour).name)}};
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_Hot_Time),
            .KIND = 9500,
            .Serial = 1,
            .DataBaseID = IsOn(now) ? begin : 0,
            .BeginTime = begin,
            .EndTime = begin + kHourSeconds,
            .Properties = Json(host).Write()};
}

}  // namespace peer
