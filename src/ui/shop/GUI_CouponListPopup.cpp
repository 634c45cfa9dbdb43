/*
 * Lists the coupons that haven't expired and, for a given product, only those that fit it.
 * ShowCoupons rebuilds the rows every second, which removes a coupon soon after it ends. With a
 * product the player picks one row, and the choice goes to GUI_CouponConfirmPopup; without one the
 * popup is only a list to read.
 */
#include "ui/shop/GUI_CouponListPopup.h"

#include "core/Enums.h"
#include "core/time/RealTimer.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "platform/shop/Coupons.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"
#include "ui/controls/Controls.h"
#include "ui/shop/GUI_CouponConfirmPopup.h"
#include "ui/shop/GUI_Utility.h"
#include "ui/system/GUIScene.h"

namespace game {

void GUI_CouponListPopup::OpenUI(int productKind) {
    if (!Util::BlockWasforInvasion(Util::WASBlockType::COUPONLIST)) Open<GUI_CouponListPopup>({productKind});
}

void GUI_CouponListPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_CouponListPopup::ShowCoupons);
    m_closeButtons = {btn_Confirm, btn_Cancel};
    sheet_List->m_selectStyle = UISheet::eStyle::SingleSelect;
    BindControlEvent(btn_SelectedConfirm, &GUI_CouponListPopup::OnClickChoose);
    Every(1s, &GUI_CouponListPopup::ShowCoupons);
}
void GUI_CouponListPopup::OnOpened(const Param&) {
    // Reset at each opening, so that each opening may request the list once more.
    m_hasAsked = false;
    Util::SetCouponNewMarkOff();
}
void GUI_CouponListPopup::OnRefreshed(const Param&, bool opening) {
    if (!opening) Close();  // opening it again closes it
}

void GUI_CouponListPopup::ShowCoupons() {
    std::vector<Coupon> rows;
    bool hasEnded = false;
    for (const CouponInfo& coupon : PaymentManager::Instance().CouponInfos) {
        const bool isOver = coupon.EndTime <= RealTimer::UtcNow();
        const bool fits = m_param.productKind == 0 || Util::CheckProductKind(coupon, m_param.productKind);
        if (!isOver && fits) rows.push_back({coupon.UniqueID, coupon.ItemKind, coupon.EndTime});
        hasEnded = hasEnded || isOver;
    }
    // The flag is set only when a coupon has ended, because && stops before the exchange
    // otherwise. If one ends at the fifth tick, the request goes out then; the sixth tick still
    // finds it ended, but the flag is already true.
    if (hasEnded && !std::exchange(m_hasAsked, true)) PaymentManager::GetCouponList();
    // Has to be worked out before `rows` is moved into the sheet below.
    const bool canChoose = m_param.productKind != 0 && !rows.empty();
    sheet_List->ShowItems<Block>(std::move(rows), &Coupon::unique);
    // Selects the first row only if nothing is selected, so the redraw every second doesn't undo
    // the player's choice.
    if (sheet_List->SelectedCount() == 0) sheet_List->SelectItemAt(0);
    Show(btn_Confirm, !canChoose);
    Show(btn_Cancel, canChoose);
    Show(btn_SelectedConfirm, canChoose);
}
void GUI_CouponListPopup::Block::OnUpdatedBlock(const Coupon& coupon) {
    // A coupon with 30 years or more left counts as endless and shows no time. One that ends in 40
    // years gets an empty text, one that ends in 3 days gets its remaining time.
    constexpr auto kEndless = std::chrono::years(30);
    const ObjID item(EnumCategory::Item, coupon.itemKind, 1);
    const TimeSpan left = coupon.end - RealTimer::UtcNow();
    itemSlot->Show(item);
    itemSlot->wrapper->SLOT().SetCount(false);
    lbl_name->text = GUI_Utility::GetItemName(item.ContentID());
    ShowText(lbl_remaining, left < kEndless ? Util::TimeSpanToDigitalString(left, {.absolutely = true}) : "");
}

void GUI_CouponListPopup::OnClickChoose() {
    const Coupon* const chosen = sheet_List->GetItemData<Coupon>(sheet_List->GetSelectedItemIndex());
    if (!chosen) return;
    // Copies the id out of the sheet's data before Close, since `chosen` only points to it.
    const GUI_CouponConfirmPopup::PARAM param{m_param.productKind, chosen->unique};
    Close();
    Open<GUI_CouponConfirmPopup>(param);
}

static const Named<GUI_CouponListPopup> s_named;

}  // namespace game
