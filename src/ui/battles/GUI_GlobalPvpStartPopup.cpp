/*
 * Fills the popup from the arena's state at the moment of drawing: the season's number, the
 * player's points, and the tier that follows from points and ranking. There is no parameter, so
 * GlobalPvpBattleManager has to hold the new season's data before the popup is opened.
 */
#include "ui/battles/GUI_GlobalPvpStartPopup.h"

#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "ui/battles/PvpResultPanels.h"

namespace game {

void GUI_GlobalPvpStartPopup::OnBuilt() {
    Draws(&GUI_GlobalPvpStartPopup::ShowAll);
    m_closeButtons = {m_btnOK};
}
void GUI_GlobalPvpStartPopup::ShowAll() {
    const auto& arena = GlobalPvpBattleManager::Instance();
    const std::int64_t points = arena.me.user.winningPoint;
    lbl_Title->text = Util::TextFormat("COMMON_COMBAT_SEASON_OPEN", arena.Season);
    lbl_Subtitle->text =
        Util::TextFormat("COMMON_COMBAT_SEASON_END_INFO", Util::MakeTextNameTagOnly(User::UserName()), arena.Season);
    lbl_Point_Num->text = Util::MakeAmountString(points, {.fullset = true});
    // The tier is computed afresh from the two values instead of being read from a stored one, so
    // it agrees with the points shown above it.
    Util::SetTire(*spr_Icon_Tier, *spr_Icon_TierNum, lbl_Tier, arena.GetTireByBASEPOINT(points, arena.MyRanking()));
}

static const Named<GUI_GlobalPvpStartPopup> s_named;

}  // namespace game
