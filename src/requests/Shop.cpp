/*
 * Turns a filled-in purchase into one network request. The product type and, for packages, the
 * package shop decide which of two request types is built. Both are filled by the same template,
 * partly from the purchase and partly from local data and the platform settings. The caller gets
 * back the result of Send.
 */
#include "requests/Shop.h"

#include "core/content/Defines.h"
#include "core/text/Number.h"
#include "data/local/LocalData.h"
#include "model/User.h"
#include "net/NetGame.h"
#include "net/request/GS_HERO.h"
#include "net/request/GS_PRODUCT.h"
#include "net/request/GS_ROULETTE.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/shop/PaymentManager.h"
#include "world/sound/SoundManager.h"

namespace game {

// The stored account id comes first, and the serial of the user's ObjID is used only without one.
// An id that doesn't parse as a number gives 0, not the serial.
static std::int64_t GetUserKey() {
    const std::string account = LocalData::AccountID;
    return account.empty() ? User::ObjID().GetSerial() : ParseNumber<std::int64_t>(account).value_or(0);
}
template <class Request>
static bool SendTo(const SendHandle::Purchase& purchase) {
    // Designated initializers must follow the order of declaration, so both request types need
    // these fields in this order.
    return Send(Request{.ProductType = static_cast<std::uint8_t>(purchase.type),
                        .UserKey = GetUserKey(),
                        .ProductID = purchase.productID,
                        .PaymentKey = purchase.paymentKey,
                        .Count = purchase.count,
                        .MailID = purchase.mailID,
                        .IsUseCoin = purchase.isCoin,
                        .Platform = static_cast<std::int32_t>(ZQCorvaneSettings::LAUNCH_STORE),
                        .GameCode = ZQCorvaneSettings::GAME_CODE,
                        .Mcc = ZQCorvaneSettings::MCC,
                        .CommonLog = ToJson(PaymentManager::GetCommonLogInfo()).Write(),
                        .CountryCode = ZQCorvaneSettings::CountryCode,
                        .CouponUnique = purchase.couponUnique,
                        .CouponItemKind = purchase.couponItemKind});
}
bool SendHandle::SendPurchaseReq(const Purchase& purchase) {
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_PURCHASE);
    // Only a PACKAGE is looked up, so the same id under another type goes out as an ordinary
    // product.
    const bool isRoulette =
        purchase.type == ProductType::PACKAGE && PaymentManager::PackageShop().IsRoulette(purchase.productID);
    return isRoulette ? SendTo<request::GS_ROULETTE_PURCHASE_REQ>(purchase)
                      : SendTo<request::GS_PRODUCT_PURCHASE_REQ>(purchase);
}
bool SendHandle::SendGS_HERO_PIECE_PURCHASE_REQ(std::int64_t heroKind, std::int64_t productKind) {
    return Send(request::GS_HERO_PIECE_PURCHASE_REQ{.HeroKind = heroKind, .ProductKind = productKind});
}

}  // namespace game
