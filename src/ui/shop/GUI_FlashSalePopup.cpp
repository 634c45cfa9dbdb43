/*
 * Shows the flash sale offers of a group as pages that the player turns with arrows or by moving
 * the sheet. ShowAll builds the pages when the catalogue changes, a payment completes or an offer
 * ends. Between those, Tick only moves the clocks on. The focused page is the shared state:
 * ShowArrows copies it to m_page, which the arrows and the next rebuild start from.
 */
#include "ui/shop/GUI_FlashSalePopup.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ZQ_FUNNEL_INFO.h"
#include "engine/Named.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "requests/FunnelLog.h"
#include "ui/controls/WebPicture.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_FlashSalePopup::OnBuilt() {
    using Me = GUI_FlashSalePopup;
    NeedParam(m_param);
    m_closeButtons = {btn_Close};
    sheetProduct->m_itemCenterFocused = true;
    sheetProduct->m_itemAccumDirection = eDirection::LeftToRight;
    Draws(&Me::ShowAll, {ID::SHOP_CATALOGUE_CHANGED, ID::UI_PAYMENT_COMPLETE});
    BindSheetEvent(sheetProduct, eSheetEvent::ItemFocused, &Me::ShowArrows);
    BindControlEvent(btn_arrowL, &Me::OnClickArrow, -1);
    BindControlEvent(btn_arrowR, &Me::OnClickArrow, 1);
    Every(300ms, &Me::Tick);
}
void GUI_FlashSalePopup::OnOpened(const Param&) {
    run(PlayOpening());
}
// A coroutine, so the wait before the sound doesn't hold up the popup.
Routine GUI_FlashSalePopup::PlayOpening() {
    constexpr std::int64_t kPopupStore = 19008;
    co_await seconds(1.638);
    SoundManager::Play_SFX(kPopupStore);
}
void GUI_FlashSalePopup::OnRefreshed(const Param& param, bool) {
    // Without new parameters the player keeps the page that he is on.
    if (!param) return;
    const int main = sheetProduct->FindItemIndexByData<ItemData>(
        [this](const ItemData& item) { return item.ProductKind == m_param.MainProductKIND; });
    // A negative index, for a product that isn't listed, becomes 0, which is the offer that ends
    // first.
    sheetProduct->FocusItemAt(std::max(main, 0));
    ShowArrows();
}

// When another offer ends, the player stays at the one that he is looking at.
void GUI_FlashSalePopup::ShowAll() {
    auto packages = Util::GetPackageShopDatas(m_param.group);
    if (packages.empty()) return Close();
    // Sorted by end time, then by kind, so that offers ending together keep a fixed order. Kinds 7
    // and 3 ending at 12:00 and kind 9 ending at 11:00 come out as 9, 3, 7.
    std::ranges::sort(packages, {}, [](const Ptr<PackageShopData>& package) {
        return std::pair(package->UserFlashSaleInfo->EndTime_UTC, package->PackageKind);
    });
    std::vector<ItemData> rows;
    for (const auto& package : packages) {
        constexpr std::int64_t kOffered = 301250;
        if (package->PackageKind == CLIENT_ZQ_FUNNEL_INFO::FUNNEL_LOG_CASTLE_LV_4_PACKAGEKIND)
            Util::SendFunnelLog(kOffered);
        rows.push_back({package->PackageKind});
    }
    sheetProduct->ShowItems<Block>(std::move(rows), &ItemData::ProductKind);
    // A negative focus means that no page is focused, as when its offer has gone. The same
    // position is used again, limited to the last page: if the third of three pages ends, m_page
    // is 2 and ItemCount 2, so min(2, 1) focuses page 1.
    if (sheetProduct->FocusedItemIndex() < 0)
        sheetProduct->FocusItemAt(std::min(m_page, sheetProduct->ItemCount() - 1));
    ShowArrows();
}
void GUI_FlashSalePopup::ShowArrows() {
    // Remembered for the clicks and for ShowAll. With three pages, page 0 has only the right
    // arrow, page 1 both and page 2 only the left; a single page has none.
    m_page = std::max(sheetProduct->FocusedItemIndex(), 0);
    Show(btn_arrowL, m_page > 0);
    Show(btn_arrowR, m_page < sheetProduct->ItemCount() - 1);
}
void GUI_FlashSalePopup::OnClickArrow(int step) {
    // m_page isn't changed here: the ItemFocused event brings ShowArrows, which reads the new
    // page. The hidden arrows at both ends keep the target in range.
    sheetProduct->FocusItemAt(m_page + step, EnumScrollMode::Animated);
}
void GUI_FlashSalePopup::Tick() {
    const bool hasEnded = std::ranges::any_of(sheetProduct->GetAllItemDatas<ItemData>(), [](const ItemData* item) {
        return Util::IsExpiredFlashSale(PaymentManager::PackageShop().GetbyKind(item->ProductKind));
    });
    // The rebuild sets the clocks too, so the loop below is needed only while all offers still
    // run.
    if (hasEnded) return ShowAll();
    for (int i = 0; i < sheetProduct->ItemCount(); ++i) {
        // A page may have no block at the moment; it is skipped.
        if (auto* const page = sheetProduct->GetSheetBlockHandler<Block>(i)) page->ShowTime();
    }
}

void GUI_FlashSalePopup::Block::OnUpdatedBlock(const ItemData& item) {
    const auto package = PaymentManager::PackageShop().GetbyKind(item.ProductKind);
    if (!package) return;
    const bool isLeft = package->ShopImagePosition == UI_Image_Position::Left;
    // These two lines must come before Shown(), which picks the look by whether go_PopupA is
    // active. In the other order the texts would go to the look of the product shown before.
    go_PopupA.object().setActive(isLeft);
    go_PopupB.object().setActive(!isLeft);
    const Look& look = Shown();
    look.lbl_Title->text = Util::Text(package->GetPackageName());
    look.lbl_SubTitle->text = Util::Text(package->GetPackageContents());
    look.lbl_ExtraTag->text = Util::Text(package->GetPackagePopupTitle());
    look.btnPurchase->Show(*package, true);
    look.items->Show(Util::MergeShopPackageItem(package->m_RewardItemList, StaticItemList::kSlots),
                     package->PackageKind, true);
    constexpr std::size_t kPicture = ShopImageIndex::PopupImage;
    figure.Show(package->ShopImageSpine);
    // Hidden first, so that a picture from an earlier product doesn't stay beside the figure. The
    // texture is requested only for a product without a figure.
    look.tex_MainProduct->object().setActive(false);
    if (package->ShopImageSpine.empty())
        Util::TextureFromPackageShopData(look.tex_MainProduct, nullptr, *package, kPicture);
    // Sets the clock at once instead of leaving an old time until the next tick.
    ShowTime();
}
void GUI_FlashSalePopup::Block::ShowTime() {
    const ItemData* const item = GetItemData();
    // The row may have no data and the product may have left the shop since the last rebuild; the
    // clock then stays as it is.
    const auto package = item ? PaymentManager::PackageShop().GetbyKind(item->ProductKind) : nullptr;
    if (package && package->UserFlashSaleInfo) Shown().clock->Update(package->UserFlashSaleInfo->EndTime_UTC);
}
static const Named<GUI_FlashSalePopup> s_named;

}  // namespace game
