// Follows the button of an event, and remembers the way back to the event's page.
#include "core/Enums.h"
#include "core/Windows.h"
#include "core/content/Defines.h"
#include "model/events/MissionEventManager.h"
#include "model/missions/MissionWays.h"
#include "ui/events/GUI_EventWindow.h"
#include "ui/system/HistoryManager.h"
#include "world/sound/SoundManager.h"

namespace game {

// Gives an empty name for conditions without a sound of their own, which the caller takes as
// silence.
static std::string_view SoundOf(EnumMissionCategory condition) {
    switch (condition) {
        case EnumMissionCategory::HeroUpgrade:
            return Defines::SFX_UI_BUTTON_HERO;
        case EnumMissionCategory::KillMonster:
        case EnumMissionCategory::KillUser:
        case EnumMissionCategory::KillEmpire:
            return Defines::SFX_UI_BUTTON_CHANGE;
        case EnumMissionCategory::ProductPurchase:
            return Defines::SFX_UI_BUTTON_STORE;
        default:
            return {};
    }
}
// Goes to the place where the condition can be met, then closes the event window if it is open. An
// empty condition does nothing.
void MissionEventManager::MoveToTarget(const ObjID& condition, const ObjID& event) {
    if (condition.IsEmpty()) return;
    Util::GotoCompleteCondition(condition, false);
    const auto kind = condition.Category<EnumMissionCategory>();
    if (const std::string_view sound = SoundOf(kind); !sound.empty()) SoundManager::Play_SFX(sound);
    // Without the event window there is no page to return to, and none to close.
    if (!Windows::IsOpen("GUI_EventWindow")) return;
    // For these three kinds the window closes without a history entry, so the player isn't led
    // back to the event.
    const bool staysAway = kind == EnumMissionCategory::BuildingUpgrade || kind == EnumMissionCategory::KillMonster ||
                           kind == EnumMissionCategory::GoToField;
    if (!staysAway) {
        // The entry carries the event, so that the way back leads to the same page.
        HistoryManager::Instance().Push_History<GUI_EventWindow>(GUI_EventWindow::PARAM{.eventID = event});
    }
    Windows::Close("GUI_EventWindow");
}

}  // namespace game
