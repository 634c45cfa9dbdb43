/*
 * Turns the server's records of guild invader events into objects and works out the state of a
 * defence or raid from the clock. The container picks the object type from the kind inside the
 * event id, and SetData then fills the object. Both record types share the season part, while the
 * defence and the raid first run the base SetData and then read their own values from the JSON
 * text in Properties. CalcState stores nothing, so its answer can change between two calls without
 * a new record. The summoned monsters are kept apart from the events, in a map of their own.
 */
#include "model/guild/GuildInvaderEventContainer.h"

#include <algorithm>

#include "core/objects/TDefaultObjContainer.inl"
#include "core/text/JsonRecord.h"
#include "core/time/RealTimer.h"
#include "data/tables/COMMON_GUILD_INVADER_EVENT_INFO.h"
#include "net/messages/Take.h"
#include "net/proto/INFO_GUILD.h"

namespace game {
// Builds the container's members here, because their definitions come from the .inl file and not
// from the header.
template class TDefaultObjContainer<GuildInvaderEventContainer, std::uint64_t, GuildInvaderEventObj,
                                    DATA_BASE_INFO_GUILD_INVADER_EVENT>;

using State = GuildInvaderState;
using InvaderTable = COMMON_GUILD_INVADER_EVENT_INFO;
static constexpr auto& At = Util::ConvertUTCSecondsToDateTime;

// Any event

template <class Record>
void GuildInvaderEventObj::SetSeason(const Record& record) {
    Take(Season, record.Season());
    SeasonActiveStart = At(record.SeasonActiveStartUTC());
    SeasonActiveEnd = At(record.SeasonActiveEndUTC());
    SeasonUnActiveStart = At(record.SeasonUnActiveStartUTC());
    SeasonUnActiveEnd = At(record.SeasonUnActiveEndUTC());
    // The two parts may come in either order. With an active part from day 1 to 20 and an inactive
    // one from 20 to 25, the season runs from 1 to 25.
    SeasonStart = std::min(SeasonActiveStart, SeasonUnActiveStart);
    SeasonEnd = std::max(SeasonActiveEnd, SeasonUnActiveEnd);
    // The daily hours are kept as offsets from midnight, so 36000 means 10:00 on whichever day is
    // asked for.
    DailyStart = std::chrono::seconds(record.DailyStartSec());
    DailyEnd = std::chrono::seconds(record.DailyEndSec());
    Take(TicketCount, record.TicketCount());
    Take(EventTimeRepo, record.EventTimeRepo());
}
// A season record leaves the current run, its round and the test options as they were.
void GuildInvaderEventObj::SetData(const proto::INFO_GUILD_INVADER_EVENT_SEASON& record) {
    SetSeason(record);
}
void GuildInvaderEventObj::SetData(const proto::INFO_GUILD_INVADER_EVENT& record) {
    SetSeason(record);
    BeginTime = At(record.BeginTime());
    EndTime = At(record.EndTime());
    Take(RewardState, record.RewardState());
    Take(ProcessingKIND, record.ProcessingKIND());
    // Needs the ProcessingKIND taken just above. A kind without a table row gives round 0.
    const auto* const round = InvaderTable::Instance().GetRANK(ProcessingKIND);
    Round = round ? static_cast<std::int32_t>(round->UIRank) : 0;
    RoundBeginTime = TimeSpan(record.RoundBeginTime());
    RoundEndTime = TimeSpan(record.RoundEndTime());
    // Without this, options missing from the new record would stay set, and emplace would keep the
    // old values of repeated ones.
    TestOptions.clear();
    for (const auto& option : record.TestOptions()) {
        TestOptions.emplace(static_cast<EnumGuildTestOptionType>(option.KIND()),
                            Taken<std::vector<std::int64_t>>(option.Values()));
    }
}
bool GuildInvaderEventObj::HasTestOption(EnumGuildTestOptionType type) const {
    return TestOptions.contains(type);
}

static DateTime MidnightOf(DateTime time) {
    return std::chrono::floor<std::chrono::days>(time);
}
DateTime GuildInvaderEventObj::CalcDailyStartTime(DateTime now) const {
    return MidnightOf(now) + DailyStart;
}
DateTime GuildInvaderEventObj::CalcDailyEndTime(DateTime now) const {
    return MidnightOf(now) + DailyEnd;
}
// Adds a day even if today's start is still ahead: at 05:00 with a start at 10:00, the result is
// 10:00 tomorrow.
DateTime GuildInvaderEventObj::CalcDailyNextStartTime(DateTime now) const {
    return CalcDailyStartTime(now) + std::chrono::days(1);
}

// The defence

struct RoundResult {
    std::uint32_t KIND = 0, Value = 0;
    JSON_RECORD(KIND, Value)
};
struct InvaderDefProperty {
    std::int32_t LoseCount = 0;
    std::int64_t RBEnd = 0;
    std::int32_t Tier = 0, PrevTier = 0, TierChanged = 0, RewardKIND = 0;
    std::vector<RoundResult> Results;
    JSON_RECORD(LoseCount, RBEnd, Tier, PrevTier, TierChanged, RewardKIND, Results)
};

void GuildInvaderDefenseObj::SetData(const proto::INFO_GUILD_INVADER_EVENT& record) {
    GuildInvaderEventObj::SetData(record);
    // These three are reset before the text is read, so they are empty if it can't be parsed. The
    // tier fields and RewardRoundKIND keep their earlier values in that case.
    LoseCount = 0;
    RoundBattleEndTime = {};
    RoundResults.clear();
    const auto defense = Util::JsonToObject<InvaderDefProperty>(Taken<std::string>(record.Properties()));
    if (!defense) return;
    LoseCount = defense->LoseCount;
    RoundBattleEndTime = TimeSpan(defense->RBEnd);
    Tier = defense->Tier;
    PrevTier = defense->PrevTier;
    TierChangedCount = defense->TierChanged;
    RewardRoundKIND = defense->RewardKIND;
    // If a round is listed twice, the later result wins.
    for (const RoundResult& result : defense->Results) RoundResults[result.KIND] = result.Value;
}

State GuildInvaderDefenseObj::CalcState() const {
    const DateTime now = RealTimer::UtcNow();
    // The end is excluded, so a moment on the border of two periods belongs to the later one only.
    const auto isIn = [&](DateTime begin, DateTime end) { return begin <= now && now < end; };
    // The inactive part of the season also counts as SeasonOFF, since the active part must hold as
    // well.
    if (!isIn(SeasonStart, SeasonEnd) || !isIn(SeasonActiveStart, SeasonActiveEnd)) return State::SeasonOFF;
    // On the day a run ends, its own times decide and the daily hours are ignored. For a run from
    // 20:00 to 20:30, 19:00 gives Ready, 20:10 Processing and 20:30 Complete.
    if (MidnightOf(now) == MidnightOf(EndTime)) {  // a run takes place today
        return now < BeginTime ? State::Ready : now < EndTime ? State::Processing : State::Complete;
    }
    // With daily hours from 10:00 to 22:00, 09:59 gives DailyPrev, 10:00 Ready and 22:00
    // DailyAfter.
    if (now < CalcDailyStartTime(now)) return State::DailyPrev;
    return now < CalcDailyEndTime(now) ? State::Ready : State::DailyAfter;
}
// The first round depends on the tier from the last record that could be parsed; a tier without a
// row gives 0.
std::int64_t GuildInvaderDefenseObj::GetDefaultStartRankKIND() const {
    const auto* const tier = InvaderTable::Instance().GetDEFENSETIER(Tier);
    return tier ? tier->BeginRANK : 0;
}
static int CountOf(const HashMap<std::uint32_t, std::uint32_t>& results, std::uint32_t wanted) {
    return static_cast<int>(std::ranges::count(results, wanted, [](const auto& result) { return result.second; }));
}
int GuildInvaderDefenseObj::CalcRoundWinCount() const {
    return CountOf(RoundResults, 1);
}
int GuildInvaderDefenseObj::CalcRoundLoseCount() const {
    return CountOf(RoundResults, 2);
}

// The raid

struct InvaderRaidProperty {
    std::int64_t LimitBeginTime = 0, LimitEndTime = 0, RewardTime = 0;
    std::uint32_t RoundReward = 0, PastRoundReward = 0;
    JSON_RECORD(LimitBeginTime, LimitEndTime, RewardTime, RoundReward, PastRoundReward)
};

void GuildInvaderRaidObj::SetData(const proto::INFO_GUILD_INVADER_EVENT& record) {
    GuildInvaderEventObj::SetData(record);
    // Replaces the number that the base looked up in the RANK table. Without a RAID row, the
    // base's number stays.
    const auto* const round = InvaderTable::Instance().GetRAID(ProcessingKIND);  // raids have rounds of their own
    if (round) Round = static_cast<std::int32_t>(round->UIRank);
    // Unlike the defence, a raid falls back to zeros when the text can't be parsed, so no earlier
    // value survives.
    const auto raid = Util::JsonToObject<InvaderRaidProperty>(Taken<std::string>(record.Properties()))
                          .value_or(InvaderRaidProperty());
    LimitBeginTime = At(raid.LimitBeginTime);
    LimitEndTime = At(raid.LimitEndTime);
    RewardTime = At(raid.RewardTime);
    RoundRewardKIND = raid.RoundReward;
    PastRoundRewardKIND = raid.PastRoundReward;
}
State GuildInvaderRaidObj::CalcState() const {
    const DateTime now = RealTimer::UtcNow();
    // Checked first, so Complete wins where the limit and the run overlap. Both ends are included
    // here, unlike in the defence.
    if (LimitBeginTime <= now && now <= LimitEndTime) return State::Complete;
    return BeginTime <= now && now <= EndTime ? State::Processing : State::Ready;
}
std::int64_t GuildInvaderRaidObj::GetDefaultStartRankKIND() const {
    return InvaderTable::DEFAULT_RAID_ROUND_KIND;
}

// All events

std::uint64_t GuildInvaderEventContainer::ExportObjID(const proto::INFO_GUILD_INVADER_EVENT& record) {
    return static_cast<std::uint64_t>(record.EventID());
}
std::uint64_t GuildInvaderEventContainer::ExportObjID(const proto::INFO_GUILD_INVADER_EVENT_SEASON& record) {
    return static_cast<std::uint64_t>(record.EventID());
}
// A kind that is neither defence nor raid still gets a plain event, whose CalcState returns Ready.
Ptr<GuildInvaderEventObj> GuildInvaderEventContainer::Create(std::uint64_t id) {
    switch (static_cast<EnumGuildInvaderEventKind>(ObjID::GetKIND(id))) {
        case EnumGuildInvaderEventKind::Defense:
            return std::make_shared<GuildInvaderDefenseObj>(id);
        case EnumGuildInvaderEventKind::Raid:
            return std::make_shared<GuildInvaderRaidObj>(id);
        default:
            return std::make_shared<GuildInvaderEventObj>(id);
    }
}
// Searches by object type instead of id, so callers needn't know the event's id. The result is
// null if no object of that type is held.
template <class Event>
Ptr<const Event> GuildInvaderEventContainer::FindEvent() const {
    return std::dynamic_pointer_cast<const Event>(
        Find([](const GuildInvaderEventObj& event) { return dynamic_cast<const Event*>(&event) != nullptr; }));
}
Ptr<const GuildInvaderDefenseObj> GuildInvaderEventContainer::Defense() const {
    return FindEvent<GuildInvaderDefenseObj>();
}
Ptr<const GuildInvaderRaidObj> GuildInvaderEventContainer::Raid() const {
    return FindEvent<GuildInvaderRaidObj>();
}

// The new list replaces the old one, so monsters of an earlier call that aren't in it are
// forgotten.
void GuildInvaderEventContainer::SetRaidSummons(const std::vector<ObjID>& monsters, DateTime end) {
    m_raidSummons.clear();
    for (const ObjID& monster : monsters) m_raidSummons[monster] = end;
}
bool GuildInvaderEventContainer::TakeRaidSummon(const ObjID& monster) {
    const auto summon = m_raidSummons.find(monster);
    if (summon == m_raidSummons.end()) return false;
    // Copied before the erase, which makes the iterator invalid. The entry goes even if its time
    // is over, so a second call for the same monster returns false.
    const DateTime end = summon->second;
    m_raidSummons.erase(summon);
    return RealTimer::IsFutureTime(end);
}

}  // namespace game
