// The shop: what is offered and at which price, what the player has, and purchases.
//     if (const auto package = PaymentManager::PackageShop().GetbyKind(kind))
//         PaymentManager::CheckPurchasePackage(package);
// A log-out ends all of it. What was paid for but not granted by then is granted after the next login.
#pragma once
#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/Ptr.h"
#include "core/TMonoSingleton.h"
#include "events/GameEvent.h"
#include "platform/reports/CommonLog.h"
#include "platform/sdk/CommonInfos.h"
#include "platform/shop/MonthlyShopInfo.h"
#include "platform/shop/PackageShopInfo.h"
#include "platform/shop/records/Catalogue.h"

namespace game {
struct GivePurchaseEventPackageRewardRequest;

struct DATA_BASE_INFO_PAYMENT {  // the player has more or fewer gems
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_PAYMENT;
    std::int64_t m_ChangeGemValue = 0;
};

struct PaymentProductInfo {  // a product of the store
    int ShopKind = 0;        // kind of the package or monthly product
    std::string ProductCode;
    bool IsSubscription = false, IsCoin = false;
    bool IsRegist = false;  // the store has told its price
    double Price = 0;
    std::string CurrencySymbol, Currency;
};
struct PurchaseDetails {
    int PurchaseCount = 1;
    std::int64_t PurchaseMailID = 0;  // the mail that it is bought from, if any
    std::int64_t CouponUnique = 0;
    int CouponItemKind = 0;  // 0: without a coupon
};
struct PurchaseOutcome {  // as the game's server reports it
    ProductType type{};
    int productKind = 0, groupCode = 0;
    std::string paymentKey, productID;
    std::vector<std::int64_t> mailIDs;  // that bring the goods
    std::int64_t curCoin = 0;
    int resultCode = 0;
    PurchaseStatus status{};
};
struct CORVANE_NOTICES_CHANGED {  // the answer to a new request for userCorvaneNoticeInfos is here
    static constexpr std::string_view ID = "DISPATCH.CORVANE_NOTICES_CHANGED";
};

class PaymentManager final : public TMonoSingleton<PaymentManager> {
public:
    PaymentManager() { Settings.UseBson = true; }  // until the server says otherwise

    static PackageShopInfo& PackageShop() { return Instance().m_PackageShopInfo; }
    static MonthlyShopInfo& MonthlyShop() { return Instance().m_MonthlyShopInfo; }
    static PurchaseMode CurrentPurchaseMode();
    static bool ReadyStore() { return Instance().m_ReadyStore; }  // the shop can be opened
    static void SetReadyStore(bool isReady) { Instance().m_ReadyStore = isReady; }
    static CommonLog GetCommonLogInfo();

    // As the server last reported it.
    ShopBillingTypeResponse Settings;
    std::vector<ShopTabInfoEx> m_ShopTabInfos;
    int m_ShopTabKind = -1;  // the selected tab; -1: none
    std::vector<UserEventBannerInfo> BannerInfos, ShortcutBannerInfos;
    std::vector<ProductGuideInfoEx> ProductGuideInfos;
    std::vector<CouponInfo> CouponInfos;
    std::vector<LimitProductInfoEx> LimitProductInfos;  // also those whose sale hasn't begun
    Corvane::CorvaneNoticeInfos userCorvaneNoticeInfos;
    std::int64_t CurCumulativePayment = 0;
    std::int64_t CurShopPoint = 0;
    int PayingLv = 0;

    // Coins
    static std::int64_t CurCoin() { return Instance().m_CurCoin; }
    static void UpdateGemCount(std::int64_t coins);  // -1: unchanged
    static void RequestCurCoin();
    static void RequestCumulativePayment();
    static void RequestGiveMonthlyBonus();  // asks for what monthly products bring today

    // Coupons, banners, events
    static void GetCouponList();  // requests them anew; the old ones stay until the answer
    static void SetLimitPackageInfo(int kind, int NowPurchaseCount);
    static void Request_MailPackageInfo(int PackageKind);
    using BannerAnswer = std::function<void(const EventBannerInfoResponse&)>;
    static void GetEventBanner(bool showAllBanner, BannerAnswer onSuccess = {}, bool forceOpen = false);
    static void RequestShortcutBannerInfo();
    static void RequestGivePurchaseEventReward(const GivePurchaseEventPackageRewardRequest& step);
    static void RequestGiveAllPurchaseEventReward(int eventType);
    static void OpenVipBannerAccordingGrade();
    static void PromotionParticipation(int promotionType, std::string coupon = {}, std::function<void()> callback = {});
    static std::vector<UserEventBannerInfo> GetPurchaseBannerList();
    static std::vector<UserEventBannerInfo> GetShopPurchaseBannerList();
    static std::vector<UserEventBannerInfo> GetPurchaseGuideBannerList();
    static const UserEventBannerInfo* GetPurchaseBannerByBannerID(std::int64_t bannerID);  // null: none

    // Tabs; null when there is none
    static const ShopTabInfoEx* GetPackageTabKindByGroup(int group);
    static const ShopTabInfoEx* GetMonthlyTab();
    static const ShopTabInfoEx* GetTabInfoByKind(int tabKind);

    struct TitleAndPrice {
        std::string Title, Price;
    };
    static TitleAndPrice GetProductTitleAndPrice(int Kind);  // empty for what isn't offered
    static bool IsNewNotify() { return Instance().m_IsNewNotify; }
    static void SetNewNotifyFlag();
    static void RefreshGUI();   // to be called when products or prices have changed
    static bool CanOpenShop();  // if not, tells the player why and tries to load the shop; see ui/shop/OpenShop.h

    // Loading. RequestBillingType and RequestProductInfo are tried again until the player logs out; see KeepLoaded.
    static void RequestBillingType();  // at the start, and when the player waits for what it brings
    static void RequestPortraitUrl();  // RequestBillingType brings it, too
    // Asks what has changed. After a purchase the whole shop comes anew, which is tried again, too.
    static void BackgroundUpdateShop(bool IsPurchase = false, std::function<void()> done = {});
    static void RequestProductInfo();  // after each login; the whole shop comes anew
    static void LoadWholeShopNext() { Instance().m_lastOutdated = Instance().m_lastRequest; }  // not only what changed
    static void ClearPackageList();
    static void SetPackageInfo(const PackageInfoResponse& reply, bool hasOldCoins = false);  // adds or renews packages
    static void SetTabInfo(std::vector<ShopTabInfoEx> tabs, int SelectTabKind = -1);

    // These load parts of the shop anew while the player waits.
    static void RequestMonthlyInfo();
    static void RequestShopPackageInfoByGroup(std::vector<int> groups);
    static void RequestShopPackageInfoBySubGroup(int group, int subGroup);
    static void RequestShopPackageInfoByTabKind(int tabKind);
    static void RequestShopTabPackageInfoByGroup(int group);

    // Prices of the store
    static const PaymentProductInfo* GetByProductCode(std::string_view productCode);  // null: not known yet
    static const std::vector<PaymentProductInfo>& GetProductInfoList() { return Instance().m_PaymentProductInfoList; }
    static void SetStorePrice(const std::string& productCode, std::string_view price, std::string_view symbol,
                              const std::string& currency);  // price as the store writes it: "1.234,56 €"
    static void AddPendingProductCode(const std::string& productCode);
    static const std::vector<std::string>& PendingProductCodes() {  // products whose prices the store has yet to tell
        return Instance().m_PendingProductCodeList;
    }
    // Starts the store again and updates the shop. `mayBePaid`: the store was lost while the player was paying.
    static void InitBilling(bool mayBePaid = false);

    // Purchases
    static void CheckPurchasePackage(const Ptr<PackageShopData>& packageInfo, PurchaseDetails details = {});
    static void CheckPurchaseMonthly(const Ptr<MonthlyShopData>& packageInfo, PurchaseDetails details = {});
    static int GetPackageMultiPurchageMaxCount(const PackageShopData& package);  // below 1: not even one
    static void OnPurchased(const PurchaseOutcome& outcome);
    static void OpenNeedGemGUI(ProductType productType, std::string_view productID,
                               const PurchaseDetails& details = {});
    static void RestoreItems();  // asks the store for payments whose goods were never granted, and gets them granted

    static void Reset();  // at a log-out

    struct StorePrice {
        double amount = 0;
        std::string symbol;  // everything that isn't part of the number
    };
    static StorePrice ReadStorePrice(std::string_view text, std::string_view currency);

private:
    // What must still be loaded since the last login. The store's products come before the catalogue.
    enum class Missing { Nothing, Catalogue, Products };
    void LoadSoon();
    bool IsAnythingMissing() const;
    engine::Routine KeepLoaded();
    engine::Routine EndWaits();
    engine::Routine LoadMissing();
    engine::Routine LoadBillingType();
    engine::Routine LoadProductInfo();
    bool IsWholeShopDue() const { return m_shownRequest <= m_lastOutdated; }
    engine::Routine LoadCatalogue(bool isPurchase, std::function<void()> done);
    engine::Routine ShowCatalogue(const BackgroundLoadingResponse& shop, bool hasOldCoins);
    engine::Routine StartStore();
    engine::Routine BeginBilling(bool mayBePaid);
    engine::Routine QueryPrices(bool isSubscription, std::vector<std::string> productCodes);
    engine::Routine QueryPendingPrices();

    struct Order;
    static void Begin(const ShopProduct& product, Order order);
    engine::Routine BuyForCoins(Order order);
    engine::Routine BuyForMoney(Order order);
    engine::Routine Pay(Order& order);
    engine::Routine AskForGoods(Order order);
    engine::Routine Grant(Order order);
    engine::Routine Restore();
    engine::Routine Claim(std::string productCode);
    static void AfterPurchases();

    PackageShopInfo m_PackageShopInfo;
    MonthlyShopInfo m_MonthlyShopInfo;
    std::vector<PaymentProductInfo> m_PaymentProductInfoList;
    std::vector<std::string> m_PendingProductCodeList;
    std::int64_t m_CurCoin = 0;
    bool m_bInit = false;  // Settings have come
    bool m_ReadyStore = false, m_IsNewNotify = false;
    bool m_hasStore = false;  // the phone's store has started
    Missing m_missing = Missing::Nothing;
    bool m_isAwaited = false;  // the player waits for the shop, so the next try mustn't be late
    // Requests for the catalogue are numbered. Answers up to m_lastOutdated may lack what the player has bought since.
    // The hash only tells what is offered, so no request names it until a later answer is shown.
    int m_lastRequest = 0, m_shownRequest = 0, m_lastOutdated = 0;
    std::string m_ProductListHashCode;
    std::set<std::string> m_grantingKeys, m_grantedKeys;  // of payments that are being granted, or already are
    engine::RoutineHandle m_restore;
    bool m_restoreAgain = false;
    engine::RoutineHandle m_keeper, m_load, m_waits;
};

}  // namespace game
