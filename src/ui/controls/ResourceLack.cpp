/*
 * Sends a player who is short of something to the gold shop or to the item window, and sets up the
 * way back. GotoResourceRequirement clears the screen, has OpenResourceSource choose and open the
 * window, and then fills the history.
 */
#include "ui/controls/ResourceLack.h"

#include <algorithm>

#include "platform/shop/PaymentManager.h"
#include "ui/items/GUI_ItemUseWindow.h"
#include "ui/shop/GUI_ShopWindow.h"
#include "ui/system/GUIScene.h"
#include "ui/system/HistoryManager.h"

namespace game {

void Util::GotoResourceRequirement(EnumResourcePoint lacking, const ObjID& requirement,
                                   const std::vector<MessageBox::WayBack>& way) {
    GUIScene* scene = GUIScene::Instance();
    if (!scene) return;
    if (lacking == EnumResourcePoint::Gold && !PaymentManager::CanOpenShop()) return;  // the player has been told why
    scene->CloseAllWindowExceptMainScreenWindows();
    const auto known = [&](const MessageBox::WayBack& step) { return scene->CreateDisplay(step.displayID) != nullptr; };
    if (!std::ranges::all_of(way, known)) return;
    const ObjID unknown(EnumCategory::Resource, lacking);  // the caller doesn't say how much is lacking
    // The last window isn't counted: a way of three windows gives 2. An empty requirement is
    // replaced, because OpenResourceSource would take it for RESOURCE_CHARGE.
    OpenResourceSource(lacking, requirement.IsEmpty() ? unknown : requirement, static_cast<int>(way.size()) - 1);
    // Pushed in the order of `way`, so the last window ends on top of the history.
    for (const auto& [displayID, param] : way) HistoryManager::Instance().Push_History(displayID, param);
}

void Util::OpenResourceSource(EnumResourcePoint lacking, const ObjID& requirement, int historyCount) {
    using enum GUI_ItemUseWindow::OpenType;
    if (lacking == EnumResourcePoint::Gold) {
        return GUI_ShopWindow::OpenTabGroup(GroupCode::GOLD_SHOP, historyCount);
    }
    Open<GUI_ItemUseWindow>({.eOpenType = requirement.IsEmpty() ? RESOURCE_CHARGE : RESOURCE_LACK,
                             .eTabCategory = lacking,
                             .requirement = requirement,
                             .nHistoryCount = historyCount});
}

}  // namespace game
