/*
 * Offers a supply reward for collection next to a shop package, and passes on what the player
 * chooses. Drawing and the click on the package each look the package up anew, so no copy of it is
 * kept that could grow stale. Collecting only sends a request with the building's ID; the popup
 * closes when the reward data changes, not on the click.
 */
#include "ui/base/GUI_TransportSupplyPopup.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "engine/Named.h"
#include "net/proto/GS_BUILDING.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "requests/Base.h"
#include "ui/controls/Controls.h"
#include "ui/shop/PurchasePrompts.h"

namespace game {

void GUI_TransportSupplyPopup::OnBuilt() {
    using Me = GUI_TransportSupplyPopup;
    TakeParam(m_param);
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED});
    CloseOn({ID::DATA_BASE_INFO_SUPPLY_REWARD});
    BindControlEvent(btn_getReward, &Me::OnClickCollect);
    BindControlEvent(btn_inAppPurchace, &Me::OnClickPackage);
}
void GUI_TransportSupplyPopup::ShowAll() {
    // Null if there is no package to show. The title is then empty, and the texts and icon are
    // those for a package other than SUPPLY_PACKAGE2.
    const auto package = Util::GetSupplyPurchasePackageInfo();
    const bool isSecond = package && package->enumPackageKind == EnumShopPackageKind::SUPPLY_PACKAGE2;
    const std::string title =
        package ? PaymentManager::GetProductTitleAndPrice(static_cast<int>(package->packageKind)).Title : "";
    lbl_btnGetReward->text = Util::Text("COMMON_UI_BUTTON_GET");
    lbl_btnInAppPurchace->text = Util::Text("COMMON_UI_VIEW_DETAIL_INFO");
    lbl_inAppPurchaceInfo->text = Util::TextFormat("COMMON_TRANSPORT_AIRPLANE_BENEFITS", title);
    lbl_inAppPurchaceTitle->text =
        Util::Text(isSecond ? "COMMON_TRANSPORT_AIRPLANE_BENEFITS_2ST" : "COMMON_TRANSPORT_AIRPLANE_BENEFITS_1ST");
    Util::SpriteTo(spr_benefitsIcon, isSecond ? "SPR_Atlas_ZQ_Item_Icon_Buff_Survieve" : "SPR_Item_Icon_Buff_WorkSlot");
    Show(spr_benefitsInfinity, !isSecond);
}
void GUI_TransportSupplyPopup::OnClickCollect() {
    AskOnce<proto::GS_BUILDING_SUPPLY_REWARD_ACK>(SendHandle::SendGS_BUILDING_SUPPLY_REWARD_REQ, m_param.buildingOID);
}
void GUI_TransportSupplyPopup::OnClickPackage() {
    const auto package = Util::GetSupplyPurchasePackageInfo();
    // Without a package the popup stays open, so that the reward can still be collected.
    if (!package) return;
    Util::ShowPackagePurchaseCheckBox(static_cast<int>(package->packageKind), {}, {}, false);
    Close();
}

static const Named<GUI_TransportSupplyPopup> s_named;

}  // namespace game
