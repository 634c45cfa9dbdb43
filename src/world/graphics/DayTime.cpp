/*
 * Gives the time of day as a fraction, with noon at 0.5: fixed, from the game's clock, or from a
 * sunrise that advances as it is read.
 */
#include "world/graphics/DayTime.h"

#include <cmath>

#include "core/time/GameTimer.h"
#include "engine/Frame.h"
#include "model/User.h"

namespace game {

static constexpr float kNoon = 0.5f, kSunrise = 20;  // kSunrise in seconds
static constexpr double kDay = 900;

float Util::GetDayNightValue() {
    return kNoon;
}
float Util::GetDayNightValue_AfterLevel5() {
    if (User::UserLevel() < 5) return kNoon;
    if (DayNightForceValue >= 0 && DayNightForceValue <= 1) return DayNightForceValue;
    // A day lasts 900 seconds: 1125 on the clock leave 225, and 225 / 900 = 0.25.
    return static_cast<float>(std::fmod(std::chrono::duration<double>(GameTimer::Now()).count(), kDay) / kDay);
}
float Util::GetDayNightValue_Sunrise() {
    if (sunRiseStartTime > kSunrise) {
        sunRiseStart = false;
        return kNoon;
    }
    // Climbs from 0 to noon in 20 seconds; after 10 it is 10 / 40 = 0.25.
    const float value = sunRiseStartTime / (2 * kSunrise);
    sunRiseStartTime += static_cast<float>(engine::frame().delta);
    return value;
}

}  // namespace game
