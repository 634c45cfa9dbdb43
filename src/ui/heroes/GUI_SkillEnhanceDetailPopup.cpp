/*
 * Shows a skill before and after one enhancement, sends the request, and keeps that step in view
 * once it is taken. Begin stores the enhancement from the time of opening in m_before. ShowAll
 * runs on changes of hero data or of the connection and sets the buttons anew each time. Success
 * is noted in m_isDone, either by OnAnswer or by an enhancement above m_before, and then no
 * further step can be started here.
 */
#include "ui/heroes/GUI_SkillEnhanceDetailPopup.h"

#include "core/QDebug.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/SkillLook.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/heroes/HeroGrowth.h"
#include "net/proto/GS_HERO.h"
#include "requests/Heroes.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_SkillEnhanceDetailPopup::OnBuilt() {
    using Me = GUI_SkillEnhanceDetailPopup;
    NeedParam(m_param, &Me::Begin);
    // After a lost connection no answer will come, so the buttons have to work again.
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_HERO, ID::NET_CONNECTION_STATE});
    BindControlEvent(btn_Enhance, &Me::OnClick_Enhance);
    BindControlEvent(btn_Cancel, &Me::OnClick_Cancel);
    ReceiveAnswer(&Me::OnAnswer);
}

void GUI_SkillEnhanceDetailPopup::SKILL_ICON::Set(std::string_view spriteKey, std::int64_t level,
                                                  std::int64_t enhance) const {
    Util::SpriteTo(spr_Icon, spriteKey);
    lbl_Level->text = std::to_string(level);
    lbl_Enhance->text = "+" + std::to_string(enhance);
    game::Show(lbl_Enhance, enhance > 0);
}
// The starting value must be taken before the first ShowAll, which would otherwise compare with an
// old one. A missing hero counts as 0.
void GUI_SkillEnhanceDetailPopup::Begin() {
    const auto hero = User::HeroContainer().GetData(m_param.HeroID);
    m_before = hero ? hero->GetSkillEnhance(m_param.SkillID) : 0;
    m_isDone = false;
}
void GUI_SkillEnhanceDetailPopup::ShowAll() {
    const auto hero = User::HeroContainer().GetData(m_param.HeroID);
    if (!hero) return QDebug::LogError("Could not find the hero. HeroKIND : {0}", m_param.HeroID.KIND());
    const ObjID& skill = m_param.SkillID;
    const auto look = Util::GetSkillViewData(skill);
    if (!look) return QDebug::LogError("Skill-View-Data Setting Fail. SkillKIND : {0}", skill.KIND());
    const std::int64_t enhance = hero->GetSkillEnhance(skill);
    // The limit is that of the hero's present grade, and the notice shows this same number.
    const std::int64_t most = Util::GetMaxEnhance(skill, *hero, Util::SkillLimit::OfGrade);
    // If the popup opened at 2 and the data now says 3, the step is done even without an answer.
    // Once true, it stays so until Begin runs again.
    m_isDone = m_isDone || enhance > m_before;  // the answer may have been lost
    SetUsable(btn_Cancel, true);
    SetUsable(btn_Enhance, enhance < most && !m_isDone);
    lbl_MaxNotice->text = Util::TextFormat("BASE_UI_HERO_CAMP_SKILL_ENHANCE_6", most);
    if (enhance >= most || m_isDone) return;  // the step that was taken stays in view
    currSkill->Set(look->icon, skill.Value1(), enhance);
    afterSkill->Set(look->icon, skill.Value1(), enhance + 1);
    const auto change = Util::GetEnhanceDescText(skill, static_cast<int>(enhance), hero->Kind(), hero->Level);
    // Without a description of the change the three labels are emptied, so no text of an earlier
    // skill remains.
    enhanceValue->lbl_Type->text = change ? change->type : "";
    enhanceValue->lbl_Curr->text = change ? change->now : "";
    enhanceValue->lbl_After->text = change ? change->enhanced : "";
}

// Both buttons are locked only after AskOnce has accepted the request; a refused one leaves them
// as they were. ShowAll frees Cancel again, and Enhance too if the step is still open.
void GUI_SkillEnhanceDetailPopup::OnClick_Enhance() {
    if (!AskOnce<proto::GS_HERO_SKILL_ENHANCE_ACK>(SendHandle::SendGS_HERO_SKILL_ENHANCE_REQ, m_param.HeroID,
                                                   m_param.SkillID)) {
        return;
    }
    SetUsable(btn_Enhance, false);
    SetUsable(btn_Cancel, false);
}
void GUI_SkillEnhanceDetailPopup::OnAnswer(const proto::GS_HERO_SKILL_ENHANCE_ACK* answer, const IPACKET_ERROR*) {
    if (answer) animator->play("fx_ui_skillenhancedetailpopup_start");
    // Set before ShowAll, so that Enhance stays locked even if the hero's data still holds the old
    // value. A null answer leaves the flag alone, and the player can try again.
    m_isDone = m_isDone || answer;
    ShowAll();
}

static const Named<GUI_SkillEnhanceDetailPopup> s_named;

}  // namespace game
