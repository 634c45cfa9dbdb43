/*
 * Fills two reward sheets and one featured slot from the ranking table whenever the popup is
 * drawn. One helper builds both lists and adds a gold mine to what the table names, while a second
 * lookup with another rank searches the best player's rewards for a customizing item. Nothing is
 * kept between draws, so each draw reads the tables again.
 */
#include "ui/battles/GUI_ServerInvasionRewardPopup.h"

#include <algorithm>

#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "data/tables/COMMON_SERVER_MATCH_INFO.h"
#include "engine/Named.h"
#include "ui/tooltips/ToolTip.h"

namespace game {

void GUI_ServerInvasionRewardPopup::OnBuilt() {
    Draws(&GUI_ServerInvasionRewardPopup::ShowAll);
}
void GUI_ServerInvasionRewardPopup::OnClosed(bool) {
    Util::CloseToolTip();
}

// The servers also get gold mines, which the tables don't name.
static std::vector<ObjID> RewardsOf(std::int64_t kind, int goldMineLevel) {
    constexpr int kOfServer = 2, kGoldMine = 5;
    const auto* const row = COMMON_RANKING_INFO::Instance().GetREWARDINFO(kind, kOfServer);
    // Without a table row the list stays empty, so the mine isn't added either.
    if (!row) return {};
    std::vector<ObjID> rewards(row->Rewards.begin(), row->Rewards.end());
    rewards.emplace_back(EnumCategory::IsleResource, kGoldMine, goldMineLevel);
    return rewards;
}
static bool IsSkin(const ObjID& reward) {
    const auto* const item = reward.Category() == EnumCategory::Item
                                 ? COMMON_ITEM_INFO::Instance().GetTABLE(static_cast<std::int64_t>(reward.KIND()))
                                 : nullptr;
    return item && item->Type == EnumItemType::CUSTOMIZING;
}
void GUI_ServerInvasionRewardPopup::ShowAll() {
    constexpr int kOfBestPlayer = 1;
    using Match = COMMON_SERVER_MATCH_INFO;
    sheet_Win->SetItems<Block>(RewardsOf(Match::SERVER_INVASION_REWARD_SERVER_WIN, 2));
    sheet_Lose->SetItems<Block>(RewardsOf(Match::SERVER_INVASION_REWARD_SERVER_LOSE, 1));
    const auto* const best =
        COMMON_RANKING_INFO::Instance().GetREWARDINFO(Match::SERVER_INVASION_REWARD_SERVER_WIN, kOfBestPlayer);
    if (!best) return;
    // The first customizing item is taken and later ones are ignored. If there is none, the slot
    // is left as it was.
    const auto skin = std::ranges::find_if(best->Rewards, IsSkin);
    if (skin != best->Rewards.end()) slot_MVP->Show(*skin);
}

static const Named<GUI_ServerInvasionRewardPopup> s_named;

}  // namespace game
