// The button that buys a product of the shop. Shows its price in money or gems, a discount, or that it is sold out.
//     Bound<PurchaseButton> btnPurchase{"PurchaseButton"};
//     btnPurchase->Show(*package, !isSoldOut);
#pragma once
#include "platform/shop/ShopPrice.h"
#include "ui/controls/Controls.h"

namespace game {

struct MonthlyShopData;
struct PackageShopData;

class PurchaseButton final : public Component {
public:
    void Show(const PackageShopData& package, bool usable, std::int64_t mailID = 0);  // the mail that offers it, if any
    void Show(const MonthlyShopData& product, bool usable);
    void awake() override;
    bool asksEachTime = false;  // for gems; the player sees the contents first, or a question that he can't silence

    Bound<Button> mBtn_NormalPrice{"mBtn_NormalPrice"};
    Bound<Sprite> mSpr_NormalPrice{"mBtn_NormalPrice/mSpr_NormalPrice"};
    Bound<Sprite> mSpr_NormalGem{"mBtn_NormalPrice/mArrSpr_Gem0"};
    Bound<Label> mLbl_GemPrice{"mBtn_NormalPrice/mLbl_GemPrice"}, lbl_CashPrice{"mBtn_NormalPrice/lbl_CashPrice"};

    Bound<Button> mBtn_SalePrice{"mBtn_SalePrice"};
    Bound<Sprite> mSpr_SaleGem{"mBtn_SalePrice/mArrSpr_Gem1"};
    struct Discount {
        Bound<Label> before{"before"}, after{"after"};
    };
    BoundGroup<Discount> mGo_DiscountGem{"mBtn_SalePrice/mGo_DiscountGem"};
    BoundGroup<Discount> mGo_DiscountCash{"mBtn_SalePrice/mGo_DiscountCash"};

    Bound<SceneObject> mBtn_Complete{"mBtn_Complete"};
    Bound<Sprite> mSpr_Dimmed{"mSpr_Dimmed"};

private:
    enum class Look { Normal, Sale, Bought };
    void ShowPrice(Look look, const PriceTexts& texts, bool byGems);
    void SetUsable(bool usable);
    void OnPurchase();

    int m_packageKind = 0;
    std::int64_t m_mailID = 0;
};

}  // namespace game
