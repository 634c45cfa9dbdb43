// What the player has bought, and news that keep the client's shop up to date.
#include "core/Enums.h"
#include "core/events/GameEventHandler.h"
#include "core/events/Raise.h"
#include "core/text/ByteText.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/RewardJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/Global.h"
#include "model/User.h"
#include "model/mail/MailContainer.h"
#include "model/player/PackageLocalizationManager.h"
#include "net/messages/Take.h"
#include "net/proto/GS_BASE.h"
#include "net/proto/GS_GEM.h"
#include "net/proto/GS_PRODUCT.h"
#include "net/proto/GS_ROULETTE.h"
#include "net/proto/GS_USER.h"
#include "platform/shop/PaymentManager.h"
#include "ui/system/GUIScene.h"

namespace game {

void OnRecvHandle::GS_PRODUCT_PURCHASE_ACK(const proto::GS_PRODUCT_PURCHASE_ACK& message) {
    // What was bought is stored before PaymentManager hears of it, so anything it sets off finds
    // the goods and mails in the model.
    Store(message.Asset(), message.Item(), message.MailInfo(), message.NewMarks());
    // The result code and status are handed on without being examined here.
    PaymentManager::OnPurchased({.type = static_cast<ProductType>(message.ProductType()),
                                 .productKind = message.ProductKind(),
                                 .groupCode = message.GroupCode(),
                                 .paymentKey = Util::GetString(message.PaymentKey()),
                                 .productID = Util::GetString(message.ProductID()),
                                 .mailIDs = Taken<std::vector<std::int64_t>>(message.MailIDs()),
                                 .curCoin = message.CurCoin(),
                                 .resultCode = message.ResultCode(),
                                 .status = static_cast<PurchaseStatus>(message.Status())});
}
void OnRecvHandle::GS_ROULETTE_PURCHASE_ACK(const proto::GS_ROULETTE_PURCHASE_ACK& message) {
    // The mails are stored ahead of the rest because their new flags can be removed only once they
    // are in the container.
    Store(message.Mail());
    // The player has just seen these rewards, so their mails aren't new.
    for (const auto& mail : message.Mail()) User::MailContainer().RemoveMailNewFlag(mail.MailID());
    Store(message.Asset(), message.Item(), message.TimedTask(), message.Lab(), message.Customizing(),
          message.NewMarks());
    // The gem count comes with the answer and is set at once, while the rest of the shop is
    // updated in the background.
    PaymentManager::UpdateGemCount(message.CurCoin());
    PaymentManager::BackgroundUpdateShop(true);
    Raise(UI_ROULETTE_PURCHASE_NOTICE{Taken<std::vector<ObjID>>(message.Rewards())});
}

// The message brings no figures, so the coins and the coupons are both requested anew.
void OnRecvHandle::GS_BASE_SHOP_INFO_REFRESH_NFY(const proto::GS_BASE_SHOP_INFO_REFRESH_NFY&) {
    PaymentManager::RequestCurCoin();
    PaymentManager::GetCouponList();
}
void OnRecvHandle::GS_GEM_REFRESH_NFY(const proto::GS_GEM_REFRESH_NFY& message) {
    PaymentManager::UpdateGemCount(message.CurCoin());
}
void OnRecvHandle::GS_USER_SHOP_FLASH_SALE_NFY(const proto::GS_USER_SHOP_FLASH_SALE_NFY& message) {
    // Closes the popup of an earlier sale even when the group is None and no new sale follows.
    // Without a scene there is nothing to close.
    if (GUIScene* const scene = GUIScene::Instance()) scene->CloseDisplay("GUI_FlashSalePopup");
    const auto group = static_cast<EnumUserShopFlashSaleGroup>(message.GroupType());
    if (group == EnumUserShopFlashSaleGroup::None) return;
    // The rest runs as a callback, perhaps after this handler has returned, so it captures the
    // group and the product by value and not the message.
    PaymentManager::BackgroundUpdateShop(false, [group, product = message.ProductKIND()] {
        using Job = SubSequentJob_ShopFlashSale;
        // One sale job at a time: a notice that comes while another job runs or waits pushes none.
        if (!SubSequentJobManager::IsCurrentJob<Job>() && !SubSequentJobManager::Waiting<Job>())
            SubSequentJobManager::Push(Job{group, product, 1});
        // Added even when no job was pushed, so displays still learn of the new sale data.
        GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_SHOP_FLASH_SALE_DATA);
    });
}
void OnRecvHandle::GS_USER_SHOP_LIMITED_REFRESH_NFY(const proto::GS_USER_SHOP_LIMITED_REFRESH_NFY& message) {
    // Set before the event, which doesn't say which package has changed.
    PaymentManager::SetLimitPackageInfo(message.PackageKind(), message.NowPurchaseCount());
    Raise(GameEvent::ID::DISPATCH_USER_SHOP_LIMITED_REFRESH);
}
void OnRecvHandle::GS_USER_SHOP_ONOFF_NFY(const proto::GS_USER_SHOP_ONOFF_NFY& message) {
    PaymentManager::SetReadyStore(message.OnOff());
}
void OnRecvHandle::GS_USER_PURCHASE_EVENT_REWARD_ACK(const proto::GS_USER_PURCHASE_EVENT_REWARD_ACK& message) {
    const auto package = PaymentManager::PackageShop().GetbyKind(message.PackageKind());
    // A negative index would become a huge number in this cast, so the single comparison with the
    // size below turns it away too.
    const auto index = static_cast<std::size_t>(message.Index());
    // An unknown package, one without event info or an index past the end changes nothing, but the
    // refresh event is raised in each case.
    if (package && package->EventPackageInfo && index < package->EventPackageInfo->PurchaseEventInfo.size()) {
        UserPurchaseEvent& step = package->EventPackageInfo->PurchaseEventInfo[index];
        // Marks the reward as collected in the client's own data, so the display is right before
        // the shop is next updated.
        step.CanReward = false;
        --step.CanRewardCount;
    }
    Raise(SHOP_BONUSREWARD_REFRESH{message.Index(), message.PackageKind()});
}
void OnRecvHandle::GS_USER_PACKAGE_LOCALIZATION_ACK(const proto::GS_USER_PACKAGE_LOCALIZATION_ACK& message) {
    Global::PackageLocalizationManager().Set(message.PackageInfo());
}
void OnRecvHandle::GS_USER_PACKAGE_LOCALIZATION_NFY(const proto::GS_USER_PACKAGE_LOCALIZATION_NFY&) {
    // The notice brings no package info, so it just empties what the last answer had set.
    Global::PackageLocalizationManager().Clear();
}

}  // namespace game
