/*
 * Lists the packages of the coin shop and leads a tap to the purchase question. The rows carry
 * just a package's kind, and a block looks the package up when it is drawn. New payment data or a
 * changed catalogue rebuild the list and the count of gems held against gems needed.
 */
#include "ui/shop/GUI_RechargeGemPopup.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "platform/shop/PaymentManager.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

void GUI_RechargeGemPopup::OnBuilt() {
    using Me = GUI_RechargeGemPopup;
    NeedParam(m_param);
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED, ID::DATA_BASE_INFO_PAYMENT});
    BindSheetEvent(sheet_List, eSheetEvent::ItemNotify, &Me::OnBuy);
}

void GUI_RechargeGemPopup::ShowAll() {
    std::vector<ItemData> rows;
    for (const auto& package : PaymentManager::PackageShop().GetPackageListByGroup(GroupCode::COIN_SHOP)) {
        rows.push_back({package->PackageKind});
    }
    sheet_List->SetItems<Block>(std::move(rows));
    lbl_Title->text = Util::Text("SHOP_GEM_PURCHASE_GUIDE_TITLE");
    lbl_Num->text = Util::TextFormat("SHOP_GEM_PURCHASE_GUIDE_COUNT", PaymentManager::CurCoin(), m_param.NeedResource);
    lbl_Message->text = Util::Text("SHOP_PURCHASE_GEM_POPUP");
}
void GUI_RechargeGemPopup::OnRefreshed(const Param&, bool opening) {
    if (!opening) Close();  // opening it again closes it
}

void GUI_RechargeGemPopup::Block::OnUpdatedBlock(const ItemData& item) {
    const auto package = PaymentManager::PackageShop().GetbyKind(item.PackageKind);
    // The package may have left the catalogue since the row was made; the block then keeps what it
    // showed.
    if (!package) return;
    Util::SpriteTo(Sprite_icon, package->GetShopImageSpriteKey(1));
    Label_Title->text = package->GetPackageName();
    Label_Price->text = package->GetPrice().strPrice;
}
// The popup isn't closed here, so its count can follow once the payment data changes.
void GUI_RechargeGemPopup::OnBuy(ItemData& item) {
    Util::ShowPackagePurchaseCheckBox(item.PackageKind);
}

static const Named<GUI_RechargeGemPopup> s_named;

}  // namespace game
