/*
 * Steps through the given pieces with an index that wraps at both ends, lets the card draw the
 * current one, and closes when there is nothing to draw.
 */
#include "ui/items/GUI_EquipmentInfoPopup.h"

#include "engine/Named.h"

namespace game {

void GUI_EquipmentInfoPopup::OnBuilt() {
    TakeParam(m_param, &GUI_EquipmentInfoPopup::Begin);
    Draws(&GUI_EquipmentInfoPopup::ShowPiece);
    BindControlEvent(m_BtnNextTire, &GUI_EquipmentInfoPopup::OnClickTurn, 1);
    BindControlEvent(m_BtnPreTire, &GUI_EquipmentInfoPopup::OnClickTurn, -1);
}
void GUI_EquipmentInfoPopup::Begin() {
    // The next list may be shorter, so an index kept from the last one could lie past its end.
    m_shown = 0;
}

void GUI_EquipmentInfoPopup::ShowPiece() {
    const auto& pieces = m_param.pieces;
    // The test for an empty list has to come first, because the index is valid only if there is a
    // piece.
    if (pieces.empty() || !card->Show(pieces[static_cast<std::size_t>(m_shown)])) return Close();
    Show(m_BtnPreTire, pieces.size() > 1);
    Show(m_BtnNextTire, pieces.size() > 1);
}
void GUI_EquipmentInfoPopup::OnClickTurn(int step) {
    const int count = static_cast<int>(m_param.pieces.size());
    // Adding count keeps the sum from being negative: at the first of 3 pieces, a step of -1 gives
    // (0 + 3 - 1) % 3 = 2, the last one.
    m_shown = (m_shown + count + step) % count;
    ShowPiece();
}

static const Named<GUI_EquipmentInfoPopup> s_named;

}  // namespace game
