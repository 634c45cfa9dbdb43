/*
 * Looks up the two skills of the tower and shows the text of each one's buff on its button. Both
 * buttons share OnChoose, which gets the skill bound to the touched button, sends it with the
 * tower's ID and closes the popup.
 */
#include "ui/field/GUI_OccupationSelectPopup.h"

#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/tables/COMMON_BUFF_INFO.h"
#include "engine/Named.h"
#include "requests/Field.h"
#include "ui/field/CityUI.h"

namespace game {

void GUI_OccupationSelectPopup::OnBuilt() {
    using Me = GUI_OccupationSelectPopup;
    TakeParam(m_param);
    Draws(&Me::ShowSkills);
    BindControlEvent(btn_AttackSkill, &Me::OnChoose, EnumCityTowerSkill::Attack);
    BindControlEvent(btn_DefenceSkill, &Me::OnChoose, EnumCityTowerSkill::Defence);
}
void GUI_OccupationSelectPopup::ShowSkills() {
    // The row depends on the tower's kind alone; the request in OnChoose names the tower itself.
    const auto* const row = QdtManager::GetQDTTower<IQDTTower>(static_cast<std::int64_t>(m_param.tower.KIND()));
    const auto textOf = [](const ObjID& skill) {
        const auto* const buff = COMMON_BUFF_INFO::Instance().GetQDTBuffData(skill);
        // A missing row or buff leaves the description blank, and the buttons can still be used.
        return buff ? Util::TextOfBuff(*buff) : "";
    };
    lbl_AttackSkillDesc->text = row ? textOf(row->GetAttackSkill()) : "";
    lbl_DefenceSkillDesc->text = row ? textOf(row->GetDefenceSkill()) : "";
}
void GUI_OccupationSelectPopup::OnChoose(EnumCityTowerSkill skill) {
    SendHandle::SendGS_FIELD_CITYTOWER_SIEGEWAR_SKILL_USE_REQ(m_param.tower, skill);
    Close();
}

static const Named<GUI_OccupationSelectPopup> s_named;

}  // namespace game
