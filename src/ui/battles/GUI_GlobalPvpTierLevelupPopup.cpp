/*
 * Presents a change of tier, up or down, as an animation that swaps the old tier for the new one.
 * ShowTiers fills both groups with content, while PlayChange decides which of them is visible.
 */
#include "ui/battles/GUI_GlobalPvpTierLevelupPopup.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "engine/Named.h"
#include "ui/battles/PvpResultPanels.h"

namespace game {

void GUI_GlobalPvpTierLevelupPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_GlobalPvpTierLevelupPopup::ShowTiers);
    m_closeButtons = {m_btnOK};
}
void GUI_GlobalPvpTierLevelupPopup::OnOpened(const Param&) {
    // Without a new tier there is nothing to show, so the popup closes before the animation
    // starts.
    if (m_param.now == 0) return Close();
    run(PlayChange());
}

void GUI_GlobalPvpTierLevelupPopup::ShowTiers() {
    Util::SetTire(*before->spr_Icon_Tier, *before->spr_Icon_TierNum, before->lbl_Tier, m_param.before);
    Util::SetTire(*now->spr_Icon_Tier, *now->spr_Icon_TierNum, now->lbl_Tier, m_param.now);
    const auto* const row = COMMON_GLOBAL_PVP_INFO::Instance().GetBASEPOINT(m_param.now);
    // Lower numbers are better: from 5 to 4 is a promotion, from 4 to 5 is not. A first tier, from
    // 0 to any other, counts as a promotion too.
    m_lbl_Info->text = Util::TextFormat(IsPromotion() ? "COMMON_COMBAT_TIER_CHANGE" : "COMMON_COMBAT_TIER_CHANGE_DOWN",
                                        row ? Util::Text(row->Name) : "");
}
// The animation begins with a flash, behind which the new tier takes the place of the old one.
Routine GUI_GlobalPvpTierLevelupPopup::PlayChange() {
    const char* const state = IsPromotion() ? "fx_ui_arenaTierLevelup_Start" : "fx_ui_arenaTierLeveldown_Start";
    before.object().setActive(true);
    now.object().setActive(false);
    m_animator_Up_Down->play(state);
    // The swap comes after a fifth of the clip: 0.4 seconds into a clip of 2 seconds. The wait
    // follows the clip's length, so the flash must stay at the same fraction if the clip is
    // changed.
    co_await seconds(0.2f * m_animator_Up_Down->clipLength(state));
    before.object().setActive(false);
    now.object().setActive(true);
}

static const Named<GUI_GlobalPvpTierLevelupPopup> s_named;

}  // namespace game
