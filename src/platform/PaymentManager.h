// What the shops offer.
#pragma once
#include <optional>
#include <vector>

#include "core/Time.h"
#include "platform/CommonLog.h"

namespace game {

// A span of UTC time in which one product is on flash sale.
struct UserFlashSaleInfoGet {
    int ProductKind = 0;
    DateTime StartTime_UTC, EndTime_UTC;
};
struct PackageShopData {
    int PackageKind = 0;
    // Empty for a package without a flash sale; test it before reading the times.
    std::optional<UserFlashSaleInfoGet> UserFlashSaleInfo;
};
class PackageShopInfo {
public:
    // Lists come back by value, so changing one doesn't alter what the shop holds.
    static std::vector<PackageShopData> GetPackageListByGroup(int group);  // those not bought yet
    static std::vector<PackageShopData> GetPackageListBySubGroup(int subgroup);
};

struct LimitProductInfoEx {
    int PackageKind = 0;
    DateTime StartTime_UTC, EndTime_UTC;
};
class PaymentManager {
public:
    static CommonLog GetCommonLogInfo();
    static std::vector<LimitProductInfoEx> LimitProductInfos();
};

}  // namespace game
