// Loads the shop: first what kind of shop it is, then the store's products, their prices, and all that is offered.
// KeepLoaded decides what is still missing, and when it is requested again.
#include <algorithm>

#include "core/events/Raise.h"
#include "core/text/Number.h"
#include "core/text/Text.h"
#include "engine/Clock.h"
#include "engine/Frame.h"
#include "platform/login/LoginMarks.h"
#include "platform/login/TargetServerController.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/WasCall.h"
#include "platform/web/CustomPortraitManager.h"
#include "platform/web/HttpImageDownloadManager.h"

namespace game {

// When something is loaded

void PaymentManager::RequestBillingType() {
    // Sends nothing itself. LoadMissing begins with the billing type as long as m_bInit is false,
    // so waking the loader is enough.
    Instance().LoadSoon();
}
// Called for a login. If the billing type isn't there yet, a running load may go on, since it
// reads m_missing only afterwards and so picks up the value set here. Otherwise both routines are
// stopped, and LoadSoon starts a keeper whose pauses begin at five seconds again.
void PaymentManager::RequestProductInfo() {
    HttpImageDownloadManager::Instance().ClearPreDownload();
    PaymentManager& me = Instance();
    me.LoadWholeShopNext();  // the answer to a purchase may have been lost with the connection
    me.m_missing = Missing::Products;
    if (me.m_bInit) {  // what is being loaded, or waits for its next try, belongs to an earlier login
        me.m_load.stop();
        me.m_keeper.stop();
    }
    me.LoadSoon();
}
// Can be called any number of times: a routine that is running isn't started twice, and
// m_isAwaited cuts the keeper's current pause short.
void PaymentManager::LoadSoon() {
    m_isAwaited = true;
    if (!m_keeper) m_keeper = run(KeepLoaded());
    if (!m_waits) m_waits = run(EndWaits());
}
// Offers packages again whose wait is over, also while something else of the shop can't be loaded.
engine::Routine PaymentManager::EndWaits() {
    // Checks at once and then every second, and refreshes the windows only when EndWaits reports a
    // change.
    for (;; co_await engine::realSeconds(1)) {
        if (PackageShop().EndWaits()) RefreshGUI();
    }
}

// A product code that waits for its price counts as missing too, so AddPendingProductCode is
// enough to wake the keeper.
bool PaymentManager::IsAnythingMissing() const {
    return !m_bInit || m_missing != Missing::Nothing || !m_PendingProductCodeList.empty();
}
// The end is fixed when the wait is made, not when it is first checked. The condition is moved
// into the wait because that outlives this call.
static engine::Wait AtMost(double seconds, std::function<bool()> isOver) {
    return engine::until([isOver = std::move(isOver), end = engine::frame().realTime + seconds] {
        return isOver() || engine::frame().realTime >= end;
    });
}
// Runs until the player logs out. The pauses between two tries grow, since a server in trouble has many players. Only
// somebody who waits for the shop gets another try after a second.
engine::Routine PaymentManager::KeepLoaded() {
    constexpr double kFirstPause = 5, kLongestPause = 600;
    co_await engine::until([] { return TargetServerController::IsDone; });
    for (double pause = kFirstPause;;) {
        // Once everything is there, the routine sleeps here until something is missing again, and
        // the next trouble starts with the short pause.
        if (!IsAnythingMissing()) {
            pause = kFirstPause;
            co_await engine::until([this] { return IsAnythingMissing(); });
            continue;
        }
        // Reset before the load and not after it, so that a request made while the load runs still
        // shortens the pause that follows.
        m_isAwaited = false;
        // Kept in a member so that RequestProductInfo can stop the load as well as the keeper.
        m_load = run(LoadMissing());
        co_await m_load.done();
        if (!IsAnythingMissing()) continue;
        // This second is spent even if somebody waits; the rest of the pause can be cut short.
        // Failures in a row give pauses of 5, 10, 20, 40, 80, 160, 320 and then 600 seconds.
        co_await engine::realSeconds(1);
        co_await AtMost(pause - 1, [this] { return m_isAwaited; });
        pause = std::min(2 * pause, kLongestPause);
    }
}

// What is loaded

engine::Routine PaymentManager::LoadMissing() {
    // Goes through the stages in order, and m_missing remembers how far it got. After a failure
    // the next try therefore resumes at that stage. LoadCatalogue is what sets it to Nothing.
    if (!m_bInit) co_await LoadBillingType();
    if (!m_bInit) co_return;
    co_await engine::until([] { return !LoginMarks::IsSet(LoginMark::Background); });
    // Only prices are wanted, so the catalogue isn't loaded again for them.
    if (m_missing == Missing::Nothing) co_return co_await QueryPendingPrices();
    if (m_missing == Missing::Products) co_await LoadProductInfo();
    m_missing = Missing::Catalogue;  // the shop also works without the products: prices are requested as they turn up
    co_await LoadCatalogue(false, {});
    co_await QueryPendingPrices();
}
engine::Routine PaymentManager::LoadBillingType() {
    WasCall<ShopBillingTypeResponse> call("BillingType", ShopBillingTypeRequest{}, WasCaller::Anyone);
    co_await call.Send();
    if (!call) co_return;
    Settings = *call;
    CustomPortraitManager::PortraitUrl = Settings.PortraitUrl;
    // Set last and only on success, because other steps take m_bInit as the sign that Settings can
    // be used.
    m_bInit = true;
}
engine::Routine PaymentManager::LoadProductInfo() {
    WasCall<ShopPackageInfoResponse> call("shopPackageInfo", ShopPackageInfoRequest{});
    co_await call.Send();
    if (call) {
        // The answer is merged into the list instead of replacing it, so products that are already
        // known keep their prices.
        auto& products = m_PaymentProductInfoList;
        for (const MarketProductInfo& sold : call->Info) {
            auto product = std::ranges::find(products, sold.ProductId, &PaymentProductInfo::ProductCode);
            if (product == products.end()) product = products.insert(product, {.ProductCode = sold.ProductId});
            product->ShopKind = sold.CashPackKind;  // the old price holds until the store tells it anew
            product->IsSubscription = sold.IsSubscription;
            product->IsCoin = sold.IsUseCoin;
        }
    }
    // Stands outside the check of the call: billing begins even if the list of products couldn't
    // be loaded.
    if (CurrentPurchaseMode() == PurchaseMode::RealMode) co_await BeginBilling(false);
}

// Runs beside the keeper, so two loads of the catalogue can overlap; LoadCatalogue sorts out their
// answers. m_isAwaited makes the keeper try again soon if this load fails.
void PaymentManager::BackgroundUpdateShop(bool IsPurchase, std::function<void()> done) {
    PaymentManager& me = Instance();
    if (IsPurchase) me.LoadWholeShopNext();
    me.m_isAwaited = true;
    me.run(me.LoadCatalogue(IsPurchase, std::move(done)));
}
engine::Routine PaymentManager::LoadCatalogue(bool isPurchase, std::function<void()> done) {
    if (!m_bInit) co_await LoadBillingType();
    if (!m_bInit) co_return;  // without Settings the shop would open in test mode, and take no money
    // Numbers the requests so that an old answer can't overwrite a newer one. If requests 1 and 2
    // are sent and 2 is answered first, m_shownRequest becomes 2 and answer 1 is ignored.
    const int number = ++m_lastRequest;
    // If the count changes while the call is under way, the one in the answer may be older and
    // isn't taken over.
    const std::int64_t coins = m_CurCoin;
    BackgroundLoadingRequest request;
    // The hash lets the server reply that nothing has changed. When the whole shop is due, it is
    // left out to get everything.
    if (!IsWholeShopDue()) request.ProductListHashCode = m_ProductListHashCode;
    request.ForceReload = isPurchase;
    auto call = WasCall<BackgroundLoadingResponse>::Packed("BackgroundLoading", std::move(request));
    co_await call.Send();
    if (call && number > m_shownRequest) {  // else a later request was answered first
        m_shownRequest = number;
        // After a purchase, the game's server has told the new count already.
        co_await ShowCatalogue(*call, isPurchase || m_CurCoin != coins);
    }
    if (call && isPurchase) Raise(GameEvent::ID::UI_PAYMENT_COMPLETE);
    // Any answer runs the callback, even one that reports a failure. Without an answer, or without
    // the billing type, it isn't run.
    if (call.HasAnswer() && done) done();
    if (IsWholeShopDue()) {  // the call has failed, or the player has bought something meanwhile
        // std::max can raise m_missing but not lower it, so this relies on the order of the values
        // in Missing.
        m_missing = std::max(m_missing, Missing::Catalogue);
        co_return;
    }
    // SuccessSameData is accepted beside a plain success: the shop that is already loaded is still
    // the right one.
    const bool isSame = call.HasAnswer() && call->ResultCode == ErrorCode::SuccessSameData;
    if (!call && !isSame) co_return;
    const bool wasMissing = m_missing == Missing::Catalogue;
    if (wasMissing) m_missing = Missing::Nothing;
    // The refresh and the restoring of items belong to the first load and to one that was missing,
    // as after a login. An ordinary update in between stops here. The exchange comes first in the
    // condition so that the store is marked ready in either case.
    if (std::exchange(m_ReadyStore, true) && !wasMissing) co_return;
    Raise(GameEvent::ID::DISPATCH_SHOP_REFRESH_DATA);
    RestoreItems();
}

// A missing or empty list means that nothing has changed.
template <class T>
static void Replace(std::vector<T>& list, const std::vector<T>& come) {
    if (!come.empty()) list = come;
}
// Spreads the work over several frames, so the caller has to keep the answer alive until this
// routine is done.
engine::Routine PaymentManager::ShowCatalogue(const BackgroundLoadingResponse& shop, bool hasOldCoins) {
    Replace(BannerInfos, shop.UserEventBannerInfos);
    if (!shop.Info1.empty()) {
        PackageShop().AllClear();
        SetPackageInfo(shop, hasOldCoins);
    }
    // Has to follow the packages, because SetTabInfo removes package tabs whose groups are empty.
    if (!shop.ShopTabInfos.empty()) SetTabInfo(shop.ShopTabInfos);
    Replace(CouponInfos, shop.CouponInfos);
    if (!shop.MonthlyInfo.empty()) {
        MonthlyShop().Clear();
        engine::Stopwatch slice;
        for (UserMonthlyInfo product : shop.MonthlyInfo) {
            if (shop.Info3.empty()) break;  // this store sells no monthly products
            const auto sold =
                std::ranges::find(shop.Info3, product.Info1.MONTHLY_KIND, &MarketProductInfo::CashPackKind);
            // A product that isn't in Info3 is still added, with the IsUseCoin it came with.
            if (sold != shop.Info3.end()) product.Info1.IsUseCoin = sold->IsUseCoin;
            MonthlyShop().Add(product, shop.ShopUrl);
            // After 33 milliseconds of work the remaining products wait for the next frame, so
            // that a long list doesn't freeze the game.
            if (slice.seconds() < 0.033) continue;
            co_await engine::nextFrame();
            slice.restart();
        }
    }
    ProductGuideInfos = shop.ProductGuideInfos;
    for (ProductGuideInfoEx& guide : ProductGuideInfos)
        if (guide.listProductKind.empty()) guide.Build();  // unless the server has already done it
    Settings.UseBson = shop.UseBson;
    RefreshGUI();
    co_await engine::nextFrame();

    // Unlike the lists above, this one is replaced even by an empty one. Products that haven't
    // started yet follow those that have.
    LimitProductInfos = shop.LimitProductInfos;
    const auto& later = shop.NotStartLimitProductInfos;
    LimitProductInfos.insert(LimitProductInfos.end(), later.begin(), later.end());
    m_ProductListHashCode = shop.ProductListHashCode;  // last: with it, the server doesn't send the same again
    Raise(GameEvent::ID::DISPATCH_USER_SHOP_LIMITED_REFRESH);
}

// The whole shop must be due afterwards. With the old hash the server could answer that nothing
// has changed, and the list would stay empty.
void PaymentManager::ClearPackageList() {
    PackageShop().AllClear();
    Instance().LoadWholeShopNext();
}

// The entry for this kind, or null.
template <class List, class Kind>
static auto Of(int kind, const List& list, Kind member) -> const typename List::value_type* {
    const auto found = std::ranges::find(list, kind, member);
    return found != list.end() ? &*found : nullptr;
}
// Joins the lists of the reply by package kind and adds the result to the shop; a caller who wants
// old packages gone clears them first. The pointers handed to Add lead into the reply and are
// valid only as long as it is.
void PaymentManager::SetPackageInfo(const PackageInfoResponse& reply, bool hasOldCoins) {
    Instance().PayingLv = reply.PayingLv;
    for (const ServerShopPackageInfoEx& row : reply.Info1) {
        const int kind = row.CASHPACK_KIND;
        const MarketProductInfo* const product = Of(kind, reply.Info3, &MarketProductInfo::CashPackKind);
        if (!product || product->ProductId.empty()) continue;  // not sold in this store
        PackageShop().Add({.row = row,
                           .localization = Of(kind, reply.Info2, &PackageLocalizationEx::PackageKind),
                           .product = product,
                           .origin = Of(kind, reply.Info4, &ShopOriginPackageInfo::CashPackKind),
                           .event = Of(kind, reply.Info5, &ExEventPackageInfo::PackageKind),
                           .newNotify = Of(kind, reply.NewNotifyEventInfo, &EventPackageInfo::PackageKind),
                           .coolTime = Of(kind, reply.coolTime, &RemainPackgaeCoolTime::PACKAGE_KIND),
                           .flashSale = Of(kind, reply.UserFlashSaleInfos, &UserFlashSaleInfoGet::ProductKind),
                           .isBuyComplete = Of(kind, reply.BuyCompleteInfos, &BuyCompleteInfo::PACKAGE_KIND) != nullptr,
                           .isFocus = Of(kind, reply.UserFocusPacakgeInfos, &UserFocusPackage::ProductKind) != nullptr,
                           .isLock = kind != 0 && std::ranges::count(reply.LockPackageInfos, kind) > 0,
                           .shopUrl = reply.ShopUrl});
    }
    // hasOldCoins means that a newer count is already known, which this reply would set back.
    if (!hasOldCoins) UpdateGemCount(reply.CurCoin);
    PackageShop().SortSpecialShop();
    SetNewNotifyFlag();
}

// Uses the packages loaded so far to decide which package tabs are worth showing; tabs of other
// product types stay. A negative SelectTabKind keeps the current selection.
void PaymentManager::SetTabInfo(std::vector<ShopTabInfoEx> tabs, int SelectTabKind) {
    for (ShopTabInfoEx& tab : tabs) tab.Build();
    std::erase_if(tabs, [](const ShopTabInfoEx& tab) {
        return tab.PRODUCT_TYPE == static_cast<int>(ProductType::PACKAGE) &&
               PackageShop().GetPackageListByGroups(tab._groups, false).empty();
    });
    PaymentManager& me = Instance();
    me.m_ShopTabInfos = std::move(tabs);
    if (SelectTabKind >= 0) me.m_ShopTabKind = SelectTabKind;
    // Moves the selection if its tab is gone: with tabs 1, 2 and 4 and a selection of 3, tab 1 is
    // chosen.
    if (me.m_ShopTabKind >= 0 && !me.m_ShopTabInfos.empty() && !GetTabInfoByKind(me.m_ShopTabKind))
        me.m_ShopTabKind = me.m_ShopTabInfos.front().TAB_KIND;
}

// Prices of the store

const PaymentProductInfo* PaymentManager::GetByProductCode(std::string_view productCode) {
    if (productCode.empty()) return nullptr;
    const auto& products = Instance().m_PaymentProductInfoList;
    const auto product = std::ranges::find(products, productCode, &PaymentProductInfo::ProductCode);
    return product != products.end() ? &*product : nullptr;
}

// Splits a price as the store writes it. "1.234,56 €" gives the symbol "€" and the number
// "1.234,56", whose comma begins the fraction, so the amount is 1234.56.
PaymentManager::StorePrice PaymentManager::ReadStorePrice(std::string_view text, std::string_view currency) {
    StorePrice price;
    std::string number;
    for (const char letter : text) {
        const bool isMark = letter == ',' || letter == '.';
        // A mark before the first digit belongs to neither part: "Rs.100" gives "Rs" and 100.
        if (('0' <= letter && letter <= '9') || (isMark && !number.empty())) {
            number += letter;
        } else if (!isMark) {
            price.symbol += letter;
        }
    }
    // Removed after the loop because the two special spaces take several bytes in UTF-8, while the
    // loop sees one byte at a time.
    for (const std::string_view space : {" ", "\u00A0", "\u202F"}) {
        for (std::size_t at = 0; (at = price.symbol.find(space)) != price.symbol.npos;)
            price.symbol.erase(at, space.size());
    }
    // Drops a mark that came from the text behind the number, as in "100 kr.".
    number.erase(number.find_last_not_of(",.") + 1);

    // The last "," or "." begins the fraction, unless that character appears twice or stands before three digits.
    const std::size_t last = number.find_last_of(",.");
    std::string fraction;
    if (last != number.npos && number.find(number[last]) == last) {
        static constexpr std::string_view kThreeDecimals[] = {"BHD", "IQD", "JOD", "KWD", "LYD", "OMR", "TND"};
        // A length of 4 from the mark on means three digits after it. "1,234" is thus 1234, but
        // "1.234" in KWD is 1.234, since that currency has three decimals.
        if (number.size() - last != 4 || std::ranges::count(kThreeDecimals, currency) > 0) {
            fraction = "." + number.substr(last + 1);
            number.resize(last);
        }
    }
    std::erase_if(number, [](char letter) { return letter == ',' || letter == '.'; });
    price.amount = ParseNumber<double>(number + fraction).value_or(0);
    return price;
}
// Creates the product if the store names one that isn't in the list. Its kind and coin flag are
// then taken from the package or monthly product with that code, if there is one.
void PaymentManager::SetStorePrice(const std::string& productCode, std::string_view price, std::string_view symbol,
                                   const std::string& currency) {
    auto& products = Instance().m_PaymentProductInfoList;
    auto product = std::ranges::find(products, productCode, &PaymentProductInfo::ProductCode);
    if (product == products.end()) {
        PaymentProductInfo made{.ProductCode = productCode};
        if (const auto package = PackageShop().GetbyProductCode(productCode)) {
            made.IsCoin = package->IsUseCoin;
            made.ShopKind = package->PackageKind;
        } else if (const auto monthly = MonthlyShop().GetbyProductCode(productCode)) {
            made.IsCoin = monthly->IsUseCoin;
            made.IsSubscription = monthly->IsSubscription;
            made.ShopKind = monthly->PackageKind;
        }
        product = products.insert(product, std::move(made));
    }
    const StorePrice read = ReadStorePrice(price, currency);
    product->Price = read.amount;
    // The symbol is put in front only if the text lacks it: "US$1.99" with "$" keeps "US$", while
    // a bare "1.99" gets "$".
    product->CurrencySymbol =
        read.symbol.find(symbol) != read.symbol.npos ? read.symbol : std::string(symbol) + read.symbol;
    product->Currency = currency;
    product->IsRegist = true;
}

// Only notes the code, once. The keeper sees that something is missing and has the price queried.
void PaymentManager::AddPendingProductCode(const std::string& productCode) {
    auto& codes = Instance().m_PendingProductCodeList;
    if (!productCode.empty() && std::ranges::count(codes, productCode) == 0) codes.push_back(productCode);
}

}  // namespace game
