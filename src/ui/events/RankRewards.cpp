#include "ui/events/RankRewards.h"

#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"

namespace game {

std::vector<RankReward> RankRewards(std::int64_t rewardKind) {
    std::vector<RankReward> rows;
    for (const auto& row : COMMON_RANKING_INFO::Instance().GetContainerREWARDINFO(rewardKind)) {
        const bool hasMark = row.MinLevel == row.MaxLevel && row.MinLevel <= COMMON_CONST_INFO::CONST_RANK_SPRITE_NUM;
        rows.push_back(
            {.name = hasMark ? "" : Util::TextFormat("COMMON_RANKING_LIST_TYPE_2", row.MinLevel, row.MaxLevel),
             .place = hasMark ? row.MinLevel : 0,
             .rewards = {row.Rewards.begin(), row.Rewards.end()}});
    }
    return rows;
}

void RankReward::Block::OnUpdatedBlock(const RankReward& row) {
    lbl_Name->text = row.name;
    spr_Rank->object().setActive(row.place > 0);
    if (row.place > 0) Util::SetTopRankingSprite(spr_Rank, row.place);
    FillSlots(arr_Rewards, row.rewards);
    goSelected->setActive(row.isOwn);
}

}  // namespace game
