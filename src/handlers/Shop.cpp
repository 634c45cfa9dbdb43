// How the client's shop keeps up with the server.
#include "core/events/GameEventHandler.h"
#include "events/PlayEvents.h"
#include "handlers/OnRecvHandle.h"
#include "model/Global.h"
#include "model/player/PackageLocalizationManager.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_GEM.h"
#include "net/proto/GS_USER.h"
#include "pending/NotBuilt.h"
#include "platform/shop/PaymentManager.h"

namespace game {

void OnRecvHandle::GS_BASE_SHOP_INFO_REFRESH_NFY(const proto::GS_BASE_SHOP_INFO_REFRESH_NFY&) {
    NotBuilt("Payment_RequestGetCurCoin");
    PaymentManager::ResetCoupon();
}
void OnRecvHandle::GS_GEM_REFRESH_NFY(const proto::GS_GEM_REFRESH_NFY&) {
    NotBuilt("PaymentManager::UpdateGemCount");
}
void OnRecvHandle::GS_USER_SHOP_FLASH_SALE_NFY(const proto::GS_USER_SHOP_FLASH_SALE_NFY&) {
    NotBuilt("PaymentManager::BackgroundUpdateShop");  // then a SubSequentJob_ShopFlashSale
}
void OnRecvHandle::GS_USER_SHOP_LIMITED_REFRESH_NFY(const proto::GS_USER_SHOP_LIMITED_REFRESH_NFY&) {
    NotBuilt("PaymentManager::SetLimitPackageInfo");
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
