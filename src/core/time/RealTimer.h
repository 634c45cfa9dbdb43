// The server's calendar time. Until the server has sent it, the device's.
#pragma once
#include "core/time/TSystemTimer.h"

namespace game {

// Offers one clock as UTC and as local time. The conversions from server milliseconds throw
// std::out_of_range outside kFirstMS to kLastMS.
class RealTimer final : public TSystemTimer<RealTimer, DateTime> {
public:
    // ToTicks and FromTicks count from kFirstMS too, so changing it would shift the times in saved
    // settings.
    static constexpr std::int64_t kFirstMS = -62'135'596'800'000, kLastMS = 253'402'300'799'999;  // years 1 to 9999

    static DateTime UtcNow() { return Now(); }
    static DateTime UtcNowExactly() { return NowExactly(); }
    static LocalTime LocalNow() { return ToLocalTime(Now()); }
    static LocalTime LocalNowExactly() { return ToLocalTime(NowExactly()); }
    static DateTime ToUtcTimeFrom(std::int64_t serverRealTime) { return ConvertFrom(serverRealTime); }
    static LocalTime ToLocalTimeFrom(DateTime utcTime) { return ToLocalTime(utcTime); }
    static LocalTime ToLocalTimeFrom(std::int64_t serverRealTime) { return ToLocalTime(ConvertFrom(serverRealTime)); }

private:
    friend TSingleton;
    // Reads the device's clock just once; the steady clock carries the time on.
    RealTimer() : TSystemTimer(DeviceNow()) {}
};

}  // namespace game
