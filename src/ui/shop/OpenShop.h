// Opens a window of the shop if there is something to sell; otherwise tells the player why not.
//     OpenShop<GUI_ShopWindow>({.PackageKind = kind});
#pragma once
#include "platform/shop/PaymentManager.h"
#include "ui/system/GUIScene.h"

namespace game {

struct ShopParam {  // the PARAM of GUI_ShopWindow, GUI_S1Shop and GUI_WeeklyShop
    int PackageKind = 0;
    bool IsBackgroudLoading = false;
    int historyCount = 0;
    int TabGroup = 0;  // the tab to open if PackageKind is 0; only for GUI_ShopWindow
};
template <class Window>
Window* OpenShop(ShopParam param = {}) {  // null when it didn't open
    return PaymentManager::CanOpenShop() ? Open<Window>(Param(std::move(param))) : nullptr;
}

}  // namespace game
