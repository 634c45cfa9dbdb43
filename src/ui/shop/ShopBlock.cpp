/*
 * Keeps the shop windows blocked while at least one ShopBlock holds on. All blocks share s_count:
 * the first one switches the windows' objects on, and the last to let go, by destruction or
 * timeout, switches them off.
 */
#include "platform/shop/ShopBlock.h"

#include <utility>

#include "ui/system/GUIDisplayBase.h"
#include "ui/system/GUIDisplaySetting.h"
#include "ui/system/GUIScene.h"

namespace game {

static int s_count = 0;

static void Block(bool isBlocked) {
    GUIScene* const scene = GUIScene::Instance();
    if (!scene) return;
    for (const std::string_view id : {"GUI_RechargeGemPopup", "GUI_ShopWindow", "GUI_WeeklyShop", "GUI_MailBoxWindow",
                                      "GUI_FlashSalePopup", "GUI_S1Shop", "GUI_HonorCashPopup"}) {
        const GUIDisplayBase* const window = scene->GetDisplay(id);
        // Blocking skips closed windows, but unblocking reaches each existing one, since a window
        // may have closed in the meantime.
        if (!window || (isBlocked && !window->IsOpening() && !window->IsOpened())) continue;
        if (GUIDisplaySetting* const setting = window->DisplaySetting()) setting->ActivateObjects(isBlocked);
        if (isBlocked && id == "GUI_RechargeGemPopup") return;  // it covers the other windows
    }
}

ShopBlock::ShopBlock() : m_isShown(true), m_timeout(engine::after(60, [this] { LetGo(); })) {
    if (s_count++ == 0) Block(true);
}
ShopBlock::~ShopBlock() {
    // The timer's callback uses this object, so it is ended first.
    m_timeout.end();
    LetGo();
}
void ShopBlock::LetGo() {
    // The exchange lets each block count down only once, even if the destructor follows a timeout.
    if (std::exchange(m_isShown, false) && --s_count == 0) Block(false);
}
bool ShopBlock::IsShown() {
    return s_count > 0;
}

}  // namespace game
