/*
 * Lets the player edit a copy of a hero's squad, m_squad, and sends it to the server on request.
 * Notices from the sheet's blocks go through OnNotice to Change, which alters the copy, redraws
 * the panel and tells the window. Save remembers the sent units in m_sent, and Refresh compares
 * the copy with the model to see whether it has been saved. Bind must come before Edit, because
 * drawing and requests use the window.
 */
#include "ui/troops/SquadEditor.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/shown/ContentLook.h"
#include "data/shown/FontColor.h"
#include "data/shown/Icons.h"
#include "model/User.h"
#include "model/heroes/HeroContainer.h"
#include "model/troops/SquadContainer.h"
#include "model/troops/SquadRules.h"
#include "net/NetGame.h"
#include "ui/troops/GUI_UnitSelectionPopup.h"
#include "world/sound/SoundManager.h"

namespace game {

// Only one request at a time, whichever window sends it. Each first removes the units that the client knows of, so that
// a second one before the answer would add the same units twice.
static bool IsAsking() {
    const OpenRequests& requests = NetGame::Instance().Requests();
    return requests.Waits(ePACKET_ID::GS_SQUAD_REGISTER_REQ) ||
           requests.Waits(ePACKET_ID::GS_SQUAD_AUTO_REQ);  // of the departure window, which fills the whole deck
}

void SquadEditor::Block::OnInitialized() {
    NotifyOnClick(btnUnitRemove, kRemoveOrChoose);
    if (auto* const window = object().getAbove<GUIDisplay>()) count.Bind(*window, this, &Block::OnCount);
}
void SquadEditor::Block::OnCount(std::int64_t chosen) {
    // The count travels as the notice's parameter, next to kRemoveOrChoose. They can't be
    // confused: counts start at 0, and that one is -1.
    if (!m_isDrawing) SendEventToSheet(nullptr, static_cast<int>(chosen));
}
void SquadEditor::Block::OnUpdatedBlock(const Row& row) {
    lblName->text = row.Unit() ? Util::GetNameFrom(row._TutorialKey) : Util::Text("미배치");
    row.Unit() ? void(unitSlot->Show(row._TutorialKey)) : unitSlot->ShowEmpty();
    // While this is set, OnCount sends nothing. Otherwise a count reported during these calls
    // would pass for the player's choice and start another Change in the middle of drawing.
    m_isDrawing = true;
    // The slider's end and the allowed range differ: if the hero could lead 20 of this kind alone
    // but only 12 beside the others, the end is 20 and the range stops at 12.
    count.SetSliderEnd(row.alone);
    count.SetRange(0, row.most);
    count.Select(row.count);
    m_isDrawing = false;
}

void SquadEditor::BindControls(GUIDisplay& window) {
    m_window = window;
    Listen(
        window, panel->m_btnAutoFill, [this] { FillAutomatically(); }, Defines::SFX_UI_BUTTON_CLICK_02);
    Listen(
        window, panel->m_btnExecAdjust, [this] { Save(); }, Defines::SFX_UI_BUTTON_CLICK_02);
    panel->m_sheetSquadEdit->onEvent[eSheetEvent::ItemNotify].add({window, [this](const SheetNotice& notice) {
                                                                       // OnNotice and ChooseUnits use m_squad without
                                                                       // checking it, so the check belongs here.
                                                                       if (m_squad) OnNotice(notice);
                                                                   }});
}

// Starts afresh even for the same hero: unsaved edits are dropped without a question, so a window
// that wants one calls AskToSave first.
void SquadEditor::Edit(const ObjID& hero) {
    m_hero = hero;
    m_squad.reset();
    m_sent.reset();
    if (!hero.IsEmpty()) m_squad.emplace(hero);
    game::Show(&panel.object(), m_squad.has_value());
    Show();
    panel->m_sheetSquadEdit->SetViewPositionToItemAt(0);
}
void SquadEditor::Refresh() {
    if (!m_squad) return;
    const auto hero = User::HeroContainer().GetData(m_hero);
    const auto squad = hero ? User::SquadContainer().GetData(hero->SquadID) : nullptr;
    // A hero without a squad is compared as an empty list.
    std::vector<ObjID> saved = squad ? squad->GetUnitList() : std::vector<ObjID>();
    std::vector<ObjID> edited = m_squad->Units();
    // Both lists are sorted because the same units in another order are no change.
    for (auto* const units : {&saved, &edited}) std::ranges::sort(*units, {}, &ObjID::ContentID);
    // A kind that was just chosen may have no room yet. Then the units are still the same, but editing goes on.
    const bool makesRoom = m_sent != m_squad->Units() && std::ranges::any_of(m_squad->All(), [](const auto& entry) {
                               // If exactly these units were sent, the kind without room no longer
                               // holds up the reset. Before any save m_sent is empty and differs
                               // from every list, so the kind alone decides.
                               return entry.second.IsExistInSquad && entry.second.SquadCount == 0;
                           });
    // If the lists differ, the player's edits are kept, even when the model changed for another
    // reason.
    if (saved == edited && !makesRoom) {
        m_squad.emplace(m_hero);  // the player's changes have been saved
        m_sent.reset();
    } else {
        m_squad->Refresh();
    }
    Show();
}

void SquadEditor::Show() {
    if (!m_squad) return;
    const auto hero = User::HeroContainer().GetData(m_hero);
    const EnumCategory type = hero ? hero->GetUnitType() : EnumCategory::NoneCategory;
    Util::SpriteTo(panel->m_sprSquadIcon, Util::GetBattleUnitBranchSpriteKey(type));
    panel->m_lblSquadProduction->text = Util::Text(type == EnumCategory::Soldier    ? "BASE_UI_HERO_CAMP_DETAIL_DESC_65"
                                                   : type == EnumCategory::Vehicle  ? "BASE_UI_HERO_CAMP_DETAIL_DESC_66"
                                                   : type == EnumCategory::Aircraft ? "BASE_UI_HERO_CAMP_DETAIL_DESC_67"
                                                                                    : "");
    panel->m_lblStatCC->text = std::to_string(m_squad->TotalCC()) + "/" + std::to_string(m_squad->MaxCC());
    const bool isFull = m_squad->TotalCC() >= m_squad->MaxCC();
    Util::LabelColorTo(panel->m_lblStatCC, isFull ? FONT_COLOR::WHITE_1 : FONT_COLOR::RED_1);
    // SQUAD_STATE_EQUAL_FIRST alone doesn't block filling, whereas HasChanges accepts no failed
    // reason at all. So a squad with just this flag can be filled but not saved.
    const bool isFree = (m_squad->FailedReasons() & ~SquadEditData::SQUAD_STATE_EQUAL_FIRST) == 0;
    const bool isAsking = IsAsking();
    SetUsable(panel->m_btnExecAdjust, HasChanges() && !isAsking);
    SetUsable(panel->m_btnAutoFill, isFree && !isAsking);
    // One waiting routine is enough. It calls Show again after the answer, which makes the buttons
    // usable even if no data changed and nobody called Refresh.
    if (isAsking && !m_waiting) m_waiting = m_window->run(ShowOnceAnswered());

    std::vector<Row> rows;
    for (const auto& [unit, led] : m_squad->All()) {
        if (led.IsExistInSquad) {
            // The last value is rounded down: a capacity of 100 at a cost of 3 gives 33. A cost
            // below 1 counts as 1, which also avoids a division by zero.
            rows.push_back({{ObjID(unit)},
                            0,
                            led.SquadCount,
                            m_squad->GetEditableTotalUnitCount(unit),
                            m_squad->MaxCC() / std::max<std::int64_t>(led.CostPerUnit, 1)});
        }
    }
    std::ranges::reverse(rows);  // the highest id first, and free places last
    // Free places all have unit 0, so their number tells them apart: two of them get the keys (0,
    // 0) and (0, 1), while units have (id, 0).
    for (int place = 0; place < m_squad->EmptySlotCount(); ++place) rows.push_back({{}, place});
    panel->m_sheetSquadEdit->ShowItems<Block>(std::move(rows),
                                              [](const Row& row) { return std::pair(row.Unit(), row.place); });
}

void SquadEditor::OnNotice(const SheetNotice& notice) {
    const Row* const row = notice.As<Row>();
    if (!row) return;
    const std::uint64_t unit = row->Unit();
    if (unit == 0) {
        // On a free place the button opens the choice of units, and a count is ignored.
        if (notice.param == Block::kRemoveOrChoose) ChooseUnits();
    } else if (notice.param == Block::kRemoveOrChoose) {
        Change([=](SquadEditData& squad) { squad.Remove(unit); });
    } else if (notice.param != row->count && m_squad->IsValidForChangeValue(unit, notice.param)) {
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_SLIDER);  // also for buttons and typed numbers
        Change([=, count = notice.param](SquadEditData& squad) { squad.SetCount(unit, count); });
    }
}
// The window is told last, so that it finds the new units in Edited().
void SquadEditor::Change(const std::function<void(SquadEditData&)>& change) {
    if (!m_squad) return;
    change(*m_squad);
    Show();
    m_onEdited();
}

void SquadEditor::ChooseUnits() {
    const auto hero = User::HeroContainer().GetData(m_hero);
    if (!hero) return;
    std::vector<GUI_UnitSelectionPopup::Candidate> candidates;
    for (const auto& [unit, led] : m_squad->All()) candidates.push_back({unit, led.RemainCount, led.IsExistInSquad});
    const auto add = [this, window = m_window, id = m_hero](const std::vector<std::uint64_t>& units) {
        // The popup may answer late. The window is tested first, because m_hero is read through
        // this editor; units chosen for another hero are dropped.
        if (!window || id != m_hero) return;
        // One Change for all the units, so the panel and the window are redrawn once.
        Change([&](SquadEditData& squad) {
            for (const std::uint64_t unit : units) squad.Add(unit);
        });
    };
    Open<GUI_UnitSelectionPopup>({.units = hero->GetUnitType(),
                                  .count = m_squad->EmptySlotCount(),
                                  .candidates = std::move(candidates),
                                  .chosen = add});
}

// The player's own changes give way to the units that the server assigns.
void SquadEditor::FillAutomatically() {
    // If the request can't be sent, the player's edits stay.
    if (IsAsking() || !Util::ReqSetHeroSquadAutoAssign(m_hero)) return;
    m_squad.emplace(m_hero);
    Show();
    m_onEdited();
}
void SquadEditor::Save() {
    if (!HasChanges()) return;
    std::vector<ObjID> units = m_squad->Units();
    if (IsAsking() || !Util::ReqSetHeroSquad(m_hero, units)) return;
    // Set only once the request has gone out, so after a failed attempt the changes still count as
    // unsaved.
    m_sent = std::move(units);
    Show();
}
bool SquadEditor::HasChanges() const {
    // Units that are just being saved are no changes, but edits made since then are: after sending
    // 10 and choosing 12 this is true again. It is also true if the request ends and the copy
    // still differs, so saving can be repeated.
    return m_squad && m_squad->FailedReasons() == 0 && !(m_sent == m_squad->Units() && IsAsking());
}
Routine SquadEditor::ShowOnceAnswered() {  // also after an error or a timeout
    while (IsAsking()) co_await nextFrame();
    Show();
}

void SquadEditor::AskToSave(const Coming<bool>& answer) {
    if (!HasChanges()) return answer(true);
    MessageBox::Show(Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_63"), Util::Text("BASE_UI_HERO_CAMP_DETAIL_DESC_64"),
                     MessageBox::OkCancel,
                     {*m_window, [this, answer](const MessageBox::Feedback& feedback) {
                          if (feedback.Yes()) return void(m_window->run(SaveAndAnswer(answer)));
                          // Declining to save answers true as well: the player leaves without the
                          // changes.
                          answer(!feedback.touchSpace);  // a touch beside the question: editing goes on
                      }});
}
Routine SquadEditor::SaveAndAnswer(Coming<bool> answer) {
    // Kept for the check after the wait, since Save would send the units of whichever hero is
    // being edited by then.
    const ObjID hero = m_hero;
    while (IsAsking()) co_await nextFrame();  // waits until an earlier save is answered
    if (hero != m_hero) co_return;
    Save();
    // Save only sends the request, so this answer doesn't wait for the server's.
    answer(true);
}

}  // namespace game
