/*
 * Turns a reward table into rows of places and fills a row's cells with its rewards, each of which
 * opens a tooltip when tapped.
 */
#include "ui/battles/RewardSheet.h"

#include "data/shown/Icons.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "ui/controls/Controls.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

std::vector<RewardSheet> RewardSheet::Of(std::int64_t rewardKind) {
    std::vector<RewardSheet> rows;
    for (const auto& row : COMMON_RANKING_INFO::Instance().GetContainerREWARDINFO(rewardKind)) {
        rows.push_back({row.MinLevel, row.MaxLevel, {row.Rewards.begin(), row.Rewards.end()}});
    }
    return rows;
}

static void Explain(const ObjID& reward, const SceneObject& at) {
    Util::CloseToolTip();
    Util::OpenToolTip(reward, at, {.positionOffset = {30, 30}, .direction = Util::TIP_DIRECTION::RIGHT});
}
void RewardSheet::Block::OnUpdatedBlock(const RewardSheet& row) {
    constexpr int kWithMark = 3;
    lblRank->text = row.first == row.last ? Util::TextFormat("COMMON_RANKING_LIST_TYPE_3", row.first)
                                          : Util::TextFormat("COMMON_RANKING_LIST_TYPE_2", row.first, row.last);
    // Rows that start at place 1, 2 or 3 hide the text, whatever their last place is: 4 to 10
    // shows both numbers, 2 to 2 shows none.
    Show(lblRank, row.first > kWithMark);
    Util::SetTopRankingSprite(sprRankImage, row.first);
    for (std::size_t i = 0; i < arr_ItemSlot.size(); ++i) {
        const ItemSlot& slot = arr_ItemSlot[i];
        // Cells past the last reward get an empty ID and no new handler.
        slot.Show(i < row.rewards.size() ? row.rewards[i] : ObjID());
        if (i >= row.rewards.size()) continue;
        // The handler keeps its own copy of the reward, so it doesn't depend on the row.
        slot->BindButtonEvent(
            {*slot.wrapper, [reward = row.rewards[i], &at = slot->object()] { Explain(reward, at); }});
        slot->SetDragScrollView(true);
    }
}

}  // namespace game
