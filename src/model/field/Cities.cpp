/*
 * Answers questions about cities: where they are in their sieges, who holds them, when the next
 * siege starts and whether the player's guild may attack. Functions that take a city or a tower go
 * through FindCity, which leads from a tower to its city. Current state comes from the field's
 * objects, while grades, limits and schedules come from data tables, and either may lack an entry.
 * Two clocks are in use: progress of a siege is measured in game time, but schedules and repairs
 * in real time, so their values must not be mixed.
 */
#include "model/field/Cities.h"

#include <algorithm>
#include <cmath>

#include "core/PlayerMessage.h"
#include "core/time/GameTimer.h"
#include "core/time/RealTimer.h"
#include "data/loading/QdtManager.h"
#include "data/shown/CityText.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_ROLE_INFO.h"
#include "data/tables/COMMON_SIEGE_INFO.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/SiegeWarRelayContainer.h"
#include "model/guild/GuildMemberContainer.h"

namespace game {

using std::chrono::days;
using std::chrono::weeks;

// Finding cities

static bool IsOfKind(const Ptr<const FODCity>& city, std::uint64_t kind) {
    return city->MyObjID.KIND() == kind;
}
template <class Wanted>
static std::vector<ObjID> CitiesThat(const Wanted& wanted) {
    std::vector<ObjID> found;
    for (const auto& city : Field::FieldObjectContainer().Cities()) {
        if (wanted(*city)) found.push_back(city->MyObjID);
    }
    // Sorted by kind, so that the result doesn't depend on the order in which the container holds
    // the cities.
    std::ranges::sort(found, {}, &ObjID::KIND);
    return found;
}

const IQDTCity* Util::CityRowOf(const ObjID& city) {
    return QdtManager::GetQDTCity<IQDTCity>(static_cast<std::int64_t>(city.KIND()));
}
Ptr<const FODCity> Util::FindCity(const ObjID& cityOrTower) {
    const FieldObjectContainer& objects = Field::FieldObjectContainer();
    if (cityOrTower.Category() != EnumCategory::CityTower) return objects.GetGlobalObjectData<FODCity>(cityOrTower);
    const auto tower = objects.GetData<FODCityTower>(cityOrTower);
    // Null also if the tower itself isn't known, since only its object tells which city it belongs
    // to.
    return tower ? objects.GetGlobalObjectData<FODCity>(tower->OwnerCityID) : nullptr;
}
Ptr<const FODCity> Util::GetFODCityByKIND(std::uint64_t kind) {
    const auto cities = Field::FieldObjectContainer().Cities();
    const auto found = std::ranges::find_if(cities, [kind](const auto& city) { return IsOfKind(city, kind); });
    return found != cities.end() ? *found : nullptr;
}
template <class Wanted>
static ObjID FirstRunCity(const Wanted& isWanted) {
    for (const auto& city : Field::FieldObjectContainer().Cities()) {
        // The first in the container's order, which needn't be the one with the lowest kind.
        if (city->IsDuringSiegeWar() && isWanted(city->MyObjID.KIND())) return city->MyObjID;
    }
    return {};
}
ObjID Util::GetFirstRunCity() {
    return FirstRunCity([](std::uint64_t) { return true; });
}
ObjID Util::GetFirstRunCity(std::span<const std::uint16_t> kinds) {
    return FirstRunCity([kinds](std::uint64_t kind) { return std::ranges::count(kinds, kind) > 0; });
}
bool Util::IsDuringSiegeWar() {
    return !GetFirstRunCity().IsEmpty();
}
std::vector<ObjID> Util::GetGuildCitys(const ObjID& guild, int grade) {
    // A grade of 0 stands for cities of all grades.
    return CitiesThat([&](const FODCity& city) { return city.IsHeldBy(guild) && (grade == 0 || city.Level == grade); });
}
std::vector<ObjID> Util::GetDisabledCity() {
    return CitiesThat([](const FODCity& city) { return city.CityStatus == EnumCityStatus::Disabled; });
}
std::vector<ObjID> Util::GetCityTowerIds(const ObjID& city) {
    std::vector<ObjID> found;
    for (const auto& tower : Field::FieldObjectContainer().CityTowers()) {
        const auto* const row = QdtManager::GetQDTTower<IQDTTower>(static_cast<std::int64_t>(tower->MyObjID.KIND()));
        // The link comes from the tower's table row, so this works without the city's object.
        // Towers without a row are left out.
        if (row && row->GetLinkCity().ContentID() == city.ContentID()) found.push_back(tower->MyObjID);
    }
    return found;
}
bool Util::IsSeizeCity(std::uint64_t kind) {
    const auto city = GetFODCityByKIND(kind);
    return city && city->IsHeldBy(User::Instance().GuildID);
}
bool Util::IsCapital(const ObjID& cityOrTower) {
    const auto city = FindCity(cityOrTower);
    // If the city's object isn't known, the given id is compared itself, so the capital is
    // recognised by its id alone.
    return (city ? city->MyObjID : cityOrTower).KIND() == COMMON_ROLE_INFO::SERVER_CAPITAL_KIND;
}

// Sieges

bool Util::IsRunningWorldCity(const ObjID& cityOrTower) {
    const auto city = FindCity(cityOrTower);
    if (!city || !city->IsDuringSiegeWar()) return false;
    // With a SiegeWarCnt of 2 or more, the city's own state isn't enough, and the relay container
    // decides.
    return city->SiegeWarCnt < 2 || Global::SiegeWarRelayContainer().IsRunningSiegeWar(city->MyObjID.KIND());
}

std::optional<DateTime> Util::GetNextSiegeWarRealTime(const ObjID& cityOrTower) {
    const auto city = FindCity(cityOrTower);
    if (!city || city->IsDuringSiegeWar()) return {};
    // A start that has already passed is given as now, so callers don't get a time in the past.
    return std::max(ConvertUTCSecondsToDateTime(city->NextStartRealTime), RealTimer::UtcNow());
}
TimeSpan Util::GetNextSiegeWarRemainRealTime(const FODCity& city) {
    if (city.IsDuringSiegeWar() || city.NextStartRealTime < 1) return {};
    // The city keeps seconds, while the timer is given milliseconds.
    return RealTimer::GetTimeSpanFrom(city.NextStartRealTime * 1000);
}
TimeSpan Util::GetSiegeWarRemainGameTime(const FODCity& city) {
    return city.IsDuringSiegeWar() ? GameTimer::GetTimeSpanFrom(city.EndGameTime * 1000) : TimeSpan();
}
float Util::GetSiegeWarRunTimeRatio(const FODCity& city) {
    const TimeSpan total = std::chrono::seconds(city.EndGameTime - city.StartGameTime);
    // The test of `total` also prevents a division by zero when start and end are equal.
    if (!city.IsDuringSiegeWar() || total <= TimeSpan()) return 0;
    // With 900 of 3600 seconds left, 1 - 0.25 gives 0.75. The clamp below holds the result in
    // range when the clock is before the start or past the end.
    const double passed =
        1 - static_cast<double>(GetSiegeWarRemainGameTime(city).count()) / static_cast<double>(total.count());
    return static_cast<float>(std::clamp(passed, 0.0, 1.0));
}
std::chrono::hours Util::GetDestoryRepairTime(const FODCity& city) {
    const auto kind = static_cast<std::int64_t>(city.MyObjID.KIND());
    const auto& table = COMMON_SIEGE_INFO::Instance();
    // Each step may come up empty, and then the repair time is 0 hours. Cities that aren't normal
    // ones have no row looked up.
    const auto* const row = IsNormalCity(city.MyObjID.KIND()) ? table.GetTABLE(kind) : nullptr;
    const auto* const grade = row ? table.GetCITYGRADE(row->Grade) : nullptr;
    return std::chrono::hours(grade ? grade->DestroyRepairTime : 0);
}
TimeSpan Util::GetRepairRemainRealTime(const FODCity& city) {
    const DateTime end = ConvertUTCSecondsToDateTime(city.EndRealTime) + GetDestoryRepairTime(city);
    // Zero once the repair is over, not a negative time.
    return std::max(end - RealTimer::UtcNow(), TimeSpan());
}
bool Util::CheckShowWorldWarSiege(const FODCity& city, std::int64_t endInterval) {
    if (!IsWorldWarCity(city.MyObjID.KIND())) return false;
    if (city.ScheduleStatus != EnumSiegeWarStatus::None) return true;
    // Keeps the siege on show for `endInterval` seconds after its end: if it ended at 1000 and the
    // interval is 600, up to and including 1600. An end of 0 means that there was none.
    return city.EndRealTime > 0 && ConvertUTCSecondsToDateTime(city.EndRealTime + endInterval) >= RealTimer::UtcNow();
}

// Schedule of the sieges

// The server counts weeks from the beginning of 1970, which was a Thursday. So its weeks begin on Thursdays.
static DateTime InWeek(DateTime thursday, EnumDayOfWeek day, TimeSpan time) {
    // Relies on days numbered with Thursday as 4: Thursday gives 7 % 7 = 0 and Wednesday, as 3,
    // gives 6, the last day of such a week.
    const int sinceThursday = (static_cast<int>(day) + 3) % 7;
    // Whole days in `time` are dropped, so 26 hours count as 2.
    return thursday + days(sinceThursday) + time % days(1);
}

std::optional<DateTime> Util::CalcNextStartRealTime_BySchedule(DateTime standardTime, const SiegeSchedule& schedule,
                                                               DateTime lastEnd) {
    constexpr int kTries = 10;
    const int cycle = schedule.weekCycle;  // 0: the siege isn't repeated
    // Rounds to the nearest week, not down. The loop therefore starts one week earlier: 10.6 gives
    // 11 and starts in week 10, the current one, while 10.4 gives 10 and starts in week 9.
    auto week = std::llrint(static_cast<double>(ConvertDateTimeToUTCSeconds(standardTime)) /
                            static_cast<double>(std::chrono::seconds(weeks(1)).count()));
    // Moves up to the next multiple of the cycle, then back by the delay. For week 11 and a cycle
    // of 4, 11 % 4 = 3 adds 1 and gives 12; a delay of 1 makes it 11 again. A negative delay
    // counts as 0.
    if (cycle > 1) week += (cycle - week % cycle) % cycle - std::max(schedule.weekCycleDelay, 0);
    // Cut to the start of the day, so that `delayDay` counts from there whatever the hour of
    // creation.
    const auto serverBegan = std::chrono::floor<days>(User::Instance().GetServerCreateDateTime());
    for (int i = 0; i < kTries; ++i) {
        // With a cycle of 0, each try looks at the same week, so a siege that isn't repeated gets
        // no later date.
        const DateTime thursday = DateTime(weeks(week - 1 + i * cycle));
        const DateTime start = InWeek(thursday, schedule.week.Start, schedule.time.Start);
        const DateTime end = InWeek(thursday, schedule.week.End, schedule.time.End);
        // Testing the end against `standardTime`, not the start, lets a siege that is already
        // running count. The start must also lie more than a day after the last end.
        if (start > lastEnd + days(1) && end > standardTime && start > serverBegan + days(schedule.delayDay))
            return start;
    }
    return {};
}
std::optional<DateTime> Util::GetFirstSiegeWarStartRealTime(const ObjID& cityOrTower) {
    const auto known = FindCity(cityOrTower);
    const ObjID city = known ? known->MyObjID : cityOrTower;
    const auto& table = COMMON_SIEGE_INFO::Instance();
    const bool isNormal = city.Category() == EnumCategory::City && IsNormalCity(city.KIND());
    const auto* const row = isNormal ? table.GetTABLE(static_cast<std::int64_t>(city.KIND())) : nullptr;
    const auto* const grade = row ? table.GetCITYGRADE(row->Grade) : nullptr;
    // The lists must not be empty, because front() is called on both below.
    if (!grade || row->Week.empty() || row->Time.empty()) return {};
    const SiegeSchedule schedule{grade->DelayDay, grade->WeekCycle, grade->WeekCycleDelay, row->Week.front(),
                                 row->Time.front()};
    const DateTime from = ConvertUTCSecondsToDateTime(User::Instance().ServerCreateTime) + days(grade->DelayDay);
    // The default DateTime is the beginning of 1970, so the rule about the last end rules nothing
    // out here.
    return CalcNextStartRealTime_BySchedule(from, schedule, DateTime());
}

// Attacks

static bool Refuse(const std::string& why) {
    // Returns false, so that a caller can show the reason and refuse in one statement.
    PlayerMessage::Toast(why);
    return false;
}

// A guild can hold only so many cities in all and of each grade, and some grades only after others.
static bool MayHoldOneMore(const IQDTCity& target, const IQDTCItyGrade& grade) {
    int all = 0, ofGrade = 0, asked = 0;
    const auto conditions = grade.GetConditionGrade();
    for (const ObjID& city : Util::GetGuildCitys(User::Instance().GuildID)) {
        ++all;
        const auto* const row = Util::CityRowOf(city);
        // A city without a row still counts towards the total, but not towards any grade.
        if (!row) continue;
        if (row->GetGrade() == target.GetGrade()) ++ofGrade;
        if (std::ranges::count(conditions, row->GetGrade()) > 0) ++asked;
    }
    if (const int limit = COMMON_SIEGE_INFO::CITY_SIEGE_LIMIT_COUNT; all >= limit) {
        // Asks about one city more, so a guild that already holds as many as the limit is refused.
        return Refuse(Util::TextFormat("COMMON_OCCUPATION_CITY_ER_RULE_03", limit));
    }
    if (ofGrade >= grade.GetSeizeLimit()) {
        const std::string name = Util::TextCityGrade(target);
        return Refuse(Util::TextFormat("COMMON_OCCUPATION_CITY_ER_RULE_04", name, name, grade.GetSeizeLimit()));
    }
    // An empty list or a 0 in it lifts the condition. Otherwise one held city of any listed grade
    // is enough.
    const bool isRestricted = !conditions.empty() && std::ranges::count(conditions, 0) == 0;
    return !isRestricted || asked > 0 || Refuse(Util::Text("COMMON_OCCUPATION_CITY_ER_RULE_01"));
}

bool Util::VerifyCityAttack(const ObjID& cityOrTower) {
    const auto city = FindCity(cityOrTower);
    const auto* const row = city ? Util::CityRowOf(city->MyObjID) : nullptr;
    const auto* const grade =
        row ? QdtManager::GetQDTCityGrade<IQDTCItyGrade>(row->GetKIND(), row->GetGrade()) : nullptr;
    // Unknown cities and missing rows are refused without a message, unlike the cases below.
    if (!grade) return false;
    if (!city->IsDuringSiegeWar()) {
        PlayerMessage::Notice("", Text("E_FIELD_EVENT_CITY_NOT_RUN"));
        return false;
    }
    const ObjID& guild = User::Instance().GuildID;
    if (guild.IsEmpty()) return Refuse(Text("E_FIELD_EVENT_CITY_NOT_ATTACK_GUILD"));
    // If the guild is the one in PreSeizedGuildID, the limits aren't checked and no message about
    // them appears.
    return city->PreSeizedGuildID == guild || MayHoldOneMore(*row, *grade);
}

// Allowed for those who lead a rally at the tower, and for the guild's highest ranks.
bool Util::IsAuthorityTowerSkillUser(const ObjID& towerID) {
    const auto tower = Field::FieldObjectContainer().GetData<FODCityTower>(towerID);
    // Without the test for 0, a player with no guild would match a tower whose GuildID is 0.
    if (!tower || User::GuildDBID() == 0 || tower->GuildID != User::GuildDBID()) return false;
    const auto isMine = [](const auto& rally) { return rally->OwnerID == User::ObjID(); };
    if (std::ranges::any_of(Field::FieldTaskContainer().GetTaskList_CityRally(towerID), isMine)) return true;
    const GuildMemberObj* const me = GuildMemberContainer::MyMember();
    return me && me->Rank >= EnumGuildMemberRank::R4;
}

}  // namespace game
