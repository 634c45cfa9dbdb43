/*
 * Shows received contents in one sheet, lucky ones first, after merging each list by itself. A
 * content found in both lists therefore has two rows, and only the first is marked.
 */
#include "ui/items/GUI_ItemListPopup.h"

#include <algorithm>

#include "data/shown/LocalizedText.h"
#include "engine/Named.h"

namespace game {

void GUI_ItemListPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_ItemListPopup::ShowAll);
    BindControlEvent(m_btn_Click, &GUI_ItemListPopup::OnClickOk);
}

// Contents that appear several times in the same amount share a row.
static std::vector<ListedContent> Merged(const std::vector<ObjID>& contents, bool isLucky) {
    std::vector<ListedContent> merged;
    for (ListedContent& row : ListContents(contents)) {
        const auto same = std::ranges::find(merged, row.content, &ListedContent::content);
        if (same == merged.end()) {
            row.isLucky = isLucky;
            merged.push_back(row);
        } else if (row.content.Category() != EnumCategory::Equipment) {
            same->count += row.count;
        }
    }
    return merged;
}

void GUI_ItemListPopup::ShowAll() {
    m_lbl_Title->text = m_param.m_Title;
    m_lbl_SubTitle->text =
        m_param.m_SubTitle.empty() ? Util::Text("COMMON_REWARD_LIST_POPUP_NOTICE") : m_param.m_SubTitle;
    // SetItems must come first, since it replaces the old rows and AddItems appends to them.
    m_Sheet->SetItems<ListedContentBlock>(Merged(m_param.luckyList, true));
    m_Sheet->AddItems<ListedContentBlock>(Merged(m_param.m_ItemIDList, false));
    m_Sheet->SetViewPositionToItemAt(0);
}
void GUI_ItemListPopup::OnClickOk() {
    // The callback is copied first, so that it can run after the popup has closed.
    const auto then = m_param.m_OKCallBack;
    Close();
    if (then) then();
}

static const Named<GUI_ItemListPopup> s_named;

}  // namespace game
