/*
 * Takes a coupon code, starts a waiting time and passes the code to PaymentManager. Typing,
 * clicking and a timer all lead to ShowButtons, which decides on both buttons from the input and
 * m_waitEnd.
 */
#include "ui/settings/GUI_CouponPopup.h"

#include "core/time/TimeCheck.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_CONST_INFO.h"
#include "engine/Named.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/records/Promotions.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_CouponPopup::OnBuilt() {
    using Me = GUI_CouponPopup;
    Draws(&Me::ShowButtons);
    // The end of the wait raises no event, so this timer keeps the countdown moving and brings the
    // confirm button back.
    Every(300ms, &Me::ShowButtons);
    BindControlEvent(*input_CouponInput, input_CouponInput->onChange, &Me::ShowButtons);
    BindControlEvent(btn_Confirm, &Me::OnClickConfirm);
}
void GUI_CouponPopup::OnOpened(const Param&) {
    if (Input::current) Input::current->setSelected(false);
    m_waitEnd = {};
    input_CouponInput->value = "";
}

bool GUI_CouponPopup::IsWaiting() const {
    return !Util::IsTimeExpired(m_waitEnd);
}
void GUI_CouponPopup::ShowButtons() {
    Show(btn_Confirm, CanSend());
    Show(btn_CoolTime, IsWaiting());
    if (IsWaiting()) lbl_CoolTime->text = Util::RealTimeSpanToDigitalString(m_waitEnd, {.showHours = true});
}
void GUI_CouponPopup::OnClickConfirm() {
    if (!CanSend()) return;
    // The wait starts with the sending and not with the answer, so a rejected code costs the same
    // time.
    m_waitEnd = RealTimer::UtcNow() + std::chrono::seconds(CLIENT_CONST_INFO::COUPON_INPUT_WAITTIME);
    ShowButtons();
    const std::string code = input_CouponInput->value;
    const auto redeemed = [this, code] {  // the player may be typing the next one by now
        // If "A" was sent and the field now holds "B", the popup stays open.
        if (*input_CouponInput->value == code) Close();
    };
    PaymentManager::PromotionParticipation(CorvanePromotionType::Coupon, code, Callable<void()>(*this, redeemed));
}

static const Named<GUI_CouponPopup> s_named;

}  // namespace game
