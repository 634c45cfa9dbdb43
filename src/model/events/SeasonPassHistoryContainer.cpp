/*
 * Holds the entries of one season at a time, keyed by mission type and number, with the season's
 * number, times and buff flag beside them in m_season. SetSeasonPass replaces all of this from one
 * record, and the smaller setters change single parts. The queries join the entries with mission
 * states, the player's points and the season tables. The phase can be read in two ways:
 * CurrentState judges by the entries, CalcRemainedTime by the clock.
 */
#include "model/events/SeasonPassHistoryContainer.h"

#include <algorithm>

#include "core/events/Raise.h"
#include "core/objects/TDefaultObjContainer.inl"
#include "core/time/RealTimer.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_REWARD_INFO.h"
#include "model/User.h"
#include "model/buffs/CUserBuffManager.h"
#include "model/events/MissionScheduleContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_SEASON.h"

namespace game {
template class TDefaultObjContainer<SeasonPassHistoryContainer, std::uint64_t, SeasonPassHistoryObj,
                                    DATA_BASE_INFO_SEASON_PASS_HISTORY>;

using enum EnumSeasonPassMissionType;
using History = SeasonPassHistoryContainer::History;
using State = EnumSeasonPassState;

// Storing and looking up both build their keys here, so they have to agree on this formula. The 1
// is added so that even the type with value 0 gives a key that differs from an empty one.
static std::uint64_t KeyOf(EnumSeasonPassMissionType type, std::int32_t number) {
    return ObjID::MakeContentID(static_cast<int>(type) + 1, static_cast<std::uint32_t>(number));  // never 0
}
void SeasonPassHistoryObj::SetData(const proto::INFO_SEASON_PASS_HISTORY& record) {
    Take(HistoryID, record.HistoryID());
    Take(Season, record.Season());
    Take(HistoryNum, record.HistoryNum());
    Take(MissionType, record.Type());
    Take(Missions, record.Missions());
}
// The season isn't part of the key: day 3 of two seasons would get the same one. That's why
// SetSeason has to clear the container when the number changes.
std::uint64_t SeasonPassHistoryContainer::ExportObjID(const proto::INFO_SEASON_PASS_HISTORY& record) {
    return KeyOf(static_cast<EnumSeasonPassMissionType>(record.Type()), record.HistoryNum());
}
void SeasonPassHistoryContainer::OnPostProcessData(eObjContainerProcess result, const std::uint64_t&,
                                                   const Ptr<SeasonPassHistoryObj>& entry,
                                                   DATA_BASE_INFO_SEASON_PASS_HISTORY* event) {
    if (!event || result == eObjContainerProcess::PostFailed) return;
    event->DatabaseID = entry->HistoryID;
    // The event struct carries another ID of its own, so those who listen for this one are reached
    // only by this extra call.
    Raise(GameEvent::ID::DATA_BASE_INFO_SEASON_PASS_HISTORY, *event);
}

// The season

static const COMMON_PASS_SEASON_INFO::tagSEASONINFO* RowOf(std::int32_t season) {
    return COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO(season);
}
void SeasonPassHistoryContainer::SetSeason(std::int32_t season) {
    // The same season again keeps its entries, times and buffs.
    if (season == m_season.number) return;
    Clear();
    SetBuffState(false);
    // Members that aren't named here go back to their defaults, so the times become 0 until
    // SetSeasonTimes is called.
    m_season = {.number = season};
}
// Looks up the buffs by the current season number, so the season must be set first. Switching off,
// or a season without a table row, passes an empty list for the same contributor; in the second
// case hasBuff still becomes true.
void SeasonPassHistoryContainer::SetBuffState(bool on) {
    m_season.hasBuff = on;
    const auto* const row = on ? RowOf(m_season.number) : nullptr;
    User::CUserBuffManager().Grant({eBuffContributor::SeasonPass}, row ? row->lstBuffs : List<ObjID>());
}
void SeasonPassHistoryContainer::SetSeasonTimes(std::int64_t begin, std::int64_t activeEnd, std::int64_t seasonEnd) {
    m_season.begin = begin;
    m_season.activeEnd = activeEnd;
    m_season.end = seasonEnd;
}
void SeasonPassHistoryContainer::SetSeasonPass(const proto::INFO_SEASON_PASS& record) {
    // SetSeason does nothing when the number is unchanged, so old entries must be removed here. It
    // must also run before the buffs, which need the new number, and before the times, which it
    // would reset to 0.
    Clear();
    SetSeason(record.Season());
    Upsert(record.HistoryData());
    SetBuffState(record.SeasonBuffState());
    SetSeasonTimes(record.BeginTime(), record.ActiveEndTime(), record.SeasonEndTime());
}

EnumSeasonPassState SeasonPassHistoryContainer::CurrentState() const {
    if (Count() == 0) return State::None;
    // A single entry of type None marks the break, whatever other entries exist.
    return m_byType->contains(None) ? State::BreakTime : State::Progress;
}
// Highest number among the entries of this type: days 1, 2 and 3 give 3, no entries give 0.
std::int32_t SeasonPassHistoryContainer::LastOf(EnumSeasonPassMissionType type) const {
    std::int32_t last = 0;
    for (const std::uint64_t id : m_byType->GetValues(type)) last = std::max(last, GetData(id)->HistoryNum);
    return last;
}

// Missions

History SeasonPassHistoryContainer::Get_SeasonPassHistoryObj(EnumSeasonPassMissionType type,
                                                             std::int32_t number) const {
    return GetData(KeyOf(type, number));
}
std::vector<History> SeasonPassHistoryContainer::Get_SeasonPassHistoryList(EnumSeasonPassMissionType type) const {
    std::vector<History> entries;
    for (const std::uint64_t id : m_byType->GetValues(type)) {
        History entry = GetData(id);
        // With entries for days 1 to 3, Daily returns only that of day 3, while Weekly returns
        // those of all weeks.
        if (type != Daily || entry->HistoryNum == CurrentDays()) entries.push_back(std::move(entry));
    }
    return entries;
}
static void AddCompleted(std::vector<ObjID>& missions, const SeasonPassHistoryObj& entry, bool bought) {
    for (const std::uint64_t kind : entry.Missions) {
        const auto mission = User::MissionContainer().GetMission(kind);
        if (!mission || mission->State != EnumMissionState::MissionCompleted) continue;
        // A completed mission without a table row is left out, since it's unknown whether it needs
        // the bought pass. PremiumState 0 is open to everyone.
        const auto* const row = COMMON_PASS_SEASON_INFO::Instance().SearchToMissioKIND(mission->KIND());
        if (row && (row->PremiumState == 0 || bought)) missions.push_back(mission->MyObjID);
    }
}
// Daily covers only the newest day, because the list is cut there. The overload with a number also
// reaches earlier days.
std::vector<ObjID> SeasonPassHistoryContainer::Get_ComplateMissions(EnumSeasonPassMissionType type, bool bought) const {
    std::vector<ObjID> missions;
    for (const History& entry : Get_SeasonPassHistoryList(type)) AddCompleted(missions, *entry, bought);
    return missions;
}
std::vector<ObjID> SeasonPassHistoryContainer::Get_ComplateMissions(EnumSeasonPassMissionType type, std::int32_t number,
                                                                    bool bought) const {
    std::vector<ObjID> missions;
    if (const History entry = Get_SeasonPassHistoryObj(type, number)) AddCompleted(missions, *entry, bought);
    return missions;
}

// Tiers

static auto TiersOf(std::int32_t season) {
    return COMMON_PASS_SEASON_REWARD_INFO::Instance().GetCollectTIER(season);
}
// Compares the player's points with the highest NeedPoint of all tiers: if that is 300, 299 points
// give false and 300 give true. A season without a table row or without tiers gives false.
bool SeasonPassHistoryContainer::SeasonPointisMax() const {
    const auto* const row = RowOf(m_season.number);
    const auto most = TiersOf(m_season.number).Max(&COMMON_PASS_SEASON_REWARD_INFO::tagTIER::NeedPoint);
    return row && most &&
           User::ResourcePointContainer().GetAmount(static_cast<EnumResourcePoint>(row->ResourceKIND)) >= *most;
}
std::int64_t SeasonPassHistoryContainer::GetMaxTier() const {
    return TiersOf(m_season.number).Max(&COMMON_PASS_SEASON_REWARD_INFO::tagTIER::PassTier).value_or(0);
}
std::int64_t SeasonPassHistoryContainer::GetSeasonFromResourceKIND(std::uint64_t resourceKind) {
    for (const auto& season : COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO()) {
        if (season.ResourceKIND == resourceKind) return season.SEASON;
    }
    return 0;
}
std::int64_t SeasonPassHistoryContainer::Get_TargetSeasonToItem(const COMMON_ITEM_INFO::tagTABLE& item) {
    if (static_cast<EnumItemType>(item.Type) != EnumItemType::SEASONPASS) return 0;
    ObjID points;
    for (const ObjID& property : item.Properties) {
        // The loop doesn't stop at a match, so the last resource among the properties decides.
        if (property.Category() == EnumCategory::Resource) points = property;
    }
    return points.IsEmpty() ? 0 : GetSeasonFromResourceKIND(points.KIND());
}

// Times

std::pair<bool, std::string> SeasonPassHistoryContainer::CanOpenSeasonPassUI() const {
    using Table = COMMON_PASS_SEASON_INFO;
    // The checks run in this order, and the player sees only the reason of the first that fails.
    if (RuntimeData::IsInAwayServer()) return {false, Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS")};
    constexpr std::int64_t kDay = 86'400;
    // Measures from the server's creation to the end of the active part, not to the present. With
    // a display date of 10 days, a distance of exactly 864'000 seconds is still refused and one
    // second more passes.
    if (m_season.activeEnd - User::Instance().ServerCreateTime <= Table::SEASON_PASS_DISPLAY_DATE * kDay) {
        return {false, Util::Text("COMMON_UI_SEASON_END_1")};  // the server is too young
    }
    if (User::GetCastleLevel() < Table::SEASON_PASS_START_LEVEL) {
        return {false, Util::TextFormat("MISSION_QUEST_NEED_REQUIREMENT", int{Table::SEASON_PASS_START_LEVEL})};
    }
    if (!User::MissionScheduleContainer().GetServerScheduleObj(EnumEventCategory::Event_Season_PassEvent)) {
        return {false, Util::Text("COMMON_UI_SEASON_END")};
    }
    return {true, {}};
}
// Season times are in seconds, but the timer takes milliseconds.
static TimeSpan Until(std::int64_t seconds) {
    return RealTimer::GetTimeSpanFrom(seconds * 1000);
}
std::pair<EnumSeasonPassState, TimeSpan> SeasonPassHistoryContainer::CalcRemainedTime() const {
    if (m_season.number < 0) return {State::None, {}};
    // The earlier end must be tested first. If the active part ends in 2 hours and the season in
    // 26, the result is Progress with 2 hours; 3 hours later it's BreakTime with 23.
    if (const TimeSpan left = Until(m_season.activeEnd); left > 0ms) return {State::Progress, left};
    if (const TimeSpan left = Until(m_season.end); left > 0ms) return {State::BreakTime, left};
    return {State::None, {}};
}
TimeSpan SeasonPassHistoryContainer::CalcRemainedTimeWeek(int week) const {
    constexpr std::int64_t kWeek = 604'800;
    // Week 1 begins with the season, week 3 begins 1'209'600 seconds later. Weeks outside 1 to 4
    // give an empty span.
    return week < 1 || week > 4 ? TimeSpan() : Until(m_season.begin + (week - 1) * kWeek);
}

}  // namespace game
