/*
 * Plays a league between the player and a fixed row of opponents, whose points and ranks are
 * worked out from their ids and from what m_lost keeps about fights with them. A fight runs from
 * Attack, which settles strengths and losses and remembers the opponent, to End, which moves the
 * points, writes the record and forgets him. Time passes through calls: GoOn for the hour,
 * RewardDays and RenewMarket for the day, EndSeason for the week, each comparing a stored number
 * with the present one. Begin has to set the first week before seasons are numbered. Times are in
 * seconds.
 */
#include "peer/battles/Arena.h"

#include <algorithm>

#include "core/Enums.h"
#include "core/system/Gzip.h"
#include "net/messages/Request.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/battles/SampleBattle.h"
#include "peer/heroes/HeroCamp.h"
#include "peer/player/Power.h"
#include "peer/troops/Barrack.h"

namespace peer {

using namespace game;

static constexpr std::int64_t kFirstOpponent = kFirstRival, kOpponents = kRivals;

bool Arena::IsOpponent(std::int64_t userID) {
    return userID >= kFirstOpponent && userID < kFirstOpponent + kOpponents;
}
std::int64_t Arena::PointsOf(std::int64_t userID) const {
    // An id outside the opponents' range means the player, so RankOf(0) gives his rank.
    if (!IsOpponent(userID)) return m_points;
    const auto lost = m_lost.find(userID);
    // The third opponent begins with 950 + 50 * 2 = 1'050 points. The value in m_lost is negative
    // when he has gained more than he lost.
    return 950 + 50 * (userID - kFirstOpponent) - (lost == m_lost.end() ? 0 : lost->second);
}
// Among those with as many points the player comes first, then the opponent with the lower id.
std::int32_t Arena::RankOf(std::int64_t userID) const {
    std::int32_t rank = 1;
    for (std::int64_t other = kFirstOpponent; other < kFirstOpponent + kOpponents; ++other) {
        const bool isFirst = IsOpponent(userID) && other < userID;
        // Equal points put others before an opponent but not before the player. If the player and
        // the second opponent both have 1'000, the player's rank counts just those with more, and
        // the opponent lands one place behind him through the return below.
        rank += PointsOf(other) > PointsOf(userID) || (isFirst && PointsOf(other) == PointsOf(userID));
    }
    return rank + (IsOpponent(userID) && m_points >= PointsOf(userID));
}
answer::INFO_PVP_USER Arena::Opponent(std::int64_t userID) const {
    const Person& person = KnownPerson(userID);
    return {.ServerID = 1,
            .UserID = userID,
            .Name = person.name,
            .CastleLV = person.level,
            .BattlePower = PowerInArena(userID),
            .WinningPoint = PointsOf(userID),
            .PVP_Rank = RankOf(userID)};
}
std::vector<answer::INFO_RANKING_DETAIL> Arena::Ranking(answer::INFO_RANKING_DETAIL player) const {
    // The caller fills in who the player is; points and rank are added here. His TargetObjID has
    // to lie outside the opponents' ids, or RankOf takes him for one of them.
    player.Point = m_points;
    player.Rank = RankOf(player.TargetObjID);
    std::vector<answer::INFO_RANKING_DETAIL> players{std::move(player)};
    for (std::int64_t userID = kFirstOpponent; userID < kFirstOpponent + kOpponents; ++userID) {
        const auto opponent = Opponent(userID);
        players.push_back({.TargetObjID = userID,
                           .TargetKind = static_cast<std::int32_t>(EnumRankingTargetKind::User),
                           .Rank = opponent.PVP_Rank,
                           .Point = opponent.WinningPoint,
                           .Lv = opponent.CastleLV,
                           .TargetName = opponent.Name,
                           .CommanderRank = 1,
                           .ServerID = opponent.ServerID});
    }
    std::ranges::stable_sort(players, {}, [](const auto& each) { return std::int32_t{each.Rank}; });
    return players;
}
static std::vector<std::uint8_t> Pack(const answer::INFO_PVP_DEF_DECK& deck, std::int32_t& size) {
    const auto bytes = ToBytes(deck);
    // The length before compression, which the answers carry as OriginalSize next to the packed
    // bytes.
    size = static_cast<std::int32_t>(bytes.size());
    return Util::GZipHelper::Compress(bytes);
}

answer::INFO_PVP_USER Arena::Me() const {
    // Id, name and castle level stay unset here; As fills them in where they are shown.
    return {.BattlePower = m_defence.BattlePower, .WinningPoint = m_points, .PVP_Rank = RankOf(0)};
}
answer::INFO_PVP_SEASON Arena::SeasonAt(std::int64_t now) const {
    // Weeks are counted from time zero and not from the player's first day. If he began in week
    // 2'900, week 2'902 is season 3.
    const std::int64_t week = now / kWeekSeconds;
    return {.Season = static_cast<int>(week - m_firstWeek) + 1,
            .StartTime = week * kWeekSeconds,
            .CompleteTime = (week + 1) * kWeekSeconds};
}
void Arena::Begin(std::int64_t firstTime) {
    m_firstWeek = firstTime / kWeekSeconds;
}
std::vector<ObjID> Arena::EndSeason(std::int64_t now) {
    const int season = SeasonAt(now).Season;
    if (season == m_season) return {};
    // Comes first, since m_last may be overwritten below, and a reward not yet fetched would be
    // lost with it.
    std::vector<ObjID> forgotten = RewardSeason();
    const int last = m_season;  // the last one in which the player can have fought
    // Leader writes m_season into its result, so the member itself counts up. After several weeks
    // away each season passed gets its winner, from the points as they stand now.
    for (; m_season < season; ++m_season) m_winners.push_back(Leader());
    // Without a fight since the last change of season m_last stays as it is, already rewarded, so
    // a season without battles brings nothing.
    if (std::exchange(m_battlesBefore, m_battles) != m_battles)
        m_last = {.Season = last, .Ranking = RankOf(0), .Point = m_points};
    return forgotten;
}
answer::INFO_PVP_USER_EXT Arena::Leader() const {
    answer::INFO_PVP_USER_EXT leader{.Season = m_season, .BaseInfo = Me()};
    for (std::int64_t userID = kFirstOpponent; userID < kFirstOpponent + kOpponents; ++userID) {
        // The player leads unless an opponent has rank 1.
        if (RankOf(userID) == 1) leader.BaseInfo = Opponent(userID);
    }
    return leader;
}
std::vector<ObjID> Arena::RewardSeason() {
    // Season 0 means that no season with a fight has ended yet.
    if (m_last.Season == 0 || m_last.Rewareded != 0) return {};
    // Marked before the search, so a second call brings nothing, whether or not a row fits the
    // rank.
    m_last.Rewareded = 1;
    for (const SampleRow& row : SampleRows("COMMON_RANKING_INFO", "[REWARDINFO]")) {
        const bool isIt = row.Number("KIND") == kRanking && m_last.Ranking >= row.Number("MinLevel") &&
                          m_last.Ranking <= row.Number("MaxLevel");
        if (isIt) return row.Things("Rewards");
    }
    return {};
}
std::vector<answer::INFO_PVP_TIER_REWARD> Arena::Reached() const {
    std::vector<answer::INFO_PVP_TIER_REWARD> leagues;
    for (const SampleRow& reward : SampleRows("COMMON_GLOBAL_PVP_INFO", "[REWARDINFO]")) {
        const std::int64_t league = reward.Number("MinTier");
        const auto row = SampleRowOf("COMMON_GLOBAL_PVP_INFO", "[BASEPOINT]", {{"KIND", league}});
        // The highest points count, not the present ones, so a league once reached stays reached
        // after defeats.
        if (row && m_mostPoints >= row->Number("UpgradePoint"))
            leagues.push_back({static_cast<int>(league), 1, m_rewarded.contains(static_cast<int>(league))});
    }
    return leagues;
}
answer::INFO_PVP_USER_EXT Arena::Record() const {
    answer::INFO_PVP_USER_EXT record{
        .Season = m_season, .BaseInfo = Me(), .AWinCount = m_won, .ABattleCount = m_battles, .AcheiveTier = Reached()};
    if (m_last.Season != 0) record.SeasonRanking = {m_last};
    return record;
}
answer::GS_GLOBALPVP_ENTER_MAIN_ACK Arena::Enter(std::int64_t now) const {
    return {.SeasonInfo = SeasonAt(now), .UserInfo = Record(), .RankUserCnt = static_cast<int>(kOpponents) + 1};
}

std::vector<answer::INFO_PVP_MATCH_USER> Arena::Opponents() const {
    std::vector<answer::INFO_PVP_MATCH_USER> opponents;
    for (std::int64_t userID = kFirstOpponent; userID < kFirstOpponent + kOpponents; ++userID) {
        // Beaten opponents drop out of the list until GoOn or Refresh clears m_met.
        const auto met = m_met.find(userID);
        if (met == m_met.end()) {
            opponents.push_back({.BaseInfo = Opponent(userID)});
        } else if (!met->second.isBeaten) {
            opponents.push_back({.BaseInfo = Opponent(userID), .DefeatCount = met->second.defeats});
        }
    }
    return opponents;
}
static std::int64_t NextHour(std::int64_t now) {
    // With hours of 3'600 seconds, both 7'200 and 7'250 give 10'800.
    return (now / kHourSeconds + 1) * kHourSeconds;
}
void Arena::GoOn(std::int64_t now) {
    // The first call in a new hour goes on, the others return. Clearing m_met brings the beaten
    // opponents back and forgets the defeats too, on which the points for a win depend.
    if (std::exchange(m_hour, now / kHourSeconds) == now / kHourSeconds) return;
    m_met.clear();
    m_refreshed = 0;
}
answer::GS_GLOBALPVP_MATCH_REFRESH_NFY Arena::Offer(std::int64_t now) {
    m_nextOffer = NextHour(now);
    return {.RefreshCount = m_refreshed, .NextRefreshTime = NextHour(now), .MatchList = Opponents()};
}
// As in the tables: the first refreshes cost the same, each later one twice as much as the one before.
static std::int64_t Dearer(std::int64_t gold, int times) {
    // The limits keep the shift from being negative, which is undefined, and the gold from
    // overflowing.
    return gold << std::clamp(times, 0, 20);
}
std::int64_t Arena::GoldForOthers() const {
    constexpr int kSame = 3;
    // With m_refreshed from 0 to 3 this is 10 gold, with 4 it is 20 and with 5 it is 40.
    return Dearer(10, m_refreshed - kSame);
}
bool Arena::HasOthers() const {
    return std::ranges::any_of(m_met, [](const auto& met) { return met.second.isBeaten; });
}
answer::GS_GLOBALPVP_MATCH_REFRESH_ACK Arena::Refresh() {
    // With nobody beaten the list is full already, so the refresh isn't counted and the next one
    // doesn't get dearer.
    if (HasOthers()) {
        m_met.clear();
        ++m_refreshed;
    }
    return {.RefreshCount = m_refreshed, .MatchList = Opponents()};
}
answer::GS_GLOBALPVP_ENTER_REPLAY_ACK Arena::Records(bool isAttack, std::int64_t player) const {
    answer::GS_GLOBALPVP_ENTER_REPLAY_ACK records{.IsAttack = isAttack};
    // The records are all of the player's own attacks, so the other list stays empty.
    if (isAttack) records.BattleLog = m_records;
    for (auto& fight : records.BattleLog) {
        if (fight.ReplayID == 0) continue;
        // End stored the fight without the player's id. Here it is unpacked, completed and packed
        // again, in this copy and not in m_records.
        auto shown = ShownFight::Of(static_cast<std::uint64_t>(std::int64_t{fight.ReplayID}));
        shown.player = static_cast<std::uint64_t>(player);
        fight.ReplayID = static_cast<std::int64_t>(shown.Number());
        fight.ReplayVersion = SampleBattle::kEngineVersion;
        fight.QdtID = 1;
    }
    return records;
}

std::vector<ObjID> Arena::Reward(int tier) {
    const auto reached = Reached();
    const bool isReached = std::ranges::any_of(reached, [tier](const auto& each) { return each.TierKIND == tier; });
    // insert fails for a tier that was rewarded before, so each brings its reward once. A tier
    // that passes comes from a row of [REWARDINFO], so the search below finds it.
    if (!isReached || !m_rewarded.insert(tier).second) return {};
    return SampleRowOf("COMMON_GLOBAL_PVP_INFO", "[REWARDINFO]", {{"MinTier", tier}})->Things("Rewards");
}

answer::INFO_SQUAD LedBy(const answer::INFO_HERO& hero, const FactoryLevels& levels,
                         const std::vector<answer::INFO_UNIT>& own) {
    const auto row = HeroRow(hero.HeroID, hero.LV);
    const auto who =
        SampleRowOf("COMMON_HERO_INFO", "[DEFAULT]", {{"KIND", static_cast<std::int64_t>(ObjID(hero.HeroID).KIND())}});
    answer::INFO_SQUAD led{.Heroes = {hero}};
    // A hero whom the tables don't know, or whose unit type has no factory, is returned without
    // units.
    if (!row || !who) return led;
    const auto* const factory = std::ranges::find(kFactories, who->cells.at("UnitType"), &Factory::name);
    if (factory == std::end(kFactories)) return led;
    const std::string points = std::string(factory->points) + ":BASE";
    // This is how much the hero can lead, and the CC column read in costOf is what one unit takes
    // of it.
    const std::int64_t most = row->Value("Properties", "CP." + points);
    const auto costOf = [&](std::uint64_t unit) {
        const auto known = SampleRowOf(factory->table, "[TABLE]", {{"KIND", static_cast<std::int64_t>(unit)}});
        return known ? known->Value("Properties", "CC." + points) : 0;
    };
    std::int64_t used = 0;
    for (const auto& unit : own) used += costOf(ObjID(unit.ContentID).KIND()) * unit.Count;
    if (used > 0) {
        // His own units keep their mix and are scaled to what he can lead. With most = 300 and
        // used = 200, 5 units become 7, as the half of 7.5 is cut off.
        const double more = static_cast<double>(most) / static_cast<double>(used);
        led.Units = own;
        for (auto& unit : led.Units) unit.Count = static_cast<int>(unit.Count * more);
        return led;
    }
    const auto building =
        SampleRowOf("COMMON_BUILDING_INFO", "[TABLE]",
                    {{"KIND", static_cast<std::int64_t>(factory->kind)}, {"Level", levels.at(factory->units)}});
    const auto products = building ? building->Things("Products") : std::vector<ObjID>();
    if (products.empty()) return led;
    // Without units of his own he gets one kind: the product with the highest KIND that the
    // factory makes at its level.
    const std::uint64_t best = std::ranges::max(products, {}, &ObjID::KIND).KIND();
    const std::int64_t cost = costOf(best);
    // An unknown unit costs 0, which would be a division by zero below. With most = 100 and a cost
    // of 30 he leads 3.
    if (cost == 0) return led;
    led.Units = {{.ContentID = static_cast<std::int64_t>(ObjID::MakeContentID(factory->units, best)),
                  .Count = static_cast<int>(most / cost)}};
    return led;
}
static std::size_t Places(int castleLevel) {
    const auto isOpen = [&](const SampleRow& place) {
        // A place without requirements is open, as all_of is true for an empty list.
        return std::ranges::all_of(place.Things("Requirements"),
                                   [&](const ObjID& building) { return building.Value1() <= castleLevel; });
    };
    return static_cast<std::size_t>(std::ranges::count_if(SampleRows("COMMON_GLOBAL_PVP_INFO", "[SLOT]"), isOpen));
}
void Arena::ProposeDefence(std::span<const answer::INFO_SQUAD> squads, const FactoryLevels& levels, int castleLevel) {
    // Once the player has chosen through Defend, his choice stays.
    if (m_hasChosen) return;
    // A span's first needs a count within its size, so the smaller number is taken. Squads beyond
    // the open places are left out, and each of the others has to have a hero.
    squads = squads.first(std::min(squads.size(), Places(castleLevel)));
    answer::INFO_PVP_DEF_PART part{.PartNum = 0};
    std::int64_t power = 0;
    for (const auto& squad : squads) {
        part.Squads.push_back({.SquadID = squad.GameObjID, .HeroID = squad.Heroes[0].HeroID});
        power += TroopPower({LedBy(squad.Heroes[0], levels)});
    }
    part.BattlePower = power;
    m_defence = {.BattlePower = power, .HeroParts = {part}};
}
answer::GS_GLOBALPVP_DECK_SET_ACK Arena::Defend(const proto::GS_GLOBALPVP_DECK_SET_REQ& asked,
                                                std::span<const answer::INFO_SQUAD> squads,
                                                const FactoryLevels& levels) {
    // A new choice replaces the old one altogether, even if it names no squad.
    m_defence = {};
    m_hasChosen = true;
    for (const auto& part : asked.DeckSquads()) {
        auto& kept = m_defence.HeroParts.emplace_back(answer::INFO_PVP_DEF_PART{.PartNum = part.PartNum()});
        for (const auto& id : part.SquadIDs()) {
            const auto squad = std::ranges::find(squads, ObjID(id), &answer::INFO_SQUAD::GameObjID);
            // Ids that aren't among the player's squads are passed over and add no power.
            if (squad == squads.end()) continue;
            kept.Squads.push_back({.SquadID = squad->GameObjID, .HeroID = squad->Heroes[0].HeroID});
            kept.BattlePower = kept.BattlePower + TroopPower({LedBy(squad->Heroes[0], levels)});
        }
        m_defence.BattlePower = m_defence.BattlePower + kept.BattlePower;
    }
    answer::GS_GLOBALPVP_DECK_SET_ACK answer{.BattlePower = m_defence.BattlePower};
    std::int32_t size = 0;
    // Pack sets size, so this has to come before OriginalSize is filled in.
    answer.BattleData = Pack(m_defence, size);
    answer.OriginalSize = size;
    return answer;
}
answer::GS_GLOBALPVP_DECK_GET_ACK Arena::Defence() const {
    std::int32_t size = 0;
    const auto packed = Pack(m_defence, size);
    return {.BattleData = packed, .OriginalSize = size};
}

static constexpr int kTheirHeroes[] = {1, 2};
static std::int32_t LevelOfHeroes(std::int64_t opponent) {
    // Levels 1, 4, 7 and so on, from the first opponent upwards.
    return static_cast<std::int32_t>(3 * (opponent - kFirstOpponent) + 1);
}
static int SoldiersOf(std::int64_t opponent) {  // they make up the power that the heroes don't have
    constexpr int kPower = 10;                  // of a soldier
    // With a power of 1'000 and two heroes of 200 each, 600 are left and make 60 soldiers.
    std::int64_t power = PowerInArena(opponent);
    for (const int hero : kTheirHeroes) {
        const auto row = HeroRow(ObjID(EnumCategory::Hero, hero), LevelOfHeroes(opponent));
        power -= row ? row->Number("BattlePower") : 0;
    }
    return static_cast<int>(power / kPower);
}
answer::GS_GLOBALPVP_BATTLE_READY_ACK Arena::Show(std::int64_t opponent) const {
    const std::int64_t power = PowerInArena(opponent);
    std::vector<answer::INFO_PVP_DEF_SQUAD> squads;
    // The same heroes and levels as in SoldiersOf, so the deck shown here and the losses that End
    // reports fit together.
    for (const int hero : kTheirHeroes) {
        squads.push_back({.HeroID = ObjID(EnumCategory::Hero, hero), .LV = LevelOfHeroes(opponent)});
    }
    std::int32_t size = 0;
    const auto packed =
        Pack({.BattlePower = power, .HeroParts = {{.PartNum = 0, .BattlePower = power, .Squads = squads}}}, size);
    return {.TargetDeckData = packed, .OriginalSize = size};
}
static std::int64_t DayOf(std::int64_t time) {
    return time / kDaySeconds;
}
answer::INFO_ASSET Arena::Tickets(std::int64_t now) const {
    // Fights of another day don't count, so the tickets are full again without a reset. AddTicket
    // can make the count negative: -1 gives kTickets + 1.
    const int used = DayOf(now) == m_day ? m_foughtThen : 0;
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GlobalPVPTicket),
            .Value = std::max(kTickets - used, 0)};
}
std::vector<ObjID> Arena::RewardDays(std::int64_t now) {
    // The stored day moves on with each call, paid or not, so no day is rewarded twice.
    const std::int64_t days = DayOf(now) - std::exchange(m_rewardedDay, DayOf(now));
    std::vector<ObjID> rewards;
    if (m_battles == 0 || days < 1) return rewards;
    std::int64_t league = 0, from = -1;
    for (const SampleRow& row : SampleRows("COMMON_GLOBAL_PVP_INFO", "[BASEPOINT]")) {
        const std::int64_t points = row.Number("UpgradePoint");
        // Picks the league with the highest threshold that the present points reach, in whatever
        // order the rows come. from starts at -1 so that a threshold of 0 counts as well.
        if (points <= m_points && points > from) league = row.Number("KIND"), from = points;
    }
    const auto row = SampleRowOf("COMMON_GLOBAL_PVP_INFO", "[DAILYREWARDINFO]", {{"TierKIND", league}});
    // After three days the amount of each thing, its Value1, is tripled. Without a row the loop
    // runs over the empty rewards and adds nothing.
    for (const ObjID& thing : row ? row->Things("Rewards") : rewards)
        rewards.push_back(thing.ModValue1(thing.Value1() * static_cast<std::uint64_t>(days)));
    return rewards;
}
void Arena::AddTicket(std::int64_t now) {
    // A count from another day is dropped first, or the new ticket would be set against old
    // fights.
    if (std::exchange(m_day, DayOf(now)) != DayOf(now)) m_foughtThen = 0;
    --m_foughtThen;
}
answer::GS_GLOBALPVP_BATTLE_START_ACK Arena::Attack(const proto::GS_GLOBALPVP_BATTLE_START_REQ& asked,
                                                    std::span<const answer::INFO_SQUAD> squads,
                                                    const FactoryLevels& levels, const Help& help, std::int64_t now) {
    m_opponent = asked.TargetUserID();
    // Both lists belong to one fight and are read by End, so those of the fight before have to go.
    m_sent.clear();
    m_squads.clear();
    for (const auto& part : asked.DeckSquads()) {
        auto& line = m_sent.emplace_back();
        for (const auto& id : part.SquadIDs()) {
            const auto squad = std::ranges::find(squads, ObjID(id), &answer::INFO_SQUAD::GameObjID);
            if (squad == squads.end()) continue;
            m_squads.push_back(LedBy(squad->Heroes[0], levels));
            // Units add up by category within each part, and End reports its losses from these
            // sums.
            for (const auto& units : m_squads.back().Units) line[ObjID(units.ContentID).Category()] += units.Count;
        }
    }
    m_power = TroopPower(m_squads);
    const std::int64_t theirs = PowerInArena(m_opponent);
    m_isStronger = Wins(m_power, HelpFor(m_squads, help), theirs);
    // The share of his troops that the winner loses, whoever he is. Help counts for the outcome
    // above but not here.
    m_lostByWinner = peer::LostByWinner(m_power, theirs);
    // Daily rewards count from the day of the first fight, so the days before it bring nothing.
    if (m_battles++ == 0) m_rewardedDay = DayOf(now);
    if (std::exchange(m_day, DayOf(now)) != DayOf(now)) m_foughtThen = 0;
    ++m_foughtThen;
    return {.Success = true, .FieldTaskID = Battle(), .Asset = {Tickets(now)}};
}
answer::INFO_BASE_PVP Arena::UnderWay(std::int64_t now) const {
    // 0 means that no fight is under way; End sets it back to that.
    if (m_opponent == 0) return {};
    return {.FieldTaskID = Battle(),
            .DefenderInfo = answer::INFO_PVP_MATCH_USER{.BaseInfo = Opponent(m_opponent)},
            .SeasonInfo = SeasonAt(now)};
}
// A win brings fewer points when the opponent has beaten the player before.
static std::int64_t PointsForWin(int defeats) {
    std::int64_t part = 10'000;
    for (const SampleRow& attempt : SampleRows("COMMON_GLOBAL_PVP_INFO", "[RETRY]")) {
        // The last row that fits is taken, so the rows have to rise by KIND. After one defeat that
        // is KIND 2, if the table has it. Point is in ten-thousandths: 7'500 makes 20 * 7'500 /
        // 10'000 = 15 points.
        if (attempt.Number("KIND") <= defeats + 1) part = attempt.Number("Point");
    }
    return 20 * part / 10'000;
}
answer::GS_GLOBALPVP_BATTLE_RESULT_NFY Arena::End(bool isWon, std::int64_t checkSum, std::int64_t now) {
    constexpr std::int64_t kDefeat = -10;
    // Read before m_met changes below, so this fight isn't among the defeats.
    const std::int64_t gain = isWon ? PointsForWin(m_met[m_opponent].defeats) : kDefeat;
    const std::int64_t theirs = isWon ? kDefeat : PointsForWin(0);
    const int coins = isWon ? 30 : 0, stars = isWon ? 3 : 0;
    m_coins += coins;
    // From here on UnderWay finds no fight, and fought keeps the id for the rest of the method.
    const std::int64_t fought = std::exchange(m_opponent, 0);
    m_points += gain;
    m_mostPoints = std::max(m_mostPoints, m_points);
    // m_lost counts losses, so the sign turns: -10 for the opponent raises it by 10, and a gain of
    // 20 lowers it by 20.
    m_lost[fought] -= theirs;
    m_met[fought].isBeaten |= isWon;
    m_met[fought].defeats += !isWon;
    // Taken after the points have moved, so the answer and the record show his new points and
    // rank.
    const auto opponent = Opponent(fought);
    m_won += isWon;
    // The loser loses all his troops and the winner a share: of 200 soldiers with a share of 0.25,
    // 50 die.
    const auto dead = [&](int count, bool hasWon) { return hasWon ? static_cast<int>(count * m_lostByWinner) : count; };
    const int theirSoldiers = SoldiersOf(fought);
    answer::INFO_PVP_UNIT_RESULT losses{
        .DefenderResult = {{.SoldierCount = theirSoldiers, .SoldierDead = dead(theirSoldiers, !isWon)}}};
    for (auto& line : m_sent) {
        losses.AttackerResult.push_back({.SoldierCount = line[EnumCategory::Soldier],
                                         .SoldierDead = dead(line[EnumCategory::Soldier], isWon),
                                         .VehicleCount = line[EnumCategory::Vehicle],
                                         .VehicleDead = dead(line[EnumCategory::Vehicle], isWon),
                                         .AircraftCount = line[EnumCategory::Aircraft],
                                         .AircraftDead = dead(line[EnumCategory::Aircraft], isWon)});
    }
    // What a replay needs is packed into one number, which Records later unpacks to add the
    // player.
    ShownFight shown{.power = static_cast<std::uint64_t>(m_power),
                     .opponent = ShownFight::kArena + static_cast<std::uint64_t>(fought - kFirstOpponent),
                     .isLost = !isWon};
    if (!m_squads.empty() && !m_squads[0].Units.empty()) {  // only the first squad, as in the fight itself
        shown.hero = ObjID(m_squads[0].Heroes[0].HeroID).KIND();
        shown.troops = ObjID(m_squads[0].Units[0].ContentID);
    }
    // The newest record comes first. Attack raises m_battles for each fight, so each record gets a
    // number of its own.
    m_records.insert(m_records.begin(), {.DatabaseID = m_battles,
                                         .IsAttack = true,
                                         .AddPoint = gain,
                                         .WinningPoint = m_points,
                                         .TargetInfo = opponent,
                                         .TargetAddPoint = theirs,
                                         .TargetWinningPoint = opponent.WinningPoint,
                                         .ClearGrade = stars,
                                         .RegDate = now,
                                         .ReplayID = static_cast<std::int64_t>(shown.Number()),
                                         .BattleResult = ToBytes(losses)});
    return {.FieldTaskID = Battle(),
            .WinSide = isWon ? 1 : 2,
            .ClearGrade = stars,
            .AttackerPVPUser = Me(),
            .DefenderPVPUser = opponent,
            .ADeltaPoint = gain,
            .DDeltaPoint = theirs,
            .UnitResult = losses,
            .ResultCoin = coins,
            .Asset = {Coins()},
            .ClientCheckSum = checkSum,
            .ServerCheckSum = checkSum,
            .AcheiveTier = Reached()};
}

// Players, as others see them

static answer::INFO_PVP_USER As(const answer::INFO_USER& user, answer::INFO_PVP_USER record) {
    // Who it is comes from user; power, points and rank stay as they are in record.
    record.ServerID = 1;
    record.UserID = user.UserID;
    record.Name = user.Name;
    record.CastleLV = user.CastleLV;
    return record;
}
answer::GS_GLOBALPVP_USER_INFO_ACK Arena::Describe(const answer::INFO_USER& user) const {
    const std::int64_t userID = user.UserID;
    if (!IsOpponent(userID)) {  // the player himself
        const auto deck = Defence();
        return {
            .PVPUserID = userID,
            .PVPUser =
                answer::INFO_PVP_USER_EXT{.BaseInfo = As(user, Me()), .AWinCount = m_won, .ABattleCount = m_battles},
            .DeckData = deck.BattleData,
            .OriginalSize = deck.OriginalSize};
    }
    // His deck is worked out anew on each call, and the counts of battles below are the same for
    // each opponent.
    const auto deck = Show(userID);
    return {
        .PVPUserID = userID,
        .PVPUser =
            answer::INFO_PVP_USER_EXT{
                .BaseInfo = Opponent(userID), .AWinCount = 7, .ABattleCount = 12, .DWinCount = 3, .DBattleCount = 4},
        .DeckData = deck.TargetDeckData,
        .OriginalSize = deck.OriginalSize};
}
answer::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK Arena::Winners(const answer::INFO_USER& player) const {
    answer::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK winners{.UserInfoExt = m_winners};
    for (auto& winner : winners.UserInfoExt) {
        const answer::INFO_PVP_USER& who = *winner.BaseInfo.Get();
        // Leader stores the player without an id, which is how he is recognised here. He gets his
        // present name and level, not those of that season. who lies inside winner, but As takes
        // it by value, so it is copied before it is overwritten.
        if (!IsOpponent(who.UserID)) winner.BaseInfo = As(player, who);
    }
    return winners;
}

// The market: each refresh offers the next goods of the table.

static const std::vector<SampleRow>& Offered() {
    static const std::vector<SampleRow> goods = SampleRows("COMMON_GLOBAL_PVP_MARKET_INFO", "[GOODS]");
    return goods;
}
std::vector<ObjID> Arena::Goods() const {
    constexpr std::size_t kSlots = 3;
    std::vector<ObjID> slots;
    for (std::size_t i = 0; i < kSlots; ++i) {
        const auto changes = static_cast<std::size_t>(m_refreshedBefore + m_marketRefreshed);
        // With 8 rows and two changes so far, the slots show rows 6, 7 and 0.
        const auto& row = Offered()[(i + changes * kSlots) % Offered().size()];
        // Places count from 1, and Value1 keeps the KIND of the row, by which Buy finds the goods.
        slots.push_back(ObjID(EnumSlotCategory::Normal, i + 1, static_cast<std::uint64_t>(row.Number("KIND"))));
    }
    return slots;
}
answer::INFO_ASSET Arena::Coins() const {
    return {.KIND = static_cast<std::int64_t>(EnumResourcePoint::GlobalPVPCoin), .Value = m_coins};
}
answer::GS_GLOBALPVP_MARKET_REFRESH_NFY Arena::Market(std::int64_t now) const {
    return {.RefreshCount = m_marketRefreshed, .NextRefreshTime = (DayOf(now) + 1) * kDaySeconds, .Goods = Goods()};
}
void Arena::RenewMarket(std::int64_t day) {
    // On a new day the refreshes move into m_refreshedBefore. The sum that Goods uses stays the
    // same, while the price starts anew.
    if (std::exchange(m_marketDay, day) != day) m_refreshedBefore += std::exchange(m_marketRefreshed, 0);
}
std::int64_t Arena::GoldForOtherGoods() const {
    constexpr int kFree = 1, kGold = 10;  // as in the table; it doubles each time
    // The first refresh is free, the next cost 10, 20 and 40 gold. The limit of 20 keeps the shift
    // within range.
    return m_marketRefreshed < kFree ? 0 : std::int64_t{kGold} << std::min(m_marketRefreshed - kFree, 20);
}
answer::GS_GLOBALPVP_MARKET_REFRESH_ACK Arena::RefreshMarket() {
    ++m_marketRefreshed;
    return {.RefreshCount = m_marketRefreshed, .Goods = Goods()};
}
bool Arena::Offers(const ObjID& slot) const {
    const auto slots = Goods();
    // The whole ID has to match, place and goods alike. Buy goes by the goods alone, so this is to
    // be asked first.
    return std::ranges::find(slots, slot) != slots.end();
}
std::optional<ObjID> Arena::Buy(const ObjID& slot) {
    const auto row = std::ranges::find(Offered(), static_cast<std::int64_t>(slot.Value1()),
                                       [](const SampleRow& each) { return each.Number("KIND"); });
    if (row == Offered().end()) return std::nullopt;
    const auto price = static_cast<int>(row->Value("Price", "Resource.122"));
    // A price above the coins ends the purchase without a change, and one equal to them leaves 0.
    if (price > m_coins) return std::nullopt;
    m_coins -= price;
    return row->Things("Goods").front();
}

}  // namespace peer
