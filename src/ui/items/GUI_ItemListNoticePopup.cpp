/*
 * Lists the contents of one or more boxes and, if letsChoose is set, remembers the tapped row in
 * m_chosen until the player confirms. Each tap redraws the whole list, which moves the mark and
 * enables the button.
 */
#include "ui/items/GUI_ItemListNoticePopup.h"

#include "engine/Named.h"
#include "ui/controls/Controls.h"

namespace game {

void GUI_ItemListNoticePopup::OnBuilt() {
    TakeParam(m_param, &GUI_ItemListNoticePopup::Begin);
    Draws(&GUI_ItemListNoticePopup::ShowAll);
    BindSheetEvent(sheet_Item, eSheetEvent::ItemClicked, &GUI_ItemListNoticePopup::OnClickRow);
    BindControlEvent(btn_Confirm, &GUI_ItemListNoticePopup::OnClickConfirm);
}
// Without this, a choice from an earlier opening would still be selected.
void GUI_ItemListNoticePopup::Begin() {
    m_chosen = {};
}

void GUI_ItemListNoticePopup::ShowAll() {
    lbl_Title->text = m_param.title;
    lbl_Desc->text = m_param.desc;
    lbl_Button->text = m_param.button;
    go_Effect->setActive(m_param.letsChoose);
    std::vector<ListedContent> rows = ListContents(m_param.contents);
    for (ListedContent& row : rows) {
        // Amounts are for all boxes together: 3 per box and 10 boxes show 30.
        row.count *= m_param.boxes;
        row.isSelected = row.content == m_chosen;
        if (row.content.Category() == EnumCategory::Equipment) row.level = row.content.Value1();
    }
    sheet_Item->ShowItems<ListedContentBlock>(std::move(rows), &ListedContent::content);
    // A list that is only read can be confirmed at once.
    SetUsable(btn_Confirm, !m_param.letsChoose || !m_chosen.IsEmpty());
}
void GUI_ItemListNoticePopup::OnClickRow(ListedContent& row) {
    if (!m_param.letsChoose) return;
    m_chosen = row.content;
    ShowAll();
}
void GUI_ItemListNoticePopup::OnClickConfirm() {
    // Both values are copied before closing, so the callback does not depend on the popup's state
    // afterwards.
    const auto then = m_param.onChosen;
    const ObjID chosen = m_chosen;
    Close();
    if (then) then(chosen);
}

static const Named<GUI_ItemListNoticePopup> s_named;

}  // namespace game
