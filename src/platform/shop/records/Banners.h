// Banners that the web application server chose for the player.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

// The enum is unscoped inside a struct, so its values are written BannerType::URL yet convert to
// int by themselves. Records keep the type as a plain int, which can also hold a number that isn't
// listed here.
struct BannerType {  // what a banner promotes
    enum : int {
        NO_CHECK = -1,
        EVENT = 1,
        URL = 2,
        PRODUCT = 3,
        LIFECYCLE_EVENT = 4,
        PURCHASE_GUIDE = 5,
        CORVANE_VIP_BANNER = 6,
        ADVERTISEMENT = 7,
        SEASONPASS = 8,
        HARBOR_EVENT = 9,
        WEEKLY_SHOP = 10,
        LIMITED_SHOP = 11,
        HONOR_SHOP = 12,
        INVASION = 13,
        ARENA = 14,
        RANK = 15,
        CORVANE_EMAIL_PROMOTION_BANNER = 28
    };
};
// The values count from 0 and must agree with the table in NamesOf, which spells the same numbers
// out.
enum class BannerShortcutsType : int { NONE, SHORTCUT, CLOSE };  // what a banner's button does
const EnumNames& NamesOf(BannerShortcutsType);
struct Banner_FilterInfo {
    int Type = 0;
    std::vector<int> ExceptionPackageKinds;
    JSON_RECORD(Type, ExceptionPackageKinds)
};
// Despite its name, the record carries no language: a banner comes with one set of addresses.
struct EventBannerInfoByLangueType {
    std::vector<int> m_nPaymentKind;
    std::string m_nBannerImageURL, m_nShopEventBannerImageURL, m_nBanner_ClickURL;
    int m_nEventUnique = 0;
    DateTime m_nBannerImageSaveDate, m_nShopEventBannerSaveDate;
    Banner_FilterInfo m_banner_FilterInfo;
    JSON_RECORD(m_nPaymentKind, m_nBannerImageURL, m_nShopEventBannerImageURL, m_nBanner_ClickURL, m_nEventUnique,
                m_nBannerImageSaveDate, m_nShopEventBannerSaveDate, m_banner_FilterInfo)
};
// Event banners, shortcut banners and the loading of the whole shop share this record, so a
// changed member affects all three answers.
struct UserEventBannerInfo {
    std::int64_t BannerID = 0;
    DateTime BannerOpenDate, BannerCloseDate;
    // Within this struct the name means the member, which hides the struct BannerType.
    int BannerType = 0;
    EventBannerInfoByLangueType BannerInfo;
    std::string Shortcuts_TextKey;
    std::int16_t HideRemainTime = 0;
    std::string EffectKey, ShopName_TextKey;
    BannerShortcutsType ShortcutsType{};
    JSON_RECORD(BannerID, BannerOpenDate, BannerCloseDate, BannerType, BannerInfo, Shortcuts_TextKey, HideRemainTime,
                EffectKey, ShopName_TextKey, ShortcutsType)
};
// It adds no members but needs its own type, because WasCall sends the type's name along as the
// record's class.
struct EventBannerInfoRequest : WasRequest {};
struct EventBannerInfoResponse : WasResponse {
    WasList<UserEventBannerInfo> UserEventBannerInfos;
    JSON_RECORD_AFTER(WasResponse, UserEventBannerInfos)
};
struct ShortcutBannerInfoRequest : WasRequest {};
// The elements are the same as in EventBannerInfoResponse, but the list has another name in JSON,
// so neither answer can stand in for the other.
struct ShortcutBannerInfoResponse : WasResponse {
    WasList<UserEventBannerInfo> UserShortcutBannerInfos;
    JSON_RECORD_AFTER(WasResponse, UserShortcutBannerInfos)
};

}  // namespace game
