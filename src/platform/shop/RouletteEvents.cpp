/*
 * Answers what the shop's packages say about roulettes: which exist, what spins they offer, and
 * whether a free spin or bonus reward is open. A roulette is the set of packages under one
 * subgroup code. SpinOf sorts a package into a kind of spin, and the queries for spins, ids and
 * bonus rewards build on that. Nothing is stored here: each query fetches the packages from
 * PaymentManager, so its answer follows the shop. AddRoulettePoints is the one function that
 * writes, straight into the package it is given.
 */
#include "platform/shop/RouletteEvents.h"

#include <algorithm>

#include "core/Enums.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "platform/shop/PaymentManager.h"
#include "platform/shop/ShopRules.h"

namespace game::Util {

static constexpr std::uint64_t kMission = 0x8000'0001;  // a mission kind that the game itself doesn't have

using Packages = PackageShopInfo::Packages;
static Packages PackagesOf(int subGroupCode) {
    return PaymentManager::PackageShop().GetPackageListBySubGroup(subGroupCode);
}
static std::vector<int> AllSubGroups() {
    std::vector<int> groups;
    for (int group = SubGroupCode::ROULETTE_SHOP; group <= SubGroupCode::ROULETTE_SHOP_END; ++group)
        groups.push_back(group);
    return groups;
}

enum class Spin { None, Free, Single, Multiple };
// EventPackageInfo is tested first because GetRouletteSpins and CountBonusRewards dereference it
// unchecked unless the kind is None. A first reward with a Value1 of 1 makes a Single, one of 10 a
// Multiple.
static Spin SpinOf(const PackageShopData& package) {
    if (!package.EventPackageInfo) return Spin::None;
    if (package.GroupCode == GroupCode::EXTERNAL_FREE_PACKAGE) return Spin::Free;
    if (package.GroupCode != GroupCode::ROULETTE_SHOP || package.m_RewardItemList.empty()) return Spin::None;
    return package.m_RewardItemList.front().Value1() < 2 ? Spin::Single : Spin::Multiple;
}

// If two packages have the same kind of spin, the later one wins. A free spin doesn't set endTime.
RouletteSpins GetRouletteSpins(int subGroupCode) {
    RouletteSpins spins;
    for (const auto& package : PackagesOf(subGroupCode)) {
        const Spin spin = SpinOf(*package);
        if (spin == Spin::None) continue;
        (spin == Spin::Free ? spins.free : spin == Spin::Single ? spins.single : spins.multiple) = package;
        if (spin != Spin::Free) spins.endTime = package->EventPackageInfo->EndTime;
    }
    return spins;
}
// Needs a package with EventPackageInfo, as in RouletteSpins::multiple. Each step holds its own
// copy of the points, but opens only when this call carries it over its goal. With goals 10, 20
// and 30, going from 5 to 25 points gives the first two steps a CanRewardCount of 1 and 2.
void AddRoulettePoints(PackageShopData& multiple, int points) {
    int reached = 0;
    for (UserPurchaseEvent& step : multiple.EventPackageInfo->PurchaseEventInfo) {
        const int goal = step.PurchaseEvent.GoalValue, before = step.TotalUserPoint;
        step.TotalUserPoint += points;
        if (before >= goal || step.TotalUserPoint < goal) continue;
        step.CanReward = true;
        step.CanRewardCount = ++reached;
    }
}

ObjID MakeTempRouletteMissionID(int subGroupCode) {
    return ObjID(EnumCategory::Mission, kMission, subGroupCode);
}
// Comparing by ContentID leaves the subgroup code out, so the id made for code 0 can stand for any
// roulette.
bool IsTempRouletteMissionID(const ObjID& id) {
    return id.ContentID() == MakeTempRouletteMissionID(0).ContentID();
}
// A free spin can take the place of the single one, but the multiple spin is required.
ObjID GetRouletteEventID(int subGroupCode) {
    bool single = false, multiple = false;
    for (const auto& package : PackagesOf(subGroupCode)) {
        const Spin spin = SpinOf(*package);
        single |= spin == Spin::Free || spin == Spin::Single;
        multiple |= spin == Spin::Multiple;
    }
    return single && multiple ? MakeTempRouletteMissionID(subGroupCode) : ObjID();
}
std::vector<ObjID> GetRouletteEventIDs() {
    std::vector<ObjID> events;
    if (BlockWasforInvasion(WASBlockType::ROULETTE)) return events;
    for (const int group : AllSubGroups()) {
        if (const ObjID event = GetRouletteEventID(group); !event.IsEmpty()) events.push_back(event);
    }
    return events;
}
ObjID GetFirstRouletteEventID() {
    const auto events = GetRouletteEventIDs();
    return events.empty() ? ObjID() : events.front();
}

bool IsExistRouletteFreeSpin(int subGroupCode) {
    return std::ranges::any_of(PackagesOf(subGroupCode), [](const auto& package) {
        return SpinOf(*package) == Spin::Free && !package->bBuyItem;
    });
}
bool IsExistRouletteFreeSpin() {
    return std::ranges::any_of(AllSubGroups(), [](int group) { return IsExistRouletteFreeSpin(group); });
}

// A step counts while it is marked CanReward and its goal is reached. With 25 points and goals 10,
// 20 and 30, of which the first is no longer marked, the result is 1.
static int CountBonusRewards(int subGroupCode) {
    const Packages packages = PackagesOf(subGroupCode);
    int count = 0;
    for (const auto& package : packages) {
        if (packages.size() < 2 || SpinOf(*package) != Spin::Multiple) continue;
        for (const UserPurchaseEvent& step : package->EventPackageInfo->PurchaseEventInfo)
            count += step.CanReward && step.TotalUserPoint >= step.PurchaseEvent.GoalValue;
    }
    return count;
}
bool IsExistRouletteBonusReward(int subGroupCode) {
    return CountBonusRewards(subGroupCode) > 0;
}
bool IsExistRouletteBonusReward() {
    return GetRouletteBonusRewardCount() > 0;
}
int GetRouletteBonusRewardCount() {
    int count = 0;
    for (const int group : AllSubGroups()) count += CountBonusRewards(group);
    return count;
}

std::string GetEventPopupRouletteTabText(int subGroupCode) {
    const Packages packages = PackagesOf(subGroupCode);
    return packages.empty() ? "" : packages.front()->Highlight_Text;
}
std::string GetEventPopupRouletteTabImage(int subGroupCode, std::size_t index) {
    const Packages packages = PackagesOf(subGroupCode);
    return packages.empty() ? "" : packages.front()->GetShopImageSpriteKey(index);
}
// Looks at the first reward of each roulette's first package, whose kind the table expands into
// its contents.
bool IsItemInRoulette(const ObjID& item) {
    if (item.IsEmpty()) return false;
    return std::ranges::any_of(AllSubGroups(), [&](int group) {
        const Packages packages = PackagesOf(group);
        if (packages.empty() || packages.front()->m_RewardItemList.empty()) return false;
        const auto kind = static_cast<std::int64_t>(packages.front()->m_RewardItemList.front().KIND());
        const auto contents = COMMON_PACKAGE_INFO::Instance().ConvertToObjIDList(kind);
        return std::ranges::count(contents, item.ContentID(), &ObjID::ContentID) > 0;
    });
}

}  // namespace game::Util
