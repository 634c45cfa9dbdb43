#include "Rankings.h"

#include <algorithm>
#include <string>

#include "GuildHall.h"
#include "SampleRows.h"
#include "core/Enums.h"

namespace peer {

using namespace game;

static constexpr int kRivals = 3;

static std::vector<answer::INFO_RANKING_DETAIL> Players(std::int64_t userID) {
    std::vector<answer::INFO_RANKING_DETAIL> players;
    for (int rank = 1; rank <= kRivals + 1; ++rank) {
        const int number = kRivals + 1 - rank;  // the strongest rival is the last one
        players.push_back(
            {.TargetObjID = number > 0 ? 9'000 + number : userID,
             .TargetKind = static_cast<std::int32_t>(EnumRankingTargetKind::User),
             .Rank = rank,
             .Point = 1'000 + 50 * number,
             .Lv = number + 2,
             .TargetName = number > 0 ? "Rival " + std::to_string(number) : "Player" + std::to_string(userID),
             .CommanderRank = 1,
             .ServerID = 1});
    }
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
    std::ranges::sort(guilds, std::greater(), [](const auto& guild) { return std::int64_t{guild.Point}; });
    for (int rank = 0; auto& guild : guilds) guild.Rank = ++rank;
    return guilds;
}
static std::vector<answer::INFO_RANKING_DETAIL> Rankers(std::int32_t kind, std::int64_t userID, const GuildHall& hall) {
    constexpr int kLevels = 3, kRanks = 61;  // PointTypes that count no points
    static const std::vector<SampleRow> rankings = SampleRows("COMMON_RANKING_INFO", "[TABLE]");
    const auto row = std::ranges::find(rankings, kind, [](const SampleRow& each) { return each.Number("KIND"); });
    if (row == rankings.end()) return Players(userID);
    if (row->Number("TargetKind") == static_cast<int>(EnumRankingTargetKind::Guild)) return Guilds(hall);
    auto players = Players(userID);
    for (auto& player : players) {
        if (row->Number("PointType") == kLevels) player.Point = player.Lv * 100;
        if (row->Number("PointType") == kRanks) player.Point = player.CommanderRank;
    }
    return players;
}

answer::GS_RANK_SIMPLE_ACK Ranking(const proto::GS_RANK_SIMPLE_REQ& asked, std::int64_t userID,
                                   const GuildHall& guilds) {
    answer::GS_RANK_SIMPLE_ACK answer;
    for (const std::int32_t kind : asked.RankKIND()) {
        const auto rankers = Rankers(kind, userID, guilds);
        const auto me =
            std::ranges::find(rankers, userID, [](const auto& each) { return std::int64_t{each.TargetObjID}; });
        const bool isRanked = me != rankers.end();
        answer.RankInfos.push_back({.RankKIND = kind,
                                    .MyRank = isRanked ? kRivals + 1 : 0,
                                    .MyOldRank = isRanked ? kRivals + 1 : 0,
                                    .RankInfos = rankers,
                                    .MyRankingPoint = isRanked ? std::int64_t{me->Point} : 0});
    }
    return answer;
}
answer::GS_RANK_LIST_ACK Ranking(const proto::GS_RANK_LIST_REQ& asked, std::int64_t userID, const GuildHall& guilds) {
    return {.RankKIND = asked.RankKIND(), .RankInfos = Rankers(asked.RankKIND(), userID, guilds)};
}

answer::INFO_MISSION_SCHEDULE WeekOfBattlePower(std::int64_t now) {
    constexpr std::int64_t kWeek = 7 * 24 * 60 * 60;
    return {.GroupID = static_cast<int>(EnumEventCategory::Event_Season_Ranking_WeekBattlePoint),
            .KIND = 946001,
            .Serial = 1,
            .DataBaseID = 3,
            .EndTime = (now / kWeek + 1) * kWeek};
}

}  // namespace peer
