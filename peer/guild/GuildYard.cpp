/*
 * Keeps the state of the guild's land: its buildings, its mine, one raid and one defence. Nothing
 * runs by itself here: the caller passes in the time, and progress is worked out from stored start
 * and end times. Building methods find an entry, check its status and change it in place. Start
 * opens a raid or defence. After that Score, TakeEnd and Reward carry the raid on, and GoOn gives
 * out the news of the defence one piece at a time.
 */
#include "peer/guild/GuildYard.h"

#include <algorithm>
#include <utility>

#include "core/Enums.h"
#include "core/content/GuildBuildingKind.h"
#include "core/text/Format.h"
#include "peer/People.h"
#include "peer/SampleRows.h"

namespace peer {

using namespace game;
using Kind = EnumGuildBuildingKind;
using Status = EnumGuildBuildingStatus;
using Event = answer::INFO_GUILD_INVADER_EVENT;
static constexpr std::int64_t kWave = 10, kRaid = 120, kRest = 30;  // seconds
static constexpr int kHP = 1'000, kRound = 947001, kPointsEach = 100, kPointStep = 947012, kBestStep = 947013;
static constexpr int kWaves[] = {947021, 947022};  // of invaders
// Two waves of 10 seconds make a fight of 20 seconds.
static constexpr std::int64_t kAllWaves = std::size(kWaves), kFight = kWave * kAllWaves;

static std::int64_t Needed(const ObjID& building, std::int64_t level) {  // the food that this level costs
    const auto row = SampleRowOf("COMMON_GUILD_BUILDING_INFO", "[TABLE]",
                                 {{"KIND", static_cast<std::int64_t>(building.KIND())}, {"Level", level}});
    // A level without a row costs 0, which Begin takes as free.
    return row ? row->Value("ConsumptionsConstruct", "Resource.1") : 0;
}
static Status StatusOf(const GuildYard::Building& building) {
    return static_cast<Status>(int{building.Status});
}
static GuildYard::Building Make(const ObjID& guild, Kind kind, int number, int x, int y, Status status) {
    return {.BuildingID = ObjID(EnumCategory::GuildBuilding, kind, number),
            .GuildID = guild,
            .Level = 1,
            .PosX = x,
            .PosY = y,
            .Status = static_cast<int>(status),
            .AreaFunction = 1,
            .Description = ToBytes(answer::INFO_GUILD_BUILDING_DESC_OUTPOST{.HP = kHP, .HPMAX = kHP})};
}

void GuildYard::Furnish(const ObjID& id, bool isNew) {
    m_guild = id;
    m_tax = id.DatabaseID() == kOldGuard ? 5'000 : 0;  // no other guild has had a city
    // Replaces the whole list. The numbers 1 to 4 follow the order in the list, and Construct goes
    // on from there with the list's size plus one.
    m_buildings = {Make(id, Kind::Headquarters, 1, 121, 70, Status::Active)};
    if (isNew) return;
    m_buildings.push_back(Make(id, Kind::RaidDevice, 2, 126, 70, Status::Active));
    m_buildings.push_back(Make(id, Kind::Wall, 3, 118, 71, Status::Active));
    // This wall belongs to the guild but stands nowhere yet. Its status lets Rebuild put it on the
    // map.
    m_buildings.push_back(Make(id, Kind::Wall, 4, 0, 0, Status::Removed));
}
void GuildYard::Describe(answer::INFO_GUILD& guild, std::int64_t seconds) const {
    guild.Buildings = m_buildings;
    guild.Mines = {
        {.MineID = kMine, .GuildID = m_guild, .PosX = 117, .PosY = 75, .HarvestTime = m_harvested, .PositionKIND = 1}};
    for (const auto tax : {EnumResourcePoint::GuildTaxFood, EnumResourcePoint::GuildTaxOil,
                           EnumResourcePoint::GuildTaxIron, EnumResourcePoint::GuildTaxDollar}) {
        // Taxes are appended, while buildings, mines and events are overwritten, so the guild
        // passed in should come without taxes.
        guild.Tax.push_back({.KIND = static_cast<std::int64_t>(tax), .CurrTax = m_tax});
    }
    guild.InvaderEvent = {Raid(), Defense(seconds)};
}

// Buildings

GuildYard::Building* GuildYard::Find(const ObjID& id) {
    // The pointer leads into the vector, so it holds only until Construct or Furnish changes the
    // list.
    const auto found = std::ranges::find(m_buildings, id, &Building::BuildingID);
    return found == m_buildings.end() ? nullptr : &*found;
}
answer::INFO_GAMEOBJECT GuildYard::OnTheMap(const Building& building) {
    return {.GameObjID = building.BuildingID,
            .OwnerID = building.GuildID,
            .Pos_X = int{building.PosX},
            .Pos_Y = int{building.PosY},
            .Description = answer::INFO_GAMEOBJECT_DESC_GUILD_BUILDING_REGION{
                .LV = int{building.Level},
                .GuildID = static_cast<std::int64_t>(building.GuildID.DatabaseID()),
                .Status = int{building.Status},
                .HP = kHP,
                .HPMAX = kHP,
                .AreaFunction = 1}};
}
std::vector<answer::INFO_GAMEOBJECT> GuildYard::OnTheMap() const {
    std::vector<answer::INFO_GAMEOBJECT> all;
    for (const Building& building : m_buildings) {
        if (Util::IsInField(StatusOf(building))) all.push_back(OnTheMap(building));
    }
    return all;
}

// A building that costs nothing is finished at once.
static void Begin(GuildYard::Building& building, Status work) {
    // The level being paid for: a building of level 1 looks up the cost of level 2 when it is
    // upgraded, but that of level 1 when it is constructed.
    const std::int64_t level = building.Level + (work == Status::Upgrading);
    const bool isDone = Needed(building.BuildingID, level) == 0;
    building.Status = static_cast<int>(isDone ? Status::Active : work);
    // Give adds to what is stored here, so new work has to start from nothing.
    building.Contribution.clear();
}
const GuildYard::Building& GuildYard::Construct(const proto::GS_GUILD_BUILDING_CONSTRUCT_REQ& asked) {
    // Numbers stay unique because entries are never erased: removed and destroyed buildings keep
    // their place in the list.
    const int number = static_cast<int>(m_buildings.size()) + 1;
    m_buildings.push_back(
        Make(m_guild, static_cast<Kind>(asked.Kind()), number, asked.PosX(), asked.PosY(), Status::Active));
    // Begin replaces the Active status given above, unless the building is free.
    Begin(m_buildings.back(), Status::Constructing);
    return m_buildings.back();
}
answer::GS_GUILD_REBUILD_POINT_NFY GuildYard::RebuildPoints(std::int64_t gameSeconds) const {
    constexpr std::int64_t kMost = 5;  // see COMMON_CONST_INFO
    const auto isAway = [&](std::int64_t spent) { return gameSeconds < spent + kHourSeconds; };
    // Moves are stored in order of time, so from the first one that is less than an hour old, all
    // later ones are too. With moves at 1000 and 3000, at second 5000 the first has come back and
    // the second has not: 4 points are left, and the time reported is 3000.
    const auto next = std::ranges::find_if(m_rebuilt, isAway);
    return {.RebuildPoint = kMost - (m_rebuilt.end() - next),
            .RebuildPointTime = next == m_rebuilt.end() ? gameSeconds : *next};
}
const GuildYard::Building* GuildYard::Rebuild(const proto::GS_GUILD_BUILDING_REBUILD_REQ& asked,
                                              std::int64_t gameSeconds) {
    Building* const building = Find(ObjID(asked.GameObjID()));
    // Only a removed building can be placed again. Since a point must be left, the count never
    // falls below 0.
    if (!building || StatusOf(*building) != Status::Removed || RebuildPoints(gameSeconds).RebuildPoint < 1)
        return nullptr;
    m_rebuilt.push_back(gameSeconds);
    building->PosX = asked.PosX();
    building->PosY = asked.PosY();
    building->Status = static_cast<int>(Status::Active);
    return building;
}
const GuildYard::Building* GuildYard::Remove(const ObjID& id) {
    Building* const building = Find(id);
    if (!building || StatusOf(*building) != Status::Active) return nullptr;
    // The entry stays in the list with its level, so that Rebuild can find it later.
    building->Status = static_cast<int>(Status::Removed);
    return building;
}
const GuildYard::Building* GuildYard::Upgrade(const ObjID& id) {
    Building* const building = Find(id);
    if (!building || StatusOf(*building) != Status::Active) return nullptr;
    Begin(*building, Status::Upgrading);
    return building;
}
const GuildYard::Building* GuildYard::Cancel(const ObjID& id) {
    Building* const building = Find(id);
    if (!building || !Util::IsInWorking(StatusOf(*building))) return nullptr;
    const bool stood = StatusOf(*building) == Status::Upgrading;
    // A cancelled upgrade leaves the building standing at its old level, while a building that was
    // never finished is lost. Food already given is forgotten in both cases.
    building->Status = static_cast<int>(stood ? Status::Active : Status::Destroyed);
    building->Contribution.clear();
    return building;
}
const GuildYard::Building* GuildYard::Give(const ObjID& id, std::int64_t food) {
    Building* const building = Find(id);
    if (!building || !Util::IsInWorking(StatusOf(*building))) return nullptr;
    // Used as a number below: 1 for an upgrade, which aims at the next level, and 0 for a
    // construction, which aims at the present one.
    const bool stood = StatusOf(*building) == Status::Upgrading;
    const std::int64_t before = building->Contribution.empty() ? 0 : std::int64_t{building->Contribution[0].Value};
    building->Contribution = {{.KIND = static_cast<std::int64_t>(EnumResourcePoint::Food), .Value = before + food}};
    // If the level costs 500, a first gift of 300 is only noted. A second gift of 300 makes 600
    // and finishes the work. The 100 too many are dropped with the contribution.
    if (before + food < Needed(building->BuildingID, building->Level + stood)) return building;
    building->Level = building->Level + stood;
    building->Status = static_cast<int>(Status::Active);
    building->Contribution.clear();
    return building;
}

bool GuildYard::Harvest(const ObjID& mine, std::int64_t gameSeconds) {
    // The mine can be harvested from exactly 20 hours after the last time. Any other mine is
    // refused.
    if (mine != kMine || gameSeconds < m_harvested + kFull) return false;
    m_harvested = gameSeconds;
    return true;
}

// Against invaders

static std::int64_t IdOf(EnumGuildInvaderEventKind kind) {
    return static_cast<std::int64_t>(ObjID::MakeContentID(EnumCategory::Guild, kind));
}
std::int64_t GuildYard::NextRaid() const {
    // An unclaimed reward holds back the next raid for a day, the same time for which Reward will
    // pay it. With nothing to claim, a rest of 30 seconds is enough.
    return m_raidEnd + (m_isRewarded || m_points == 0 ? kRest : kDaySeconds);
}
Event GuildYard::Raid() const {
    const std::int64_t end = m_raidEnd;
    const std::int64_t rewarded = m_hasToldRaid ? end + kDaySeconds : 0;  // 0 while the raid goes on
    // The end second still belongs to the raid, as in Score, so the limit begins one second later.
    // The outer braces are added below, since Format reads braces as placeholders.
    const std::string limit =
        *Format(R"("LimitBeginTime":{0},"LimitEndTime":{1},"RewardTime":{2})", end + 1, NextRaid(), rewarded);
    return {.EventID = IdOf(EnumGuildInvaderEventKind::Raid),
            .BeginTime = m_raid,
            .EndTime = end,
            .ProcessingKIND = kRound,
            .RoundBeginTime = m_raidGameMS,
            .RoundEndTime = m_raidGameMS + (m_raidEnd - m_raid) * 1000,
            .Properties = "{" + limit + R"(,"RoundReward":)" + std::to_string(m_raid > 0 ? kRound : 0) + "}"};
}
std::int64_t GuildYard::WavesBeaten(std::int64_t seconds) const {
    // Each full 10 seconds beat one wave: 1 after 14 seconds, 2 after 25, and never more than
    // there are. Without a defence the result is 0.
    return m_defense > 0 ? std::clamp<std::int64_t>((seconds - m_defense) / kWave, 0, kAllWaves) : 0;
}
Event GuildYard::Defense(std::int64_t seconds) const {
    // Whole days since 1970, so this is midnight in UTC.
    const std::int64_t today = seconds / kDaySeconds * kDaySeconds;
    // After the last wave the index stays on it, or it would run past kWaves. At 14 seconds one
    // wave is beaten and wave 1 is going on, from 10000 to 20000 ms.
    const std::int64_t beaten = WavesBeaten(seconds), wave = std::min(beaten, kAllWaves - 1);
    std::vector<std::int64_t> runs;
    if (m_defense > 0) runs.push_back(m_defense);
    std::string results;
    for (int i = 0; i < beaten; ++i) {
        // Doubled braces come out as single ones. The comma goes before each result but the first.
        results += *Format(R"({0}{{"KIND":{1},"Value":1}})", i > 0 ? "," : "", kWaves[i]);
    }
    // The season reaches five days to either side of today and moves along with it, so it is
    // active at any time asked about. RewardKIND names the last beaten wave, or the first while
    // none is beaten.
    return {.EventID = IdOf(EnumGuildInvaderEventKind::Defense),
            .BeginTime = m_defense,
            .EndTime = m_defense + kFight,
            .ProcessingKIND = kWaves[wave],
            .RoundBeginTime = m_defenseGameMS + wave * kWave * 1000,
            .RoundEndTime = m_defenseGameMS + (wave + 1) * kWave * 1000,
            .Season = 1,
            .SeasonActiveStartUTC = today - 5 * kDaySeconds,
            .SeasonActiveEndUTC = today + 5 * kDaySeconds,
            .SeasonUnActiveStartUTC = today + 5 * kDaySeconds,
            .SeasonUnActiveEndUTC = today + 9 * kDaySeconds,
            .DailyStartSec = 0,
            .DailyEndSec = kDaySeconds,
            .TicketCount = 9,
            .EventTimeRepo = runs,
            .Properties = R"({"Tier":1,"PrevTier":1,"RewardKIND":)" +
                          std::to_string(kWaves[std::max<std::int64_t>(beaten, 1) - 1]) + R"(,"Results":[)" + results +
                          "]}"};
}
std::optional<Event> GuildYard::Start(EnumGuildInvaderEventKind kind, std::int64_t seconds, std::int64_t gameMS) {
    if (kind == EnumGuildInvaderEventKind::Raid) {
        // While a raid goes on its end lies ahead, so this also refuses a second raid during the
        // first.
        if (seconds <= NextRaid()) return std::nullopt;
        m_raid = seconds, m_raidGameMS = gameMS, m_raidEnd = seconds + kRaid;
        // Both flags are cleared so that TakeEnd and Reward can each answer once for the new raid.
        m_isRewarded = m_hasToldRaid = false;
        m_points = 0;
        return Raid();
    }
    // Compares day numbers, so a defence late in the evening can be followed by another just after
    // midnight UTC.
    if (m_defense / kDaySeconds == seconds / kDaySeconds) return std::nullopt;
    m_defense = seconds, m_defenseGameMS = gameMS;
    // A value, even 0, tells GoOn that there is news to come.
    m_toldOfDefense = 0;
    return Defense(seconds);
}
bool GuildYard::Score(std::int64_t seconds, bool isLast) {
    if (seconds > m_raidEnd) return false;
    m_points += kPointsEach;
    // Brings the end forward. The reward, the rest before the next raid and the round's end all
    // follow from this time.
    if (isLast) m_raidEnd = seconds;
    return true;
}
answer::INFO_GUILD_MEMBER_RAID_POINT GuildYard::Points(std::int64_t userID) const {
    return {.UserDBID = userID, .RaidPoint = m_points, .RaidReward = m_isRewarded, .RaidBeginTime = m_raid};
}
bool GuildYard::TakeEnd(std::int64_t seconds) {
    // The flag is set only once the raid is over, so asking too early doesn't use up the one true
    // answer.
    return seconds > m_raidEnd && !std::exchange(m_hasToldRaid, true);
}
std::optional<answer::GS_GUILD_INVADER_EVENT_REWARD_ACK> GuildYard::Reward(std::int64_t seconds) {
    const std::int64_t end = m_raidEnd;
    // The reward can be taken from the second after the end up to a full day after it, and only
    // with points.
    if (m_isRewarded || m_points == 0 || seconds <= end || seconds > end + kDaySeconds) return std::nullopt;
    m_isRewarded = true;
    // One beaten monster gives 100 points and kPointStep; from the second on it is kBestStep.
    return answer::GS_GUILD_INVADER_EVENT_REWARD_ACK{
        .EventKIND = static_cast<int>(EnumGuildInvaderEventKind::Raid),
        .RaidRewardKIND = kRound,
        .RaidMemberRewardKIND = m_points > kPointsEach ? kBestStep : kPointStep,
        .RaidMemberReceived = 1};
}
answer::INFO_GUILD_MEMBER_INVADER_DEFENSE GuildYard::DefensePoints(std::int64_t userID, std::int64_t seconds) const {
    // Points count only on the day the defence began; on the next day the member shows 0.
    const std::int64_t beaten = m_defense / kDaySeconds == seconds / kDaySeconds ? WavesBeaten(seconds) : 0;
    return {.UserDBID = userID, .InvaderDefDaily = kPointsEach * beaten, .InvaderDefBeginTime = m_defense};
}
std::int64_t GuildYard::PointsOfWholeDefense() {
    // 100 points for each of two waves, 200 in all, whatever the day.
    return kPointsEach * kAllWaves;
}
std::optional<answer::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY> GuildYard::GoOn(std::int64_t seconds) {
    using enum EnumGuildInvaderEventNoticeType;
    // Each call gives at most one piece of news, even when both waves are already beaten. The
    // calls return the result of wave 0, that of wave 1, then the end of the event, and after that
    // nothing.
    const std::int64_t beaten = WavesBeaten(seconds);
    const bool isOver = m_toldOfDefense == kAllWaves;
    if (!m_toldOfDefense || (m_toldOfDefense >= beaten && !isOver)) return std::nullopt;
    // Must be read before the count below is raised or reset, as the count is the index of the
    // wave being told.
    const int wave = kWaves[isOver ? kAllWaves - 1 : *m_toldOfDefense];
    if (isOver)
        m_toldOfDefense.reset();
    else
        ++*m_toldOfDefense;
    return answer::GS_GUILD_INVADER_EVENT_ROUND_RESULT_NFY{
        .NoticeType = static_cast<int>(isOver ? EventEnd : RoundResult),
        .EventID = IdOf(EnumGuildInvaderEventKind::Defense),
        .RoundKIND = wave,
        .RoundResult = 1};
}

}  // namespace peer
