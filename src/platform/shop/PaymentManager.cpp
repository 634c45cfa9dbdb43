/*
 * Ties the shop together around the single PaymentManager instance: it supplies data about store
 * and player, finds banners and tabs, and decides whether the shop may open. The lookups read
 * lists held by the instance, and some return pointers into them. Changes to the coin count and to
 * the catalogue are announced as events, and popups are queued as jobs rather than opened
 * directly.
 */
#include "platform/shop/PaymentManager.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/events/Raise.h"
#include "core/text/Format.h"
#include "data/local/LocalData.h"
#include "data/settings/NBuildSettings.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_VVIP_POPUP_INFO.h"
#include "events/jobs/RewardJobs.h"
#include "events/jobs/SubSequentJobManager.h"
#include "model/User.h"
#include "platform/login/CorvaneLoginManager.h"
#include "platform/reports/CorvaneTrackerManager.h"
#include "platform/sdk/Common.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/servers/S3URL.h"
#include "platform/shop/PriceText.h"
#include "platform/shop/ShopRules.h"

namespace game {

void PaymentManager::Reset() {
    // Destroyed at once, so that whatever starts later in this frame belongs to the next instance.
    if (ValidInstance()) destroyNow(Instance().object());
}

// The numbers that the servers use for the store that this build is for.
struct StoreIDs {
    ZQCorvaneSettings::Market store;
    int Market_ID, PG_ID;
};
static constexpr StoreIDs GetStoreIDs() {
    using enum ZQCorvaneSettings::Market;
    // One row for each store: the store, its Market_ID and its PG_ID. A store that isn't in the
    // table falls through to the empty result, with 0 for both numbers.
    for (const StoreIDs& ids : {StoreIDs{APPLE_STORE, 2, 2}, {GOOGLE, 1, 1}, {ONESTORE, 5, 5}, {PG_CORVANE, 33, 34}}) {
        if (ids.store == ZQCorvaneSettings::LAUNCH_STORE) return ids;
    }
    return {};
}

CommonLog PaymentManager::GetCommonLogInfo() {
    const BS_PlayerSettings& player = NBuildSettings::Instance().GetApplier<BS_PlayerSettings>();
    CommonLog log{.GameVersion = player.bundleVersion,
                  .OS_ID = 1,
                  .Market_ID = GetStoreIDs().Market_ID,
                  .PG_ID = GetStoreIDs().PG_ID,
                  .App_ID = player.bundleIdentifier};
    // With a developer login the log ends here, with the build's data but nothing about user or
    // device.
    if (NBuildSettings::Instance().GetApplier<BS_Corvane>().developerLogin) return log;
    log.Game_Sub_User_Name = std::to_string(User::UserID());
    // An account number of 0 counts as none, and the name is then left as it was.
    if (LocalData::AccountNo != 0) log.Game_Account_Name = std::to_string(LocalData::AccountNo);
    // The two S3URL switches decide separately whether the device data and the tracker's ID are
    // added.
    if (S3URL::IsCorvaneTarcker()) {
        log.OS_Version = CorvaneTracker::GetDeviceOsVersion();
        log.Device_ID = CorvaneTracker::GetDeviceUDID();
        log.Device_Model = CorvaneTracker::GetDeviceModel();
        log.AD_ID = CorvaneTracker::GetDeviceADID();
    }
    if (S3URL::IsAppflyer()) log.Tracker_Account_ID = CorvaneTrackerManager::GetAppsflyerID();
    return log;
}

PurchaseMode PaymentManager::CurrentPurchaseMode() {
    return Instance().Settings.CorvaneBillingEnable ? PurchaseMode::RealMode : PurchaseMode::QAMode;
}

void PaymentManager::UpdateGemCount(std::int64_t coins) {
    // A count of -1 carries no balance, so the known one stays and no event is raised.
    if (coins == -1) return;
    // Stores the new balance and takes the difference from the old one: 100 to 130 raises the
    // event with 30, and 130 to 120 with -10. An unchanged balance raises nothing.
    const std::int64_t more = coins - std::exchange(Instance().m_CurCoin, coins);
    if (more != 0) Raise(DATA_BASE_INFO_PAYMENT{more});
}

void PaymentManager::SetLimitPackageInfo(int kind, int NowPurchaseCount) {
    auto& products = Instance().LimitProductInfos;
    const auto product = std::ranges::find(products, kind, &LimitProductInfoEx::PackageKind);
    // A kind that isn't among the limited products is ignored.
    if (product != products.end()) product->ServerNowCount = NowPurchaseCount;
}

// Banners

void PaymentManager::OpenVipBannerAccordingGrade() {
    Corvane::Common::RequestNoticeInfos([](const Corvane::Result& result, const Corvane::CorvaneNoticeInfos& notices) {
        // After a failed request the notices from the last successful one stay in place.
        if (!result.Success) return;
        Instance().userCorvaneNoticeInfos = notices;
        const int grade = CorvaneLoginManager::GetUserGradeFromRegistrationPage();
        // A negative grade never reaches the table. It gives a null row, just like a grade without
        // an entry, and the check below then ends the callback.
        const auto* const row = grade < 0 ? nullptr : CLIENT_VVIP_POPUP_INFO::Instance().GetTABLE(grade);
        if (!row || !row->ActivePopup || SubSequentJobManager::IsCurrentJob<SubSequentjob_VVIPnotice>() ||
            SubSequentJobManager::Waiting<SubSequentjob_VVIPnotice>())
            return;
        // The check above lets this through only if no such notice is running or waiting, so
        // repeated answers don't pile up popups.
        SubSequentJobManager::Push(SubSequentjob_VVIPnotice{.UserGrade = grade});
    });
}

static std::vector<UserEventBannerInfo> BannersOf(int type) {
    // Works on a copy, so that erasing the other types leaves the manager's list whole.
    std::vector<UserEventBannerInfo> banners = PaymentManager::Instance().BannerInfos;
    std::erase_if(banners, [type](const UserEventBannerInfo& banner) { return banner.BannerType != type; });
    return banners;
}
std::vector<UserEventBannerInfo> PaymentManager::GetPurchaseBannerList() {
    return BannersOf(BannerType::PRODUCT);
}
std::vector<UserEventBannerInfo> PaymentManager::GetShopPurchaseBannerList() {
    std::vector<UserEventBannerInfo> banners = GetPurchaseBannerList();
    std::erase_if(banners, [](const auto& banner) { return banner.BannerInfo.m_nShopEventBannerImageURL.empty(); });
    return banners;
}
std::vector<UserEventBannerInfo> PaymentManager::GetPurchaseGuideBannerList() {
    return BannersOf(BannerType::PURCHASE_GUIDE);
}
const UserEventBannerInfo* PaymentManager::GetPurchaseBannerByBannerID(std::int64_t bannerID) {
    const auto& banners = Instance().BannerInfos;
    const auto banner = std::ranges::find(banners, bannerID, &UserEventBannerInfo::BannerID);
    // Points into BannerInfos, so it holds only until that list changes. Callers shouldn't keep
    // it.
    return banner != banners.end() ? &*banner : nullptr;
}

// Tabs

template <class Fits>
static const ShopTabInfoEx* FindTab(const Fits& fits) {
    const auto& tabs = PaymentManager::Instance().m_ShopTabInfos;
    const auto tab = std::ranges::find_if(tabs, fits);
    // Like the banner pointer above, this one is valid only as long as m_ShopTabInfos stays
    // unchanged.
    return tab != tabs.end() ? &*tab : nullptr;
}
const ShopTabInfoEx* PaymentManager::GetPackageTabKindByGroup(int group) {
    return FindTab([group](const ShopTabInfoEx& tab) {
        // Group 0 belongs to no tab, even if a tab lists it.
        return group != 0 && tab.PRODUCT_TYPE == static_cast<int>(ProductType::PACKAGE) &&
               std::ranges::count(tab._groups, group) > 0;
    });
}
const ShopTabInfoEx* PaymentManager::GetMonthlyTab() {
    return FindTab([](const auto& tab) { return tab.PRODUCT_TYPE == static_cast<int>(ProductType::MONTHLY); });
}
const ShopTabInfoEx* PaymentManager::GetTabInfoByKind(int tabKind) {
    return FindTab([tabKind](const ShopTabInfoEx& tab) { return tab.TAB_KIND == tabKind; });
}

PaymentManager::TitleAndPrice PaymentManager::GetProductTitleAndPrice(int Kind) {
    // Monthly products are asked first, so they win if a package has the same kind. A kind found
    // in neither gives empty texts.
    if (const auto monthly = MonthlyShop().GetbyMonthlyKind(Kind))
        return {monthly->ProductTitle, Util::GetMonthlyPriceString(*monthly)};
    if (const auto package = PackageShop().GetbyKind(Kind))
        return {package->GetPackageName(), Util::GetPackagePriceString(*package)};
    return {};
}

// Windows

void PaymentManager::SetNewNotifyFlag() {
    // The flag is a stored answer, not worked out on reading. It has to be set again after marks
    // or packages change.
    Instance().m_IsNewNotify = PackageShop().IsNewNotify();
}
void PaymentManager::RefreshGUI() {
    // The flag is renewed before the event, so that whoever handles the event already reads the
    // new value.
    SetNewNotifyFlag();
    Raise(GameEvent::ID::SHOP_CATALOGUE_CHANGED);
}

bool PaymentManager::CanOpenShop() {
    // This refusal comes without the toast below and without a new load.
    if (Util::BlockWasforInvasion(Util::WASBlockType::OPENSHOPGUI)) return false;
    const bool hasPackages = PackageShop().GetTotalPackageCount() > 0;
    if (ReadyStore() && hasPackages) return true;

    ErrorCode why = ErrorCode::ReadyStoreFalseAndTotalPackageCount;
    // The case where store and packages are both there has already returned, so at most one of
    // these two lines applies. A ready store without packages gives TotalPackageCountZero,
    // packages without a ready store give ReadyStoreFalse, and with neither the first value stays.
    if (ReadyStore()) why = ErrorCode::TotalPackageCountZero;
    if (hasPackages) why = ErrorCode::ReadyStoreFalse;
    PlayerMessage::Toast(*Format("{0}({1})", Util::Text("SHOP_RECONNECT_MESSAGE2"), static_cast<int>(why)));
    // Something already noted as missing isn't overwritten. Products are entered only if nothing
    // was, before LoadSoon is called.
    if (Instance().m_missing == Missing::Nothing) Instance().m_missing = Missing::Products;
    Instance().LoadSoon();
    return false;
}

}  // namespace game
