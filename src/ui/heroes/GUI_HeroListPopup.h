// Lists all heroes of the bar, first those that the player has. A tap on a hero opens his page in the bar.
//     Open<GUI_HeroListPopup>({.HeroKind = kind});
#pragma once
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_HeroListPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::int64_t HeroKind = 0;  // the hero that the bar shows, and will show again on the way back
    };
    struct ItemData {
        ShownHero hero{0, 1, {1, 0}};
        bool isOwned = false;
        std::int64_t hiredAt = 0;  // end of the hero's training, in milliseconds of game time; 0: none
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        BoundGroup<HeroSlot> heroSlot{"heroSlot"};

    protected:
        void OnUpdatedBlock(const ItemData& item) override;
    };
    Bound<UISheet> sheet_List{"sheet_List"};

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void PassTime() { sheet_List->UpdateItemsInViewport(); }
    void ShowHeroes();
    void OnClickHero(ItemData& item);
    PARAM m_param;
};

}  // namespace game
