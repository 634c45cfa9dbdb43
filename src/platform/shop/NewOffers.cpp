// Marks for shop products that the player hasn't seen yet: the part of LocalData that needs the shop's catalogue.
#include "core/time/RealTimer.h"
#include "data/local/LocalData.h"
#include "data/local/ShopMarks.h"
#include "events/jobs/RewardJobs.h"
#include "platform/shop/PaymentManager.h"

namespace game {

void LocalData::GetKPIProductList() {
    std::vector<ShopMarks::FlashSale> sales;
    for (const auto& package : PaymentManager::PackageShop().GetPackageListBySubGroup(SubGroupCode::FLASH_SALE_KPI)) {
        // Only a package with flash sale data has an end time to hand on. The others are passed
        // over before the dereference.
        if (package->UserFlashSaleInfo)
            sales.push_back({package->PackageKind, package->UserFlashSaleInfo->EndTime_UTC});
    }
    const std::vector<int> begun = ShopMarks::TakeNewSales(sales, RealTimer::UtcNow());
    // One sale job at a time: while one runs or waits, nothing is pushed, however many sales have
    // begun. Past this check begun has an entry, so front() is valid.
    if (begun.empty() || SubSequentJobManager::IsCurrentJob<SubSequentJob_ShopFlashSale>() ||
        SubSequentJobManager::Waiting<SubSequentJob_ShopFlashSale>())
        return;
    SubSequentJobManager::Push(SubSequentJob_ShopFlashSale{.MainProductKIND = begun.front()});
}
void LocalData::DeleteKPIProductList() {
    ShopMarks::ForgetSales();
}

static std::vector<int> LevelPackages() {
    std::vector<int> kinds;
    // GetPackageListByGroup leaves out what can't be bought now, so a package the player has
    // bought out isn't counted as new.
    for (const auto& package : PaymentManager::PackageShop().GetPackageListByGroup(GroupCode::LEVELUP_SHOP))
        kinds.push_back(package->PackageKind);
    return kinds;
}
int LocalData::GetLvShopNewmark() {
    const std::vector<int> kinds = LevelPackages();
    return kinds.empty() ? 0 : ShopMarks::CountNewPackages(kinds);
}
void LocalData::ReadLvShopNewmark() {
    ShopMarks::ReadPackages(LevelPackages());
}

static std::vector<std::string> RunningProducts() {
    const DateTime now = RealTimer::UtcNow();
    std::vector<std::string> keys;
    for (const LimitProductInfoEx& product : PaymentManager::Instance().LimitProductInfos) {
        // Both ends belong to the running time. The key is made from the times as well as the
        // kind.
        if (product.StartTime_UTC <= now && now <= product.EndTime_UTC)
            keys.push_back(ShopMarks::ProductKey(product.PackageKind, product.StartTime_UTC, product.EndTime_UTC));
    }
    return keys;
}
int LocalData::GetLimitedShopNewmark() {
    return PaymentManager::Instance().LimitProductInfos.empty() ? 0 : ShopMarks::CountNewProducts(RunningProducts());
}
void LocalData::ReadLimitedShopNewmark() {
    // Hands over the same selection that GetLimitedShopNewmark counts. Products that start later
    // aren't in it and so aren't marked as read here.
    ShopMarks::ReadProducts(RunningProducts());
}

}  // namespace game
