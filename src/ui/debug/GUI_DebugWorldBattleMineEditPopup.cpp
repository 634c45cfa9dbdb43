#include "ui/debug/GUI_DebugWorldBattleMineEditPopup.h"

#include "engine/Named.h"

namespace game {

void GUI_DebugWorldBattleMineEditPopup::OnBuilt() {
    pages.Bind(this, &GUI_DebugWorldBattleMineEditPopup::OnPage);
    pages.Tab(DEFAULT)->SetTitleText("Default\nMode");
    pages.Tab(EDIT)->SetTitleText("Edit\nMode");
    BindControlEvent(btnClose, &GUI_DebugWorldBattleMineEditPopup::Close, false);
}

static const Named<GUI_DebugWorldBattleMineEditPopup> s_named;

}  // namespace game
