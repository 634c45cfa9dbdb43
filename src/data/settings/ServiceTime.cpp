/*
 * Keeps the server times from the login in LocalData and measures the service's age from the
 * creation time.
 */
#include "data/settings/ServiceTime.h"

#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"

namespace game::Util {

bool SetGameServerTime(std::int64_t ServerCreateTime, std::int64_t ServerStartTime) {
    const std::int64_t before = LocalData::ServerStartTime;
    LocalData::ServerCreateTime = ServerCreateTime;
    LocalData::ServerStartTime = ServerStartTime;
    // While 0 is stored, there is no earlier start to compare with.
    return before != 0 && before != ServerStartTime;
}

DateTime GetServiceStartTime() {
    return ConvertUTCSecondsToDateTime(LocalData::ServerCreateTime);
}
TimeSpan GetServiceTime() {
    return RealTimer::UtcNow() - GetServiceStartTime();
}

}  // namespace game::Util
