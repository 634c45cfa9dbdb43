// Records of the shop that only servers exchange so far. They are defined here so that a new call that uses one takes
// only a line.
#pragma once
#include <algorithm>

#include "core/Enums.h"
#include "platform/reports/CommonLog.h"
#include "platform/shop/records/CouponInfo.h"
#include "platform/shop/records/Packages.h"

namespace game {

// Purchases
struct PurchasePackageRequest : WasRequest {
    // The fields from Restore to CouponItemKind include those of CheckPurchasePackageRequest,
    // which is sent before paying. This request adds the proof of payment and details about the
    // client.
    int GlobalFlag = 0;
    std::string PaymentKey;
    bool Restore = false;
    std::string Mcc;
    // 0 unless set, so a caller that wants one piece has to say so.
    int Count = 0;
    std::string productId, ClientIP;
    CommonLog commonLog;
    std::int64_t CouponUniqueID = 0;
    int CouponItemKind = 0;
    JSON_RECORD_AFTER(WasRequest, GlobalFlag, PaymentKey, Restore, Mcc, Count, productId, ClientIP, commonLog,
                      CouponUniqueID, CouponItemKind)
};
struct PurchasePackageResponse : WasResponse {
    std::string PaymentKey, productId;
    // Value-initialized, so it is the enumerator with the number 0 until the server sets it. See
    // PurchaseStatus for what that one means.
    PurchaseStatus Status{};
    int ProductType = 0, ProductKind = 0;
    // Two lists of mail ids with the same type: mixing them up would still compile.
    std::vector<std::uint64_t> MailIDs, NewMarkMailIDs;
    std::int64_t SubCoin = 0;
    std::string Properties;
    int Count = 0;
    std::int64_t PurchaseID = 0;
    int GroupCode = 0, ProductSubKind = 0;
    JSON_RECORD_AFTER(WasResponse, PaymentKey, productId, Status, ProductType, ProductKind, MailIDs, NewMarkMailIDs,
                      SubCoin, Properties, Count, PurchaseID, GroupCode, ProductSubKind)
};

// Monthly products
struct SubscriptionRestoreRequest : WasRequest {};
// Result starts as false, so an answer without it counts as not restored.
struct SubscriptionRestoreResponse : WasResponse {
    bool Result = false;
    JSON_RECORD_AFTER(WasResponse, Result)
};
// The times are 64-bit numbers here, though their names end like those of DateTime fields in other
// records.
struct UserSubScriptionInfo {
    std::int64_t CorvaneUserKey = 0, SN = 0, UserID = 0;
    int ShopKind = 0;
    std::int64_t StartTime_UTC = 0, EndTime_UTC = 0;
    int Flag = 0;
    std::int64_t RewardTime_UTC = 0;
    JSON_RECORD(CorvaneUserKey, SN, UserID, ShopKind, StartTime_UTC, EndTime_UTC, Flag, RewardTime_UTC)
};
struct SubscriptionBuffInfo {
    int ProviderID = 0;
    std::int64_t FormulaID = 0;
    int FigureIdx = 0;
    JSON_RECORD(ProviderID, FormulaID, FigureIdx)
};
// Decides who sees a monthly product. The level, server and subgroup conditions are strings, not
// numbers, so they have to be parsed before a player's levels can be compared with them.
struct MonthlyFilterTable {
    int CASHPACK_KIND = 0;
    std::string CASTLE_LEVEL, PAYING_LEVEL;
    int GROUP_CODE = 0, GROUP_ORDER = 0, COOLTIME = 0;
    std::string PRECEDENCE;
    int POPUP_STORE = 0, VISIBILITY = 0;  // 1: shown
    std::string SUB_GROUP_CODE, SUB_GROUP_ORDER, SUB_GROUP_CASTLE_LEVEL, DISPLAY_SERVER_ID, SUB_PAYING_LEVEL, EXCEPTION,
        DISPLAY_GAME_CODE;
    JSON_RECORD(CASHPACK_KIND, CASTLE_LEVEL, PAYING_LEVEL, GROUP_CODE, GROUP_ORDER, COOLTIME, PRECEDENCE, POPUP_STORE,
                VISIBILITY, SUB_GROUP_CODE, SUB_GROUP_ORDER, SUB_GROUP_CASTLE_LEVEL, DISPLAY_SERVER_ID,
                SUB_PAYING_LEVEL, EXCEPTION, DISPLAY_GAME_CODE)
};
// One record for each product and language, with three sets of mail texts: for the first day, the
// last day and the days between. Parsed() splits any of the titles and falls back on the ordinary
// Mail_Title.
struct MonthlyLocalization {
    int MonthlyKind = 0, LanguageType = 0;
    std::string Mail_Title_FirstDay, Mail_Contents_FirstDay, Mail_Title, Mail_Contents, Mail_Title_LastDay,
        Mail_Contents_LastDay, Product_Title, Product_Contents, Image_Desc, Product_Label, Product_Repurchase,
        Price_Text, Product_Desc_More, How_To_Sell, Red_Ribbon;
    JSON_RECORD(MonthlyKind, LanguageType, Mail_Title_FirstDay, Mail_Contents_FirstDay, Mail_Title, Mail_Contents,
                Mail_Title_LastDay, Mail_Contents_LastDay, Product_Title, Product_Contents, Image_Desc, Product_Label,
                Product_Repurchase, Price_Text, Product_Desc_More, How_To_Sell, Red_Ribbon)

    struct MailTitle {
        // Copies, not views, so the result stays valid after the localization is gone.
        std::string title, subTitle;
    };
    // Splits "title;subtitle". A title without a ";" is ignored, and Mail_Title used instead.
    MailTitle Parsed(const std::string& title) const {
        // The parameter is the title to split, such as Mail_Title_FirstDay. It can be empty: find
        // then returns npos and the fallback below applies.
        const std::size_t end = title.find(';');
        // The fallback is returned whole, with an empty subtitle: it isn't searched for a ";" of
        // its own.
        if (end == title.npos) return {Mail_Title, ""};
        // For "First;Second;x" end is 5 and the next ";" is at 12, so the subtitle starts at 6 and
        // has 12 - 5 - 1 = 6 characters: "Second". Without another ";" find gives npos, the count
        // becomes huge, and substr stops at the end of the text. A title that ends with its ";"
        // gives an empty subtitle, since substr may start exactly at the end.
        return {title.substr(0, end), title.substr(end + 1, title.find(';', end + 1) - end - 1)};
    }
};

// Rules and rewards
struct EventTotalLimitCount {
    // Pairs a limit's kind with its count, so that several packages could refer to one limit by
    // its kind.
    int TotalLimitKind = 0, TotalLimitCount = 0;
    JSON_RECORD(TotalLimitKind, TotalLimitCount)
};
// A small JSON document inside a string field, which is why it needs a second parse after the
// event itself has been read.
struct EventJsonData {  // the JsonParams of an EventPackageInfo: EventJsonData::Read(event.JsonParams).InitDay
    bool UserCycleEvent = false;
    std::string SpriteImageKey;
    // -1 tells a missing day from day 0.
    int InitDay = -1;
    JSON_RECORD(UserCycleEvent, SpriteImageKey, InitDay)
    static EventJsonData Read(std::string_view json) {
        // The result has to be tested before use, as it is empty when the text can't be read.
        const auto data = FromJson<EventJsonData>(json);
        // Falls back on the defaults, so callers get a usable record either way, but they can't
        // tell unreadable text from text that sets nothing.
        return data ? *data : EventJsonData();
    }
};
// Requests without fields of their own, each paired with an answer that has the full package
// lists. The separate types keep the calls apart.
struct PurchaseEventPackageInfoRequest : WasRequest {};
struct PurchaseEventPackageInfoResponse : PackageInfoResponse {};
struct LifeCycleEventPackageInfoRequest : WasRequest {};
struct LifeCycleEventPackageInfoResponse : PackageInfoResponse {};
struct CheckPurchaseRewardRequest : WasRequest {};
struct CheckPurchaseRewardResponse : WasResponse {
    bool CanReward = false;
    JSON_RECORD_AFTER(WasResponse, CanReward)
};

// Banners, before the server has chosen them for a player
struct EventBannerInfo {
    // A row with the conditions under which a banner is shown. The markets and servers are lists
    // in strings, which CheckMarket and ServerIDs parse anew at each call, so keep the result when
    // checking many players.
    std::int64_t BannerID = 0;
    std::string Banner_Market;  // "1,2"
    DateTime BannerOpenDate, BannerCloseDate;
    std::uint8_t BannerEnable = 0;
    int BannerType = 0;
    // One column for each language, so a new language needs a new field here and in JSON_RECORD.
    std::string Banner_Info_KOR, Banner_Info_ENG, Banner_Info_ZHO, Banner_Info_JPN, Banner_Info_NAN, Banner_Info_GER,
        Banner_Info_FRA, Banner_Info_IND, Banner_Info_SPA, Banner_Info_POR, Banner_Info_THA, Banner_Info_ITA,
        Banner_Info_TUR, Banner_Info_ARA, Banner_Info_VIE, Banner_Info_RUS;
    // The castle levels are declared with the maximum first, the other levels with the minimum
    // first. Set them by name, because values given by position are easily swapped.
    int Banner_OrderNumber = 0, MaxCastleLevel = 0, MinCastleLevel = 0, MinPayingLevel = 0, MaxPayingLevel = 0,
        MinVipLevel = 0, MaxVipLevel = 0, MinUserLevel = 0, MaxUserLevel = 0;
    std::string Shortcuts_TextKey;
    int ShowType = 0;  // 1: on the main screen, 2: as a shortcut
    std::int16_t HideRemainTime = 0;
    std::string EffectKey, CountryCode, ShopName_TextKey;
    // An empty list stands for all servers, so test for that before searching ServerIDs() for a
    // server: a plain search would find nothing and hide the banner everywhere.
    std::string ServerID;  // "3,12"
    int ShortcutType = 0;
    JSON_RECORD(BannerID, Banner_Market, BannerOpenDate, BannerCloseDate, BannerEnable, BannerType, Banner_Info_KOR,
                Banner_Info_ENG, Banner_Info_ZHO, Banner_Info_JPN, Banner_Info_NAN, Banner_Info_GER, Banner_Info_FRA,
                Banner_Info_IND, Banner_Info_SPA, Banner_Info_POR, Banner_Info_THA, Banner_Info_ITA, Banner_Info_TUR,
                Banner_Info_ARA, Banner_Info_VIE, Banner_Info_RUS, Banner_OrderNumber, MaxCastleLevel, MinCastleLevel,
                MinPayingLevel, MaxPayingLevel, MinVipLevel, MaxVipLevel, MinUserLevel, MaxUserLevel, Shortcuts_TextKey,
                ShowType, HideRemainTime, EffectKey, CountryCode, ShopName_TextKey, ServerID, ShortcutType)

    std::vector<int> ServerIDs() const { return ParseKinds(ServerID, ','); }  // none: all servers
    // Compares whole numbers, not text: "1,2" matches market 2 but not 21, and "21" doesn't match
    // 1.
    bool CheckMarket(int market) const { return std::ranges::count(ParseKinds(Banner_Market, ',', true), market) > 0; }
};

// Coupons and coins that come by mail
struct CouponInfoEx : CouponInfo {
    // Ties the coupon to the mail it came with. The other fields are those of CouponInfo.
    std::int64_t MailID = 0;
    JSON_RECORD_AFTER(CouponInfo, MailID)
};
// Paid and free coins are counted separately, and the totals in the answer keep them apart too.
struct CoinAddMailInfo {
    std::int64_t MailID = 0, Coin = 0, FreeCoin = 0;
    int ProductKind = 0, MailType = 0;
    JSON_RECORD(MailID, Coin, FreeCoin, ProductKind, MailType)
};
// The outcome for one mail. Match it with the request by MailID and not by its place in the list.
struct CoinAddMailResult {
    std::int64_t MailID = 0;
    int Value = 0;
    JSON_RECORD(MailID, Value)
};
struct UserAddCoinRequest : WasRequest {
    std::vector<CoinAddMailInfo> AddMailInfos;
    JSON_RECORD_AFTER(WasRequest, AddMailInfos)
};
// Gives one result for each mail, and the totals beside them.
struct UserAddCoinResponse : WasResponse {
    std::vector<CoinAddMailResult> AddMailIResults;
    std::int64_t AddCoin = 0, AddFreeCoin = 0;
    JSON_RECORD_AFTER(WasResponse, AddMailIResults, AddCoin, AddFreeCoin)
};
// The amount to take off, sent without a reason or a product.
struct UserSubCoinRequest : WasRequest {
    std::int64_t SubCoin = 0;
    JSON_RECORD_AFTER(WasRequest, SubCoin)
};
// The answer is yes or no and doesn't tell the new balance, so that has to come from elsewhere.
struct UserSubCoinResponse : WasResponse {
    bool Result = false;
    JSON_RECORD_AFTER(WasResponse, Result)
};
struct UserAddCouponRequest : WasRequest {
    std::vector<CouponInfoEx> AddCouponInfos;
    JSON_RECORD_AFTER(WasRequest, AddCouponInfos)
};
// A request can succeed in part: each coupon that comes back is in one list or the other, so look
// at both before treating the mails as done.
struct UserAddCouponResponse : WasResponse {
    std::vector<CouponInfoEx> SuccessedCouponInfos, FailedCouponInfos;
    JSON_RECORD_AFTER(WasResponse, SuccessedCouponInfos, FailedCouponInfos)
};
// Joins UserAddCoinRequest and UserAddCouponRequest, for mails that bring both coins and coupons.
// A change to either of those probably belongs here as well.
struct UserAddMailItemRequest : WasRequest {
    std::vector<CoinAddMailInfo> AddMailInfos;
    std::vector<CouponInfoEx> AddCouponInfos;
    JSON_RECORD_AFTER(WasRequest, AddMailInfos, AddCouponInfos)
};
// Has the fields of both separate answers under the same names, so the same checks apply: the
// result of each mail for coins, and the failed list for coupons.
struct UserAddMailItemResponse : WasResponse {
    std::vector<CoinAddMailResult> AddMailIResults;
    std::int64_t AddCoin = 0, AddFreeCoin = 0;
    std::vector<CouponInfoEx> SuccessedCouponInfos, FailedCouponInfos;
    JSON_RECORD_AFTER(WasResponse, AddMailIResults, AddCoin, AddFreeCoin, SuccessedCouponInfos, FailedCouponInfos)
};

}  // namespace game
