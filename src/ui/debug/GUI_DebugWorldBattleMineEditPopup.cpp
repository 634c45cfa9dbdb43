#include "ui/debug/GUI_DebugWorldBattleMineEditPopup.h"

#include "engine/Named.h"

namespace game {

void GUI_DebugWorldBattleMineEditPopup::OnBuilt() {
    using Me = GUI_DebugWorldBattleMineEditPopup;
    pages.Bind(this, &Me::OnPage);
    pages.Tab(DEFAULT)->SetTitleText("Default\nMode");
    pages.Tab(EDIT)->SetTitleText("Edit\nMode");
    BindControlEvent(btnClose, &Me::Close, false);
}

static const Named<GUI_DebugWorldBattleMineEditPopup> s_named;

}  // namespace game
