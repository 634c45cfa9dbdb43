// The shop's windows open only once there is something to sell; else the player hears why not.
//     OpenShop<GUI_ShopWindow>({.PackageKind = kind});
#pragma once
#include "platform/shop/PaymentManager.h"
#include "ui/system/GUIScene.h"

namespace game {

struct ShopParam {  // the PARAM of GUI_ShopWindow, GUI_S1Shop and GUI_WeeklyShop
    int PackageKind = 0;
    bool IsBackgroudLoading = false;
    int historyCount = 0;
    int TabGroup = 0;  // without a package: the tab that has this group; of GUI_ShopWindow alone
};
template <class Window>
Window* OpenShop(ShopParam param = {}) {  // null when it didn't open
    return PaymentManager::CanOpenShop() ? Open<Window>(Param(std::move(param))) : nullptr;
}

}  // namespace game
