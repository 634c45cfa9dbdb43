// What the web application server stores about players, and how its data is reloaded.
#pragma once
#include "platform/shop/records/Catalogue.h"
#include "platform/shop/records/Database.h"

namespace game {

// Gathers what is known about a player and what the server keeps to avoid building his product
// list again. Data from the game database forms the base, and the two purchase histories extend it
// with purchases, coins and coupons. CachedUserInfo stores a product list together with the levels
// and hash codes it was made for: Set fills it from a history, and Fits checks it against a later
// one. The remaining records are for reloading data and report how that went.
struct UserInfoGetByGameDB {
    std::int64_t UserID = 0;
    int ServerID = 0, CastleLevel = 0, UserLevel = 0, VipLevel = 0;
    std::string UserName;
    WasList<HeroInfoGet> HeroInfos;
    DateTime CreateTime;
    JSON_RECORD(UserID, ServerID, CastleLevel, UserLevel, VipLevel, UserName, HeroInfos, CreateTime)
};
// Inherits the player's levels and heroes, and adds what he bought and is offered.
// CachedUserInfo::Set and Fits both take this record, so a new field that affects the product list
// has to be considered in both.
struct UserPurchaseHistory : UserInfoGetByGameDB {
    int PayingLevel = 0, RealPayingLevel = 0;
    WasList<ExPurchaseInAppGetResultSet> Purchased;
    std::int64_t CurCoin = 0;
    WasList<UserFlashSaleInfoGet> UserFlashSaleInfos;
    WasList<UserKPIFlashSaleInfoGet> UserKPIFlashSaleInfos;
    WasList<CouponInfo> CouponInfos;
    WasList<LimitProductInfoEx> LimitProductInfos;
    ExServerListGet ServerInfo;
    std::string CountryCode;
    JSON_RECORD_AFTER(UserInfoGetByGameDB, PayingLevel, RealPayingLevel, Purchased, CurCoin, UserFlashSaleInfos,
                      UserKPIFlashSaleInfos, CouponInfos, LimitProductInfos, ServerInfo, CountryCode)
};
// The counterpart for monthly products. It derives from the same base, not from
// UserPurchaseHistory, so the paying levels, coins and coupons are declared again and neither type
// can stand in for the other.
struct UserPurchaseMonthlyHistory : UserInfoGetByGameDB {
    int PayingLevel = 0, RealPayingLevel = 0;
    WasList<MonthlyListGet> Purchased;
    std::int64_t CurCoin = 0;
    WasList<CouponInfo> CouponInfos;
    JSON_RECORD_AFTER(UserInfoGetByGameDB, PayingLevel, RealPayingLevel, Purchased, CurCoin, CouponInfos)
};
// Holds the one list that UserPurchaseHistory also has under the same name.
struct UserInfoGetByBillingDB {
    WasList<LimitProductInfoEx> LimitProductInfos;
    JSON_RECORD(LimitProductInfos)
};
struct BillingInfo {
    std::int64_t BillingID = 0, SN = 0, UserID = 0, UserKey = 0;
    int ProductID = 0, PackageType = 0;
    std::string PaymentKey;
    std::int16_t PaymentStatus = 0;
    // The creation time is stored twice, as a number and as a DateTime, so code that sets one has
    // to set the other.
    std::int64_t CreateTimeUTC = 0;
    DateTime CreateTime;
    int ServerID = 0;
    std::int64_t PaybackPoint = 0;
    int ItemKind = 0;
    std::uint8_t GlobalFlag = 0;
    std::string ProductCode;
    std::int64_t PaybackUserID = 0;
    // std::uint8_t is a character type to streams: writing the value 1 with << prints a control
    // character. Convert to int first.
    std::uint8_t NotiFlag = 0, TypeGrowth = 0;
    int Price = 0;
    JSON_RECORD(BillingID, SN, UserID, UserKey, ProductID, PackageType, PaymentKey, PaymentStatus, CreateTimeUTC,
                CreateTime, ServerID, PaybackPoint, ItemKind, GlobalFlag, ProductCode, PaybackUserID, NotiFlag,
                TypeGrowth, Price)
};

// The server's cache for a player, from which it answers until something has changed.
struct UserHashCode {
    // One hash for each kind of list. Hash codes that differ in ProductListHashCode alone still
    // compare equal, so a caller to whom the product list matters has to compare that field
    // itself.
    std::string EventListHashCode, MonthlyListHashCode, BannerListHashCode, HeroInfoListHashCode, ProductListHashCode;
    JSON_RECORD(EventListHashCode, MonthlyListHashCode, BannerListHashCode, HeroInfoListHashCode, ProductListHashCode)
    bool operator==(const UserHashCode& other) const;  // ignores ProductListHashCode
};
// The product list is kept with the facts it depends on. If these no longer match the player, the
// list must be built again instead of being sent.
struct CachedUserInfo {
    // For the flash sales just their numbers are kept, not the sales: replacing one sale by
    // another leaves the count as it was.
    int CastleLevel = 0, UserLevel = 0, PayingLevel = 0, VipLevel = 0, UserFlashSaleInfoCount = 0,
        UserKPIFlashSaleInfoCount = 0, ServerMaturity = 0;
    UserHashCode HashCode;
    // The answer itself, kept whole. Set takes it by value, so a caller that no longer needs its
    // copy can move it in.
    BackgroundLoadingResponse ProductList;
    std::int64_t CurCoin = 0;
    JSON_RECORD(CastleLevel, UserLevel, PayingLevel, VipLevel, UserFlashSaleInfoCount, UserKPIFlashSaleInfoCount,
                ServerMaturity, HashCode, ProductList, CurCoin)
    void Set(const UserPurchaseHistory& history, BackgroundLoadingResponse productList, const UserHashCode& hashCode);
    bool Fits(const UserPurchaseHistory& history) const;  // ignores the player's own level
};

// The numbers follow from the order: Ok is 0, LoadException 45 and NotFoundServerInfo 50. A name
// inserted in the middle would shift all those after it, and a receiver built with the old list
// would read them wrongly, so add new ones at the end. By their names, most steps come in pairs,
// one for an empty result and one for an exception.
enum class DataBuildStatus : int {
    Ok,
    ServerPackageInfoZero,
    ServerPackageInfoException,
    PackageFilterInfoZero,
    PackageFilterInfoException,
    PackageGroupInfoZero,
    PackageGroupInfoException,
    PackageEventInfoException,
    PackagePurchaseEventInfoException,
    MonthlyFilterInfoZero,
    MonthlyFilterInfoException,
    TabFilterInfoZero,
    TabFilterInfoException,
    MonthlyInfoZero,
    MonthlyInfoException,
    MonthlyInfoLocalLanguageZero,
    MonthlyInfoLocalLanguageException,
    MonthlyLanguageNotFound,
    MonthlyInfoLocalizedZero,
    MonthlyInfoLocalizedException,
    ServerShopPackageInfoZero,
    ServerShopPackageInfoException,
    ServerShopPackageInfoLocalLanguageZero,
    ServerShopPackageInfoLocalLanguageException,
    ServerShopPackageLanguageNotFound,
    ServerShopPackageInfoLocalizedZero,
    ServerShopPackageInfoLocalizedException,
    EventBannerInfoException,
    TabInfoZero,
    TabInfoException,
    TabInfoLocalLanguageZero,
    TabInfoLocalLanguageException,
    TabLanguageNotFound,
    TabInfoLocalizedZero,
    TabInfoLocalizedException,
    MonthlyInfoBonusItemException,
    SubscriptionBuffException,
    SubscriptionBuffItemException,
    ShopPackageMarketInfoException,
    ShopPackageFilterNotFound,
    ShopPackageLocalizationNotFound,
    ShopMonthlyFilterNotFound,
    ShopMonthlyLocalizationNotFound,
    ShopTabFilterNotFound,
    ShopTabLocalizationNotFound,
    LoadException,
    ProductGuideInfoException,
    PayingLvStandardDayException,
    LimitProductInfoException,
    TotalLimitCountException,
    NotFoundServerInfo
};
struct LoadStatus {
    // Starts at 0, which is Ok, so a status that was never set looks like success.
    DataBuildStatus status{};
    std::string Message;
    JSON_RECORD(status, Message)
};
// The token travels in the request body beside the fields of WasRequest.
struct ReloadRequest : WasRequest {
    std::string Token;
    JSON_RECORD_AFTER(WasRequest, Token)
};
struct ReloadResponse : WasResponse {
    LoadStatus reloadStatus;
    JSON_RECORD_AFTER(WasResponse, reloadStatus)
};
// Has a result flag of its own besides what WasResponse carries, and its data is a string, not a
// nested record.
struct AuthReloadResponse : WasResponse {
    std::string Message, data;
    bool result = false;
    JSON_RECORD_AFTER(WasResponse, Message, data, result)
};
// Not derived from WasRequest, unlike ReloadRequest, so these two numbers are all it sends.
struct AuthRefreshLimitShopRequest {
    int PackageKind = 0, NowPurchaseCount = 0;
    JSON_RECORD(PackageKind, NowPurchaseCount)
};
// Adds no fields, but is a type of its own, so that the call has its own answer type.
struct AuthRefreshLimitShopResponse : AuthReloadResponse {};
struct GSBackgroundLoadingRequest : WasRequest {};
struct GSBackgroundLoadingResponse : WasResponse {
    // One string, whose content has to be parsed separately.
    std::string Properties;
    JSON_RECORD_AFTER(WasResponse, Properties)
};
struct FacebookHtml {
    // The kind is text here, although other records have it as an int. Convert it before
    // comparing.
    std::string PackageKind, Html, Url;
    bool Update = false;
    JSON_RECORD(PackageKind, Html, Url, Update)
};
struct NoticePackageTextResponse : WasResponse {
    std::string Red_Ribbon;
    JSON_RECORD_AFTER(WasResponse, Red_Ribbon)
};

}  // namespace game
