/*
 * Sends a coupon and follows the two buttons, one to confirm and one that shows the waiting time,
 * through an answer that arrives and one that doesn't.
 */
#include "data/tables/CLIENT_CONST_INFO.h"
#include "platform/shop/ShopFixture.h"
#include "tools/TableWriter.h"
#include "ui/settings/GUI_CouponPopup.h"

namespace game {
namespace {

struct Coupon : ShopFixture {
    Coupon() { LoadSample<CLIENT_CONST_INFO>("[CONST]\nCOUPON_INPUT_WAITTIME 10\n"); }
    // The table is shared by all tests and would keep this waiting time.
    ~Coupon() override { CLIENT_CONST_INFO::Instance().Free(); }
};

TEST_F(Coupon, IsSentOnceInAWhile) {
    answers["PromotionParticipation"] = R"({"ResultCode": 0, "status": -741})";
    auto& popup = *Open<GUI_CouponPopup>();
    // Confirm comes first, the waiting time second. Both are hidden while no code is typed.
    const auto buttons = [&] { return std::pair(popup.btn_Confirm->active(), popup.btn_CoolTime->active()); };
    EXPECT_EQ(buttons(), std::pair(false, false));
    popup.input_CouponInput->value = "CODE";
    EXPECT_EQ(buttons(), std::pair(true, false));
    popup.btn_Confirm->click();
    EXPECT_EQ(buttons(), std::pair(false, true));
    EXPECT_EQ(popup.lbl_CoolTime->text, "00:00:10");
    EXPECT_TRUE(Until([&] { return !popup.IsOpened(); })) << "once the answer is here";

    answers["PromotionParticipation"] = "";  // the answer is lost
    Open<GUI_CouponPopup>();
    EXPECT_EQ(buttons(), std::pair(false, false)) << "it begins anew";
    popup.input_CouponInput->value = "CODE";
    popup.btn_Confirm->click();
    // One second more than the ten of the table. The popup is still open with its code, so he can
    // confirm again.
    pass(11);
    EXPECT_EQ(buttons(), std::pair(true, false));
}

}  // namespace
}  // namespace game
