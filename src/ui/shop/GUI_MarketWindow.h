// The market of the player's base: goods for resources or gems, some of them on sale. The goods change with time, or
// when the player refreshes them, which costs gold once the free refreshes are used up.
#pragma once
#include "ui/controls/RollingText.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/shop/MarketStall.h"

namespace game {
struct UI_MARKET_PURCHASE;

class GUI_MarketWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    MarketStall stall{"slot"};
    Bound<UIButtonEx> btn_itemListRefresh{"btn_itemListRefresh"};
    Bound<Label> lbl_itemListRefreshCost{"btn_itemListRefresh/lbl_itemListRefreshCost"};
    Bound<Label> lbl_itemListRefreshFree{"btn_itemListRefresh/lbl_itemListRefreshFree"};
    Bound<Label> lbl_superSaleRefreshRemainTime{"lbl_superSaleRefreshRemainTime"};  // time until new goods come

    struct SuperSale {  // the current super sale
        Bound<Sprite> spr_superSaleCostType{"spr_superSaleCostType"}, spr_superSaleTagBG{"spr_superSaleTagBG"};
        Bound<Label> lbl_superSaleItemName{"lbl_superSaleItemName"}, lbl_superSalePrice{"lbl_superSalePrice"};
        Bound<Label> lbl_superSaleDiscountPrice{"lbl_superSaleDiscountPrice"};
        BoundGroup<ItemSlot> slot_superSaleItem{"slot_superSaleItem"};
    };
    BoundGroup<SuperSale> goSuperSaleRoot{"goSuperSaleRoot"};
    Bound<RollingText> lbl_superSaleCopy{"panel_talk/lbl_superSaleCopy"};

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void ShowSuperSale();
    void ShowRefreshes();
    void ShowTime();
    void OnClickRefresh();
    void Buy(const MarketOffer& offer);
    void ShowNewDay();
    void OnRenewed();
    void OnBought(const UI_MARKET_PURCHASE& bought);

    std::int64_t m_shownUntil = 0;  // when the shown goods give way to others, in seconds since 1970
};

}  // namespace game
