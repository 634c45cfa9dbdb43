/*
 * Fills the menu with the notices of type NPC and selects the first one. The rows are rebuilt from
 * the container on each ShowNotices, so an earlier selection or scroll position isn't kept.
 */
#include "ui/messages/GUI_ObeliskPopup.h"

#include "engine/Named.h"
#include "model/User.h"
#include "model/player/SystemNoticeContainer.h"

namespace game {

void GUI_ObeliskPopup::OnBuilt() {
    Draws(&GUI_ObeliskPopup::ShowNotices, {ID::DATA_BASE_INFO_SYSTEM_NOTICE});
    m_closeButtons = {btn_Close};
    BindControlToOnPlaySfx(*btn_Web, btn_Web->onClick);  // the button only plays its sound
    sheet_Menu->m_selectStyle = UISheet::eStyle::SingleSelect;
}

void GUI_ObeliskPopup::ShowNotices() {
    std::vector<ItemData> rows;
    for (const auto& [id, notice] : User::SystemNoticeContainer().Repository()) {
        if (notice->noticeType == NOTICE_TYPE::NPC) rows.push_back({id});
    }
    sheet_Menu->SetItems<Block>(std::move(rows));
    sheet_Menu->SetViewPositionToItemAt(0);
    sheet_Menu->SelectItemAt(0);
}

void GUI_ObeliskPopup::Block::OnUpdatedBlock(const ItemData& item) {
    // The row has only the ID, and the notice may have left the container since the list was made.
    // In that case the label is left as it is.
    if (User::SystemNoticeContainer().Contains(item.l_NoticeID)) lbl_Title->text = std::to_string(item.l_NoticeID);
}

static const Named<GUI_ObeliskPopup> s_named;

}  // namespace game
