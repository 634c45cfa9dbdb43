// The time of day in the game, from 0 to 1. The light of the world doesn't follow it: there it is always noon.
#pragma once

namespace game::Util {

inline float DayNightForceValue = -1;  // from 0 to 1: replaces the real time of day
inline bool sunRiseStart = false;      // a new player's first morning
inline float sunRiseStartTime = 0;     // seconds since the sunrise began

float GetDayNightValue();
float GetDayNightValue_AfterLevel5();
float GetDayNightValue_Sunrise();  // each call moves the sunrise on by a frame

}  // namespace game::Util
