// Which shops the player may open, what they offer him, and for how long.
#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "core/Ptr.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"

namespace game {
struct LimitProductInfoEx;
struct MonthlyShopData;
struct PackageShopData;
}  // namespace game

namespace game::Util {

enum class WASBlockType {  // what the player wants to open
    NONE,
    SHOPICON,
    OPENSHOPGUI,
    PAYMENTBASE,
    FLASHSALEPOPUP,
    S1SHOP,
    COUPONLIST,
    ATTENDANCE,
    HARBOREVENT,
    HONORPOPUP,
    LIMITEDSHOP,
    MARKET,
    ROULETTE,
    CONSTRUCTIONSLOT,
    CUSTOMIZEVIEW
};
// Whether the player is on another server, where this can't be opened. If he has tapped something, a toast says so.
bool BlockWasforInvasion(WASBlockType type);

bool CanOpenLimitedShop();
const LimitProductInfoEx* FindLimit(int packageKind);  // null for what isn't limited
bool CanBuyLimited(const PackageShopData& package);    // the sale has begun, and neither limit is reached
bool CanOpenS1Shop();                                  // the one-dollar shop
int CountS1ShopCanReceiveReward();

struct SupplyPackage {  // either a monthly product or a package
    EnumShopPackageKind enumPackageKind{};
    std::int64_t packageKind = 0;
    Ptr<MonthlyShopData> monthlyShopData;
    Ptr<PackageShopData> packageShopData;
};
std::optional<SupplyPackage> GetSupplyPurchasePackageInfo();  // the first that is offered

// The time left until `_time`, which is in seconds since 1970; empty once that has passed. GetPackageRemainTime is also
// empty for more than 360 days.
std::string GetPackageRemainTime(std::int64_t _time);
std::string GetPackageCoolTime(std::int64_t _time);

bool IsExpiredFlashSale(const Ptr<PackageShopData>& data);  // true also for what is no flash sale
int GetPackageGroupCode(EnumUserShopFlashSaleGroup eGroup);
int GetPackageSubGroupCode(EnumUserShopFlashSaleGroup eGroup);
std::vector<Ptr<PackageShopData>> GetPackageShopDatas(EnumUserShopFlashSaleGroup eGroup);  // running, not bought

bool IsRandomPackage(std::uint64_t contentID);
std::vector<const COMMON_PACKAGE_INFO::tagTABLE*> Find_Package_Included_Equip(std::int64_t EquipKIND);

// Each VIP level has a package, which is new until the player has looked at it or bought it.
Ptr<PackageShopData> GetVIPPackageData(int vipLevel);  // null when there is none
bool IsAreadySeenNewVIPPackage(int vipPackageKIND);
void SaveVIPPackageNudge(const Ptr<PackageShopData>& packageData);  // the player has looked at it
bool IsNewVIPPackage(const Ptr<PackageShopData>& packageData, int vipLevel);
bool IsNewVIPPackage(int vipLevel);
int GetCountNewVIPPackage();

// Products as shops list them: what can still be bought comes first. Packages of one pack share a row, up to a limit.
using PackageList = std::vector<Ptr<PackageShopData>>;
std::vector<PackageList> DistributePriceGroup(std::span<const Ptr<PackageShopData>> packages);
std::vector<Ptr<MonthlyShopData>> DistributePriceGroup(std::vector<Ptr<MonthlyShopData>> products);

// What a package holds, as its row in a shop shows it: resources, accelerations and gems are summed up.
struct MergedItem {
    ObjID ID;  // for a sum, the resource or acceleration itself
    std::int64_t Value = 0;
    std::string ValueText;
    std::int64_t HeroPieceKIND = 0;  // the hero whose pieces these are

    MergedItem(const ObjID& id, std::int64_t value);
    explicit MergedItem(const ObjID& id) : MergedItem(id, id.Value1()) {}
};
std::vector<MergedItem> MergeShopPackageItem(std::span<const ObjID> itemList, int retValCount = -1);  // -1: all

}  // namespace game::Util
