// The player's coupons, which lower a price in coins.
#pragma once
#include "platform/shop/WasRecord.h"

namespace game {

struct CouponInfo {
    std::int64_t ItemKind = 0;
    DateTime BeginTime, EndTime;
    int DiscountRate = 0;
    std::int64_t UniqueID = 0;
    std::string ProductKinds;
    JSON_RECORD(ItemKind, BeginTime, EndTime, DiscountRate, UniqueID, ProductKinds)
};
struct GetCouponListRequest : WasRequest {};
struct GetCouponListResponse : WasResponse {
    WasList<CouponInfo> CouponInfos;
    JSON_RECORD_AFTER(WasResponse, CouponInfos)
};
struct CurCoinRequest : WasRequest {};
struct CurCoinResponse : WasResponse {};  // CurCoin is all it brings

}  // namespace game
