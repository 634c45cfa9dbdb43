// The lights around a reward's tile: for what luck has added, and for what is rare.
//     ShowSplendour(slot.wrapper->SLOT(), reward, isGreat);
#pragma once
#include "ui/slots/GUI_ItemSlot.h"

namespace game {

void ShowSplendour(GUI_ItemSlot& slot, const ObjID& reward,
                   bool isGreat);  // in place of the last; mostly there is none

}  // namespace game
