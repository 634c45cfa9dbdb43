// Lists what each place of a ranking gets, row by row. A tap on a reward explains it.
//     sheet->SetItems<RewardSheet::Block>(RewardSheet::Of(rewardKind));
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct RewardSheet {                   // a row
    std::int32_t first = 0, last = 0;  // the places that get the rewards
    std::vector<ObjID> rewards;
    bool operator==(const RewardSheet&) const = default;

    static std::vector<RewardSheet> Of(std::int64_t rewardKind);  // rewardKind: in COMMON_RANKING_INFO

    class Block;
};

class RewardSheet::Block final : public UISheetBlock<RewardSheet> {
public:
    Bound<Sprite> sprRankImage{"sprRankImage"};  // for the first places; the others have a text
    Bound<Label> lblRank{"lblRank"};
    BoundGroups<ItemSlot> arr_ItemSlot{"arr_ItemSlot", 5};

protected:
    void OnUpdatedBlock(const RewardSheet& row) override;
};

}  // namespace game
