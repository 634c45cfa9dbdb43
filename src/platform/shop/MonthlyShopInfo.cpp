/*
 * Fills monthly products from the server's records and answers what can be bought and at which
 * price. MonthlyShopInfo::Add looks a product up by its kind, reuses the object it finds and lets
 * Set copy the record into it, so callers that hold a Ptr see the new values. Later price changes
 * come in through MonthlyRefreshPrice, without another record.
 */
#include "platform/shop/MonthlyShopInfo.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "platform/shop/PriceText.h"

namespace game {

void MonthlyShopData::Set(const UserMonthlyInfo& Info, const std::string& shopUrl) {
    const ServerShopMonthlyInfoEx& row = Info.Info1;
    PackageKind = row.MONTHLY_KIND;
    PriceType = row.PRICE_TYPE;
    BaseKorPrice = row.ITEM_PRICE;
    ProductTitle = row.PRODUCT_TITLE;
    ProductContents = row.PRODUCT_CONTENTS;
    MailTitle = row.MAIL_TITLE;
    MailContents = row.MAIL_CONTENTS;
    ImageDesc = row.IMAGE_DESC;
    ProductLabel = row.PRODUCT_LABEL;
    ProductRepurchase = row.PRODUCT_REPURCHASE;
    PriceText = row.PRICE_TEXT;
    ProductDescMore = row.PRODUCT_DESC_MORE;
    How_To_Sell = row.HOW_TO_SELL;
    Red_Ribbon = row.RED_RIBBON;
    LimitPurchaseCount = row.LIMIT_PURCHASE_COUNT;
    VC_Gold = row.VC_GOLD;
    NecessaryCoin = row.NECESSARY_COIN;
    IsUseCoin = row.IsUseCoin;
    CouponKinds = ParseKinds(row.COUPON_KIND);
    UseCoupon = row.USE_COUPON == 1;
    // A record without a colour keeps the one set before, while the texts around it are
    // overwritten even when empty.
    if (!row.COLOR_CODE.empty()) ColorCode = row.COLOR_CODE;
    EffectKey = row.EFFECT_TEXTKEY;
    IsSubscription = row.MONTHLY_TYPE == 1;  // 0: bought once

    ProductCode = Info.ProductId;
    PurchaseCount = Info.PurchaseCount;
    SaveMonthRewardDays = Info.vecRewardDays;
    StartTime = Info.i64StartTime;
    EndTime = Info.i64EndTime;
    RemainDay = Info.i32RemainDay;
    PurchaseCheck = Info.i32PurchaseCheck;
    // Set runs again on the same object when Add meets a known kind, so the earlier rewards have
    // to go first. Empty entries are left out: A, "", B gives A at index 0 and B at index 1.
    m_RewardItemList.clear();
    for (const std::string& items : Info.vecItems) {
        if (!items.empty()) m_RewardItemList.push_back(ReadRewards(items));
    }

    TakePriceOrAsk();
    OriginPrice = CurrentPrice;
    PackageImages = SplitTexts(row.MONTHLY_IMAGE);
    TakeImages(shopUrl);
}
void MonthlyShopData::RefreshPrice() {
    TakePrice();
}

bool MonthlyShopData::CanBuy() const {
    // A product that isn't running passes without a look at the count. For a running one with a
    // limit of 2, a count of 1 still allows a purchase and a count of 2 doesn't.
    return PurchaseCheck != 1 || PurchaseCount < LimitPurchaseCount;
}
PriceTexts MonthlyShopData::GetPrice() const {
    // A product paid in coins needs no store price, so a price of 0 brings up the loading text
    // only for the others.
    const bool isKnown = IsUseCoin || CurrentPrice != 0;
    const std::string price = isKnown ? Util::GetMonthlyPriceString(*this) : Util::Text("SHOP_PURCHASE_LOADING");
    return {How_To_Sell, price, price, Red_Ribbon};
}

// All products

Ptr<MonthlyShopData> MonthlyShopInfo::GetbyMonthlyKind(std::int64_t kind) const {
    const auto found = std::ranges::find_if(
        m_MonthlyShopDataList, [kind](const auto& product) { return kind >= 0 && product->PackageKind == kind; });
    return found != m_MonthlyShopDataList.end() ? *found : nullptr;
}
Ptr<MonthlyShopData> MonthlyShopInfo::GetbyProductCode(std::string_view productCode) const {
    const auto found = std::ranges::find_if(
        m_MonthlyShopDataList, [productCode](const auto& product) { return product->ProductCode == productCode; });
    return found != m_MonthlyShopDataList.end() ? *found : nullptr;
}
Ptr<MonthlyShopData> MonthlyShopInfo::GetExpireSubscription() const {
    Ptr<MonthlyShopData> first;
    for (const auto& product : m_MonthlyShopDataList) {
        const bool runs = product->IsSubscription && product->PurchaseCheck == 1;
        // The comparison is strict, so of two that end together the one earlier in the list is
        // returned.
        if (runs && (!first || product->EndTime < first->EndTime)) first = product;
    }
    return first;
}

void MonthlyShopInfo::Add(const UserMonthlyInfo& Info, const std::string& shopUrl) {
    auto product = GetbyMonthlyKind(Info.Info1.MONTHLY_KIND);
    if (!product) m_MonthlyShopDataList.push_back(product = std::make_shared<MonthlyShopData>());
    product->Set(Info, shopUrl);
}
void MonthlyShopInfo::RemoveKind(int kind) {
    std::erase_if(m_MonthlyShopDataList, [kind](const auto& product) { return product->PackageKind == kind; });
}
void MonthlyShopInfo::MonthlyRefreshPrice() {
    for (const auto& product : m_MonthlyShopDataList) product->RefreshPrice();
}

}  // namespace game
