/*
 * Shows the worn piece beside the chosen one and sends the swap request on a click. The popup
 * doesn't close on the click but when the equipment slot data changes.
 */
#include "ui/items/GUI_EquipChangePopup.h"

#include "engine/Named.h"
#include "model/User.h"
#include "model/items/EquipInventoryContainer.h"
#include "model/items/EquipmentSlotContainer.h"
#include "net/proto/GS_COMMANDER.h"
#include "requests/Heroes.h"

namespace game {

void GUI_EquipChangePopup::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_EquipChangePopup::ShowAll);
    m_closeButtons.emplace_back(btnCancel);
    BindControlEvent(btnExecEquip, &GUI_EquipChangePopup::OnClickSwap);
    ReceiveGameEvent(ID::DATA_BASE_INFO_EQUIPMENT_SLOT, &GUI_EquipChangePopup::OnSwapped);
}
void GUI_EquipChangePopup::ShowAll() {
    const auto before = User::EquipInventoryContainer().GetData(m_param.detach);
    const auto after = User::EquipInventoryContainer().GetData(m_param.attach);
    const bool isWorn = User::EquipmentSlotContainer().Contains(m_param.detach);
    // The checks run from left to right, so neither piece is dereferenced when it is null. A piece
    // that has been taken off or has left the inventory closes the popup.
    if (!isWorn || !before || !after || !worn->Show(*before) || !chosen->Show(*after)) Close();
}
void GUI_EquipChangePopup::OnClickSwap() {
    AskOnce<proto::GS_COMMANDER_INVEN_EQUIP_ACK>(SendHandle::SendGS_COMMANDER_INVEN_EQUIP_REQ, m_param.attach,
                                                 m_param.detach);
}

static const Named<GUI_EquipChangePopup> s_named;

}  // namespace game
