// What a guild's members get for a round against invaders, or for their own points, and which of it is theirs now.
//     sheet->ShowItems<InvaderReward::Block>(RaidRoundRewards("GUILD_RAID_ROUND_REWARD_BLOCK_DESC"),
//     &InvaderReward::kind); GoToOwn(*sheet);
#pragma once
#include <optional>

#include "core/time/Time.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct InvaderReward {
    std::int64_t kind = 0;  // of its row
    std::string title = {};
    std::vector<ObjID> rewards = {};
    bool isOwn = false;
    enum { Open, Won, Lost } result = Open;  // of a round of the defence
    std::optional<Color> ground = {};        // where rounds differ by it

    class Block;
};
class InvaderReward::Block final : public UISheetBlock<InvaderReward> {
public:
    Bound<Label> lblTitle{"lblTitle"};
    BoundGroups<ItemSlot> arrItemSlots{"arrItemSlots", 5};
    Bound<SceneObject> goSelected{"goSelected"}, goTagWin{"goTagWin"}, goTagLose{"goTagLose"};
    Bound<Sprite> sprBG{"sprBG"};

protected:
    void OnInitialized() override;
    void OnUpdatedBlock(const InvaderReward& row) override;
};
void GoToOwn(UISheet& sheet);  // the list's start when none is

// The raid's, in the order of its rounds and points.
std::int64_t RaidRoundKind();  // that is played, or was reached last; 0 without a raid
std::vector<InvaderReward> RaidRoundRewards(std::string_view textKey);
std::vector<InvaderReward> RaidPointRewards(std::string (*writePoints)(std::int64_t));

std::string TimeUntil(DateTime end);  // "00:00" once it has passed

}  // namespace game
