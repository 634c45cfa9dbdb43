// Rules for the player's coupons, which are in PaymentManager::Instance().CouponInfos, and the marks for new ones.
#pragma once
#include <cstdint>

namespace game {
struct CouponInfo;
struct PurchaseDetails;
}  // namespace game

namespace game::Util {

const CouponInfo* FindCoupon(std::int64_t uniqueID);                   // null if the player doesn't have it
bool CheckProductKind(const CouponInfo& coupon, int productKind);      // whether it applies to that product
std::int64_t PriceInCoins(int coins, const PurchaseDetails& details);  // in total; a coupon is for the first unit only
bool IsCouponNewMarkOn();
void SetCouponNewMarkOff();

}  // namespace game::Util
