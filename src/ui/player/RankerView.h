// Shows who holds a place in a ranking: portrait, rank as a commander, name, level and points.
//     BoundGroups<RankerView> best{"best", 3};
//     best[0].Show(rankers[0]);                  // {}: nobody yet
//     sheet->SetItems<RankerView::Block>(RankersOf(kind));
#pragma once
#include "ui/controls/CustomPortrait.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_RankSlot.h"

namespace game {

struct Ranker {
    std::int32_t rank = 0;  // 0: nobody
    std::uint64_t id = 0;   // of the player or guild
    std::string name, guildNick;
    std::uint64_t portrait = 0;
    std::int32_t commanderRank = 0, level = 0, server = 0;
    std::int64_t points = 0;
};
std::vector<Ranker> RankersOf(std::int32_t ranking);  // as the server last told them, the best first

struct RankerView {
    Bound<SceneObject> holder{"holder"};
    Bound<Sprite> sprRank{"holder/sprRank"};  // for the first places; all others show a number
    Bound<Label> lblRank{"holder/lblRank"};
    Bound<Sprite> sprPortrait{"holder/sprPortrait"};
    Bound<CustomPortrait> customPortrait{"holder/customPortrait"};
    Bound<GUI_RankSlotWrapper> commanderRank{"holder/commanderRank"};
    Bound<Label> lblName{"holder/lblName"}, lblLevel{"holder/lblLevel"}, lblScore{"holder/lblScore"};
    Bound<Label> lblServer{"holder/lblServer"};
    Bound<Label> lblEmpty{"lblEmpty"};  // shown instead if nobody holds the place

    void Show(const Ranker& ranker) const;

    class Block;
};

class RankerView::Block : public UISheetBlock<Ranker> {
public:
    BoundGroup<RankerView> ranker{"ranker"};

protected:
    void OnUpdatedBlock(const Ranker& shown) override { ranker->Show(shown); }
};

}  // namespace game
