// Sells packages of which the whole server gets only a limited number: a page for each, or for several of one pack.
//     GUI_LimitedShopPopup::OpenUI();  // does nothing when there are none
#pragma once
#include "ui/controls/KeptUIEffect.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/FlipClock.h"
#include "ui/shop/PackageContents.h"
#include "ui/shop/PackagePriceTab.h"
#include "ui/shop/PurchaseButton.h"
#include "ui/shop/ShopRow.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_LimitedShopPopup final : public PopupDisplay {
public:
    static void OpenUI();

    class Block : public UISheetBlock<ShopRow> {
    public:
        Bound<FlipClock> mUi_FlipClock{"mUi_FlipClock"};
        Bound<StaticItemList> mUi_ItemLists{"mUi_ItemLists"};
        Bound<PurchaseButton> mUi_PurchaseButton{"mUi_PurchaseButton"};
        Bound<PackagePriceTab> mUi_PackegePriceTab{"mUi_PackegePriceTab"};
        Bound<Label> mLblTitle{"mLblTitle"}, mLblDesc{"mLblDesc"}, mLblNotice{"mLblNotice"};  // how many are left
        Bound<Label> mLblPuchaseCount{"mLblPuchaseCount"};
        Bound<TextureWidget> mTex_MainProduct{"mTex_MainProduct"};
        Bound<SceneObject> mTextureLoading{"mTextureLoading"}, mGoPurchased{"mGoPurchased"};  // shown once sold out
        Bound<Label> mLblNotAvailable{"mGoPurchased/mLblNotAvailable"};
        KeptUIEffect mEffectSoldOut{"mEffectSoldOut"};

        void ShowTime();

    protected:
        void OnInitialized() override;
        void OnUpdatedBlock(const ShopRow& row) override;

    private:
        void ShowStock(int limit, int sold);
        void OnClickTab(int tab);
    };

    Bound<Button> mBtn_Exit{"mBtn_Exit"}, mBtn_Info{"mBtn_Info"};
    Bound<UISheet> mSheet_Product{"mSheet_Product"}, mSheet_PageIndicator{"mSheet_PageIndicator"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowPages();
    void GoTo(const std::vector<int>& kinds);  // to the first of these that has a page; else the page number stays
    void ShowStock();
    void ShowDots();
    void Tick();
    void OnClickInfo();

    int m_page = 0;
    std::ptrdiff_t m_onSale = 0;  // how many products the player can buy
};

}  // namespace game
