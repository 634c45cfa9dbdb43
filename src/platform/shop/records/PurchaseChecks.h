// Whether the player may buy something, and how many: asked before he pays.
#pragma once
#include "core/Enums.h"
#include "platform/shop/WasRecord.h"

namespace game {

struct CheckPurchasePackageRequest : WasRequest {
    bool Restore = false;
    int PackageKind = 0, Count = 0;
    std::int64_t CouponUniqueID = 0;
    int CouponItemKind = 0;
    JSON_RECORD_AFTER(WasRequest, Restore, PackageKind, Count, CouponUniqueID, CouponItemKind)
};
struct CheckPurchasePackageResponse : WasResponse {
    PurchaseStatus Status{};
    int PackageKind = 0, Count = 0;
    JSON_RECORD_AFTER(WasResponse, Status, PackageKind, Count)
};

}  // namespace game
