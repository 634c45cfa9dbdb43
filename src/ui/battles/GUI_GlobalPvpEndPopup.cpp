/*
 * Shows the result of one finished season, handed over as the parameter, and claims its rewards
 * when the popup closes. The tier is worked out from points and ranking, while the rewards depend
 * on the ranking alone. Season 0 means that there is no result: the popup then closes at once and
 * claims nothing.
 */
#include "ui/battles/GUI_GlobalPvpEndPopup.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "data/tables/COMMON_RANKING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/battles/RankingManager.h"
#include "requests/Battles.h"
#include "ui/battles/PvpResultPanels.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_GlobalPvpEndPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_GlobalPvpEndPopup::ShowAll);
    m_closeButtons = {m_btnOK};
}
void GUI_GlobalPvpEndPopup::OnOpened(const Param&) {
    if (m_param.result.season == 0) Close();
}
void GUI_GlobalPvpEndPopup::OnClosed(bool) {
    // The season is tested again because the early Close in OnOpened leads here too. The flag for
    // a forced closing is ignored, so such a closing claims as well.
    if (m_param.result.season != 0) SendHandle::SendGS_GLOBALPVP_SEASONREWARD_GET_REQ(User::UserID());
}

void GUI_GlobalPvpEndPopup::ShowAll() {
    const auto& result = m_param.result;
    const std::int64_t tier = GlobalPvpBattleManager::GetTireByBASEPOINT(result.point, result.ranking);
    Util::SetTire(*spr_Icon_Tier, *spr_Icon_TierNum, lbl_Tier, tier);
    lbl_Title->text = Util::TextFormat("COMMON_COMBAT_SEASON_END", result.season);
    lbl_Subtitle->text =
        Util::TextFormat("COMMON_COMBAT_SEASON_END_INFO", Util::MakeTextNameTagOnly(User::UserName()), result.season);
    lbl_Point_Num->text = Util::TextFormat("COMMON_UI_COMBAT_TOTAL_POINT", result.point);

    const auto rewards = COMMON_RANKING_INFO::Instance().GetContainerREWARDINFO(RankingManager::KIND_ARENA);
    // Both ends of a range are included: a row from 11 to 20 covers rankings 11 and 20 but not 21.
    // A ranking outside all rows counts as unranked. The iterator points into the local rewards,
    // which must therefore live until the slots are filled.
    const auto row = std::ranges::find_if(
        rewards, [&](const auto& each) { return each.MinLevel <= result.ranking && result.ranking <= each.MaxLevel; });
    const bool isRanked = row != rewards.end();
    const auto* const reached = COMMON_GLOBAL_PVP_INFO::Instance().GetBASEPOINT(tier);
    Show(lbl_Info, isRanked);
    Show(lbl_Empty, !isRanked);
    // Both texts are set each time, though only one label is visible. A tier without a table row
    // leaves the name blank.
    lbl_Info->text = Util::TextFormat("COMMON_COMBAT_SEASON_END_REWARD", reached ? Util::Text(reached->Name) : "");
    lbl_Empty->text = Util::Text("COMMON_COMBAT_SEASON_END_NO_REWARD");
    lbl_Rank_Num->text = isRanked ? Util::TextFormat("COMMON_UI_COMBAT_TOTAL_RANKING", result.ranking)
                                  : Util::Text("MISSION_EVENT_MISSION_OUT_OF_RANKING");
    // row is the end iterator for an unranked player and mustn't be dereferenced then, hence the
    // empty list.
    FillSlots(slot_items, isRanked ? row->Rewards : List<ObjID>());
}

static const Named<GUI_GlobalPvpEndPopup> s_named;

}  // namespace game
