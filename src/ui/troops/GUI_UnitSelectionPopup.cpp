/*
 * Offers the candidates of one category as rows with their average figures and lets the player
 * mark up to a given count of them. ShowUnits builds the rows and hands them to the sheet; after
 * that and after each accepted click, ShowChoice derives the marks and the dimming from m_chosen.
 * That list of ids is the one record of the choice, so rows can be rebuilt without losing it. The
 * OK button passes the ids to the caller's callback and closes the popup.
 */
#include "ui/troops/GUI_UnitSelectionPopup.h"

#include <algorithm>

#include "data/loading/QdtManager.h"
#include "data/rows/IQDT.h"
#include "data/shown/BuffText.h"
#include "data/shown/ContentLook.h"
#include "engine/Named.h"
#include "model/troops/UnitFigures.h"

namespace game {

void GUI_UnitSelectionPopup::OnBuilt() {
    using Me = GUI_UnitSelectionPopup;
    NeedParam(m_param, &Me::Begin);
    Draws(&Me::ShowUnits);
    BindControlEvent(btnOK, &Me::OnClickOK);
    BindSheetEvent(sheet, eSheetEvent::ItemClicked, &Me::OnClickUnit);
}

// A figure of a unit; the mean if it has several attacks.
static std::string MeanOf(const std::vector<UnitFigure>& figures, EnumBuffCategory stat) {
    // Two attacks with 100 and 300 give 200. If no figure matches the stat, the text is empty,
    // which also avoids a division by zero.
    double sum = 0;
    int count = 0;
    for (const UnitFigure& figure : figures) {
        if (figure.stat != stat) continue;
        sum += figure.buffed;
        ++count;
    }
    return count > 0 ? Util::BattleStatValueToAmountString(sum / count) : std::string();
}

void GUI_UnitSelectionPopup::Begin() {
    // Runs for new parameters and not in ShowUnits, so a redraw keeps what the player has marked.
    m_chosen.clear();
}
void GUI_UnitSelectionPopup::ShowUnits() {
    std::vector<Row> rows;
    for (const Candidate& candidate : m_param.candidates) {
        if (ObjID::GetCategory(candidate.unit) != m_param.units) continue;
        // Candidates without a row in the unit data are left out, as there would be nothing to
        // compute figures from.
        if (!QdtManager::GetQDTUnit<IQDTBattleUnit>(ObjID(candidate.unit))) continue;
        const std::vector<UnitFigure> figures = FiguresOf(ObjID(candidate.unit));
        rows.push_back({candidate, MeanOf(figures, EnumBuffCategory::MaxLife),
                        MeanOf(figures, EnumBuffCategory::BaseDamage), MeanOf(figures, EnumBuffCategory::Defense)});
    }
    std::ranges::sort(rows, std::greater(), [](const Row& row) { return row.candidate.unit; });
    sheet->SetItems<Block>(std::move(rows));
    sheet->SetViewPositionToItemAt(0);
    // Comes after SetItems, because it writes the marks into the rows that the sheet now holds.
    ShowChoice();
}

void GUI_UnitSelectionPopup::ShowChoice() {
    lblContent->text = Util::TextFormat("COMMON_INFO_FORMATION_COUNT", m_param.count);
    SetUsable(btnOK, !m_chosen.empty());
    // With a count of 2 and two units marked, the other rows go dim. A count of 0 dims every row
    // from the start.
    const bool isFull = static_cast<int>(m_chosen.size()) >= m_param.count;
    for (Row* const row : sheet->GetAllItemDatas<Row>()) {
        row->selected = std::ranges::find(m_chosen, row->candidate.unit) != m_chosen.end();
        // Marked rows are never dimmed, so a choice can be taken back even when the places are
        // full.
        row->dimmed = !row->selected && (isFull || row->candidate.left < 1 || row->candidate.isTaken);
    }
    sheet->UpdateItemsInViewport();
}
void GUI_UnitSelectionPopup::OnClickUnit(Row& row) {
    if (row.dimmed) return;
    // Works as a switch: erase returns 0 if the unit wasn't marked, and then it is added. The
    // dimming check above keeps the list from growing past the count.
    if (std::erase(m_chosen, row.candidate.unit) == 0) m_chosen.push_back(row.candidate.unit);
    ShowChoice();
}
void GUI_UnitSelectionPopup::OnClickOK() {
    if (m_chosen.empty()) return;
    // The order of clicking is dropped here; the callback gets the highest id first, the same
    // order as the rows.
    std::ranges::sort(m_chosen, std::greater());
    if (m_param.chosen) m_param.chosen(m_chosen);
    Close();
}

void GUI_UnitSelectionPopup::Block::OnUpdatedBlock(const Row& row) {
    const ObjID unit(row.candidate.unit);
    GUI_UnitSlot& card = unitSlot->Show(unit, {.count = row.candidate.left, .card = UnitCard::ByType});
    // A candidate with none left shows no number at all instead of a zero.
    card.ShowCount(row.candidate.left > 0);
    card.SetGrayScale(row.dimmed);
    lblName->text = Util::GetNameFrom(unit);
    listLblStat[0]->text = row.life;
    listLblStat[1]->text = row.damage;
    listLblStat[2]->text = row.defense;
    Show(goSelected, row.selected);
}

static const Named<GUI_UnitSelectionPopup> s_named;

}  // namespace game
