/*
 * Answers the shop's calls about monthly products, coupons, banners and purchases by recording
 * their names through NotBuilt. Lookups give null, prices are default-constructed and no purchase
 * is started. Two calls do more: MonthlyShopData::Set keeps the product's kind, and InitBilling
 * goes on to update the shop.
 */
#include "pending/NotBuilt.h"
#include "platform/shop/PaymentManager.h"

namespace game {

// Monthly products
void MonthlyShopData::Set(const UserMonthlyInfo& Info, const std::string&) {
    NotBuilt("MonthlyShopData::Set");
    // The kind is all that is kept of the record; the string beside it is ignored.
    PackageKind = Info.Info1.MONTHLY_KIND;
}
PriceTexts MonthlyShopData::GetPrice() const {
    NotBuilt("MonthlyShopData::GetPrice");
    return {};
}
void MonthlyShopData::RefreshPrice() {
    NotBuilt("MonthlyShopData::RefreshPrice");
}
Ptr<MonthlyShopData> MonthlyShopInfo::GetbyMonthlyKind(std::int64_t) const {
    NotBuilt("MonthlyShopInfo::GetbyMonthlyKind");
    // Null even for a kind that was just given to Add, since Add stores nothing. Callers of the
    // three lookups have to test the pointer.
    return nullptr;
}
Ptr<MonthlyShopData> MonthlyShopInfo::GetbyProductCode(std::string_view) const {
    NotBuilt("MonthlyShopInfo::GetbyProductCode");
    return nullptr;
}
Ptr<MonthlyShopData> MonthlyShopInfo::GetExpireSubscription() const {
    NotBuilt("MonthlyShopInfo::GetExpireSubscription");
    return nullptr;
}
void MonthlyShopInfo::Add(const UserMonthlyInfo&, const std::string&) {
    NotBuilt("MonthlyShopInfo::Add");
}
void MonthlyShopInfo::RemoveKind(int) {
    NotBuilt("MonthlyShopInfo::RemoveKind");
}
void MonthlyShopInfo::MonthlyRefreshPrice() {
    NotBuilt("MonthlyShopInfo::MonthlyRefreshPrice");
}

// Calls
void PaymentManager::RequestCurCoin() {
    NotBuilt("PaymentManager::RequestCurCoin");
}
void PaymentManager::RequestCumulativePayment() {
    NotBuilt("PaymentManager::RequestCumulativePayment");
}
void PaymentManager::RequestGiveMonthlyBonus() {
    NotBuilt("PaymentManager::RequestGiveMonthlyBonus");
}
void PaymentManager::GetCouponList() {
    NotBuilt("PaymentManager::GetCouponList");
}
void PaymentManager::Request_MailPackageInfo(int) {
    NotBuilt("PaymentManager::Request_MailPackageInfo");
}
void PaymentManager::GetEventBanner(bool, BannerAnswer, bool) {
    NotBuilt("PaymentManager::GetEventBanner");
}
void PaymentManager::RequestShortcutBannerInfo() {
    NotBuilt("PaymentManager::RequestShortcutBannerInfo");
}
void PaymentManager::PromotionParticipation(int, std::string, std::function<void()>) {
    // The function object is dropped without being called, so nothing may wait for it.
    NotBuilt("PaymentManager::PromotionParticipation");
}

// Purchases
void PaymentManager::InitBilling() {
    NotBuilt("PaymentManager::InitBilling");
    // Follows on each call, so a second InitBilling starts the update again.
    BackgroundUpdateShop();
}
void PaymentManager::QueryPendingInventory() {
    NotBuilt("PaymentManager::QueryPendingInventory");
}
void PaymentManager::CheckPurchasePackage(const Ptr<PackageShopData>&, PurchaseDetails) {
    NotBuilt("PaymentManager::CheckPurchasePackage");
}
void PaymentManager::CheckPurchaseMonthly(const Ptr<MonthlyShopData>&, PurchaseDetails) {
    NotBuilt("PaymentManager::CheckPurchaseMonthly");
}
int PaymentManager::GetPackageMultiPurchageMaxCount(const PackageShopData&) {
    NotBuilt("PaymentManager::GetPackageMultiPurchageMaxCount");
    // The same for each package, whatever its own limits: a caller that honours it sells one at a
    // time.
    return 1;
}
void PaymentManager::UpdatePurchase(const PurchaseOutcome&) {
    NotBuilt("PaymentManager::UpdatePurchase");
}
void PaymentManager::OpenPurchaseCompletePopup() {
    NotBuilt("PaymentManager::OpenPurchaseCompletePopup");
}
void PaymentManager::OpenNeedGemGUI(ProductType, std::string_view) {
    NotBuilt("PaymentManager::OpenNeedGemGUI");
}
void PaymentManager::RestoreItems() {
    NotBuilt("PaymentManager::RestoreItems");
}
void PaymentManager::ProcessRestoreStore(std::string_view) {
    NotBuilt("PaymentManager::ProcessRestoreStore");
}
void PaymentManager::ProcessExternalPurchase(std::string_view) {
    NotBuilt("PaymentManager::ProcessExternalPurchase");
}
void PaymentManager::SetPaymentPause(bool) {
    NotBuilt("PaymentManager::SetPaymentPause");
}
bool PaymentManager::IsPaymentPause() {
    NotBuilt("PaymentManager::IsPaymentPause");
    // SetPaymentPause stores nothing, so this stays false even right after SetPaymentPause(true).
    return false;
}
void PaymentManager::ExecuteReconnetPostProcess() {
    NotBuilt("PaymentManager::ExecuteReconnetPostProcess");
}

}  // namespace game
