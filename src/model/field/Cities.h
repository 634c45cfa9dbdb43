// The cities of the field map: which there are and whose, and when guilds fight over them. A tower stands for its city.
//     if (const auto city = Util::FindCity(towerID); city && city->IsDuringSiegeWar()) ...
#pragma once
#include <chrono>
#include <optional>
#include <span>
#include <vector>

#include "core/ObjID.h"
#include "core/Ptr.h"
#include "core/time/Time.h"
#include "data/rows/Periods.h"

namespace game {
struct FODCity;
struct IQDTCity;

// Sieges come every few weeks, the first one some days after the server began.
struct SiegeSchedule {
    int delayDay = 0, weekCycle = 1, weekCycleDelay = 0;
    DurWeek week;
    DurTime time;
};

namespace Util {
constexpr bool IsNormalCity(std::uint64_t kind) {
    return 1 <= kind && kind <= 998;
}
constexpr bool IsWorldWarCity(std::uint64_t kind) {
    return 1001 <= kind && kind <= 1998;
}

const IQDTCity* CityRowOf(const ObjID& city);  // of whichever table has it

// Null or empty when there is none.
Ptr<const FODCity> FindCity(const ObjID& cityOrTower);
Ptr<const FODCity> GetFODCityByKIND(std::uint64_t kind);
ObjID GetFirstRunCity();                                              // under siege
ObjID GetFirstRunCity(std::span<const std::uint16_t> kinds);          // one of these
bool IsDuringSiegeWar();                                              // anywhere
std::vector<ObjID> GetGuildCitys(const ObjID& guild, int grade = 0);  // by kind; of that grade, if one is named
std::vector<ObjID> GetDisabledCity();
std::vector<ObjID> GetCityTowerIds(const ObjID& city);
bool IsSeizeCity(std::uint64_t kind);  // by the player's guild
bool IsCapital(const ObjID& cityOrTower);

// Under siege now. Cities of a world war come one after the other: from the second siege on its relay tells which.
bool IsRunningWorldCity(const ObjID& cityOrTower);

// Times of a siege. Without one they are zero, or no date.
std::optional<DateTime> GetNextSiegeWarRealTime(const ObjID& cityOrTower);  // none while one runs
TimeSpan GetNextSiegeWarRemainRealTime(const FODCity& city);
TimeSpan GetSiegeWarRemainGameTime(const FODCity& city);
float GetSiegeWarRunTimeRatio(const FODCity& city);                          // how much of it has passed, from 0 to 1
std::chrono::hours GetDestoryRepairTime(const FODCity& city);                // that a destroyed one lies idle
TimeSpan GetRepairRemainRealTime(const FODCity& city);                       // until it is back; never below zero
bool CheckShowWorldWarSiege(const FODCity& city, std::int64_t endInterval);  // on, or over for no more seconds

std::optional<DateTime> GetFirstSiegeWarStartRealTime(const ObjID& cityOrTower);
// The next one after this time that begins more than a day after the end of the last.
std::optional<DateTime> CalcNextStartRealTime_BySchedule(DateTime standardTime, const SiegeSchedule& schedule,
                                                         DateTime lastEnd);

// Whether the player's guild may attack there now. He is told why not.
bool VerifyCityAttack(const ObjID& cityOrTower);
bool IsAuthorityTowerSkillUser(const ObjID& tower);  // whether he may fire the tower of his guild
}  // namespace Util

}  // namespace game
