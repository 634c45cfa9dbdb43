/*
 * Opens neither a tab nor a package and clears no items; the arguments are dropped after the call
 * to NotBuilt.
 */
#include "ui/shop/GUI_ShopWindow.h"

#include "pending/NotBuilt.h"

namespace game {

void GUI_ShopWindow::OpenTabGroup(int) {
    NotBuilt("GUI_ShopWindow::OpenTabGroup");
}
void GUI_ShopWindow::OpenPackage(std::int64_t) {
    NotBuilt("GUI_ShopWindow::OpenPackage");
}
void GUI_ShopWindow::ClearAllGUIItems() {
    NotBuilt("GUI_ShopWindow::ClearAllGUIItems");
}

}  // namespace game
