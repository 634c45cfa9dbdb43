/*
 * Builds rankings of players and guilds by giving each candidate points, sorting by them and
 * numbering the result from 1. Rankers looks up the kind of ranking in a table and hands its point
 * type to Players or Guilds. Standing, Ranking and PlaceIn start from that list and take different
 * things from it: the player's place beside his former one, the whole list, or the bare rank.
 * Lists aren't kept between calls; the table of kinds is.
 */
#include "peer/player/Rankings.h"

#include <algorithm>
#include <array>
#include <optional>
#include <string_view>
#include <utility>

#include "core/Enums.h"
#include "peer/Clock.h"
#include "peer/People.h"
#include "peer/SampleRows.h"
#include "peer/events/Challenges.h"
#include "peer/events/GreatWar.h"
#include "peer/guild/GuildHall.h"

namespace peer {

using namespace game;

static constexpr int kUnranked = 200, kNoPart = 1'000;  // ranks outside a list; kNoPart: behind all places of the war

// An empty result means that the points aren't a part of battle power, and Players goes on to its
// other cases.
static std::optional<EnumResourcePoint> PartOf(std::int64_t points) {  // part of the battle power that is ranked
    using enum EnumResourcePoint;
    // The first pair fixes the type of the list, so that the others can do with bare braces.
    for (const auto& [ranking, part] : {std::pair(EnumRankingPointType::BattlePointCommander, BattlePowerCommander),
                                        {EnumRankingPointType::BattlePointHero, BattlePowerHero},
                                        {EnumRankingPointType::BattlePointBuilding, BattlePowerBuilding},
                                        {EnumRankingPointType::BattlePointLap, BattlePowerLab},
                                        {EnumRankingPointType::BattlePointUnit, BattlePowerUnit},
                                        {EnumRankingPointType::BattlePointCommanderEquipment, BattlePowerEquipment}}) {
        if (points == static_cast<std::int64_t>(ranking)) return part;
    }
    return std::nullopt;
}
// Level 25 gives 250. Players and Guilds both use it, so a change here moves both kinds of
// rankings.
std::int64_t KillsOf(int level) {
    return 10 * level;
}
// Lists the people of server 1 and the player. With a point type that has no case below, the
// others get KillsOf their level and the player gets 0.
static std::vector<answer::INFO_RANKING_DETAIL> Players(const Ranked& player, std::int64_t points,
                                                        const GuildHall& guilds) {
    constexpr int kPower = 10, kPowerOfWeek = 49, kLevels = 3, kRanks = 61, kParts = 6;
    const bool isOfPower = points == kPower || points == kPowerOfWeek;
    const auto part = PartOf(points);
    std::vector<answer::INFO_RANKING_DETAIL> players;
    // At most one of the three amounts becomes the points: a ranking by levels takes none of them
    // and makes 2500 of level 25. The others are added without a military rank and keep the
    // default 1.
    const auto add = [&](std::int64_t id, std::string_view name, int level, std::int64_t power, std::int64_t ofPart,
                         std::int64_t other, int rank = 1) {
        const auto guild = guilds.Of(id);
        players.push_back({.TargetObjID = id,
                           .TargetKind = static_cast<std::int32_t>(EnumRankingTargetKind::User),
                           .Point = part                ? ofPart
                                    : isOfPower         ? power
                                    : points == kLevels ? level * 100
                                    : points == kRanks  ? rank
                                                        : other,
                           .Lv = level,
                           .TargetName = name,
                           .GuildNickName = guild ? guild->guild.NickName : request::Bytes(),
                           .CommanderRank = rank,
                           .ServerID = player.server});
    };
    constexpr int kChallenge = 201, kHardChallenge = 202, kLaboratory = 100, kMachineGun = 62, kPlayersBeaten = 70,
                  kRaidersBeaten = 71, kImperialsBeaten = 72, kWar = 52, kSeason = 118;
    const int ofEach = points == kChallenge       ? Challenges::kPointsOfHunt
                       : points == kHardChallenge ? Challenges::kPointsOfHardHunt
                                                  : 1;
    for (const Person& person : People()) {
        // Integer division drops the rest: if a monster gave 40 points, 250 would become 240, and
        // 30 would become 0, which keeps that person off the list.
        const std::int64_t others = KillsOf(person.level) / ofEach * ofEach;  // only whole monsters count
        // The parts of another player's power aren't told apart, so each part counts as a sixth:
        // 600'000 gives 100'000.
        if (person.server == 1 && others > 0)
            add(person.id, person.name, person.level, person.power, person.power / kParts, others);
    }
    // The four point types that can leave the player out; for the others this is 0.
    const std::int64_t hunts = points == kChallenge       ? player.huntPoints
                               : points == kHardChallenge ? player.hardHuntPoints
                               : points == kWar           ? player.warPoints
                               : points == kSeason        ? player.seasonPoints
                                                          : 0;
    const bool isHunt = std::ranges::count(std::array{kChallenge, kHardChallenge, kWar, kSeason}, points) > 0;
    if (hunts > 0 || !isHunt) {  // without such points the player isn't listed
        add(player.userID, player.name, player.castleLevel, player.power.All(), part ? player.power.Of(*part) : 0,
            points == kLaboratory        ? player.labScore
            : points == kMachineGun      ? player.shot
            : points == kPlayersBeaten   ? player.playersBeaten
            : points == kRaidersBeaten   ? player.raidersBeaten
            : points == kImperialsBeaten ? player.imperialsBeaten
                                         : hunts,
            player.rank);
    }
    if (points == kWar || points == kSeason)  // the client orders players with equal points by id
        std::ranges::sort(players, {}, [](const auto& each) { return std::int64_t{each.TargetObjID}; });
    // Being stable, this sort keeps the order by id among equals. In the other rankings it leaves
    // the player behind those with as many points, since he was added last.
    std::ranges::stable_sort(players, std::greater(), [](const auto& each) { return std::int64_t{each.Point}; });
    // Equal points still get different ranks: 300, 200 and 200 points become ranks 1, 2 and 3.
    for (int rank = 0; auto& each : players) each.Rank = ++rank;
    return players;
}

// A guild missing from the hall's ranking by cities gets 0.
static std::int64_t Cities(const GuildHall& hall, const ObjID& guild) {
    for (const auto& holder : hall.RankByCities().RankInfos) {
        if (holder.GuildID == guild) return holder.CityCount;
    }
    return 0;
}
static std::vector<answer::INFO_RANKING_DETAIL> Guilds(const Ranked& player, std::int64_t points,
                                                       const GuildHall& hall) {
    constexpr int kPower = 10, kMines = 73, kCities = 74;
    std::vector<ObjID> all;
    for (const auto& guild : hall.List()) all.push_back(guild.GuildID);
    const ObjID own = hall.OfPlayer();
    // Without this entry Standing would find no place for the player's guild. A player without a
    // guild has an empty id, which must not be listed.
    if (!own.IsEmpty() && std::ranges::find(all, own) == all.end()) all.push_back(own);  // founded by the player
    std::vector<answer::INFO_RANKING_DETAIL> guilds;
    for (const ObjID& id : all) {
        const answer::INFO_GUILD_BASE guild = hall.Describe(id);
        // The player's own power opens the sum of his guild, while kills start at 0 for each
        // guild. Members of levels 25 and 30 bring 250 + 300 = 550 kills.
        std::int64_t power = id == own ? player.power.All() : 0, kills = 0;
        for (const auto& member : hall.Members(id)) {
            power += member.UserInfo.Get()->BattlePower;
            kills += KillsOf(member.UserInfo.Get()->LV);
        }
        // Standing finds the player's guild by this same database id. For mines, the comparison
        // counts as 1 or 0.
        guilds.push_back({.TargetObjID = static_cast<std::int64_t>(id.DatabaseID()),
                          .TargetKind = static_cast<std::int32_t>(EnumRankingTargetKind::Guild),
                          .Point = points == kPower    ? power
                                   : points == kMines  ? id == own  // the only mine is in the player's guild yard
                                   : points == kCities ? Cities(hall, id)
                                                       : kills,
                          .TargetName = guild.Name,
                          .GuildNickName = guild.NickName,
                          .ServerID = player.server});
    }
    // Guilds with equal points stay in the hall's order, with an added own guild last.
    std::ranges::stable_sort(guilds, std::greater(), [](const auto& guild) { return std::int64_t{guild.Point}; });
    for (int rank = 0; auto& guild : guilds) guild.Rank = ++rank;
    return guilds;
}
static std::vector<answer::INFO_RANKING_DETAIL> Rankers(std::int32_t kind, const Ranked& player,
                                                        const GuildHall& hall) {
    // Read at the first call and then kept.
    static const std::vector<SampleRow> rankings = SampleRows("COMMON_RANKING_INFO", "[TABLE]");
    const auto row = std::ranges::find(rankings, kind, [](const SampleRow& each) { return each.Number("KIND"); });
    // An unknown kind becomes a ranking of players by point type 0, which lists the player even
    // without points.
    if (row == rankings.end()) return Players(player, 0, hall);
    if (row->Number("TargetKind") == static_cast<int>(EnumRankingTargetKind::Guild))
        return Guilds(player, row->Number("PointType"), hall);
    return Players(player, row->Number("PointType"), hall);
}

answer::INFO_RANKING Standing(std::int32_t ranking, const Ranked& player, const Ranked& first,
                              const GuildHall& guilds) {
    const auto rankers = Rankers(ranking, player, guilds);
    // A list holds either players or guilds, so its first entry tells whose id to look for.
    const bool isOfGuilds = rankers.front().TargetKind == static_cast<int>(EnumRankingTargetKind::Guild);
    const auto id = isOfGuilds ? static_cast<std::int64_t>(guilds.OfPlayer().DatabaseID()) : player.userID;
    const auto me = std::ranges::find(rankers, id, [](const auto& each) { return std::int64_t{each.TargetObjID}; });
    const bool isRanked = me != rankers.end();
    const int rank = isRanked ? int{me->Rank} : GreatWar::IsRanking(ranking) ? kNoPart : kUnranked;
    // Places the player as he first was among the others of today. For guilds, 0 leaves the old
    // rank equal to the present one.
    const int firstRank = isOfGuilds ? 0 : PlaceIn(ranking, first, guilds);
    // A player who is 5th now and would have been 12th gets 5 and 12. If a ranking of the war
    // doesn't list him, both ranks are 1000 and his points 0.
    return {.RankKIND = ranking,
            .MyRank = rank,
            .MyOldRank = isRanked && firstRank > 0 ? firstRank : rank,
            .RankInfos = rankers,
            .MyRankingPoint = isRanked ? std::int64_t{me->Point} : 0};
}
answer::GS_RANK_RANKUSER_NFY RanksOf(std::int64_t userID, const answer::GS_RANK_SIMPLE_ACK& rankings) {
    answer::GS_RANK_RANKUSER_NFY ranks;
    for (const auto& ranking : rankings.RankInfos) {
        const auto isHe = [userID](const auto& each) { return each.TargetObjID == userID; };
        // Rankings without him are left out, so the ranks that stand for unlisted players don't
        // get in.
        if (std::ranges::any_of(ranking.RankInfos, isHe))
            ranks.RankUserInfos.push_back({.RankKIND = ranking.RankKIND, .UserObjID = userID, .Rank = ranking.MyRank});
    }
    return ranks;
}
answer::GS_RANK_LIST_ACK Ranking(const proto::GS_RANK_LIST_REQ& asked, const Ranked& player, const GuildHall& guilds) {
    return {.RankKIND = asked.RankKIND(), .RankInfos = Rankers(asked.RankKIND(), player, guilds)};
}
int PlaceIn(std::int32_t ranking, const Ranked& player, const GuildHall& guilds) {
    const auto rankers = Rankers(ranking, player, guilds);
    // Looks for the player's id, not his guild's, so Standing doesn't call it for guilds.
    const auto me =
        std::ranges::find(rankers, player.userID, [](const auto& each) { return std::int64_t{each.TargetObjID}; });
    return me == rankers.end() ? 0 : int{me->Rank};
}

answer::INFO_MISSION_SCHEDULE WeekOfBattlePower(std::int64_t now) {
    // EndTime is the next multiple of a week: with 604'800 seconds to the week, 1'000'000 gives
    // 1'209'600. At the very turn of a week, the new one already counts.
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_Season_Ranking_WeekBattlePoint),
            .KIND = 946001,
            .Serial = 1,
            .DataBaseID = 3,
            .EndTime = (now / kWeekSeconds + 1) * kWeekSeconds};
}

}  // namespace peer
