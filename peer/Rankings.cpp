#include "Rankings.h"

#include <string>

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

answer::GS_RANK_SIMPLE_ACK Ranking(const proto::GS_RANK_SIMPLE_REQ& asked, std::int64_t userID) {
    answer::GS_RANK_SIMPLE_ACK answer;
    for (const std::int32_t kind : asked.RankKIND()) {
        answer.RankInfos.push_back({.RankKIND = kind,
                                    .MyRank = kRivals + 1,
                                    .MyOldRank = kRivals + 1,
                                    .RankInfos = Players(userID),
                                    .MyRankingPoint = 1'000});
    }
    return answer;
}
answer::GS_RANK_LIST_ACK Ranking(const proto::GS_RANK_LIST_REQ& asked, std::int64_t userID) {
    return {.RankKIND = asked.RankKIND(), .RankInfos = Players(userID)};
}

}  // namespace peer
