/*
 * Previews what a hero gains when an item raises his level, sends the request, and then turns the
 * same popup into a result view. Begin keeps the level from the time of opening, and ShowAll
 * compares the current hero data with it on each redraw. The rise is recognised either by the
 * server's answer or by a higher level in that data, and both ways end in ShowRisen. From then on
 * m_isDone holds the popup in the result view, with Confirm in place of Use and Cancel.
 */
#include "ui/heroes/GUI_HeroLevelUpDetailPopup.h"

#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_GRADE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroGrowth.h"
#include "model/items/InventoryContainer.h"
#include "net/proto/GS_INVEN.h"
#include "requests/Items.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_HeroLevelUpDetailPopup::OnBuilt() {
    using Me = GUI_HeroLevelUpDetailPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll);
    BindControlEvent(m_btn_Use, &Me::OnClickUse);
    BindControlEvent(m_btn_Cancel, &Me::OnClickClose);
    BindControlEvent(m_btn_Confirm, &Me::OnClickClose);
    ReceiveAnswer(&Me::OnAnswer);
    ReceiveGameEvent(ID::NET_CONNECTION_STATE, &Me::OnConnectionChanged);
}

static Ptr<const ItemObj> ItemOf(std::int64_t kind) {
    return User::InventoryContainer().GetItem(ObjID::MakeContentID(EnumCategory::Item, kind));
}
// Takes the value of the first CP property in the table row for this hero's kind at the given
// level. A missing row counts as one without properties, so both gaps give 0.
static std::int64_t CommandPointsAt(const HeroObj& hero, std::int64_t level) {
    const HeroLevelRow* const row = COMMON_HERO_INFO::Instance().GetTABLE(hero.Kind(), level);
    const BuffProperties properties = row ? row->Properties : BuffProperties();
    const auto points = std::ranges::find(properties, EnumBuffCategory::CP, &ObjID::Category<EnumBuffCategory>);
    return points == properties.end() ? 0 : points->GetValue();
}
void GUI_HeroLevelUpDetailPopup::Begin() {
    const auto hero = User::HeroContainer().GetData(m_param.HeroID);
    m_level = hero ? hero->Level : 0;
    m_isDone = false;
}
void GUI_HeroLevelUpDetailPopup::ShowAll() {
    const ItemRow* const item = COMMON_ITEM_INFO::Instance().GetTABLE(m_param.ItemKind);
    const auto hero = User::HeroContainer().GetData(m_param.HeroID);
    // This has to come before the check for the item: using the item may have taken the last one,
    // and the next line would then close the popup instead of showing the result. If the popup
    // opened at level 7, any later level from 8 up counts as risen.
    if (hero && (m_isDone || hero->Level > m_level)) return ShowRisen(*hero);  // the answer may have been lost
    if (!item || !hero || !ItemOf(m_param.ItemKind)) return Close();
    // A hero at level 7 with a LevelUpValue of 3 is previewed at level 10, and his command points
    // are read from the row of level 10.
    const std::int64_t level = hero->Level + m_param.LevelUpValue;
    // Reached only before the rise, so a redraw can't replace the start effect that OnAnswer
    // plays.
    m_AnimEffect->play("fx_ui_herolevelupdetailpopup_idle");
    m_lbl_Title->text = Util::Text(item->Name);
    m_lbl_Dec->text = Util::TextFormat("COMMON_HERO_LEVEL_UP_POP_TEXT", Util::LevelsOf(*item).highest);
    ShowHero(*hero);
    ShowButtons(true);
    const struct {
        std::string_view name;
        std::int64_t now, next;
    } rows[] = {
        {"COMMON_HERO_LEVEL_UP_POP_TEXT_LV", hero->Level, level},
        {"COMMON_HERO_LEVEL_UP_POP_TEXT_ST", hero->GetBaseCommanderPoint(), CommandPointsAt(*hero, level)},
    };
    // The loop runs over the bound groups but indexes rows, so rows needs at least as many entries
    // as m_List_HeroInfo has groups.
    for (std::size_t i = 0; i < m_List_HeroInfo.size(); ++i) {
        m_List_HeroInfo[i].m_lbl_Name->text = Util::Text(rows[i].name);
        m_List_HeroInfo[i].m_lbl_CurrentLv->text = std::to_string(rows[i].now);
        m_List_HeroInfo[i].m_lbl_NextLv->text = std::to_string(rows[i].next);
    }
}
// Shows the hero with the stars that all heroes of his kind begin with.
void GUI_HeroLevelUpDetailPopup::ShowHero(const HeroObj& hero) const {
    const HeroRow* const row = hero.GetQDTDEFAULT();
    if (!row) return;
    const Util::HeroStep step{static_cast<std::int32_t>(row->GetTier()), COMMON_HERO_GRADE_INFO::DEFAULT_GRADE_PIECE};
    m_HeroSlot->Show({hero.Kind(), hero.Level, step});
    (*m_HeroSlot)->ShowTypeStatus(false);
}
// The argument only locks or frees Use and Cancel. Which buttons are visible depends on m_isDone,
// so that must be set before the call.
void GUI_HeroLevelUpDetailPopup::ShowButtons(bool usable) {
    for (const auto& button : {m_btn_Use, m_btn_Cancel}) {
        Show(button, !m_isDone);
        SetUsable(button, usable);
    }
    Show(m_btn_Confirm, m_isDone);
}

void GUI_HeroLevelUpDetailPopup::OnClickUse() {
    const auto item = ItemOf(m_param.ItemKind);
    // The buttons are locked only if AskOnce accepts the request. A null answer or a change of the
    // connection frees them again.
    if (item && AskOnce<proto::GS_INVEN_USE_HEROLEVELUP_ACK>(SendHandle::SendGS_INVEN_USE_HEROLEVELUP_REQ,
                                                             item->MyObjID, m_param.HeroID)) {
        ShowButtons(false);
    }
}
void GUI_HeroLevelUpDetailPopup::OnAnswer(const proto::GS_INVEN_USE_HEROLEVELUP_ACK* answer, const IPACKET_ERROR*) {
    if (!answer) return ShowButtons(true);
    m_AnimEffect->play("fx_ui_herolevelupdetailpopup_start");
    if (const auto hero = User::HeroContainer().GetData(m_param.HeroID)) ShowRisen(*hero);
}
// Sets m_isDone first because ShowButtons reads it, and because later calls of ShowAll must lead
// back here. The title and the rows keep the preview's texts.
void GUI_HeroLevelUpDetailPopup::ShowRisen(const HeroObj& hero) {
    m_isDone = true;
    ShowButtons(false);
    ShowHero(hero);
    m_lbl_Dec->text = Util::Text("COMMON_HERO_LEVEL_UP_POP_LVUP");
}

static const Named<GUI_HeroLevelUpDetailPopup> s_named;

}  // namespace game
