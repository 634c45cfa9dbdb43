#include "pending/NotBuilt.h"
#include "platform/shop/PaymentManager.h"

namespace game {

std::vector<PackageShopData> PackageShopInfo::GetPackageListByGroup(int) {
    NotBuilt("PackageShopInfo::GetPackageListByGroup");
    return {};
}
std::vector<PackageShopData> PackageShopInfo::GetPackageListBySubGroup(int) {
    NotBuilt("PackageShopInfo::GetPackageListBySubGroup");
    return {};
}
bool PackageShopInfo::IsRoulette(std::string_view) {
    NotBuilt("PackageShopInfo::GetbyProductCode");
    return false;
}
bool PackageShopInfo::IsBought(std::int64_t) {
    NotBuilt("PackageShopInfo::IsBought");
    return false;
}
PurchaseMode PaymentManager::CurrentPurchaseMode() {
    NotBuilt("PaymentManager::CurrentPurchaseMode");
    return PurchaseMode::QAMode;
}
std::int64_t PaymentManager::CurCoin() {
    NotBuilt("PaymentManager::CurCoin");
    return 0;
}
void PaymentManager::UpdateGemCount(std::int64_t) {
    NotBuilt("PaymentManager::UpdateGemCount");
}
void PaymentManager::ResetCoupon() {
    NotBuilt("PaymentManager::ResetCoupon");
}
std::vector<LimitProductInfoEx> PaymentManager::LimitProductInfos() {
    NotBuilt("PaymentManager::LimitProductInfos");
    return {};
}

}  // namespace game
