// The arena's market: sells goods for what arena battles bring. For gold the player gets a new selection.
#pragma once
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/shop/MarketStall.h"

namespace game {
struct UI_GLOBAL_PVP_BATTLE_MARKET_PURCHASE;

class GUI_GlobalPvPMarketWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    MarketStall stall{"slot"};
    Bound<UIButtonEx> btn_itemListRefresh{"btn_itemListRefresh"};
    Bound<Label> lbl_itemListRefreshCost{"btn_itemListRefresh/lbl_itemListRefreshCost"};
    Bound<SceneObject> goSuperSaleRoot{"goSuperSaleRoot"};  // part of the layout that the arena doesn't use

    std::string MainTitle() const override;

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void AskAgain();
    void ShowGoods() { stall.Show(); }
    void ShowPrice();
    void OnClickRefresh();
    void OnRenewed();
    void Buy(const MarketOffer& offer);
    void OnBought(const UI_GLOBAL_PVP_BATTLE_MARKET_PURCHASE& bought);
};

}  // namespace game
