/*
 * Looks up the player's coupons, works out prices with them and clears their marks. PriceInCoins
 * finds the coupon itself but doesn't call CheckProductKind, so that check is up to the caller.
 */
#include "platform/shop/Coupons.h"

#include <algorithm>

#include "core/Enums.h"
#include "model/User.h"
#include "model/player/NewMarkContainer.h"
#include "platform/shop/PaymentManager.h"
#include "requests/Player.h"

namespace game {

// The result points into CouponInfos, so don't keep it across a change of that list.
const CouponInfo* Util::FindCoupon(std::int64_t uniqueID) {
    const auto& coupons = PaymentManager::Instance().CouponInfos;
    const auto coupon = std::ranges::find(coupons, uniqueID, &CouponInfo::UniqueID);
    return coupon != coupons.end() ? &*coupon : nullptr;
}
bool Util::CheckProductKind(const CouponInfo& coupon, int productKind) {
    const std::vector<int> kinds = ParseKinds(coupon.ProductKinds);
    // A coupon that names no kinds applies to any product.
    return kinds.empty() || std::ranges::count(kinds, productKind) > 0;
}
std::int64_t Util::PriceInCoins(int coins, const PurchaseDetails& details) {
    const CouponInfo* const coupon = details.CouponItemKind == 0 ? nullptr : FindCoupon(details.CouponUnique);
    const std::int64_t price = coins, count = std::max(details.PurchaseCount, 0);
    // An unknown coupon means full price. With a count of 0, the formula below would subtract a
    // unit.
    if (!coupon || count == 0) return price * count;
    // The discounted unit is rounded down: 105 coins, 10 percent off and 3 units give 94 + 210 =
    // 304.
    return price * (100 - coupon->DiscountRate) / 100 + price * (count - 1);
}
bool Util::IsCouponNewMarkOn() {
    return User::NewMarkContainer().GetMarkCount(EnumNewMark::Coupon) > 0;
}
void Util::SetCouponNewMarkOff() {
    std::vector<ObjID> marks;
    for (const auto& [id, mark] : User::NewMarkContainer().Repository()) {
        if (mark->MarkCategory() == EnumNewMark::Coupon) marks.push_back(id);
    }
    if (!marks.empty()) SendHandle::SendGS_USER_NEWMARK_DELETE_REQ(marks);
}

}  // namespace game
