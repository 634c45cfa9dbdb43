#include "pending/NotBuilt.h"
#include "ui/GUIScene.h"

namespace game {

void GUIScene::OpenDefaultMainScreenWindows() {
    NotBuilt("GUIScene::OpenDefaultMainScreenWindows");
}
void GUIScene::CloseDefaultMainScreenWindows() {
    NotBuilt("GUIScene::CloseDefaultMainScreenWindows");
}

}  // namespace game
