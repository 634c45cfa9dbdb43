/*
 * Fills the order buttons from the operations list, by position, and turns a touch into the order
 * of that slot. OnClickSlot hands it to the virtual OnClickOrder, which goes on to RunOrder unless
 * a subclass steps in. m_lastOrder carries the choice into OnClosed, where NoneOrder means that no
 * order was given.
 */
#include "ui/hud/GUI_HUDObjectMenu.h"

#include "core/EnumNames.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "ui/system/WorldGUIManager.h"
#include "ui/troops/GUI_UnitProductWindow.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_HUDObjectMenu::OnBuilt() {
    using Me = GUI_HUDObjectMenu;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    for (std::size_t i = 0; i < m_orders.size(); ++i) {
        BindControlEvent(m_orders[i].btnOrder, &Me::OnClickSlot, static_cast<int>(i));
        UnbindControlToOnPlaySfx(*m_orders[i].btnOrder);  // the sound comes when the order is given
    }
}
void GUI_HUDObjectMenu::OnOpened(const Param&) {
    // An order left from the previous opening would make OnClosed take this one for answered too.
    m_lastOrder = eWorldObjectOrder::NoneOrder;
    animator->play("gui_hudfieldobjectmenu");
}

eWorldObjectOrder GUI_HUDObjectMenu::OrderAt(std::size_t slot) const {
    // The list may be shorter than the row of buttons: with four operations, slots 4 and 5 give
    // NoneOrder and ShowAll hides them.
    return slot < m_param.operations.size() ? m_param.operations[slot] : eWorldObjectOrder::NoneOrder;
}
void GUI_HUDObjectMenu::ShowAll() {
    for (std::size_t i = 0; i < m_orders.size(); ++i) {
        const eWorldObjectOrder order = OrderAt(i);
        const auto* const row = CLIENT_WORLDOBJECTORDER_INFO::Instance().GetTABLE(EnumText(order));
        m_orders.objectAt(i).setActive(order != eWorldObjectOrder::NoneOrder);
        if (!row) continue;
        Util::SpriteTo(m_orders[i].sprIcon, row->IconSpriteKey);
        Util::TextTo(m_orders[i].lblName, row->NameKey);
        Show(m_orders[i].sprDimmed, WorldObject() && WorldObject()->IsOrderDimmed(order));
    }
}
Button* GUI_HUDObjectMenu::GetOrderButton(eWorldObjectOrder order) const {
    for (std::size_t i = 0; i < m_orders.size(); ++i) {
        if (OrderAt(i) == order) return m_orders[i].btnOrder;
    }
    return nullptr;
}

void GUI_HUDObjectMenu::OnClickSlot(int slot) {
    const eWorldObjectOrder order = OrderAt(static_cast<std::size_t>(slot));
    if (order != eWorldObjectOrder::NoneOrder) OnClickOrder(order);
}
void GUI_HUDObjectMenu::RunOrder(eWorldObjectOrder order) {
    // Read before the order is given, so that the log names the right object even if the order
    // closes this menu.
    const ObjID target = OwnerObjID();
    m_lastOrder = order;  // set first, as the order may close this menu
    GiveOrder(order);
    LogTouch(target, order);
    // ManageHeroes is the one order without the click sound here.
    if (order != eWorldObjectOrder::ManageHeroes) SoundManager::Play_SFX(kClickSound);
    GUIScene::WorldGUIManager()->CloseWorldObjectMenu();
}
void GUI_HUDObjectMenu::OnClosed(bool) {
    // The aircraft that a mission has chosen is forgotten once the player closes the menu without an order.
    if (m_lastOrder == eWorldObjectOrder::NoneOrder) GUI_UnitProductWindow::ForgetReserved();
}

}  // namespace game
