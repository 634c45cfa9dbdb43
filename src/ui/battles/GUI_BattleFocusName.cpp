/*
 * Opens a window with one name, waits for its animation and closes it again.
 */
#include "ui/battles/GUI_BattleFocusName.h"

#include "core/scene/AnimatorExtension.h"
#include "engine/Named.h"
#include "ui/system/GUIScene.h"

namespace game {

Routine GUI_BattleFocusName::Tell(std::string name) {
    const Ref<GUI_BattleFocusName> window = Open<GUI_BattleFocusName>({.FocusName = std::move(name)});
    if (!window) co_return;
    co_await Play(window->aniFocusName, "fx_ui_battlefocusname");
    // The window may have gone during the animation, so it is tested again.
    if (window) window->Close();
}

void GUI_BattleFocusName::OnBuilt() {
    NeedParam(m_param);
    Draws(&GUI_BattleFocusName::ShowName);
}

static const Named<GUI_BattleFocusName> s_named;

}  // namespace game
