/*
 * Counts down the time left of the shield restriction task and closes itself when that runs out.
 */
#include "ui/main/GUI_WarProtectionPopup.h"

#include "data/shown/LocalizedSprite.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/player/CShieldHelper.h"
#include "model/tasks/UserTimedTaskManager.h"

namespace game {

void GUI_WarProtectionPopup::OnBuilt() {
    using Me = GUI_WarProtectionPopup;
    Draws(&Me::ShowAll);
    // Runs more often than once a second, so that a new second appears at most about 0.3 seconds
    // late.
    Every(300ms, &Me::ShowTime);
}
void GUI_WarProtectionPopup::ShowAll() {
    Util::SpriteTo(m_sprIcon, "BOTTOM_MENU_PROTECT_BLOCK");
    ShowTime();
}
void GUI_WarProtectionPopup::ShowTime() {
    const TimeSpan left(UserTimedTaskManager::GetRemainedTime(CShieldHelper::GetShieldRestrictTask().get()));
    // Also applies to the first drawing, so the popup closes right away if no time is left.
    if (left <= TimeSpan()) return Close();
    m_lblTime->text = Util::TimeSpanToDigitalString(left);
}

static const Named<GUI_WarProtectionPopup> s_named;

}  // namespace game
