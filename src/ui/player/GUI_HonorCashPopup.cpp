/*
 * Sells one fixed package and redraws it when a payment completes or the catalogue changes. OpenUI
 * is the gate: it opens the popup only if the subgroup has packages and the invasion block doesn't
 * hold. HonorOffer fills another popup with texts and two callbacks; one leads through
 * OfferForMoney to OpenUI, the other opens the main popup of honor.
 */
#include "ui/player/GUI_HonorCashPopup.h"

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"
#include "ui/controls/WebPicture.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/system/GUIScene.h"

namespace game {

constexpr int kProduct = 50020;

void GUI_HonorCashPopup::OpenUI(int subGroup) {
    if (PaymentManager::PackageShop().GetPackageListBySubGroup(subGroup).empty() ||
        Util::BlockWasforInvasion(Util::WASBlockType::HONORPOPUP))
        return;
    Open<GUI_HonorCashPopup>();
}
void GUI_HonorCashPopup::OnBuilt() {
    using Me = GUI_HonorCashPopup;
    Draws(&Me::ShowProduct, {ID::UI_PAYMENT_COMPLETE, ID::SHOP_CATALOGUE_CHANGED});
    CloseOn({ID::DISPATCH_RECEIVEALL_GUILD_GIFT});
    BindControlEvent(btnBuy, [] { Util::ShowPackagePurchaseCheckBox(kProduct); });
    BindControlEvent(btn_Exit, [this] { Close(); });
}
void GUI_HonorCashPopup::ShowProduct() {
    const auto product = PaymentManager::PackageShop().GetbyKind(kProduct);
    // A change of the catalogue can take the product away while the popup is open; there is
    // nothing left to draw then, so it closes.
    if (!product) return Close();
    lblPackageTitle->text = product->GetPackageName();
    lblPackageContent->text = product->GetPackageContents();
    lblPriceDefault->text = Util::GetPackagePriceString(*product);
    items->Show(Util::MergeShopPackageItem(product->m_RewardItemList, StaticItemList::kSlots), kProduct, true);
    Util::TextureFromPackageShopData(texProductMainObject, nullptr, *product, ShopImageIndex::PopupImage);
}

static void OfferForMoney() {
    const auto packages = PaymentManager::PackageShop().GetPackageListBySubGroup(SubGroupCode::VIP_SHOP);
    if (packages.empty()) return void(PaymentManager::CanOpenShop());  // if not, tells the player why
    // The list isn't empty here, so front() is valid. A package that was already bought ends in a
    // toast instead of the popup.
    if (packages.front()->bBuyItem) {
        return void(ToastMessage::Show(Util::Text("COMMON_UI_ALREADY_BOUGH_PACKAGE_GOODS")));
    }
    GUI_HonorCashPopup::OpenUI(SubGroupCode::VIP_SHOP);
}
GUI_GuildJoinNoticePopup::PARAM HonorOffer() {
    return {.title = Util::Text("GUILD_POPUP_VIP_GUIDE_01"),
            .detail = Util::Text("GUILD_POPUP_VIP_GUIDE_02"),
            .join = Util::Text("GUILD_POPUP_VIP_BUTTON_02"),
            .cbJoin = OfferForMoney,
            .cbCreate = [] { GUIScene::Instance()->OpenDisplay("GUI_CommanderHonorMainPopup"); }};
}

static const Named<GUI_HonorCashPopup> s_named;

}  // namespace game
