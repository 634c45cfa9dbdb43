#include "pending/NotBuilt.h"
#include "ui/hud/GUI_HUDObjectMenu.h"
#include "world/WorldObjectManager.h"

namespace game {

Button* GUI_HUDObjectMenu::GetOrderButton(eWorldObjectOrder) const {
    NotBuilt("GUI_HUDObjectMenu::GetOrderButton");
    return nullptr;
}
IWorldObjUI* WorldObjectManager::FindWorldObject(const ObjID&) {
    NotBuilt("WorldObjectManager::FindWorldObject");
    return nullptr;
}

}  // namespace game
