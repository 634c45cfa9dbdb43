// What the shops offer.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/time/Time.h"
#include "events/GameEvent.h"
#include "platform/reports/CommonLog.h"

namespace game {

struct UserFlashSaleInfoGet {
    int ProductKind = 0;
    DateTime StartTime_UTC, EndTime_UTC;
};
enum class PurchaseMode { QAMode, RealMode };  // without a store, for testers; with one

struct ShopPrice {  // of one piece
    double CurrentPrice = 0;
    std::string Currency, CurrencySymbol;  // "USD", "$"
    bool IsUseCoin = false;                // paid with the game's coins instead
    int NecessaryCoin = 0;
};
struct MonthlyShopData : ShopPrice {
    int PackageKind = 0;
};
struct PackageShopData : ShopPrice {
    int PackageKind = 0;
    std::optional<UserFlashSaleInfoGet> UserFlashSaleInfo;
};
class PackageShopInfo {
public:
    static std::vector<PackageShopData> GetPackageListByGroup(int group);  // those not bought yet
    static std::vector<PackageShopData> GetPackageListBySubGroup(int subgroup);
    static bool IsRoulette(std::string_view productID);
    static bool IsBought(std::int64_t packageKind);  // false also for one that isn't offered
};

struct LimitProductInfoEx {
    int PackageKind = 0;
    DateTime StartTime_UTC, EndTime_UTC;
};
struct DATA_BASE_INFO_PAYMENT {  // the player has more or fewer gems
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_PAYMENT;
    std::int64_t m_ChangeGemValue = 0;
};
class PaymentManager {
public:
    static PurchaseMode CurrentPurchaseMode();
    static std::int64_t CurCoin();                   // what the player has
    static void UpdateGemCount(std::int64_t coins);  // as the server tells it; -1: as before
    static void ResetCoupon();                       // asks for the list of coupons anew
    static CommonLog GetCommonLogInfo();
    static std::vector<LimitProductInfoEx> LimitProductInfos();
};

}  // namespace game
