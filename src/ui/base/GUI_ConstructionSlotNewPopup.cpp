/*
 * Offers the shop's permanent builder package and lists its contents in a sheet of reward blocks.
 * The product is looked up by its kind for each draw and click instead of being stored, so a
 * changed catalogue is picked up. OpenUI is the guarded way in. Once open, the popup closes itself
 * when the product is gone or has been bought. The cash button goes through a purchase prompt, and
 * the gold button swaps this popup for GUI_ConstructionSlotPopup.
 */
#include "ui/base/GUI_ConstructionSlotNewPopup.h"

#include "data/rows/ItemAmount.h"
#include "data/shown/Amount.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "engine/Named.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"
#include "platform/shop/ShopRules.h"
#include "ui/base/GUI_ConstructionSlotPopup.h"
#include "ui/controls/Controls.h"
#include "ui/shop/PurchasePrompts.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

static Ptr<PackageShopData> Product() {
    return PaymentManager::PackageShop().GetbyKind(COMMON_CONST_INFO::CONSTRUCTION_SLOT_PERMENANT_KIND);
}
static bool IsBought() {
    return PaymentManager::PackageShop().IsBought(COMMON_CONST_INFO::CONSTRUCTION_SLOT_PERMENANT_KIND);
}

// Callers must expect null: while the slot feature is blocked, without a scene, when this popup is
// already open, or once the package is bought.
GUI_ConstructionSlotNewPopup* GUI_ConstructionSlotNewPopup::OpenUI() {
    using Me = GUI_ConstructionSlotNewPopup;
    if (Util::BlockWasforInvasion(Util::WASBlockType::CONSTRUCTIONSLOT)) return nullptr;
    const GUIScene* const scene = GUIScene::Instance();
    if (!scene || scene->IsDisplayOpened(DisplayID<Me>()) || IsBought()) return nullptr;
    return Open<Me>();
}

void GUI_ConstructionSlotNewPopup::OnBuilt() {
    using Me = GUI_ConstructionSlotNewPopup;
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED});
    BindControlEvent(btn_Cash, &Me::OnClickCash);
    BindControlEvent(btn_Gold, &Me::OnClickGold);
    BindControlEvent(btn_Exit, &Me::OnClickExit);
}
void GUI_ConstructionSlotNewPopup::ShowAll() {
    const auto product = Product();
    // With no product there is nothing to price or list, so the popup closes before a label is
    // touched.
    if (!product) return Close(true);
    lbl_Title->text = Util::Text(product->GetPackageName());
    lbl_SubTitle->text = Util::Text(product->GetPackageContents());
    lbl_Cash->text = Util::GetPackagePriceString(*product);
    sheetSlot->SetItems<Block>(product->m_RewardItemList);
}
void GUI_ConstructionSlotNewPopup::OnLoop() {
    // Polled on each loop, so the popup goes away once the purchase is registered, without an
    // event of its own.
    if (IsBought()) Close(true);
}

void GUI_ConstructionSlotNewPopup::Block::OnInitialized() {
    // Cleared first, so a block that is initialized again doesn't open the tooltip twice.
    btn_Item->onClick.clear();
    btn_Item->onClick.add({this, &Block::OpenToolTip});
}
void GUI_ConstructionSlotNewPopup::Block::OnUpdatedBlock(const ObjID& reward) {
    constexpr std::uint64_t kForever = 39010;
    Util::SpriteTo(spr_Item, Util::GetIconSpriteKey(reward.Category(), static_cast<std::int64_t>(reward.KIND())));
    // This one kind shows ∞ as its amount; lbl_Count below still shows its Value1.
    ShowText(lbl_Amount, reward.KIND() == kForever ? "∞" : Util::GetItemAmount(reward));
    lbl_Count->text = Util::MakeAmountString(reward.Value1(), {.fullset = true});
}
void GUI_ConstructionSlotNewPopup::Block::OpenToolTip() {
    const ObjID* const reward = GetItemData();
    if (reward) Util::OpenToolTip(*reward, btn_Item->object(), {.positionOffset = {0, 30}});
}

void GUI_ConstructionSlotNewPopup::OnClickCash() {
    const auto product = Product();
    if (!product) return;
    // The lambda keeps its own Ptr, so the player buys the product that the prompt named, even if
    // the catalogue changes in the meantime.
    Util::AskToBuy(Util::TextFormat("SHOP_GEM_BILLING_CHECK_DESC", product->GetUI_Title()), true,
                   [product] { PaymentManager::CheckPurchasePackage(product); });
}
void GUI_ConstructionSlotNewPopup::OnClickGold() {
    // No PARAM is passed, so the other popup gets no parent upgrade to lead back to.
    Open<GUI_ConstructionSlotPopup>();
    Close();
}

static const Named<GUI_ConstructionSlotNewPopup> s_named;

}  // namespace game
