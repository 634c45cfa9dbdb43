// Redeems the code of a coupon, whose reward comes by mail. After each code, the player has to wait a while.
#pragma once
#include "core/time/Time.h"
#include "ui/buttons/UIButtonEx.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_CouponPopup final : public PopupDisplay {
public:
    Bound<Input> input_CouponInput{"input_CouponInput"};
    Bound<UIButtonEx> btn_Confirm{"btn_Confirm"}, btn_CoolTime{"btn_CoolTime"};
    Bound<Label> lbl_CoolTime{"btn_CoolTime/lbl_CoolTime"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    bool IsWaiting() const;
    bool CanSend() const { return !input_CouponInput->value->empty() && !IsWaiting(); }
    void ShowButtons();
    void OnClickConfirm();
    DateTime m_waitEnd;
};

}  // namespace game
