// Lights up a reward's tile if the reward is rare or came by luck.
//     ShowSplendour(slot.wrapper->SLOT(), reward, isGreat);
#pragma once
#include "ui/slots/GUI_ItemSlot.h"

namespace game {

// Replaces the previous effect. Most rewards have none.
void ShowSplendour(GUI_ItemSlot& slot, const ObjID& reward, bool isGreat);

}  // namespace game
