/*
 * Walks the product kinds of one package row in table order and describes the first that the
 * monthly shop or, failing that, the package shop knows.
 */
#include "ui/base/BuilderOffer.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "platform/shop/PaymentManager.h"

namespace game {

BuilderOffer FindBuilderOffer() {
    constexpr std::int64_t kBuilders = 200;
    const auto* const row = CLIENT_SHOP_PACKAGE_INFO::Instance().GetTABLE(kBuilders);
    for (const std::uint32_t kind : row ? row->PackageKinds : List<std::uint32_t>()) {
        const auto monthly = PaymentManager::MonthlyShop().GetbyMonthlyKind(kind);
        const auto package = monthly ? nullptr : PaymentManager::PackageShop().GetbyKind(kind);
        if (!monthly && !package) continue;
        const int product = static_cast<int>(kind);
        return {product, monthly ? monthly->PurchaseCheck == 1 : package->bBuyItem,
                Util::TextFormat("COMMON_CONSTRUCT_ADD_SLOT_BENEFITS",
                                 PaymentManager::GetProductTitleAndPrice(product).Title)};
    }
    // Reached when there is no row or neither shop knows one of its kinds; the default kind 0 then
    // tells the caller that nothing is offered.
    return {};
}

}  // namespace game
