// Packages as the web application server describes them, and what the player did with them.
#pragma once
#include "platform/shop/records/EventPackages.h"

namespace game {

// Where the shop lists a package. Codes are sent as numbers, and the server may use some that aren't listed here.
struct GroupCode {
    // Unscoped inside a struct: the names need the GroupCode:: prefix but convert to int by
    // themselves. A code can therefore be kept in a plain int such as GROUP_CODE, even when it has
    // no name here.
    enum : int {
        // Not the value of an unset field: GROUP_CODE starts at 0, which has no name in this list.
        UNKNOWN = -1,
        NOMAL_PACKAGE_SHOP = 1,
        FREE_PACKAGE = 199,
        RECOMMEND_SHOP = 1000,
        SPECIAL_SHOP = 5000,
        TEST_SHOP = 5001,
        GOLD_SHOP = 6000,
        HERO_SHOP = 7000,
        EQUIPMENT_SHOP = 7500,
        COIN_SHOP = 8000,
        LEVELUP_SHOP = 9000,
        // START and END bracket the relay shops, 9001 to 9100. START equals RELAY_SEASONAL_SHOP,
        // so a switch can't have a case for both.
        RELAY_SHOP_START = 9001,
        RELAY_SEASONAL_SHOP = 9001,
        RELAY_SHOP = 9002,
        RELAY_SHOP_END = 9100,
        // Three names share 10000, so the number alone can't tell POINT_SHOP from
        // LIMIT_SPECAIL_MOVE, and one switch can hold a case for just one of them.
        POINT_SHOP = 10000,
        LIMIT_SPECAIL_MOVE = 10000,
        SHOP_FOCUS_GORUP_END = 10000,
        LIMIT_SHOP = 200000,
        EXTERNAL_FREE_PACKAGE = 300000,
        ROULETTE_SHOP = 400000,
        FLASH_SALE_SHOP = 500000,
        KPI_SALE_SHOP = 500002,
        MAIL_SHOP = 600000,
        GEM_EVNET = 700000,
        OFF_PACKAGE_SHOP = 800000,
        FUNCTION_PACKAGE_SHOP = 900000
    };
};
// A second numbering, separate from GroupCode even where names repeat: LIMIT_SHOP is 100 here and
// 200000 there, ROULETTE_SHOP 200 here and 400000 there. Comparing a code with the wrong struct
// compiles, because both convert to int.
struct SubGroupCode {
    enum : int {
        NONE = 0,
        PERIOD_EVENT_SHOP = 1,
        FLASH_SALE_COMMANDER_LEVEL_UP = 2,
        FLASH_SALE_HERO_GRADE_UP = 3,
        FLASH_SALE_PURCHASE_CHAIN = 4,
        ONE_DALLAR_SHOP = 5,
        FLASH_SALE_HERO_LEVEL_UP = 6,
        VIP_SHOP = 7,
        EMOTICON_SHOP = 8,
        FLASH_SALE_KPI = 10,
        FLASH_SALE_ALL = 99,
        LIMIT_SHOP = 100,
        ROULETTE_SHOP = 200,
        ROULETTE_SHOP_END = 300
    };
};
// NONE is 0 in this and the next two structs, so a display type that is left at its default means
// nothing extra to show.
struct DiscountShowType {
    enum : int { NONE, SHOW_ORIGIN_PRICE };
};
struct RedRibbonShowType {
    enum : int { NONE, FIRST_EVENT_TEXT, FIRST_CUSTOM_TEXT };
};
struct HowToSellShowType {
    enum : int { NONE, BONUS_RATE, DISCOUNT_RATE, HOW_TO_SELL };
};
struct CoolTimeType {
    // The large value still fits in an int, though COOL_TIME in ServerShopPackageInfoEx has 64
    // bits.
    enum : int { NONE, ONLY_ONE_PURCHASE = 999999999 };
};
struct UI_Image_Position {
    // Center is 0 and so is the default of PACKAGE_IMAGE_POSITION: a package without a position
    // counts as centered.
    enum : int { Center, Left, Right };
};
struct ShopImageIndex {  // which of a package's pictures
    enum : int { BigImage, SmallImage, PopupImage };
};
// A package holds a list of these, so it can be in several subgroups and have a different place in
// each.
struct SubGroupInfo {
    int Code = 0, Order = 0;
    JSON_RECORD(Code, Order)
};
// The package itself, without its texts: those are in PackageLocalizationEx. It has both a
// CASHPACK_KIND and a PACKAGE_KIND, which are separate numbers, so check which of them another
// record refers to before matching the two.
struct ServerShopPackageInfoEx {
    int CASHPACK_KIND = 0, PACKAGE_KIND = 0, PRICE_TYPE = 0, CASHPACK_PRICE = 0;
    // BuildMarketInfo picks from these by store and build. An empty code means that the package
    // isn't sold there.
    std::string PRODUCTCODE_ANDROID, PRODUCTCODE_IOS, PRODUCTCODE_BAIDU, PRODUCTCODE_ONESTORE, PRODUCTCODE_OTHER;
    int VC_GOLD = 0;
    std::string PACKAGE_IMAGE;
    int PACKAGE_DISCOUNT = 0, SHOP_POINT = 0, ORIGIN_PACKAGE = 0, ORIGIN_PRICE_TYPE = 0, PACKAGE_PACK_TYPE = 0,
        PACKAGE_PACK_ORDER = 0, TOTAL_DAY = 0, DISCOUNT_DISPLAY = 0, PACKAGE_EVENT_POINT = 0, GUILD_PACKAGE_KIND = 0,
        NECESSARY_COIN = 0, VC_COIN = 0;
    std::string EFFECT_TEXTKEY, MODEL_INFO, PACKAGE_IMAGE_SPRITE;
    int MOVE_EVENT_TAB = 0;
    std::string COLOR_CODE, COUPON_KIND;
    int USE_COUPON = 0, RED_RIBBON_TYPE = 0, HOW_TO_SELL_TYPE = 0;
    std::string PACKAGE_IMAGE_SPINE;
    int SUB_KIND = 0, PACKAGE_IMAGE_POSITION = 0;
    std::int64_t COOL_TIME = 0;
    int GROUP_CODE = 0;
    bool IsUseCoin = false;
    // The group is a single number, but the subgroups are a list.
    WasList<SubGroupInfo> SUB_GROUP_CODES;
    int ExceptionPackageCount = 0;
    std::string strRewardItems;
    JSON_RECORD(CASHPACK_KIND, PACKAGE_KIND, PRICE_TYPE, CASHPACK_PRICE, PRODUCTCODE_ANDROID, PRODUCTCODE_IOS,
                PRODUCTCODE_BAIDU, PRODUCTCODE_ONESTORE, PRODUCTCODE_OTHER, VC_GOLD, PACKAGE_IMAGE, PACKAGE_DISCOUNT,
                SHOP_POINT, ORIGIN_PACKAGE, ORIGIN_PRICE_TYPE, PACKAGE_PACK_TYPE, PACKAGE_PACK_ORDER, TOTAL_DAY,
                DISCOUNT_DISPLAY, PACKAGE_EVENT_POINT, GUILD_PACKAGE_KIND, NECESSARY_COIN, VC_COIN, EFFECT_TEXTKEY,
                MODEL_INFO, PACKAGE_IMAGE_SPRITE, MOVE_EVENT_TAB, COLOR_CODE, COUPON_KIND, USE_COUPON, RED_RIBBON_TYPE,
                HOW_TO_SELL_TYPE, PACKAGE_IMAGE_SPINE, SUB_KIND, PACKAGE_IMAGE_POSITION, COOL_TIME, GROUP_CODE,
                IsUseCoin, SUB_GROUP_CODES, ExceptionPackageCount, strRewardItems)
};
// BuildMarketInfo fills this by position, as {kind, code, false, isUseCoin}. Swapping the two
// flags would still compile and would exchange their meaning.
struct MarketProductInfo {  // what the store of this client calls a package or monthly product
    int CashPackKind = 0;
    std::string ProductId;
    bool IsSubscription = false, IsUseCoin = false;
    JSON_RECORD(CashPackKind, ProductId, IsSubscription, IsUseCoin)
};
// Links two packages by kind: CashPackKind is the one on sale and OriginCashPackKind the one it is
// compared with.
struct ShopOriginPackageInfo {  // the package whose price is shown as the one before the discount
    int CashPackKind = 0, OriginCashPackKind = 0;
    std::string OriginProductId;
    int OriginPrice = 0;
    JSON_RECORD(CashPackKind, OriginCashPackKind, OriginProductId, OriginPrice)
};
// The texts of one package in one language, so both PackageKind and LanguageType are needed to
// pick a record. For a Mail_Title of "Sale;Today", MailTitle() gives "Sale". Without a ";" find
// returns npos, and substr then keeps the whole text.
struct PackageLocalizationEx {
    int PackageKind = 0, LanguageType = 0;
    std::string Mail_Title, Mail_Contents, Package_Title, Package_Contents, Highlight_Text, How_To_Sell, Red_Ribbon,
        Package_Contents_More, Guild_Mail_Title, Guild_Mail_Contents, Recommend_Speech, Package_Popup_Title, Noti_Text,
        BonusText;
    JSON_RECORD(PackageKind, LanguageType, Mail_Title, Mail_Contents, Package_Title, Package_Contents, Highlight_Text,
                How_To_Sell, Red_Ribbon, Package_Contents_More, Guild_Mail_Title, Guild_Mail_Contents, Recommend_Speech,
                Package_Popup_Title, Noti_Text, BonusText)
    // Mail_Title holds the title and the subtitle, separated by a ";".
    std::string MailTitle() const { return Mail_Title.substr(0, Mail_Title.find(';')); }
    std::string MailSubTitle() const;
};
// What the player did with a package, or may do.
struct RemainPackgaeCoolTime {  // in seconds since 1970
    int PACKAGE_KIND = 0;
    std::int64_t CreateTimeUTC = 0, NextTimeUTC = 0;
    JSON_RECORD(PACKAGE_KIND, CreateTimeUTC, NextTimeUTC)
};
// Has no field but the kind: being in the list is the whole message.
struct BuyCompleteInfo {
    int PACKAGE_KIND = 0;
    JSON_RECORD(PACKAGE_KIND)
};
struct UserFocusPackage {
    int ProductKind = 0;
    JSON_RECORD(ProductKind)
};
struct UserFlashSaleInfoGet {
    int ProductKind = 0;
    // DateTime here, but whole seconds in RemainPackgaeCoolTime, so the two can't be compared
    // without converting one.
    DateTime StartTime_UTC, EndTime_UTC;
    int PurchaseCount = 0, PurchaseLimitCount = 0;
    JSON_RECORD(ProductKind, StartTime_UTC, EndTime_UTC, PurchaseCount, PurchaseLimitCount)
};
// The lists stand side by side and refer to packages by kind instead of being nested. Several
// answers to other calls derive from this one without adding a field, so a change here changes
// them too.
struct PackageInfoResponse : WasResponse {
    WasList<ServerShopPackageInfoEx> Info1;
    WasList<PackageLocalizationEx> Info2;
    WasList<MarketProductInfo> Info3;
    WasList<ShopOriginPackageInfo> Info4;
    WasList<ExEventPackageInfo> Info5;
    int ItemKind = 0;
    WasList<RemainPackgaeCoolTime> coolTime;
    WasList<BuyCompleteInfo> BuyCompleteInfos;
    WasList<UserFlashSaleInfoGet> UserFlashSaleInfos;
    WasList<UserFocusPackage> UserFocusPacakgeInfos;
    WasList<EventPackageInfo> NewNotifyEventInfo;
    std::string ShopUrl;
    std::vector<int> LockPackageInfos;
    // The first argument is the direct base. A record that derives from this one and adds fields
    // has to name PackageInfoResponse there, as UserPurchaseHistory does with its own base.
    JSON_RECORD_AFTER(WasResponse, Info1, Info2, Info3, Info4, Info5, ItemKind, coolTime, BuyCompleteInfos,
                      UserFlashSaleInfos, UserFocusPacakgeInfos, NewNotifyEventInfo, ShopUrl, LockPackageInfos)
};

}  // namespace game
