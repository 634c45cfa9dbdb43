// The server's game time, which has its own starting point. Until the server has sent it, the time counts from the
// first use of this clock.
#pragma once
#include "core/time/TSystemTimer.h"

namespace game {

class GameTimer final : public TSystemTimer<GameTimer, TimeSpan> {
public:
    static constexpr std::int64_t kLastMS = 922'337'203'685'477, kFirstMS = -kLastMS;  // some 29,000 years

    static TimeSpan ConvertFromSecond(std::int64_t seconds) {
        return ConvertFrom(seconds > kLastMS / 1000    ? INT64_MAX
                           : seconds < kFirstMS / 1000 ? INT64_MIN
                                                       : seconds * 1000);
    }

private:
    friend TSingleton;
    GameTimer() : TSystemTimer(TimeSpan()) {}
};

}  // namespace game
