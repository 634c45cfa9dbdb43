/*
 * Lists the wounded heroes, lets the player pick among them and asks the server to finish their
 * healing for dollars. ShowAll rebuilds the rows from the model when heroes, timed tasks or
 * resources change, and closes the popup when nobody is left to heal. The picks live only in the
 * sheet: Picked reads them out, and ShowCost and OnClickHeal each work out the cost from them
 * anew. The server's answer arrives in OnHealed, which only shows messages; the list itself
 * follows the changed data.
 */
#include "ui/heroes/GUI_HealPopup.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/GS_TIMEDTASK.h"
#include "requests/Base.h"
#include "ui/controls/Controls.h"
#include "ui/controls/ResourceLack.h"
#include "ui/messages/ToastMessage.h"

namespace game {

// The wounded heroes at home who still need time to heal. The server first reports that the healing is over, and only
// then that the hero is well.
static std::vector<Ptr<const HeroObj>> WoundedHeroes() {
    std::vector<Ptr<const HeroObj>> heroes = User::HeroContainer().GetHeroes(EnumHeroState::Wounded);
    std::erase_if(heroes, [](const auto& hero) { return !Util::CanHeal(*hero) || !Util::HealingOf(hero->MyObjID); });
    return heroes;
}

void GUI_HealPopup::OnBuilt() {
    using Me = GUI_HealPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_HERO, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_RESOURCEPOINT});
    sheet_List->m_selectStyle = UISheet::eStyle::MultiSelect;
    sheet_List->m_toggleSelection = true;
    BindSheetEvent(sheet_List, eSheetEvent::ItemSelected, &Me::ShowCost);
    BindSheetEvent(sheet_List, eSheetEvent::ItemUnselected, &Me::ShowCost);
    BindControlEvent(btn_ToggleSelect, &Me::OnClickSelectAll);
    BindControlEvent(btn_ToggleAutoRefill, &Me::OnClickRefill);
    BindControlEvent(btn_Goto, &Me::OnClickGoto);
    BindControlEvent(btn_Heal, &Me::OnClickHeal);
    BindControlToOnPlaySfx(btn_Heal, Defines::SFX_UI_Heal);
    ReceivePacket(&Me::OnHealed);
    Every(1s, &Me::Tick);
}
void GUI_HealPopup::Begin() {
    m_refills = true;
    Show(spr_ToggleAutoRefill, true);
    // Empties the sheet so that no picks remain from before. OnRefreshed relies on it, because
    // OnClickSelectAll is a toggle and picks heroes only while some row is unselected.
    sheet_List->ClearAllItems();
}
void GUI_HealPopup::OnRefreshed(const Param& param, bool opening) {
    if (!param && !opening) return;
    const int hero =
        sheet_List->FindItemIndexByData<Wounded>([&](const Wounded& each) { return each.id == m_param.hero; });
    // Without a hero in the param everyone is picked. With one who is not in the list the index is
    // negative and nobody is picked.
    if (m_param.hero.IsEmpty()) OnClickSelectAll();
    if (hero >= 0) sheet_List->SelectItemAt(hero);  // the hero may still be on his way home
}

void GUI_HealPopup::ShowAll() {
    std::vector<Ptr<const HeroObj>> heroes = WoundedHeroes();
    if (heroes.empty()) return Close();
    // False sorts before true, so the hero from the param comes first and the others follow by
    // falling level: (false, -10), (true, -40), (true, -30).
    std::ranges::stable_sort(heroes, {},
                             [&](const auto& hero) { return std::pair(hero->MyObjID != m_param.hero, -hero->Level); });
    std::vector<Wounded> rows;
    for (const auto& hero : heroes) {
        rows.push_back({hero->MyObjID, *hero,
                        Util::MakeUserHeroUseState({.HeroID = hero->MyObjID,
                                                    .IsCheckHeroState = true,
                                                    .CheckFlagMask = EnumHeroUseStateFlag::HeroState_Wounded})});
    }
    sheet_List->ShowItems<Block>(std::move(rows), &Wounded::id);
    ShowCost();
}
void GUI_HealPopup::Block::OnUpdatedBlock(const Wounded& wounded) {
    // A redraw has to set the check mark as well, since OnStateSelected and OnStateUnselected only
    // cover changes of the selection.
    heroSlot->Show(wounded.hero, {.use = wounded.use});
    (*heroSlot)->SetChecked(IsSelected());
}
void GUI_HealPopup::Tick() {
    sheet_List->UpdateItemsInViewport();  // for their remaining times
    ShowCost();
}

std::vector<ObjID> GUI_HealPopup::Picked() const {
    std::vector<ObjID> heroes;
    for (int row = 0; row < sheet_List->ItemCount(); ++row) {
        if (sheet_List->IsSelectedAt(row)) heroes.push_back(sheet_List->GetItemData<Wounded>(row)->id);
    }
    return heroes;
}
static std::int64_t CostOf(const std::vector<ObjID>& heroes) {
    std::int64_t cost = 0;
    for (const ObjID& id : heroes) {
        if (const auto hero = User::HeroContainer().GetData(id)) cost += Util::HealCost(*hero);
    }
    return cost;
}
static bool CanPay(std::int64_t dollars) {
    return User::ResourcePointContainer().IsEnough(EnumResourcePoint::Dollar, dollars);
}
void GUI_HealPopup::ShowCost() {
    const std::int64_t cost = CostOf(Picked());
    const std::string price = Util::MakeAmountString(cost, {.fullset = true});
    const std::int64_t held = User::ResourcePointContainer().GetAmount(EnumResourcePoint::Dollar);
    // Shows what is held, then the price. With 500 held and a cost of 800 the price turns red, the
    // check mark goes and btn_Goto appears.
    lbl_Cost->text = Util::MakeAmountString(held, {.fullset = true}) + " / " +
                     (CanPay(cost) ? price : Util::MakeLabelColorBBCodeText(price, FONT_COLOR::RED_1));
    Show(spr_Check, CanPay(cost));
    Show(btn_Goto, !CanPay(cost));
    // Must agree with the test in OnClickSelectAll, so that the caption names what a click will
    // do.
    btn_ToggleSelect->SetTitleText(Util::Text(sheet_List->SelectedCount() == sheet_List->ItemCount()
                                                  ? "COMMON_POPUP_HERO_INJURY_ALL_SELECT_CANCEL_BUTTON"
                                                  : "COMMON_POPUP_HERO_INJURY_ALL_SELECT_BUTTON"));
}

void GUI_HealPopup::OnClickSelectAll() {
    // With 2 of 5 picked a click adds the other 3; with 5 of 5 it clears them.
    const bool selects = sheet_List->SelectedCount() < sheet_List->ItemCount();
    if (!selects) sheet_List->UnselectAllItem();
    for (int row = 0; selects && row < sheet_List->ItemCount(); ++row) {
        if (!sheet_List->IsSelectedAt(row)) sheet_List->SelectItemAt(row);
    }
    ShowCost();
}
void GUI_HealPopup::OnClickRefill() {
    m_refills = !m_refills;
    Show(spr_ToggleAutoRefill, m_refills);
}
// The strongest heroes get their units back first, as long as there are any.
void GUI_HealPopup::OnClickHeal() {
    std::vector<ObjID> heroes = Picked();
    if (!CanPay(CostOf(heroes))) {
        return void(ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_RESOURCE_LACK_04")));
    }
    // The tasks below are gathered in this order, so the sort has to come first. A hero without
    // data or a level row ranks as 0, and equals keep the order of the list.
    std::ranges::stable_sort(heroes, std::greater(), [](const ObjID& id) {
        const auto hero = User::HeroContainer().GetData(id);
        const HeroLevelRow* const row = hero ? hero->GetQDTTABLE() : nullptr;
        return row ? row->BattlePower : 0;
    });
    std::vector<std::int64_t> tasks;
    for (const ObjID& hero : heroes) {
        // A hero whose healing has ended since he was picked has no task and is left out.
        if (const auto task = Util::HealingOf(hero)) tasks.push_back(task->MyObjID);
    }
    if (!heroes.empty() && tasks.empty()) {  // the heroes have just recovered by themselves
        ToastMessage::Show(Util::Text("COMMON_SYSTEM_MESSAGE_HERO_RECOVERY_SELECT_ALL"));
        return Close();
    }
    AskOnce<proto::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK>(SendHandle::SendGS_TIMEDTASK_FINISH_HERO_HEAL_REQ, tasks,
                                                      m_refills);
}
void GUI_HealPopup::OnHealed(const proto::GS_TIMEDTASK_FINISH_HERO_HEAL_ACK& answer) {
    // WoundedHeroes also drops heroes whose task is gone but whose state is still Wounded, so the
    // choice of message need not wait for the state to change.
    ToastMessage::Show(Util::Text(WoundedHeroes().empty() ? "COMMON_SYSTEM_MESSAGE_HERO_RECOVERY_SELECT_ALL"
                                                          : "COMMON_SYSTEM_MESSAGE_HERO_RECOVERY_SELECT"));
    if (!answer.SetAutoRegistUnit()) return;
    ToastMessage::Show(Util::Text(answer.AutoRegistSuccessed() ? "COMMON_SYSTEM_MESSAGE_HERO_RECOVERY_AUTO_SQUAD_1"
                                                               : "COMMON_SYSTEM_MESSAGE_HERO_RECOVERY_AUTO_SQUAD_2"));
}

// Leads to where dollars can be had. The way back leads here, and then to the windows below.
void GUI_HealPopup::OnClickGoto() {
    // Calling an empty std::function would throw, hence the test.
    auto way = m_param.windowsBelow ? m_param.windowsBelow() : std::vector<MessageBox::WayBack>();
    // This popup goes in front, with its param: two windows below give a list of three, the
    // nearest first.
    way.insert(way.begin(), {PrefabID(), Param(m_param)});
    Util::GotoResourceRequirement(EnumResourcePoint::Dollar, {}, way);
}

static const Named<GUI_HealPopup> s_named;

}  // namespace game
