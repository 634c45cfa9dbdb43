// The cities of the field map: who holds them, and when guilds fight over them. A tower stands for its city.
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

const IQDTCity* CityRowOf(const ObjID& city);  // from whichever table has it

// Null or empty when there is none.
Ptr<const FODCity> FindCity(const ObjID& cityOrTower);
Ptr<const FODCity> GetFODCityByKIND(std::uint64_t kind);
ObjID GetFirstRunCity();                                              // the first one under siege
ObjID GetFirstRunCity(std::span<const std::uint16_t> kinds);          // the same, but only of these kinds
bool IsDuringSiegeWar();                                              // whether any city is under siege
std::vector<ObjID> GetGuildCitys(const ObjID& guild, int grade = 0);  // sorted by kind; grade 0: all grades
std::vector<ObjID> GetDisabledCity();
std::vector<ObjID> GetCityTowerIds(const ObjID& city);
bool IsSeizeCity(std::uint64_t kind);  // held by the player's guild
bool IsCapital(const ObjID& cityOrTower);

// Whether the city is under siege now. In a world war, sieges take place one after another; from a city's second siege
// on, the relay tells whose turn it is.
bool IsRunningWorldCity(const ObjID& cityOrTower);

// Times of a siege; zero without one.
std::optional<DateTime> GetNextSiegeWarRealTime(const ObjID& cityOrTower);  // none during a siege; now: none is planned
TimeSpan GetNextSiegeWarRemainRealTime(const FODCity& city);
TimeSpan GetSiegeWarRemainGameTime(const FODCity& city);
float GetSiegeWarRunTimeRatio(const FODCity& city);            // how much of it has passed, from 0 to 1
std::chrono::hours GetDestoryRepairTime(const FODCity& city);  // how long a destroyed city is out of use
TimeSpan GetRepairRemainRealTime(const FODCity& city);         // until the city is repaired; never negative
// Whether a world war's siege is due, runs, or ended no more than `endInterval` seconds ago.
bool CheckShowWorldWarSiege(const FODCity& city, std::int64_t endInterval);

std::optional<DateTime> GetFirstSiegeWarStartRealTime(const ObjID& cityOrTower);
// Start of the first siege that isn't over at `standardTime` and begins more than a day after `lastEnd`.
std::optional<DateTime> CalcNextStartRealTime_BySchedule(DateTime standardTime, const SiegeSchedule& schedule,
                                                         DateTime lastEnd);

// Whether the player's guild can attack there now. If not, the player is told why.
bool VerifyCityAttack(const ObjID& cityOrTower);
bool IsAuthorityTowerSkillUser(const ObjID& tower);  // whether the player can fire his guild's tower
}  // namespace Util

}  // namespace game
