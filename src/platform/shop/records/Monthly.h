// Monthly products and subscriptions, as the web application server describes them.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

// Describes monthly products and what one player has of them. ServerShopMonthlyInfoEx is the
// product itself, and UserMonthlyInfo wraps it with the player's period, reward days and purchase
// count. Each record names its fields a second time in JSON_RECORD, so a renamed field has to be
// changed in both places.
struct ServerShopMonthlyInfoEx {
    int MONTHLY_KIND = 0, PRICE_TYPE = 0, ITEM_PRICE = 0;
    // BuildMarketInfo reads these codes by name, along with PRODUCTCODE_ONESTORE, PRICE_TYPE and
    // NECESSARY_COIN, so they must be spelled as in ServerShopPackageInfoEx. The kind is passed to
    // it separately, because it is MONTHLY_KIND here and CASHPACK_KIND there.
    std::string PRODUCTCODE_ANDROID, PRODUCTCODE_IOS, PRODUCTCODE_BAIDU, PRODUCTCODE_OTHER, PRODUCT_ITEM_VOL;
    int VC_GOLD = 0;
    std::string OPEN_PRECEDENCE, PRODUCTCODE_ONESTORE;
    int LIMIT_PURCHASE_COUNT = 0;
    std::string SUBSCRIPTION_BUFF;
    int MONTHLY_TYPE = 0;
    std::string SUBSCRIPTION_DISPLAY_BUFF_ITEM, MONTHLY_IMAGE;
    int NECESSARY_COIN = 0, VC_COIN = 0;
    std::string EFFECT_TEXTKEY, COLOR_CODE, COUPON_KIND;
    int USE_COUPON = 0;
    // These texts are part of the product itself, whereas packages have theirs in separate
    // PackageLocalizationEx records.
    std::string PRODUCT_TITLE, PRODUCT_CONTENTS, MAIL_TITLE, MAIL_CONTENTS, IMAGE_DESC, PRODUCT_LABEL,
        PRODUCT_REPURCHASE, PRICE_TEXT, PRODUCT_DESC_MORE, HOW_TO_SELL, RED_RIBBON;
    bool IsUseCoin = false;
    int OrderNum = 0;
    JSON_RECORD(MONTHLY_KIND, PRICE_TYPE, ITEM_PRICE, PRODUCTCODE_ANDROID, PRODUCTCODE_IOS, PRODUCTCODE_BAIDU,
                PRODUCTCODE_OTHER, PRODUCT_ITEM_VOL, VC_GOLD, OPEN_PRECEDENCE, PRODUCTCODE_ONESTORE,
                LIMIT_PURCHASE_COUNT, SUBSCRIPTION_BUFF, MONTHLY_TYPE, SUBSCRIPTION_DISPLAY_BUFF_ITEM, MONTHLY_IMAGE,
                NECESSARY_COIN, VC_COIN, EFFECT_TEXTKEY, COLOR_CODE, COUPON_KIND, USE_COUPON, PRODUCT_TITLE,
                PRODUCT_CONTENTS, MAIL_TITLE, MAIL_CONTENTS, IMAGE_DESC, PRODUCT_LABEL, PRODUCT_REPURCHASE, PRICE_TEXT,
                PRODUCT_DESC_MORE, HOW_TO_SELL, RED_RIBBON, IsUseCoin, OrderNum)
};
struct UserMonthlyInfo {
    ServerShopMonthlyInfoEx Info1;
    // Plain 64-bit numbers, not DateTime as in the flash sale records.
    std::int64_t i64StartTime = 0, i64EndTime = 0;
    int i32RemainDay = 0, i32PurchaseCheck = 0;
    std::vector<int> vecRewardDays;
    std::vector<std::string> vecItems;
    // A single string in spite of its prefix, unlike vecItems above.
    std::string vecSubscriptionBuffItems, ProductId;
    int PurchaseCount = 0;
    JSON_RECORD(Info1, i64StartTime, i64EndTime, i32RemainDay, i32PurchaseCheck, vecRewardDays, vecItems,
                vecSubscriptionBuffItems, ProductId, PurchaseCount)
};

}  // namespace game
