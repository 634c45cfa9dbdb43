/*
 * Plays the promotion in two steps: the old insignia appears with the animation, and a second
 * later Rise replaces it with the new one. Begin starts this for each new parameter, while the
 * texts name the new rank from the start.
 */
#include "ui/player/GUI_CommanderRankup.h"

#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_COMMANDER_INSIGNIA_INFO.h"
#include "engine/Named.h"

namespace game {

using Ranks = COMMON_COMMANDER_INSIGNIA_INFO;

void GUI_CommanderRankup::OnBuilt() {
    using Me = GUI_CommanderRankup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowTexts);
    BindControlEvent(btn_OK, &Me::OnClickClose);
}
void GUI_CommanderRankup::Begin() {
    const auto* const before = Ranks::Instance().GetTABLE(m_param.prev);
    const auto* const now = Ranks::Instance().GetTABLE(m_param.curr);
    // A new grade means the same RANK with a Grade above 1. Going to grade 2 plays
    // fx_ui_rankpaystepup_02; a different RANK or a missing row plays the rank animation.
    const bool isGrade = before && now && before->RANK == now->RANK && now->Grade > 1;
    anim->play(isGrade ? *Format("fx_ui_rankpaystepup_0{0}", now->Grade) : "fx_ui_commanderrankup_start");
    ShowRank(m_param.prev);
    // Stops a change still waiting from an earlier parameter, which would otherwise swap the
    // insignia too soon.
    m_rise.stop();
    m_rise = run(Rise());
}
Routine GUI_CommanderRankup::Rise() {
    co_await seconds(1);
    ShowRank(m_param.curr);
}
void GUI_CommanderRankup::ShowRank(int kind) {
    Util::SetCommanderRankUI(wrapper_Rank, kind, false);
    GUI_RankSlot::SetGradeSprite(spr_Grades, kind);
}
void GUI_CommanderRankup::ShowTexts() {
    const auto* const row = Ranks::Instance().GetTABLE(m_param.curr);
    if (!row) return;
    lbl_Title->text = Util::TextFormat("COMMANDER_INSIGNIA_PROMOTION_EFFECT_TITLE", Util::Text(row->Name));
    lbl_Desc->text = Util::TextFormat("COMMANDER_INSIGNIA_PROMOTION_EFFECT_DESC", Util::Text(row->Name));
}
bool GUI_CommanderRankup::OnKeyDown(Key key) {
    if (key != Key::Escape) return false;
    Close();
    // Tells the caller that the key has been handled; other keys return false.
    return true;
}

static const Named<GUI_CommanderRankup> s_named;

}  // namespace game
