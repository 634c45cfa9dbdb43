/*
 * Builds one mixed list from the insignia table, in which the name of a rank is followed by its
 * rewards, and lets the sheet draw each row with the block for its type. The blocks look up what
 * they show by the KIND stored in the row.
 */
#include "ui/player/GUI_CommanderRankRewardPopup.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/UserBaseData.h"

namespace game {

using Ranks = COMMON_COMMANDER_INSIGNIA_INFO;

// Each rank has two rows. The player first sees the rank after his own.
void GUI_CommanderRankRewardPopup::ShowAll() {
    const std::int64_t own = User::UserBaseData().Rank;
    int ownRank = 0, last = 0, count = 0;
    std::vector<std::variant<Rank, Salary>> rows;
    for (const auto& row : Ranks::Instance().GetTABLE()) {
        if (row.KIND < 1) continue;
        // Must run before the duplicate check below, because the player's KIND may belong to a
        // later grade that gets no rows of its own.
        if (row.KIND == own) ownRank = row.RANK;
        // The exchange returns the RANK of the previous row and stores this one, so neighbouring
        // grades of a rank give one pair, made from the first grade.
        if (row.RANK == std::exchange(last, row.RANK)) continue;
        rows.emplace_back(Rank{row.KIND, Util::Text(Ranks::GetRANKNameKey(row.RANK))});
        rows.emplace_back(Salary{row.KIND});
        ++count;
    }
    const Overloaded key{[](const Rank& rank) { return rank.kind; }, [](const Salary& salary) { return salary.rank; }};
    sheet_Rewards->ShowItems<Block_LV, Block_Reward>(std::move(rows), key);
    // With 10 ranks there are 20 rows. Rank 3 gives place 6, the title of the fourth rank; rank 10
    // gives 19, the last row; no rank gives 0.
    const int place = ownRank < 1 ? 0 : ownRank < count ? 2 * ownRank : 2 * count - 1;
    sheet_Rewards->SetViewPositionToItemAt(place);
}
void GUI_CommanderRankRewardPopup::Block_LV::OnUpdatedBlock(const Rank& rank) {
    Util::SetCommanderRankUI(wrapper_Rank, rank.kind);
    lbl_Rank->text = rank.name;
}
void GUI_CommanderRankRewardPopup::Block_Reward::OnUpdatedBlock(const Salary& salary) {
    const auto* const row = Ranks::Instance().GetTABLE(salary.rank);
    FillSlots(wrapper_Items, row ? row->Rewards : List<ObjID>());
}

static const Named<GUI_CommanderRankRewardPopup> s_named;

}  // namespace game
