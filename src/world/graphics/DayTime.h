// How far a day of the game has come, from 0 to 1. The light of the world doesn't follow it: noon stays.
#pragma once

namespace game::Util {

inline float DayNightForceValue = -1;  // from 0 to 1 it counts instead
inline bool sunRiseStart = false;      // a new player's first morning
inline float sunRiseStartTime = 0;     // seconds of it that have passed

float GetDayNightValue();
float GetDayNightValue_AfterLevel5();
float GetDayNightValue_Sunrise();  // goes on with each frame that asks

}  // namespace game::Util
