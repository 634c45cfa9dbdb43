// The rewards for places in a ranking, row by row.
//     sheet->SetItems<RankReward::Block>(RankRewards(rewardKind));
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct RankReward {
    std::string name = {};    // who gets the rewards; empty if a place or a sprite shows that
    std::int64_t place = 0;   // a top place, which has a mark; 0: none
    std::string sprite = {};  // picture for a single place; empty: none
    std::vector<ObjID> rewards = {};
    bool isOwn = false;  // what the player would get now

    class Block;
};
// `sprites` names pictures for single places, such as "SPR_PLACE_{0}". Without it, only the top places have marks.
std::vector<RankReward> RankRewards(std::int64_t rewardKind, std::string_view sprites = {});

class RankReward::Block final : public UISheetBlock<RankReward> {
public:
    static constexpr const char* OBJECTID = "block_item_Reward";
    Bound<Label> lbl_Name{"lbl_Name"};
    Bound<Sprite> spr_Rank{"spr_Rank"};
    BoundGroups<ItemSlot> arr_Rewards{"arr_Rewards", 5};
    Bound<SceneObject> goSelected{"goSelected"};

protected:
    void OnUpdatedBlock(const RankReward& row) override;
};

}  // namespace game
