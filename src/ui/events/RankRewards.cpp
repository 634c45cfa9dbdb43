/*
 * Turns the reward table of a ranking into rows and draws them. Each row names its place in just
 * one way, as a sprite, a marked place or a text, and the block relies on this when it decides
 * whether to show the picture.
 */
#include "ui/events/RankRewards.h"

#include "data/shown/Icons.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"

namespace game {

std::vector<RankReward> RankRewards(std::int64_t rewardKind, std::string_view sprites) {
    std::vector<RankReward> rows;
    for (const auto& row : COMMON_RANKING_INFO::Instance().GetContainerREWARDINFO(rewardKind)) {
        rows.push_back({.rewards = {row.Rewards.begin(), row.Rewards.end()}});
        const bool isSingle = row.MinLevel == row.MaxLevel;
        // Given sprites win over the marks for top places: SPR_PLACE_{0} and place 2 give
        // SPR_PLACE_2.
        if (isSingle && !sprites.empty()) {
            rows.back().sprite = *Format(sprites, row.MinLevel);
        } else if (isSingle && row.MinLevel <= COMMON_CONST_INFO::CONST_RANK_SPRITE_NUM) {
            rows.back().place = row.MinLevel;
        } else {
            // Also reached by a single place below the top ones, which then appears as a range
            // with equal ends.
            rows.back().name = Util::TextFormat("COMMON_RANKING_LIST_TYPE_2", row.MinLevel, row.MaxLevel);
        }
    }
    return rows;
}

void RankReward::Block::OnUpdatedBlock(const RankReward& row) {
    lbl_Name->text = row.name;
    // Set on each update, since a row with only a name must not keep an earlier picture.
    spr_Rank->object().setActive(row.place > 0 || !row.sprite.empty());
    if (row.place > 0) Util::SetTopRankingSprite(spr_Rank, row.place);
    Util::SpriteTo(spr_Rank, row.sprite);
    FillSlots(arr_Rewards, row.rewards);
    goSelected->setActive(row.isOwn);
}

}  // namespace game
