// Sells the pass of the season, alone or with extras. After the purchase the window of the pass opens and shows how it
// is unlocked. Leaving returns to the previous window.
#pragma once
#include "engine/Timer.h"
#include "ui/controls/Controls.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/MainRewardRow.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/WindowDisplay.h"

namespace game {

struct PackageShopData;
namespace proto {
struct GS_PRODUCT_PURCHASE_ACK;
}

class GUI_SeasonPurchaseWindow final : public WindowDisplay {
public:
    struct Content {
        std::string text;  // a key, or the text itself
        ObjID item = {};
        bool isSpecialReward = false;  // comes with the purchase, not with tiers
    };
    class ContentBlock : public UISheetBlock<Content> {
    public:
        static constexpr const char* OBJECTID = "sheet_Block";
        Bound<Label> m_lblContent{"m_lblContent"};
        BoundGroup<ItemSlot> m_ItemSlot{"m_ItemSlot"};
        Bound<SceneObject> m_goSpecialReward{"m_goSpecialReward"};

    protected:
        void OnUpdatedBlock(const Content& content) override;
    };

    struct Offer {
        Bound<UISheet> m_sheetContent{"m_sheetContent"};
        Bound<Label> m_lblTitle{"m_lblTitle"}, m_lblSubTitle{"m_lblSubTitle"}, m_lblPrice{"m_btnBuy/m_lblPrice"};
        Bound<UIButtonEx> m_btnBuy{"m_btnBuy"};
        Bound<SceneObject> m_goDimmed{"m_goDimmed"}, m_lblPurchased{"m_lblPurchased"};
    };
    struct Discount {
        Bound<Label> m_lblBeforePrice{"m_goDiscount/m_lblBeforePrice"}, m_lblAfterPrice{"m_goDiscount/m_lblAfterPrice"};
        Bound<Label> m_lblDiscountRate{"m_goDiscountRate/m_lblDiscountRate"};
        Bound<SceneObject> m_goDiscount{"m_goDiscount"}, m_goDiscountRate{"m_goDiscountRate"};
        Bound<SceneObject> m_goOriginal{"m_goOriginal"}, m_gofx{"m_gofx"};
    };
    BoundGroup<Offer> m_ElitePackageUI{"m_ElitePackageUI"}, m_ElitePlusPackageUI{"m_ElitePlusPackageUI"};
    BoundGroup<Discount> plusDiscount{"m_ElitePlusPackageUI"};

    Bound<TextureWidget> m_texMainTexure{"m_MainUI/m_texMainTexure"};
    Bound<Label> m_lblBanner{"m_MainUI/m_lblBanner"}, m_lblRemainedTime{"m_MainUI/m_lblRemainedTime"};
    Bound<Button> m_btnExit{"m_MainUI/m_btnExit"}, m_BtnDetail{"m_MainUI/m_BtnDetail"};
    Bound<UISheet> m_sheetItemList{"m_MainUI/m_sheetItemList"};  // the main rewards

    bool UseAnyKeyInput() const override { return true; }

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;
    bool OnKeyDown(Key key) override;

private:
    enum Kind { Elite = 1, ElitePlus };
    void ShowAll();
    void ShowOffer(Kind kind);
    void ShowDiscount(const PackageShopData& package, bool isAnyBought);
    void ShowTime();
    void Leave();
    void OnClickBuy(Kind kind);
    void OnClickDetail();
    void OnAnswer(const proto::GS_PRODUCT_PURCHASE_ACK& answer);
    void LeaveIfBought();

    bool m_wasBought = false;         // when the window opened
    int m_granted = 0;                // the season whose pass was just bought; the shop's catalogue learns of it later
    engine::Subscription m_isBuying;  // for some seconds after a purchase; the other pass can't be bought then
};

}  // namespace game
