/*
 * Shows one row for each passed buff, with its icon, name, description and the heroes it counts
 * for. ShowAll pairs each buff with the side's heroes through CountsFor, and Block draws the
 * result. Opening pauses the battle and closing resumes it.
 */
#include "ui/battles/GUI_PassiveInfoPopup.h"

#include "data/rows/IQDT.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_SKILL_TOOLTIP_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "world/battle/BattleManager.h"

namespace game {

void GUI_PassiveInfoPopup::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_PassiveInfoPopup::ShowAll);
}
void GUI_PassiveInfoPopup::OnOpened(const Param&) {
    // OnClosed undoes this with the same pause reason, so the two calls must stay a pair.
    BattleManager::SetPauseBattle(true, EnumBattlePause::PAUSE_NONE);
}
void GUI_PassiveInfoPopup::OnClosed(bool) {
    BattleManager::SetPauseBattle(false, EnumBattlePause::PAUSE_NONE);
}

// Needs a non-null passive.buff, which it reads at once.
static bool CountsFor(const PassiveBuff& passive, std::int64_t heroKind) {
    const EnumBuffRecipient recipient = passive.buff->GetRecipient();
    if (passive.buff->GetBuffType() != EnumBuffType::Passive) {
        // A buff that is not of the Passive type counts only for the hero who brings it, and only
        // if its recipient is Own.
        return recipient == EnumBuffRecipient::Own && heroKind == passive.heroKind;
    }
    if (recipient == EnumBuffRecipient::Enemy) return false;
    const std::uint64_t units = ObjID::GetKIND(passive.buff->GetBuffTarget());  // 0: all
    const auto* const hero = COMMON_HERO_INFO::Instance().GetDEFAULT(heroKind);
    // Otherwise the hero's unit type must equal the target kind. A hero missing from the table
    // thus counts only for buffs aimed at all units.
    return units == 0 || (hero && static_cast<std::uint64_t>(hero->UnitType) == units);
}
void GUI_PassiveInfoPopup::ShowAll() {
    lbl_Title->text = Util::Text(m_param.b_IsPlayer ? "COMMON_UI_POPUP_PASSIVE_SKILL_TITLE_01"
                                                    : "COMMON_UI_POPUP_PASSIVE_SKILL_TITLE_02");
    std::vector<ItemData> rows;
    for (const PassiveBuff& passive : m_param.list_buffInfo) {
        // The reference stays valid only until the next emplace_back, so the row is filled within
        // this pass. A buff that counts for no hero still gets its row.
        ItemData& row = rows.emplace_back(ItemData{passive, {}});
        for (const ObjID& hero : m_param.list_heroID) {
            const auto kind = static_cast<std::int64_t>(hero.KIND());
            if (CountsFor(passive, kind)) row.heroKinds.push_back(kind);
        }
    }
    sheet_Passives->SetItems<Block>(std::move(rows));
    sheet_Passives->SetViewPositionToItemAt(0);
}
void GUI_PassiveInfoPopup::Block::OnUpdatedBlock(const ItemData& row) {
    // The row holds only a pointer, so the buff must outlive the rows that are shown.
    const IQDTBuff& buff = *row.passive.buff;
    Util::SpriteTo(spr_Icon, buff.GetSpriteKey());
    lbl_Name->text = Util::Text(buff.GetName());
    const auto* const tooltip = CLIENT_SKILL_TOOLTIP_INFO::Instance().GetTABLE(buff.GetNameDesc());
    lbl_Desc->text = tooltip ? tooltip->GetSkillDesc() : "";
    for (std::size_t i = 0; i < heroSlot.size(); ++i) {
        heroSlot.objectAt(i).setActive(i < row.heroKinds.size());
        // Heroes beyond the last slot are left out; with four slots, a fifth hero is not shown.
        if (i >= row.heroKinds.size()) continue;
        heroSlot[i].Show({row.heroKinds[i], 0, {}});
        heroSlot[i]->ShowTierSprite(false);
    }
}

static const Named<GUI_PassiveInfoPopup> s_named;

}  // namespace game
