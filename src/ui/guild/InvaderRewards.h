// Lists what members of a guild get for a round against invaders, or for their own points, and marks the reward that
// applies now.
//     sheet->ShowItems<InvaderReward::Block>(RaidRoundRewards(textKey), &InvaderReward::kind);
//     GoToOwn(*sheet);
#pragma once
#include <optional>

#include "core/time/Time.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {

struct InvaderReward {
    std::int64_t kind = 0;  // of the reward's row in its table
    std::string title = {};
    std::vector<ObjID> rewards = {};
    bool isOwn = false;
    enum { Open, Won, Lost } result = Open;  // only for rounds of the defence
    std::optional<Color> ground = {};        // background colour, if it depends on the round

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
void GoToOwn(UISheet& sheet);  // scrolls to the marked reward, or to the start without one

// The rewards of the raid, in the order of its rounds and points.
std::int64_t RaidRoundKind();  // the current round, or the last one reached; 0 without a raid
std::vector<InvaderReward> RaidRoundRewards(std::string_view textKey);
std::vector<InvaderReward> RaidPointRewards(std::string (*writePoints)(std::int64_t));

std::string TimeUntil(DateTime end);  // "00:00" once it has passed

}  // namespace game
