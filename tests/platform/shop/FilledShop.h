// While this exists, the shop has something to sell, and can be opened.
//     const FilledShop shop;
#pragma once
#include "platform/shop/PaymentManager.h"

namespace game {

struct FilledShop {
    FilledShop() {
        PaymentManager::SetReadyStore(true);
        PaymentManager::PackageShop().Add({.row = ServerShopPackageInfoEx()});
    }
    ~FilledShop() { PaymentManager::Reset(); }
    FilledShop(const FilledShop&) = delete;
    FilledShop& operator=(const FilledShop&) = delete;
};

}  // namespace game
