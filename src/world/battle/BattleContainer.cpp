/*
 * Holds the state of the battle in maps: one shared record for each unit, and for each side its
 * squads, living units, waiting players and the units that decide success. PushUnit stores the
 * record and PushAliveUnit marks the unit as living; RemoveUnit ends only the latter, so records
 * of the dead can still be read. Living units are found by ids alone, but RemoveUnit needs the
 * record to know where to look. Writers create a missing side or squad, while readers go through
 * At and the find methods, which add nothing. Reset empties it all.
 */
#include "world/battle/BattleContainer.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "data/loading/QdtManager.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Frame.h"
#include "events/BattleEvents.h"
#include "world/battle/BattleManager.h"

namespace game {

// A maximum below 1 counts as an empty gauge, which also keeps the division from zero.
float BattleGauge::Ratio01() const {
    return max < 1 ? 0 : engine::clamp01(static_cast<float>(cur) / static_cast<float>(max));
}

void BattleSkillInfo::EnqueReserveLP(std::int64_t points) {
    m_reservedPoints.push_back(points);
    // One time serves the whole queue, so each new entry also extends the life of the older ones.
    m_reservedTime = engine::frame().time;
}
// Takes the oldest entry, so notices have to end in the order in which they were queued. The queue
// may be empty already if its points were forgotten meanwhile.
void BattleSkillInfo::DequeReserveLP() {
    if (!m_reservedPoints.empty()) m_reservedPoints.pop_front();
    m_reservedTime = engine::frame().time;
}
// More than a plain read: if nothing was queued or taken for ten seconds, it drops the entries.
// Otherwise a notice that never ends would hold the gauge down for good.
std::int64_t BattleSkillInfo::AccumulateReserveLP() {
    constexpr double kForgotten = 10;
    if (engine::frame().time - m_reservedTime > kForgotten) m_reservedPoints.clear();
    return std::accumulate(m_reservedPoints.begin(), m_reservedPoints.end(), std::int64_t(0));
}

// Never below zero: 8 s begun at 100 leave 5 at 103, and 0 from 108 on.
static double RemainedSeconds(const BattleCoolTime& cooling) {
    return std::max(cooling.seconds - (engine::frame().time - cooling.beginTime), 0.0);
}
float BattleCoolTime::RemainedRate() const {
    // Needs seconds above zero. SetCooltime sees to that by erasing an entry instead of storing a
    // zero.
    return static_cast<float>(RemainedSeconds(*this) / seconds);
}
std::string BattleCoolTime::RemainedTime() const {
    // Fractions are cut off, so less than one millisecond already counts as over.
    const auto milliseconds = static_cast<std::int64_t>(RemainedSeconds(*this) * 1000);
    return milliseconds > 0 ? Util::TimeSpanToDigitalString(milliseconds, {.absolutely = true}) : std::string();
}

float BattleUnitData::HealthRate() const {
    // Not clamped, unlike Ratio01: 120 of 100 gives 1.2.
    return Health.max < 1 ? 0 : static_cast<float>(Health.cur) / static_cast<float>(Health.max);
}
float BattleUnitData::GetSkillPointRatio() {
    if (!SkillInfo) return 0;
    if (SkillInfo->SkillPointMax < 1) return 1;  // it costs nothing
    // Leaves out points whose notice is still to come: with 80 points, 20 and 10 of them reserved,
    // and a maximum of 100, the gauge shows 0.5. The call may drop old entries, which is why this
    // method isn't const.
    const std::int64_t shown = SkillInfo->CurSkillPoint - SkillInfo->AccumulateReserveLP();
    return static_cast<float>(shown) / static_cast<float>(SkillInfo->SkillPointMax);
}
bool BattleUnitData::UpdateChangedBuff(const BATTLE_BUFF_CHANGED& changed) {
    constexpr std::int32_t kSilence = 80;
    // The match is by squad, so each unit record of the squad answers for itself. A repeated
    // notice of the same state gives false, and callers can redraw on true alone.
    if (changed.SquadID != SquadID || changed.buffKIND != kSilence || changed.Show == IsStateSilence) return false;
    IsStateSilence = changed.Show;
    return true;
}

// Records that others hold by Ptr live on, but are no longer found here. Plain pointers from
// GetSkillInfo and GetCooltime point into a record and are good only as long as it lives.
void BattleContainer::Reset() {
    m_units.clear();
    m_initialUnits.clear();
    m_sides.clear();
    m_buffs.clear();
    m_commonPoints.clear();
}
const BattleContainer::Side& BattleContainer::At(TeamSide side) const {
    // Stands in for a side that has no entry yet. It is static because callers keep references
    // into it after the return.
    static const Side nobody;
    const auto found = m_sides.find(side);
    return found == m_sides.end() ? nobody : found->second;
}

// Units

const BattleSkillRow* BattleUnitData::Skill() const {
    if (UnitID.Category() != EnumCategory::Hero) return nullptr;
    const auto* const hero = COMMON_HERO_INFO::Instance().GetTABLE(static_cast<std::int64_t>(UnitID.KIND()), Level);
    return hero ? hero->GetActiveSkill(BattleManager::BattleType(), AwakenLevel) : nullptr;
}
static std::optional<BattleSkillInfo> SkillOf(const BattleUnitData& unit) {
    const BattleSkillRow* const skill = unit.Skill();
    if (!skill) return {};
    BattleSkillInfo info;
    info.SkillKIND = skill->KIND;
    // Both start from the same cost. The current points stay 0 until SetSkillPoint is called.
    info.NeedSkillPoint = info.SkillPointMax = skill->SkillPoint;
    info.CoolTimeMax = skill->CoolTime;
    return info;
}
Ptr<BattleUnitData> BattleContainer::PushUnit(BattleUnitData unit) {
    // Runs before the search for a known record, so pushing a hero again still renews its squad's
    // player and hero.
    if (unit.UnitID.Category() == EnumCategory::Hero) {
        Squad& squad = m_sides[unit.Side()].squads[unit.SquadID];
        squad.player = unit.PlayerID;
        squad.hero = unit.UnitID;
    }
    // For a known unit the new values, such as level and health, are dropped. Callers must go on
    // with the returned record, not with what they passed in.
    if (const auto known = FindUnitData(unit.UnitID)) return known;
    unit.SkillInfo = SkillOf(unit);
    const Ptr<BattleUnitData> added = std::make_shared<BattleUnitData>(std::move(unit));
    // The key comes from the new record because `unit` has been moved from.
    return m_units.emplace(added->UnitID, added).first->second;
}
void BattleContainer::PushInitUnit(const Ptr<BattleUnitData>& unit) {
    // Shares the record instead of copying it, so later changes of health show in both maps if
    // this is the one that PushUnit returned.
    m_initialUnits.emplace(unit->UnitID, unit);
}
Ptr<BattleUnitData> BattleContainer::FindUnitData(const ObjID& unitID) const {
    const auto found = m_units.find(unitID);
    return found == m_units.end() ? nullptr : found->second;
}
std::int64_t QdtManager::GradeOf(const ObjID& unitID) {
    const auto hero =
        unitID.Category() == EnumCategory::Hero ? BattleContainer::Instance().FindUnitData(unitID) : nullptr;
    // Anything but a known hero has grade 1.
    return hero ? hero->AwakenLevel : 1;
}
std::vector<Ptr<BattleUnitData>> BattleContainer::GetInitUnitsInSquad(const ObjID& squadID) const {
    std::vector<Ptr<BattleUnitData>> units;
    for (const auto& [id, unit] : m_initialUnits) {
        if (unit->SquadID == squadID) units.push_back(unit);
    }
    return units;
}
void BattleContainer::SetHealth(const ObjID& unitID, const BattleHealth& health) {
    // Only changes the numbers. A unit whose health falls to 0 stays among the living until
    // RemoveUnit is called.
    if (const auto unit = FindUnitData(unitID)) unit->Health = health;
}
bool BattleContainer::IsDead(const ObjID& unitID) const {
    const auto unit = FindUnitData(unitID);
    // A unit without a record counts as dead, while the two comparisons below answer false for it.
    return !unit || unit->IsDead();
}
bool BattleContainer::IsEqualTeam(const ObjID& unitID, const ObjID& teamID) const {
    const auto unit = FindUnitData(unitID);
    return unit && unit->TeamID == teamID;
}
bool BattleContainer::IsEqualPlayer(const ObjID& unitID, const ObjID& playerID) const {
    const auto unit = FindUnitData(unitID);
    return unit && unit->PlayerID == playerID;
}

// Squads

int BattleContainer::TryAddSquadIndex(TeamSide side, const ObjID& squadID) {
    // Squads get an entry from PushUnit or SetSquadHealthInfo too, with index -1. Only numbered
    // ones are counted: with 0 and 1 given and two squads at -1, the next gets 2. Numbers stay
    // until Reset, so they have no gaps.
    auto& squads = m_sides[side].squads;
    if (squads[squadID].index < 0) {
        const auto known = std::ranges::count_if(squads, [](const auto& squad) { return squad.second.index >= 0; });
        squads[squadID].index = static_cast<int>(known);
    }
    return squads[squadID].index;
}
int BattleContainer::FindSquadIndex(TeamSide side, const ObjID& squadID) const {
    const auto& squads = At(side).squads;
    const auto squad = squads.find(squadID);
    // A squad that is known but not yet numbered gives -1 as well.
    return squad == squads.end() ? -1 : squad->second.index;
}
std::vector<ObjID> BattleContainer::GetSquadIDList(TeamSide side) const {
    std::vector<std::pair<int, ObjID>> squads;
    for (const auto& [id, squad] : At(side).squads) {
        if (squad.index >= 0) squads.emplace_back(squad.index, id);
    }
    // Sorts by number. Numbers are unique on a side, so the ids never decide.
    std::ranges::sort(squads);
    std::vector<ObjID> ids;
    for (const auto& [index, id] : squads) ids.push_back(id);
    return ids;
}

std::vector<BattleContainer::SquadHero> BattleContainer::GetHeroes(TeamSide side) const {
    std::vector<SquadHero> heroes;
    for (const auto& [id, squad] : At(side).squads) {
        // Squads known only by their number or health have no hero and are left out. The order is
        // that of the map, not that of the squad numbers.
        if (!squad.hero.IsEmpty()) heroes.push_back({squad.player, id, squad.hero});
    }
    return heroes;
}
std::vector<BattleContainer::SquadHero> BattleContainer::GetHeroes(TeamSide side, const ObjID& playerID) const {
    auto heroes = GetHeroes(side);
    std::erase_if(heroes, [&](const SquadHero& hero) { return hero.playerID != playerID; });
    return heroes;
}
ObjID BattleContainer::FindHeroID(TeamSide side, const ObjID& squadID) const {
    const auto& squads = At(side).squads;
    const auto squad = squads.find(squadID);
    return squad == squads.end() ? ObjID() : squad->second.hero;
}
ObjID BattleContainer::GetHeroID(TeamSide side, const ObjID& playerID, const ObjID& squadID) const {
    const auto& squads = At(side).squads;
    const auto squad = squads.find(squadID);
    // A squad of another player gives an empty id. FindHeroID doesn't make this check.
    return squad == squads.end() || squad->second.player != playerID ? ObjID() : squad->second.hero;
}
Ptr<BattleUnitData> BattleContainer::FindHeroUnitData(TeamSide side, const ObjID& playerID,
                                                      const ObjID& squadID) const {
    // A failed search passes on an empty id, and the result is null as long as no unit is stored
    // under it.
    return FindUnitData(GetHeroID(side, playerID, squadID));
}
Ptr<BattleUnitData> BattleContainer::FindHeroUnitDataBySquadID(TeamSide side, const ObjID& squadID) const {
    return FindUnitData(FindHeroID(side, squadID));
}
Ptr<BattleUnitData> BattleContainer::FindHeroUnitDataByKind(TeamSide side, const ObjID& playerID,
                                                            std::int64_t kind) const {
    for (const SquadHero& hero : GetHeroes(side, playerID)) {
        // The first match ends the search, even if its record is missing and the answer is null.
        if (static_cast<std::int64_t>(hero.heroID.KIND()) == kind) return FindUnitData(hero.heroID);
    }
    return nullptr;
}
std::vector<Ptr<BattleUnitData>> BattleContainer::GetPlayerSquadHeros(TeamSide side, const ObjID& playerID) const {
    std::vector<Ptr<BattleUnitData>> heroes;
    for (const SquadHero& hero : GetHeroes(side, playerID)) {
        const auto unit = FindUnitData(hero.heroID);
        // Tests the index in the unit's record, not the one in Squad, so whoever fills the record
        // has to set it. The default of -1 leaves the hero out.
        if (unit && IsValidSquadIndex(unit->SquadIndex)) heroes.push_back(unit);
    }
    return heroes;
}

// Living units

void BattleContainer::PushAliveUnit(TeamSide side, const ObjID& playerID, const ObjID& squadID, const ObjID& unitID) {
    const std::uint64_t player = playerID.DatabaseID();
    Side& at = m_sides[side];
    // Elsewhere a squad lives by its soldiers alone: once they are gone it counts as beaten,
    // whatever its hero's health.
    if (unitID.Category() != EnumCategory::Hero || BattleManager::IsExploreBattle()) {
        at.live[player][squadID].insert(unitID);
    }
    // The first unit of the next waiting player takes him off the queue, even a hero that isn't
    // counted as living. With 7 and 9 waiting, a unit of 7 removes 7, and further units of 7 then
    // find 9 in front and change nothing.
    if (!at.waiting.empty() && at.waiting.front() == player) at.waiting.pop_front();
}
int BattleContainer::RemoveUnit(const ObjID& unitID) {
    const auto unit = FindUnitData(unitID);
    // The result is 0 for an unknown unit or squad too, so 0 alone doesn't prove that this was the
    // squad's last unit.
    if (!unit) return 0;
    auto& players = m_sides[unit->Side()].live;
    const auto player = players.find(unit->PlayerID.DatabaseID());
    if (player == players.end()) return 0;
    const auto squad = player->second.find(unit->SquadID);
    if (squad == player->second.end()) return 0;
    squad->second.erase(unitID);
    // Read before the squad is erased, since its set goes with it.
    const int left = static_cast<int>(squad->second.size());
    // Empty squads and then empty players are removed at once. GetFirstLiveUnits,
    // GetPlayerAliveList and GetLiveSquadIDList take each entry as a sign of life and don't check
    // again.
    if (left == 0) player->second.erase(squad);
    if (player->second.empty()) players.erase(player);
    return left;
}
// The pointer leads into the map and is good only until the living units change. The public
// methods therefore return counts or copies.
const HashSet<ObjID>* BattleContainer::Live(TeamSide side, std::uint64_t player, const ObjID& squadID) const {
    const auto& players = At(side).live;
    const auto squads = players.find(player);
    if (squads == players.end()) return nullptr;
    const auto squad = squads->second.find(squadID);
    return squad == squads->second.end() ? nullptr : &squad->second;
}
std::vector<std::uint64_t> BattleContainer::GetPlayerAliveList(TeamSide side) const {
    std::vector<std::uint64_t> players;
    for (const auto& [player, squads] : At(side).live) players.push_back(player);
    return players;
}
int BattleContainer::GetLiveUnitCount(TeamSide side, std::uint64_t player, const ObjID& squadID) const {
    const auto* const units = Live(side, player, squadID);
    return units ? static_cast<int>(units->size()) : 0;
}
int BattleContainer::GetPlayerLiveUnitCount(const ObjID& squadID) const {
    return GetLiveUnitCount(BattleManager::GetPlayerTeamSide(), BattleManager::Info().PlayerID.DatabaseID(), squadID);
}
std::vector<ObjID> BattleContainer::GetLiveUnitIDs(TeamSide side, std::uint64_t player, const ObjID& squadID) const {
    const auto* const units = Live(side, player, squadID);
    // A copy, so callers may remove units while they go through it.
    return units ? std::vector(units->begin(), units->end()) : std::vector<ObjID>();
}
std::vector<ObjID> BattleContainer::GetPlayerLiveUnitIDs(const ObjID& squadID) const {
    return GetLiveUnitIDs(BattleManager::GetPlayerTeamSide(), BattleManager::Info().PlayerID.DatabaseID(), squadID);
}
std::vector<ObjID> BattleContainer::GetLiveUnitIDs(TeamSide side) const {
    std::vector<ObjID> ids;
    for (const auto& [player, squads] : At(side).live) {
        for (const auto& [squad, units] : squads) ids.insert(ids.end(), units.begin(), units.end());
    }
    return ids;
}
std::vector<ObjID> BattleContainer::GetLiveSquadIDList(TeamSide side, const ObjID& playerID) const {
    std::vector<ObjID> ids;
    const auto& players = At(side).live;
    const auto player = players.find(playerID.DatabaseID());
    if (player == players.end()) return ids;
    for (const auto& [squad, units] : player->second) ids.push_back(squad);
    return ids;
}
std::vector<ObjID> BattleContainer::GetFirstLiveUnits(TeamSide side) const {
    const auto& players = At(side).live;
    if (players.empty()) return {};
    // Takes the first squad of the first player without a test, which holds because no entry is
    // ever left empty. Which one is first depends on the map's order.
    const auto& units = players.begin()->second.begin()->second;
    return {units.begin(), units.end()};
}
ObjID BattleContainer::GetLivePlayerFirstSquadID(TeamSide side, const ObjID& playerID) const {
    for (const SquadHero& hero : GetHeroes(side, playerID)) {
        // Outside explore battles a squad whose hero has died still qualifies while it has
        // soldiers.
        if (IsAliveSquad(side, playerID.DatabaseID(), hero.squadID)) return hero.squadID;
    }
    return {};
}
std::vector<std::int16_t> BattleContainer::GetTeamAliveSummonUnitPosIndexList(TeamSide side) const {
    std::vector<std::int16_t> places;
    for (const ObjID& id : GetLiveUnitIDs(side)) {
        const auto unit = FindUnitData(id);
        // Living ids without a record are passed over.
        if (unit && unit->IsSummonUnit) places.push_back(unit->SummonPosIndex);
    }
    return places;
}

void BattleContainer::EnqueueWaitingPlayer(TeamSide side, std::uint64_t player) {
    m_sides[side].waiting.push_back(player);
}
std::uint64_t BattleContainer::PeekWaitingPlayer(TeamSide side) const {
    const auto& waiting = At(side).waiting;
    // As 0 means that nobody waits, a player with id 0 couldn't be told from an empty queue.
    return waiting.empty() ? 0 : waiting.front();
}
int BattleContainer::WaitingPlayerCount(TeamSide side) const {
    return static_cast<int>(At(side).waiting.size());
}

void BattleContainer::AddBuffValue(const ObjID& squadID, EnumBuffCategory buff, const BuffValue& value) {
    // Values for the same squad and category add up, and stay until Reset.
    m_buffs[{squadID, buff}] += value;
}
BuffValue BattleContainer::GetBuffValue(const ObjID& squadID, EnumBuffCategory buff) const {
    const auto found = m_buffs.find({squadID, buff});
    return found == m_buffs.end() ? BuffValue::Zero : found->second;
}

void BattleContainer::PushSuccessRelatedContentID(TeamSide side, std::uint64_t contentID) {
    // Makes an empty set for a new content id. Registering it again keeps the units gathered so
    // far.
    m_sides[side].successRelated.emplace(contentID);
}
void BattleContainer::PushSuccessRelatedUnitID(TeamSide side, const ObjID& unitID) {
    auto& contents = m_sides[side].successRelated;
    const auto content = contents.find(unitID.ContentID());
    // Units of other content are ignored, so this can be called for any unit. One that comes
    // before its content id is not added afterwards.
    if (content != contents.end()) content->second.insert(unitID);
}
std::vector<ObjID> BattleContainer::GetRelatedSuccessUnitIDs(TeamSide side) const {
    std::vector<ObjID> ids;
    for (const auto& [content, units] : At(side).successRelated) ids.insert(ids.end(), units.begin(), units.end());
    return ids;
}

// Health

void BattleContainer::SetSquadHealthInfo(TeamSide side, const ObjID& playerID, const ObjID& squadID,
                                         BattleGauge health) {
    Squad& squad = m_sides[side].squads[squadID];
    // Once the hero is known, the player given by PushUnit stands. Until then the reported one is
    // used, so that GetPlayerHealthInfo can already count the squad.
    if (squad.hero.IsEmpty()) squad.player = playerID;
    squad.health = health;
}
BattleGauge BattleContainer::GetSquadHealthInfo(TeamSide side, const ObjID& squadID) const {
    const auto& squads = At(side).squads;
    const auto squad = squads.find(squadID);
    return squad == squads.end() ? BattleGauge() : squad->second.health;
}
BattleGauge BattleContainer::GetPlayerHealthInfo(TeamSide side, std::uint64_t player) const {
    BattleGauge sum;
    for (const auto& [id, squad] : At(side).squads) {
        if (squad.player.DatabaseID() != player) continue;
        sum.cur += squad.health.cur;
        sum.max += squad.health.max;
    }
    return sum;
}
// Adds up the points instead of averaging the rates, so big squads weigh more: 100 of 1000 and 500
// of 500 make 600 of 1500, or 40 percent.
BattleGauge BattleContainer::GetTeamHealthInfo(TeamSide side) const {
    BattleGauge sum;
    for (const auto& [id, squad] : At(side).squads) {
        sum.cur += squad.health.cur;
        sum.max += squad.health.max;
    }
    return sum;
}
int BattleContainer::GetTeamHealthPercent(TeamSide side) const {
    // Rounding up keeps a team that has 1 of 1000 left at 1 percent, so 0 appears only when
    // nothing is left.
    return static_cast<int>(std::ceil(GetTeamHealthInfo(side).Ratio01() * 100));
}

// Skills

BattleSkillInfo* BattleContainer::GetSkillInfo(const ObjID& unitID) const {
    const auto unit = FindUnitData(unitID);
    return unit && unit->SkillInfo ? &*unit->SkillInfo : nullptr;
}
BattleContainer::SkillPointChange BattleContainer::SetSkillPoint(const ObjID& unitID, std::int64_t points) {
    BattleSkillInfo* const skill = GetSkillInfo(unitID);
    if (!skill) return {};
    // Taken before the points change, to report only the moment of filling. With a maximum of 100,
    // going from 90 to 100 gives true, from 100 to 120 false. A skill that costs nothing is full
    // from the start and never reports it.
    const bool wasFull = skill->IsFull();
    skill->CurSkillPoint = points;
    return {skill->SkillPointMax, !wasFull && skill->IsFull()};
}
void BattleContainer::SetPlayerCommonSkillPoint(const ObjID& playerID, BattleGauge points) {
    m_commonPoints[playerID] = points;
}
BattleGauge BattleContainer::GetPlayerCommonSkillPoint(const ObjID& playerID) const {
    const auto found = m_commonPoints.find(playerID);
    return found == m_commonPoints.end() ? BattleGauge() : found->second;
}

void BattleContainer::SetCooltime(const ObjID& unitID, std::int64_t skillKind, std::uint64_t milliseconds) {
    const auto unit = FindUnitData(unitID);
    if (!unit) return;
    if (milliseconds == 0) {
        unit->CoolTimes.erase(skillKind);
    } else {
        // The time runs from this call, and a second call for the same skill starts it afresh.
        // 1500 milliseconds are stored as 1.5 seconds.
        unit->CoolTimes[skillKind] = {engine::frame().time, static_cast<float>(milliseconds) * 0.001f};
    }
}
const BattleCoolTime* BattleContainer::GetCooltime(const ObjID& unitID, std::int64_t skillKind) const {
    const auto unit = FindUnitData(unitID);
    if (!unit) return nullptr;
    const auto found = unit->CoolTimes.find(skillKind);
    // An entry stays after its time has run out, until SetCooltime erases it, so a pointer doesn't
    // mean that the skill is still cooling. Ask it for the remaining time.
    return found == unit->CoolTimes.end() ? nullptr : &found->second;
}

}  // namespace game
