// What the player bought, and how the client's shop keeps up with the server.
#include "core/events/GameEventHandler.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Raise.h"
#include "handlers/Store.h"
#include "model/Global.h"
#include "model/player/PackageLocalizationManager.h"
#include "net/messages/Take.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_GEM.h"
#include "net/proto/GS_PRODUCT.h"
#include "net/proto/GS_ROULETTE.h"
#include "net/proto/GS_USER.h"
#include "pending/NotBuilt.h"
#include "platform/shop/PaymentManager.h"

namespace game {

void OnRecvHandle::GS_PRODUCT_PURCHASE_ACK(const proto::GS_PRODUCT_PURCHASE_ACK& message) {
    Store(message.Asset(), message.Item(), message.MailInfo(), message.NewMarks());
    switch (static_cast<ProductType>(message.ProductType())) {
        case ProductType::EXTERNAL:  // the next one that waits
            NotBuilt("PaymentManager::ProcessExternalPurchase");
            break;
        case ProductType::RESTORE:
            NotBuilt("PaymentManager::ProcessRestoreStore");
            break;
        default:
            PaymentManager::UpdateGemCount(message.CurCoin());
            NotBuilt("PaymentManager::UpdatePurchase");
    }
    PaymentManager::ResetCoupon();
}
void OnRecvHandle::GS_ROULETTE_PURCHASE_ACK(const proto::GS_ROULETTE_PURCHASE_ACK& message) {
    Store(message.Mail());
    NotBuilt("MailContainer::RemoveMailNewFlag");  // he has just seen what they bring
    Store(message.Asset(), message.Item(), message.TimedTask(), message.Lab(), message.Customizing(),
          message.NewMarks());
    PaymentManager::UpdateGemCount(message.CurCoin());
    PaymentManager::BackgroundUpdateShop(true, PaymentManager::Instance().ShopSheetIndex);
    Raise(UI_ROULETTE_PURCHASE_NOTICE{Taken<std::vector<ObjID>>(message.Rewards())});
}

void OnRecvHandle::GS_BASE_SHOP_INFO_REFRESH_NFY(const proto::GS_BASE_SHOP_INFO_REFRESH_NFY&) {
    PaymentManager::RequestCurCoin();
    PaymentManager::ResetCoupon();
}
void OnRecvHandle::GS_GEM_REFRESH_NFY(const proto::GS_GEM_REFRESH_NFY& message) {
    PaymentManager::UpdateGemCount(message.CurCoin());
}
void OnRecvHandle::GS_USER_SHOP_FLASH_SALE_NFY(const proto::GS_USER_SHOP_FLASH_SALE_NFY&) {
    NotBuilt("PaymentManager::BackgroundUpdateShop");  // then a SubSequentJob_ShopFlashSale
}
void OnRecvHandle::GS_USER_SHOP_LIMITED_REFRESH_NFY(const proto::GS_USER_SHOP_LIMITED_REFRESH_NFY& message) {
    PaymentManager::SetLimitPackageInfo(message.PackageKind(), message.NowPurchaseCount());
}
void OnRecvHandle::GS_USER_PURCHASE_EVENT_REWARD_ACK(const proto::GS_USER_PURCHASE_EVENT_REWARD_ACK& message) {
    GameEventHandler::Instance().InvokeDispatchedEvent(
        SHOP_BONUSREWARD_REFRESH{message.Index(), message.PackageKind()});
}
void OnRecvHandle::GS_USER_PACKAGE_LOCALIZATION_ACK(const proto::GS_USER_PACKAGE_LOCALIZATION_ACK& message) {
    Global::PackageLocalizationManager().Set(message.PackageInfo());
}
void OnRecvHandle::GS_USER_PACKAGE_LOCALIZATION_NFY(const proto::GS_USER_PACKAGE_LOCALIZATION_NFY&) {
    Global::PackageLocalizationManager().Clear();
}

}  // namespace game
