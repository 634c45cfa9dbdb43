/*
 * Tells PassPurchasePopup what to sell: MakePlan works out the range of tiers from the player's
 * points, TextOf labels a tier and Buy sends the request. The season's pass is looked up anew in
 * OnOpened and in MakePlan, so neither depends on data the other stored.
 */
#include "ui/shop/GUI_TierPurchasePopup.h"

#include <algorithm>

#include "core/QDebug.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_PASS_SEASON_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "requests/Events.h"

namespace game {

void GUI_TierPurchasePopup::OnOpened(const Param&) {
    const Pass pass = FindSeasonPass();
    if (pass.Package() && pass.PlusPackage()) return;
    // Having no tiers closes the popup silently; only a pass with tiers but without both packages
    // is logged.
    if (!pass.tiers.empty())
        QDebug::LogError("{0}: the shop lacks {1} or {2}.", PrefabID(), pass.package, pass.plusPackage);
    Close();
}
// At first tiers are sold only up to a limit. A player who has reached the limit can buy the rest.
PassPurchasePopup::Plan GUI_TierPurchasePopup::MakePlan() const {
    const Pass pass = FindSeasonPass();
    const std::int64_t points = User::ResourcePointContainer().GetAmount(pass.points), last = std::ssize(pass.tiers);
    std::int64_t reached = 0;
    for (const PassTier& tier : pass.tiers) {
        // Taking the maximum makes the order of the tiers irrelevant.
        if (tier.needPoint <= points) reached = std::max(reached, tier.number);
    }
    const std::int64_t limit = COMMON_PASS_SEASON_INFO::SEASON_PASS_BUY_TIER_MAX_COUNT;
    // With a limit of 50 and 100 tiers, a player at 30 can go up to 50, and one at 50 up to 100.
    // With only 40 tiers, the player at 30 can go up to 40.
    return {.pass = pass,
            .isSold = pass.Package() && pass.PlusPackage(),
            .has = reached,
            .most = reached < limit ? std::min(limit, last) : last,
            .gemsEach = COMMON_PASS_SEASON_INFO::SEASON_PASS_POINT_PER_TIER,
            .needed = [](const PassTier& tier) { return tier.number; },
            .title = "COMMON_UI_TIER_BUY",
            .question = "COMMON_UI_TIER_BUY_DESC"};
}
std::string GUI_TierPurchasePopup::TextOf(std::int64_t tier) const {
    return Util::TextFormat("COMMON_UI_TIER", tier);
}
bool GUI_TierPurchasePopup::Buy(std::int64_t tiers) {
    return SendHandle::SendGS_SEASON_PASS_TIER_PURCHASE_REQ(static_cast<std::int32_t>(tiers));
}

static const Named<GUI_TierPurchasePopup> s_named;

}  // namespace game
