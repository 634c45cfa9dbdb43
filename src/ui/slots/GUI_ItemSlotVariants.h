// Item slots with only one look, each with its own template. Windows use GUI_ItemSlot, which has all looks.
#pragma once
#include "ui/slots/GUI_ItemSlot.h"

namespace game {

struct GUI_ItemSlot2 final : GUI_ItemSlot {
    GUI_ItemSlot2() : GUI_ItemSlot(UIType::ITEM) {}
};
struct GUI_ItemSlotHeroPiece final : GUI_ItemSlot {
    GUI_ItemSlotHeroPiece() : GUI_ItemSlot(UIType::HERO_PIECE) {}
};
struct GUI_ItemSlotEquipment final : GUI_ItemSlot {
    GUI_ItemSlotEquipment() : GUI_ItemSlot(UIType::EQUIP_NORMAL) {}
};
struct GUI_ItemSlotEquipmentBig final : GUI_ItemSlot {
    GUI_ItemSlotEquipmentBig() : GUI_ItemSlot(UIType::EQUIP_BIG) {}
};

}  // namespace game
