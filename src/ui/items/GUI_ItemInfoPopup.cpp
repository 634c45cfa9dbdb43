/*
 * Fills a slot, a name and a scrolling description from the single item passed in, and leaves the
 * controls untouched if that item is empty.
 */
#include "ui/items/GUI_ItemInfoPopup.h"

#include "engine/Named.h"
#include "model/items/EquipmentNames.h"
#include "ui/shop/GUI_Utility.h"

namespace game {

void GUI_ItemInfoPopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_ItemInfoPopup::ShowItem);
}
void GUI_ItemInfoPopup::ShowItem() {
    const ObjID& item = m_param.objID;
    if (item.IsEmpty()) return;
    // Otherwise a new text could start scrolled down.
    m_svContents->resetPosition();
    m_lblTitleName->text = Util::GetObjIDName(item);
    m_lblContents->text = GUI_Utility::GetItemNameDesc(item.ContentID());
    (*m_slot)->Make(item);
}

static const Named<GUI_ItemInfoPopup> s_named;

}  // namespace game
