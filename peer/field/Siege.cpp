/*
 * Runs the siege of a city and its tower, with times in seconds. Take starts the clock, GoOn ends
 * the siege once the taker has withstood long enough, and after a rest GiveUp hands everything
 * back to kOldGuard and begins the next round. GoOn also stores the time as m_now, which the other
 * methods use, so it has to be called before them. Show, Describe and their tower versions turn
 * this state into answers.
 */
#include "peer/field/Siege.h"

#include <algorithm>
#include <array>

#include "peer/Clock.h"
#include "peer/People.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kMinute = 60;
static constexpr std::int64_t kWithstand = 5 * kMinute, kRest = 30 * kMinute;
static constexpr std::int64_t kHoldersPoints = 900, kOpenDoorsPoints = 400, kPointsOfFight = 100, kPointsOfTroops = 50;

// The number must belong to a guild that FindGuild knows. The mark stays at its default.
static answer::INFO_GUILD_BASE Base(int number) {
    const OtherGuild& guild = *FindGuild(number);
    return {.GuildID = ObjID(EnumCategory::Guild, 0, number), .Name = guild.name, .NickName = guild.nickName};
}
answer::INFO_GUILD_BASE Siege::Holder() const {
    return m_taker.value_or(Base(kOldGuard));
}
void Siege::Follow(const answer::INFO_GUILD_BASE& guild) {
    m_guild = guild;
    // These are copies of the guild, so they would keep the old name. Copies of another guild,
    // such as one the player has left, stay as they are.
    for (Guild* const known : {&m_taker, &m_towerTaker, &m_guard}) {  // its name or flag may have changed
        if (*known && (*known)->GuildID == guild.GuildID) *known = guild;
    }
}

// Takes at most one step for each call, so a late caller must repeat it until nothing comes back.
// A city taken at 1,000 is won from 1,300 on and lost from 3,100 on; a first call at 5,000 returns
// Won and the second Lost.
std::optional<Siege::News> Siege::GoOn(std::int64_t now) {
    m_now = now;
    if (m_taken == 0) return {};
    if (!m_isOver && now >= m_taken + kWithstand) {
        m_isOver = true;
        return News::Won;
    }
    if (!m_isOver || now < NextStart()) return {};
    GiveUp();
    return News::Lost;
}
// An empty GuildID means that the player has no guild. During the rest after a siege nobody
// fights, and a guild doesn't fight for what it holds.
bool Siege::IsFoughtFor() const {
    return m_guild.GuildID != ObjID() && !m_isOver && m_guild.GuildID != Holder().GuildID;
}
bool Siege::IsTowerFoughtFor() const {
    return m_guild.GuildID != ObjID() && !m_isOver && m_guild.GuildID != Holder(kTower).GuildID;
}
// Taking the city again restarts the time to withstand.
void Siege::Take() {
    m_taken = m_now;
    m_taker = m_guild;
}
void Siege::TakeTower() {
    if (!m_isOver) m_towerTaker = m_guild;
}
bool Siege::IsTakenBy(const ObjID& guild) const {
    return std::ranges::any_of(std::array{m_taker, m_towerTaker},
                               [&](const Guild& taker) { return taker && taker->GuildID == guild; });
}
bool Siege::IsKept() const {
    return m_isOver && m_guild.GuildID == Holder().GuildID;
}
bool Siege::IsHeld(const ObjID& cityOrTower) const {
    const bool isOfSiege = cityOrTower == kCity || cityOrTower == kTower;
    return isOfSiege && !m_isOver && m_guild.GuildID != ObjID() && m_guild.GuildID == Holder(cityOrTower).GuildID;
}
// Returns true only if the skill has changed, so choosing the same one twice gives false. As
// IsHeld demands a running siege, nothing can be chosen during the rest.
bool Siege::Use(EnumCityTowerSkill skill) {
    const bool isKnown = skill == EnumCityTowerSkill::Attack || skill == EnumCityTowerSkill::Defence;
    if (!isKnown || !IsHeld(kTower) || m_skill == skill) return false;
    m_skill = skill;
    return true;
}
void Siege::GiveUp() {
    m_taker = m_towerTaker = m_guard = {};
    m_skill = {};
    // If the city was not taken, only the tower, guard and skill are cleared, and the round goes
    // on with its old start and number.
    if (m_taken == 0) return;
    // NextStart reads m_taken, so this must come before the reset. With a city taken at 1,000 and
    // won, a late call at 5,000 begins the round at 3,100, while giving up at 2,000 begins it at
    // 2,000.
    m_begun = m_isOver ? std::min(NextStart(), m_now) : m_now;
    // Adds 1 only for a siege that was fought to its end.
    m_number += m_isOver;
    m_taken = 0;
    m_isOver = false;
}
std::int64_t Siege::NextStart() const {
    return m_taken + kWithstand + kRest;
}

// Days are counted in whole multiples of kDaySeconds, so a new day may begin shortly after a
// reward was taken.
bool Siege::HasReward() const {
    return IsKept() && m_rewarded != m_now / kDaySeconds;
}
void Siege::TakeReward() {
    m_rewarded = m_now / kDaySeconds;
}

answer::INFO_SIMPLE_DESC_CITY Siege::Show() const {
    const answer::INFO_GUILD_BASE holder = Holder();
    // An untaken city gets an end in whole weeks from the start, later than now: ten days in, 10 /
    // 7 + 1 = 2 weeks, so day 14.
    const std::int64_t end =
        m_taken > 0 ? m_taken + kWithstand : m_begun + ((m_now - m_begun) / kWeekSeconds + 1) * kWeekSeconds;
    return {.GuildID = static_cast<std::int64_t>(ObjID(holder.GuildID).DatabaseID()),
            .Status = static_cast<std::uint8_t>(m_isOver ? EnumSiegeWarStatus::None : EnumSiegeWarStatus::Run),
            .GuildNick = holder.NickName,
            .NextStartRealTime = m_isOver ? NextStart() : 0,
            .StartRealTime = m_begun,
            .StartGameTime = m_begun - m_serverStart,
            .EndGameTime = end - m_serverStart,
            .EndRealTime = end};
}
answer::INFO_GAMEOBJECT_DESC_CITY Siege::Describe() const {
    const answer::INFO_GUILD_BASE holder = Holder();
    const answer::INFO_SIMPLE_DESC_CITY shown = Show();
    // Status and times come from Show, so the two answers can't disagree.
    return {.LV = 1,
            .ScheduleStatus = int{shown.Status},
            .SiezeGuildID = holder.GuildID,
            .PreSiezeGuildID = m_isOver ? holder.GuildID : Base(kOldGuard).GuildID,
            .GuildName = holder.Name,
            .GuildNick = holder.NickName,
            .GuildMark = holder.Mark,
            .SiegeWarCnt = m_number,
            .NextStartRealTime = shown.NextStartRealTime,
            .StartRealTime = shown.StartRealTime,
            .StartGameTime = shown.StartGameTime,
            .EndGameTime = shown.EndGameTime,
            .EndRealTime = shown.EndRealTime};
}
answer::INFO_SEIZE_INFO Siege::Holder(const ObjID& cityOrTower) const {
    // The tower has a holder of its own only while the siege runs; afterwards it goes with the
    // city.
    const answer::INFO_GUILD_BASE guild =
        cityOrTower == kTower && !m_isOver ? m_towerTaker.value_or(Base(kOldGuard)) : Holder();
    return {.GameObjID = cityOrTower,
            .GuildID = guild.GuildID,
            .GuildMark = guild.Mark,
            .GuildNick = guild.NickName,
            .GuildName = guild.Name};
}
answer::INFO_SIMPLE_DESC_CITY_TOWER Siege::ShowTower() const {
    const answer::INFO_SEIZE_INFO holder = Holder(kTower);
    // The skill stops counting when the siege is over, though m_skill is kept until GiveUp.
    return {.GuildID = static_cast<std::int64_t>(ObjID(holder.GuildID).DatabaseID()),
            .OwnerCityID = kCity,
            .GuildNick = holder.GuildNick,
            .UseSkillType = m_isOver ? 0 : static_cast<int>(m_skill)};
}
answer::INFO_GAMEOBJECT_DESC_CITY_TOWER Siege::DescribeTower() const {
    const answer::INFO_SEIZE_INFO holder = Holder(kTower);
    return {.LV = 1,
            .CityID = kCity,
            .SiezeGuildID = holder.GuildID,
            .GuildName = holder.GuildName,
            .GuildNick = holder.GuildNick,
            .GuildMark = holder.GuildMark,
            .UseSkillType = m_isOver ? 0 : static_cast<int>(m_skill)};
}

// A guild appears once, with its points added up: if one guild is both taker and guard, it gets
// 100 + 50 = 150 and stands third behind 900 and 400. Ranks are given after sorting, and equal
// points keep the order of adding.
answer::GS_FIELD_CITY_SIEGEWAR_RANK_INFO_ACK Siege::Ranking() const {
    std::vector<answer::INFO_SEIZE_RANK> ranks;
    const auto add = [&](const answer::INFO_GUILD_BASE& guild, std::int64_t points) {
        auto known = std::ranges::find(ranks, guild.GuildID, &answer::INFO_SEIZE_RANK::GuildID);
        if (known == ranks.end()) {
            known = ranks.insert(known, {.GuildID = guild.GuildID,
                                         .GuildName = guild.Name,
                                         .GuildNick = guild.NickName,
                                         .GuildMark = guild.Mark,
                                         .SeizeCity = guild.GuildID == Holder().GuildID});
        }
        known->Point = known->Point + points;
    };
    add(Base(kOldGuard), kHoldersPoints);
    add(Base(kOpenDoor), kOpenDoorsPoints);
    if (m_taker) add(*m_taker, kPointsOfFight);
    if (m_guard) add(*m_guard, kPointsOfTroops);
    std::ranges::stable_sort(ranks, std::greater(), [](const auto& each) { return std::int64_t{each.Point}; });
    for (int rank = 0; auto& each : ranks) each.Rank = ++rank;
    return {.RankInfo = std::move(ranks)};
}
// Must add up the same points as Ranking: 1,300 at least, 1,450 with a taker and a guard.
std::int64_t Siege::Points() const {
    return kHoldersPoints + kOpenDoorsPoints + (m_taker ? kPointsOfFight : 0) + (m_guard ? kPointsOfTroops : 0);
}

}  // namespace peer
