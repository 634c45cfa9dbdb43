/*
 * Lists the shop's packages with the numbers to buy them by, opens the purchase prompt for such a
 * number, and tells when the gold changes. ShowShop relies on ShowHome having set m_isAtHome
 * earlier in the same frame.
 */
#include "core/Enums.h"
#include "core/text/Format.h"
#include "core/text/Number.h"
#include "debug/Terminal.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

// Text that is no number is passed on as 0.
void Terminal::Buy(std::string_view product) {
    Util::ShowPackagePurchaseCheckBox(ParseNumber<int>(product).value_or(0));
}

// What is sold for money or coins, and the gold that comes of it.
void Terminal::ShowShop() {
    if (!m_isAtHome || !PaymentManager::ReadyStore()) return;
    std::string goods;
    for (const auto& tab : PaymentManager::Instance().m_ShopTabInfos) {
        for (const auto& package : PaymentManager::PackageShop().GetPackageListByGroups(tab._groups)) {
            goods += *Format("{0}{1} for {2} (buy {3})", goods.empty() ? "" : ", ", package->GetPackageName(),
                             Util::GetPackagePriceString(*package), package->PackageKind);
        }
    }
    // A price that changes only in its digits gives no new line; another package does.
    Show("shop", goods);
    const std::int64_t gold = User::ResourcePointContainer().GetAmount(EnumResourcePoint::Gold);
    const std::int64_t before = std::exchange(m_gold, gold);
    // m_gold starts at -1, so the first amount is only remembered; 500 and then 650 prints 650.
    // Show would stay silent, as it disregards digits.
    if (before >= 0 && before != gold) Print("gold", std::to_string(gold));
}

}  // namespace game
