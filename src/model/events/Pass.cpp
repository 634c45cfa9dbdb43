/*
 * Builds one uniform Pass out of three differently shaped sets of tables, so that callers can
 * treat battle, newbie and season passes alike. FindPass looks up the row of the pass first and
 * then turns its tiers into PassTier values through TierOf. Nothing is cached: each call copies
 * the tiers anew. The shop is asked only when Package, PlusPackage, IsOffered or IsBought is
 * called.
 */
#include "model/events/Pass.h"

#include <algorithm>
#include <array>

#include "data/tables/COMMON_PASS_BATTLE_INFO.h"
#include "data/tables/COMMON_PASS_NEWBIE_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "data/tables/COMMON_PASS_SEASON_REWARD_INFO.h"
#include "model/User.h"
#include "model/events/SeasonPassHistoryContainer.h"
#include "platform/shop/PaymentManager.h"

namespace game {

// Zero is answered here without asking the shop. Battle and newbie passes rely on this, as their
// plusPackage stays 0.
static Ptr<PackageShopData> FindPackage(std::uint64_t kind) {
    return kind == 0 ? nullptr : PaymentManager::PackageShop().GetbyKind(static_cast<std::int64_t>(kind));
}
Ptr<PackageShopData> Pass::Package() const {
    return FindPackage(package);
}
Ptr<PackageShopData> Pass::PlusPackage() const {
    return FindPackage(plusPackage);
}
bool Pass::IsOffered() const {
    return Package() || PlusPackage();
}
bool Pass::IsBought() const {
    // Either package may be null, so each is tested before bBuyItem is read. With both null the
    // pass counts as not bought.
    return std::ranges::any_of(std::array{Package(), PlusPackage()},
                               [](const auto& one) { return one && one->bBuyItem; });
}

// The number and the flag for extra tiers have different column names in the tables, so the caller
// passes them in.
static PassTier TierOf(std::int64_t number, const auto& row, bool isAfter = false) {
    return {number,        row.NeedPoint, row.Reward, {row.PremiumRewards.begin(), row.PremiumRewards.end()},
            row.BigReward, isAfter};
}
Pass FindPass(EnumPassCategory category, std::int64_t kind) {
    // The content id is set before any lookup, so a pass that isn't found still carries the id
    // that was asked for.
    Pass pass{.contentID = ObjID::MakeContentID(category, kind)};
    const auto take = [&](const auto& row) {
        pass.points = static_cast<EnumResourcePoint>(row.ResourceKIND);
        pass.package = row.PurchaseKIND;
    };
    if (category == EnumPassCategory::Battle) {
        const auto& table = COMMON_PASS_BATTLE_INFO::Instance();
        const auto* const row = table.GetSCHEDULE(kind);
        if (!row) return pass;
        take(*row);
        for (const auto& tier : table.GetCollectTIER(kind))
            pass.tiers.push_back(TierOf(tier.PassTier, tier, tier.isAfter > 0));
    } else if (category == EnumPassCategory::Newbie) {
        const auto& table = COMMON_PASS_NEWBIE_INFO::Instance();
        const auto* const row = table.GetEVENTINFO(kind);
        if (!row) return pass;
        take(*row);
        for (const auto& tier : table.GetCollectTABLE(kind)) pass.tiers.push_back(TierOf(tier.Tier, tier));
    } else if (category == EnumPassCategory::Season) {
        // The rows come from the current season and not from `kind`, which only goes into the
        // content id.
        const std::int64_t season = User::SeasonPassHistoryContainer().CurrentSeason();
        const auto* const row = COMMON_PASS_SEASON_INFO::Instance().GetSEASONINFO(season);
        if (!row) return pass;
        take(*row);
        pass.plusPackage = row->PlusPurchaseKIND;
        for (const auto& tier : COMMON_PASS_SEASON_REWARD_INFO::Instance().GetCollectTIER(season))
            pass.tiers.push_back(TierOf(tier.PassTier, tier, tier.ExtraTier > 0));
    }
    return pass;
}
Pass FindSeasonPass() {
    return FindPass(EnumPassCategory::Season, User::SeasonPassHistoryContainer().CurrentSeason());
}

}  // namespace game
