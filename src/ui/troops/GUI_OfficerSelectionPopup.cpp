/*
 * Offers the player's squads for a deck and hands the chosen ones to a callback. ShowAll builds
 * the rows from HeroesFor and the deck's rules, and ShowChoice then marks them according to
 * m_chosen, which holds squad ids and so outlasts the rows. A click adds or removes a squad, or
 * deals with the reason why it can't come. OnClickOK checks the choice once more before passing it
 * on.
 */
#include "ui/troops/GUI_OfficerSelectionPopup.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "core/jobs/Coming.h"
#include "data/tables/COMMON_FORGOTTENLABORATORY_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/ForgottenLabRules.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"
#include "ui/troops/DepartureMode.h"

namespace game {

void GUI_OfficerSelectionPopup::OnBuilt() {
    using Me = GUI_OfficerSelectionPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_SQUAD, ID::DATA_BASE_INFO_FIELDTASK,
                         ID::DATA_BASE_INFO_USER_TIMEDTASK});
    Every(1s, &Me::PassTime);
    BindControlEvent(btnSort, &Me::OnClickSort);
    BindControlEvent(btnOK, &Me::OnClickOK);
    BindControlToOnPlaySfx(btnOK, Defines::SFX_UI_BUTTON_CLICK_02);
    BindSheetEvent(sheet_Hero, eSheetEvent::ItemClicked, &Me::OnClickSquad);
}
void GUI_OfficerSelectionPopup::Begin() {
    // Without this, squads chosen for one deck would still count towards the limit of the next.
    m_chosen.clear();
    m_sort = {};
}
void GUI_OfficerSelectionPopup::OnRefreshed(const Param&, bool opening) {
    if (opening) sheet_Hero->SetViewPositionToItemAt(0);
}

// Leaves out heroes whose squad is missing or has no host, and squads already in the deck. If the
// rules name a host, only squads there remain; an empty host accepts them all.
static std::vector<Ptr<const HeroObj>> HeroesFor(const GUI_OfficerSelectionPopup::PARAM& param) {
    return User::HeroContainer().FindAll([&](const HeroObj& hero) {
        const auto squad = User::SquadContainer().GetData(hero.SquadID);
        if (!squad || squad->HostID.IsEmpty()) return false;
        if (!param.rules.host.IsEmpty() && squad->HostID != param.rules.host) return false;
        return std::ranges::find(param.deck, hero.SquadID) == param.deck.end();
    });
}

void GUI_OfficerSelectionPopup::ShowAll() {
    const DeckRules& rules = m_param.rules;
    const bool isLab = rules.kind == DeckRules::Laboratory;
    lblContent->text = Util::TextFormat("COMMON_INFO_FORMATION_COUNT", m_param.count);
    lblSort->text = SquadSortName(m_sort);
    Show(goForgottenInfo, isLab && COMMON_FORGOTTENLABORATORY_INFO::Instance().IsEmptyRestriction(rules.stage));
    if (isLab) lblForgettenInfo->text = Util::GetForgottenRestrictionInfo(rules.stage);
    sheet_Hero->SetItems<SquadBlock>(SquadRows(rules, HeroesFor(m_param), m_sort));
    // Must follow SetItems, because the marks are written into the rows that the sheet holds now.
    ShowChoice();
}
void GUI_OfficerSelectionPopup::ShowChoice() {
    SetUsable(btnOK, !m_chosen.empty());
    const bool isFull = static_cast<int>(m_chosen.size()) >= m_param.count;
    for (SquadRow* const row : sheet_Hero->GetAllItemDatas<SquadRow>()) {
        row->selected = std::ranges::find(m_chosen, row->hero->SquadID) != m_chosen.end();
        // Dimming starts when the limit is reached: with 2 of 2 chosen, all other rows go dim. For
        // the laboratory only barred rows do.
        row->dimmed = isFull && !row->selected && (m_param.rules.kind != DeckRules::Laboratory || row->barred);
    }
    sheet_Hero->UpdateItemsInViewport();
}

void GUI_OfficerSelectionPopup::OnClickSort() {
    m_sort = Next(m_sort);
    ShowAll();
}
void GUI_OfficerSelectionPopup::OnClickSquad(SquadRow& row) {
    const HeroObj& hero = *row.hero;
    const ObjID id = hero.MyObjID;
    // Removal comes before the limit check, so that a chosen squad can be given back when the
    // choice is full.
    if (std::erase(m_chosen, hero.SquadID) > 0) return ShowChoice();
    if (static_cast<int>(m_chosen.size()) >= m_param.count) return;
    switch (MayCome(m_param.rules, hero)) {
        case SquadRefusal::None:
            m_chosen.push_back(hero.SquadID);
            return ShowChoice();
        case SquadRefusal::NotRequired:
            return void(ToastMessage::Show(MakeNeedHeroText(m_param.rules.requiredHeroes)));
        case SquadRefusal::Wounded:
            // The popup closes even if no heal callback was given.
            if (m_param.heal) m_param.heal(id);
            return Close();
        case SquadRefusal::NoUnits:
            return void(run(AskForUnits(id)));
        case SquadRefusal::Restricted:
            return void(ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_HERO_RESTRICTION")));
        default:
            return;
    }
}
// The hero's id is passed by value because the coroutine goes on after the click has returned,
// when a reference into the row might no longer hold. Any answer but Yes leaves the popup and the
// choice as they were.
Routine GUI_OfficerSelectionPopup::AskForUnits(ObjID hero) {
    Coming<MessageBox::Feedback> answer;
    MessageBox::Show(Util::Text("COMMON_UI_TITLE_NOTICE"), Util::Text("COMMON_UI_POPUP_SQUAD_DESC_01"),
                     MessageBox::YesNo, answer);
    co_await answer.Come();
    if (!answer->Yes()) co_return;
    if (m_param.goToHeroCamp) m_param.goToHeroCamp(hero);
    Close();
}

// Squads that may no longer come are dropped, and the rest keep their order: if the second of
// three has left, the callback gets the first and third. If all have left, it gets an empty list
// and the popup still closes.
void GUI_OfficerSelectionPopup::OnClickOK() {
    if (m_chosen.empty()) return;
    std::erase_if(m_chosen, [&](const ObjID& squad) {  // the squad may have left since it was chosen
        const auto hero = User::HeroContainer().GetHeroBySquadID(squad);
        return !hero || MayCome(m_param.rules, *hero) != SquadRefusal::None;
    });
    if (m_param.chosen) m_param.chosen(m_chosen);
    Close();
}

static const Named<GUI_OfficerSelectionPopup> s_named;

}  // namespace game
