/*
 * Works out which shops and offers are open, how much time they have left, and how packages and
 * their contents are laid out in rows. The functions read the current state of PaymentManager, the
 * user, the tables and the clock on each call, so the same question may get another answer later.
 * Unknown kinds and missing rows mostly lead to null, false, zero or an empty result. The one
 * thing stored here is the mark that a VIP package has been seen, which IsNewVIPPackage both reads
 * and, for bought packages, writes.
 */
#include "platform/shop/ShopRules.h"

#include <algorithm>

#include "core/PlayerMessage.h"
#include "core/content/ObjIDAnalyzer.h"
#include "core/time/RealTimer.h"
#include "data/local/PlayerPrefsX.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/CLIENT_SHOP_PACKAGE_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_EQUIPMENT_REAWARD_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_VIP_INFO.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/player/UserVIPData.h"
#include "net/RuntimeData.h"
#include "platform/shop/MonthlyShopInfo.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/PriceText.h"

namespace game::Util {

bool BlockWasforInvasion(WASBlockType type) {
    using enum WASBlockType;
    if (!RuntimeData::IsInAwayServer() || type == NONE || type == LIMITEDSHOP) return false;
    // These types are refused without a toast, which suits a caller that merely checks, as
    // CanOpenLimitedShop does.
    const bool isSilent =
        type == SHOPICON || type == PAYMENTBASE || type == ATTENDANCE || type == HARBOREVENT || type == ROULETTE;
    if (!isSilent) PlayerMessage::Toast(Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
    return true;
}

bool CanOpenLimitedShop() {
    if (BlockWasforInvasion(WASBlockType::SHOPICON)) return false;
    const auto castle = User::BuildingContainer().FindBuilding(eBuildingKind::HEAD_QUARTER);
    if (!castle || castle->BuildingLevel < COMMON_CONST_INFO::SHOP_LIMITED_SHOP_ICON_ON) return false;
    // One product is enough: its package must be known and have an event, and its end must not
    // have passed. The start isn't looked at, so a sale still to come also counts.
    return std::ranges::any_of(PaymentManager::Instance().LimitProductInfos, [](const LimitProductInfoEx& product) {
        const auto package = PaymentManager::PackageShop().GetbyKind(product.PackageKind);
        return package && package->EventPackageInfo && RealTimer::UtcNow() <= product.EndTime_UTC;
    });
}

const LimitProductInfoEx* FindLimit(int packageKind) {
    const auto& limits = PaymentManager::Instance().LimitProductInfos;
    const auto limit = std::ranges::find(limits, packageKind, &LimitProductInfoEx::PackageKind);
    // Points into PaymentManager's own list, so it mustn't be kept once that list changes. With
    // duplicates, the first entry counts.
    return limit != limits.end() ? &*limit : nullptr;
}
bool CanBuyLimited(const PackageShopData& package) {
    const LimitProductInfoEx* const limit = FindLimit(package.PackageKind);
    // The null test must come first, as the rest reads through the pointer. Both counts must be
    // below their limits: of 100, a count of 99 passes and 100 doesn't.
    return limit && limit->StartTime_UTC <= RealTimer::UtcNow() && package.EventPackageInfo &&
           limit->ServerNowCount < limit->ServerLimitPurchaseCount &&
           package.EventPackageInfo->DuringEventPurchaseCnt < limit->UserLimitPurchaseCount;
}

static std::vector<Ptr<PackageShopData>> DollarPackages() {
    return PaymentManager::PackageShop().GetPackageListBySubGroup(SubGroupCode::ONE_DALLAR_SHOP);
}
bool CanOpenS1Shop() {
    for (const auto& package : DollarPackages()) {
        const auto& event = package->EventPackageInfo;
        if (!event || event->PurchaseEventInfo.empty()) continue;
        // The first decisive package settles the answer: an ended event closes the shop without a
        // look at later packages, while an unbought package or a waiting reward opens it.
        if (RealTimer::UtcNow() > event->EndTime) return false;
        if (!package->bBuyItem || std::ranges::count(event->PurchaseEventInfo, true, &UserPurchaseEvent::CanReward) > 0)
            return true;
    }
    return false;
}
int CountS1ShopCanReceiveReward() {
    const auto packages = DollarPackages();
    // Rewards are counted on the first package alone, and just for a PERIOD_PURCHASE_EVENT.
    if (packages.empty() || !packages[0]->EventPackageInfo) return 0;
    const ExEventPackageInfo& event = *packages[0]->EventPackageInfo;
    if (event.EventType != EventPackageType::PERIOD_PURCHASE_EVENT) return 0;
    return static_cast<int>(std::ranges::count(event.PurchaseEventInfo, true, &UserPurchaseEvent::CanReward));
}

std::optional<SupplyPackage> GetSupplyPurchasePackageInfo() {
    // The order of search is the priority: SUPPLY_PACKAGE1 first, then the order of kinds in the
    // row, and for one kind the monthly product before the package.
    for (const auto key : {EnumShopPackageKind::SUPPLY_PACKAGE1, EnumShopPackageKind::SUPPLY_PACKAGE2}) {
        const auto* const row = CLIENT_SHOP_PACKAGE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(key));
        if (!row) continue;
        for (const std::uint32_t kind : row->PackageKinds) {
            if (const auto monthly = PaymentManager::MonthlyShop().GetbyMonthlyKind(kind))
                return SupplyPackage{key, kind, monthly, nullptr};
            if (const auto package = PaymentManager::PackageShop().GetbyKind(kind))
                return SupplyPackage{key, kind, nullptr, package};
        }
    }
    return std::nullopt;
}

std::string GetPackageCoolTime(std::int64_t _time) {
    // Rounding down matters just after the end: half a second past gives -1 and so an empty text,
    // where cutting off the fraction would give 0 and still show a time.
    const auto left =
        std::chrono::floor<std::chrono::seconds>(RealTimer::ToUtcTimeFrom(_time * 1000) - RealTimer::UtcNow());
    return left.count() < 0 ? "" : TimeSpanSecToDigitalString(left.count(), {.absolutely = true});
}
std::string GetPackageRemainTime(std::int64_t _time) {
    const bool isEndless = RealTimer::ToUtcTimeFrom(_time * 1000) - RealTimer::UtcNow() > std::chrono::days(360);
    return isEndless ? "" : GetPackageCoolTime(_time);
}

// Flash sales

bool IsExpiredFlashSale(const Ptr<PackageShopData>& data) {
    return !data || !data->UserFlashSaleInfo || data->UserFlashSaleInfo->EndTime_UTC < RealTimer::UtcNow();
}
int GetPackageGroupCode(EnumUserShopFlashSaleGroup eGroup) {
    return eGroup == EnumUserShopFlashSaleGroup::None ? GroupCode::FLASH_SALE_SHOP : GroupCode::UNKNOWN;
}
int GetPackageSubGroupCode(EnumUserShopFlashSaleGroup eGroup) {
    switch (eGroup) {
        case EnumUserShopFlashSaleGroup::BuildingLevelUp:
            return SubGroupCode::FLASH_SALE_COMMANDER_LEVEL_UP;
        case EnumUserShopFlashSaleGroup::HeroGradeUp:
            return SubGroupCode::FLASH_SALE_HERO_GRADE_UP;
        case EnumUserShopFlashSaleGroup::ShopProductBuy:
            return SubGroupCode::FLASH_SALE_PURCHASE_CHAIN;
        case EnumUserShopFlashSaleGroup::HeroLevelUp:
            return SubGroupCode::FLASH_SALE_HERO_LEVEL_UP;
        // None also ends up here and gets all flash sales.
        default:
            return SubGroupCode::FLASH_SALE_ALL;
    }
}
std::vector<Ptr<PackageShopData>> GetPackageShopDatas(EnumUserShopFlashSaleGroup eGroup) {
    auto packages = PaymentManager::PackageShop().GetPackageListBySubGroup(GetPackageSubGroupCode(eGroup));
    // Filters a copy of the list, so the shop's own stays whole.
    std::erase_if(packages, [](const auto& package) { return package->bBuyItem || IsExpiredFlashSale(package); });
    return packages;
}

// Contents

bool IsRandomPackage(std::uint64_t contentID) {
    if (ObjID::GetCategory(contentID) != EnumCategory::Package) return false;
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    const auto* const row = COMMON_PACKAGE_INFO::Instance().GetTABLE(kind);
    constexpr auto kCertain = 10'000;
    // One entry whose First isn't 10,000 is enough: 10,000 and 10,000 give false, 10,000 and 2,500
    // give true. A package without a row counts as not random.
    return row && std::ranges::any_of(row->Properties, [](const ObjValue& item) { return item.First != kCertain; });
}
std::vector<const COMMON_PACKAGE_INFO::tagTABLE*> Find_Package_Included_Equip(std::int64_t EquipKIND) {
    std::vector<const COMMON_PACKAGE_INFO::tagTABLE*> packages;
    for (const auto& reward : COMMON_EQUIPMENT_REAWARD_INFO::Instance().FindFormEquipmentKIND(EquipKIND)) {
        // Several rewards may lead to the same package, so a row already in the result is skipped.
        // Rows are compared by address and stay in the order found.
        for (const auto* package : COMMON_PACKAGE_INFO::Instance().GetIncluded_EquipRewardPackages(reward.KIND))
            if (std::ranges::count(packages, package) == 0) packages.push_back(package);
    }
    return packages;
}

// VIP levels

Ptr<PackageShopData> GetVIPPackageData(int vipLevel) {
    const auto* const row = COMMON_VIP_INFO::Instance().GetTABLE(vipLevel);
    return row ? PaymentManager::PackageShop().GetbyKind(row->VIP_PACKAGEKIND) : nullptr;
}
static std::string NudgeKey(int vipPackageKIND) {
    // The user ID keeps the marks of different accounts apart. Changing this format would make
    // seen packages new again.
    return "VIPPackageNudge_" + std::to_string(User::UserID()) + "_" + std::to_string(vipPackageKIND);
}
bool IsAreadySeenNewVIPPackage(int vipPackageKIND) {
    return PlayerPrefsX::HasKey(NudgeKey(vipPackageKIND));
}
void SaveVIPPackageNudge(const Ptr<PackageShopData>& packageData) {
    if (packageData && !IsAreadySeenNewVIPPackage(packageData->PackageKind))
        PlayerPrefsX::SetData(NudgeKey(packageData->PackageKind), true);
}
bool IsNewVIPPackage(const Ptr<PackageShopData>& packageData, int vipLevel) {
    if (!packageData || User::UserVIPData().LV < vipLevel) return false;
    if (packageData->bBuyItem) {
        // Buying counts as having seen it. With the mark saved, the package doesn't turn new again
        // if bBuyItem is later reset.
        SaveVIPPackageNudge(packageData);
        return false;
    }
    return !IsAreadySeenNewVIPPackage(packageData->PackageKind);
}
bool IsNewVIPPackage(int vipLevel) {
    return IsNewVIPPackage(GetVIPPackageData(vipLevel), vipLevel);
}
int GetCountNewVIPPackage() {
    // Levels above the player's own don't count, as IsNewVIPPackage refuses them.
    return static_cast<int>(std::ranges::count_if(COMMON_VIP_INFO::Instance().GetTABLE(),
                                                  [](const auto& row) { return IsNewVIPPackage(row.VIP_LEVEL); }));
}

// Rows of a package

static constexpr std::uint64_t kGems = 451;  // stands for all gems together

// An accelerator's value is a time in seconds and is written as one; other values are written as
// plain numbers with separators.
MergedItem::MergedItem(const ObjID& id, std::int64_t value)
    : ID(id),
      Value(value),
      ValueText(id.Category() == EnumCategory::Accelerator ? TimeSpanSecToStringByHour(value)
                                                           : ThousandSeparateString(value)) {}

std::vector<MergedItem> MergeShopPackageItem(std::span<const ObjID> itemList, int retValCount) {
    const auto rowOf = [](const ObjID& id) {
        return id.Category() == EnumCategory::Item ? COMMON_ITEM_INFO::Instance().GetTABLE(id.KIND()) : nullptr;
    };
    // The sums cover the whole list, so a line shows the full total even when retValCount cuts the
    // list short. Resources and accelerators inside items are summed by ContentID, times the
    // number of items: 3 items of 1,000 and 2 of 500 with the same ContentID give 4,000. Gems
    // share one key.
    HashMap<std::uint64_t, std::int64_t> totals;
    for (const ObjID& id : itemList) {
        if (id.Category() == EnumCategory::Gem) totals[kGems] += id.Value1();
        const auto* const item = rowOf(id);
        if (!item) continue;
        for (const ObjID& property : item->Properties) {
            if (property.Category() == EnumCategory::Resource || property.Category() == EnumCategory::Accelerator)
                totals[property.ContentID()] += std::abs(ObjIDAnalyzer::GetPropertyValue(property)) * id.Value1();
        }
    }

    std::vector<MergedItem> lines;
    HashSet<std::uint64_t> shown;
    const auto addTotal = [&](const ObjID& id, std::uint64_t key) {
        // Each total appears once, at the place of the first entry that adds to it.
        if (!totals.contains(key) || !shown.insert(key).second) return;
        lines.emplace_back(id, totals.at(key));
    };
    for (const ObjID& id : itemList) {
        // A negative retValCount lifts the limit, and 0 gives an empty list.
        if (retValCount >= 0 && lines.size() >= static_cast<std::size_t>(retValCount)) break;
        if (id.IsEmpty()) continue;
        if (id.Category() == EnumCategory::Gem) {
            addTotal(id, kGems);
            continue;
        }
        MergedItem line(id);
        if (id.Category() == EnumCategory::Item) {
            const auto* const item = rowOf(id);
            if (!item) continue;
            bool isMerged = false;
            for (const ObjID& property : item->Properties) {
                if (!totals.contains(property.ContentID())) continue;
                addTotal(property, property.ContentID());
                // Set even when the total already has its line, or the item would appear again on
                // a line of its own.
                isMerged = true;
            }
            if (isMerged) continue;
            const auto* const hero = item->Type == EnumItemType::PIECE
                                         ? COMMON_HERO_INFO::Instance().GetTABLEByItemKind(id.KIND())
                                         : nullptr;
            // HeroPieceKIND stays 0 for items that aren't pieces and for pieces without a hero.
            if (hero) line.HeroPieceKIND = static_cast<std::int64_t>(hero->KIND);
        }
        lines.push_back(std::move(line));
    }
    return lines;
}

std::vector<PackageList> DistributePriceGroup(std::span<const Ptr<PackageShopData>> packages) {
    std::vector<PackageList> rows;
    // The second pass puts bought packages behind the others. `last` starts empty in both, so
    // bought and unbought ones don't share a row.
    for (const bool isBought : {false, true}) {
        HashMap<int, std::size_t> last;  // the newest row of each type; earlier ones are full
        for (const auto& package : packages) {
            if (package->IsBuyComplete != isBought) continue;
            // For a new type the stored index is one past the last row, so isFirst must be tested
            // before rows is indexed. Type 0 starts a row for each package. With a limit of 3,
            // types 1, 1, 0, 1, 1 give three rows: 1-1-1, then 0, then 1.
            const auto [row, isFirst] = last.emplace(package->PackagePackType, rows.size());
            if (isFirst || package->PackagePackType == 0 ||
                std::ssize(rows[row->second]) >= CLIENT_SHOP_PACKAGE_INFO::MAX_PURCHASE_GROUP_COUNT) {
                row->second = rows.size();
                rows.emplace_back();
            }
            rows[row->second].push_back(package);
        }
    }
    return rows;
}
std::vector<Ptr<MonthlyShopData>> DistributePriceGroup(std::vector<Ptr<MonthlyShopData>> products) {
    // Products with PurchaseCheck 1 go to the end. The stable form keeps the given order within
    // both parts, which a plain partition need not do.
    std::ranges::stable_partition(products, [](const auto& product) { return product->PurchaseCheck != 1; });
    return products;
}

}  // namespace game::Util
