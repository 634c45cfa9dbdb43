// The rewards for places in a ranking, row by row.
//     sheet->SetItems<RankReward::Block>(RankRewards(rewardKind));
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct RankReward {
    std::string name = {};    // who gets them; else
    std::int64_t place = 0;   // one of the first, which has a mark; or
    std::string sprite = {};  // a picture for it
    std::vector<ObjID> rewards = {};
    bool isOwn = false;  // what the player would get now

    class Block;
};
// A single place has its mark or, where they are named, a sprite of its own: "SPR_PLACE_{0}".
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
