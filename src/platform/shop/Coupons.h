// The player's coupons: PaymentManager::Instance().CouponInfos, and the marks of those that he hasn't seen yet.
#pragma once
#include <cstdint>

namespace game {
struct CouponInfo;
struct PurchaseDetails;
}  // namespace game

namespace game::Util {

const CouponInfo* FindCoupon(std::int64_t uniqueID);                   // null when he hasn't got it
bool CheckProductKind(const CouponInfo& coupon, int productKind);      // whether it applies to that product
std::int64_t PriceInCoins(int coins, const PurchaseDetails& details);  // of all; a coupon lowers that of the first
bool IsCouponNewMarkOn();
void SetCouponNewMarkOff();

}  // namespace game::Util
