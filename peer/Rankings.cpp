/*
 * Makes up the answers to a player's requests for rankings at the moment he asks. Both versions of
 * Ranking let Rankers look up the asked kind in a sample table, and get back either the player
 * among three rivals or the guilds of the hall, sorted and numbered. The rivals' points come from
 * CountOf, so in some rankings they grow with the player. Apart from the rows of the table,
 * nothing is kept from one request to the next.
 */
#include "Rankings.h"

#include <algorithm>
#include <string>

#include "GuildHall.h"
#include "SampleRows.h"
#include "core/Enums.h"

namespace peer {

using namespace game;

static constexpr int kRivals = 3, kUnranked = 200;  // far behind

// What is counted, and how much of it a player and his weakest rival have.
struct Count {
    // These values serve for a point type that CountOf doesn't know: the player has 0 points and
    // the rivals 50, 62 and 74, so he comes last.
    int own = 0, rival = 50;
};
static Count CountOf(std::int64_t points, const Ranked& player) {
    constexpr int kPower = 10, kLevels = 3, kRanks = 61;
    using enum EnumResourcePoint;
    // The table gives the point type as a plain number, so it is compared with the number of each
    // enum value. A match picks the part of the power that counts.
    for (const auto& [ranking, part] : {std::pair(EnumRankingPointType::BattlePointCommander, BattlePowerCommander),
                                        {EnumRankingPointType::BattlePointHero, BattlePowerHero},
                                        {EnumRankingPointType::BattlePointBuilding, BattlePowerBuilding},
                                        {EnumRankingPointType::BattlePointLap, BattlePowerLab},
                                        {EnumRankingPointType::BattlePointUnit, BattlePowerUnit}}) {
        if (points != static_cast<std::int64_t>(ranking)) continue;
        const int power = static_cast<int>(player.power.Of(part));
        // The weakest rival has a tenth more, so the player stays behind however strong he gets:
        // 1,000 gives rivals with 1,100, 1,375 and 1,650. Below 10 the tenth is 0, and the weakest
        // rival is level with him.
        return {power, power + power / 10};
    }
    if (points == kPower) return {static_cast<int>(player.power.All()), 5'500};
    // Here the rivals stand still at 400, 500 and 600. With castle level 5 the player has 500 and
    // comes third, after the rival with the same points.
    if (points == kLevels) return {player.castleLevel * 100, 400};
    if (points == kRanks) return {1, 1};
    return {};
}
static std::vector<answer::INFO_RANKING_DETAIL> Players(const Ranked& player, std::int64_t points) {
    const auto [own, rival] = CountOf(points, player);
    std::vector<answer::INFO_RANKING_DETAIL> players;
    // Counts down from the strongest rival to 0, the player himself, so he stands behind all
    // rivals before the sorting.
    for (int number = kRivals; number >= 0; --number) {
        players.push_back(
            {.TargetObjID = number > 0 ? 9'000 + number : player.userID,
             .TargetKind = static_cast<std::int32_t>(EnumRankingTargetKind::User),
             .Point = number == 0 ? own
                      : rival > 1 ? rival + rival / 4 * (number - 1)
                                  : rival,
             .Lv = number > 0 ? number + 3 : player.castleLevel,
             .TargetName = number > 0 ? "Rival " + std::to_string(number) : "Player" + std::to_string(player.userID),
             .CommanderRank = 1,
             .ServerID = 1});
    }
    // Has to be stable: with equal points the rivals keep their place before the player. If all
    // have 1 point, he is fourth.
    std::ranges::stable_sort(players, std::greater(), [](const auto& each) { return std::int64_t{each.Point}; });
    for (int rank = 0; auto& each : players) each.Rank = ++rank;
    return players;
}

static std::vector<answer::INFO_RANKING_DETAIL> Guilds(const GuildHall& hall) {
    std::vector<answer::INFO_RANKING_DETAIL> guilds;
    for (const auto& guild : hall.List()) {
        guilds.push_back({.TargetObjID = static_cast<std::int64_t>(guild.GuildID.DatabaseID()),
                          .TargetKind = static_cast<std::int32_t>(EnumRankingTargetKind::Guild),
                          .Point = guild.BattlePower,
                          .TargetName = guild.Name,
                          .GuildNickName = guild.NickName,
                          .ServerID = 1});
    }
    // Unlike the players, guilds with equal power may come in any order, but they still get
    // different ranks.
    std::ranges::sort(guilds, std::greater(), [](const auto& guild) { return std::int64_t{guild.Point}; });
    for (int rank = 0; auto& guild : guilds) guild.Rank = ++rank;
    return guilds;
}
static std::vector<answer::INFO_RANKING_DETAIL> Rankers(std::int32_t kind, const Ranked& player,
                                                        const GuildHall& hall) {
    static const std::vector<SampleRow> rankings = SampleRows("COMMON_RANKING_INFO", "[TABLE]");
    const auto row = std::ranges::find(rankings, kind, [](const SampleRow& each) { return each.Number("KIND"); });
    // An unknown kind is no error: it gives a list of players for point type 0.
    if (row == rankings.end()) return Players(player, 0);
    if (row->Number("TargetKind") == static_cast<int>(EnumRankingTargetKind::Guild)) return Guilds(hall);
    return Players(player, row->Number("PointType"));
}

answer::GS_RANK_SIMPLE_ACK Ranking(const proto::GS_RANK_SIMPLE_REQ& asked, const Ranked& player,
                                   const GuildHall& guilds) {
    answer::GS_RANK_SIMPLE_ACK answer;
    for (const std::int32_t kind : asked.RankKIND()) {
        const auto rankers = Rankers(kind, player, guilds);
        // The first entry tells whom the list is about, and so whose ID to look for, the guild's
        // or the user's. This needs a list that isn't empty.
        const bool isOfGuilds = rankers.front().TargetKind == static_cast<int>(EnumRankingTargetKind::Guild);
        const auto id = isOfGuilds ? static_cast<std::int64_t>(guilds.OfPlayer().DatabaseID()) : player.userID;
        const auto me = std::ranges::find(rankers, id, [](const auto& each) { return std::int64_t{each.TargetObjID}; });
        const bool isRanked = me != rankers.end();
        // A guild that isn't in the list gets rank 200 and 0 points. The old rank is set to the
        // same number as the new one, so no rise or fall is reported.
        const int rank = isRanked ? int{me->Rank} : kUnranked;
        answer.RankInfos.push_back({.RankKIND = kind,
                                    .MyRank = rank,
                                    .MyOldRank = rank,
                                    .RankInfos = rankers,
                                    .MyRankingPoint = isRanked ? std::int64_t{me->Point} : 0});
    }
    return answer;
}
answer::GS_RANK_LIST_ACK Ranking(const proto::GS_RANK_LIST_REQ& asked, const Ranked& player, const GuildHall& guilds) {
    return {.RankKIND = asked.RankKIND(), .RankInfos = Rankers(asked.RankKIND(), player, guilds)};
}

answer::INFO_MISSION_SCHEDULE WeekOfBattlePower(std::int64_t now) {
    constexpr std::int64_t kWeek = 7 * 24 * 60 * 60;
    // The end is the next full week, counted in seconds from 0, and lies after now even on the
    // boundary: 604,800 and 700,000 both give 1,209,600.
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_Season_Ranking_WeekBattlePoint),
            .KIND = 946001,
            .Serial = 1,
            .DataBaseID = 3,
            .EndTime = (now / kWeek + 1) * kWeek};
}

}  // namespace peer
