/*
 * Puts the guild's tag and name into the title bar that each such window opens for itself.
 */
#include "ui/guild/OwnGuildWindow.h"

#include "data/shown/NameTag.h"
#include "model/guild/GuildBaseInfo.h"
#include "model/guild/MyGuild.h"
#include "ui/system/GUIScene.h"

namespace game {

std::string OwnGuildWindow::MainTitle() const {
    return Util::MakeNameTagText("", MyGuild::BaseInfo().GuildNick, MyGuild::BaseInfo().GuildName);
}
void OwnGuildWindow::OnOpened(const Param&) {
    Open<GUI_WindowTitleMenuBar>({.targetDisplay = *this, .style = eWindowTitleMenuBarStyle::BackGroundOnly});
}
void OwnGuildWindow::ShowTitle() {
    // A closed window must not bring up the title bar, so callers needn't check first.
    if (!IsOpened()) return;
    Open<GUI_WindowTitleMenuBar>(
        {.targetDisplay = *this, .justRefresh = true, .style = eWindowTitleMenuBarStyle::BackGroundOnly});
}

}  // namespace game
