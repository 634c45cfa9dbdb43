/*
 * Finds the most urgent kind of march that isn't muted and shows it as a colour, with a sound for
 * hostile ones. CheckOpenAlertScreen opens or closes the window from outside; once open, it checks
 * again whenever field tasks change and closes itself when nothing is left. m_shown holds the last
 * type, so that an unchanged threat doesn't sound again.
 */
#include "ui/main/GUI_AlertBgScreen.h"

#include <algorithm>

#include "core/content/Defines.h"
#include "data/local/FTLocalOptions.h"
#include "data/shown/FontColor.h"
#include "engine/Named.h"
#include "model/field/BattleLists.h"
#include "ui/system/GUIScene.h"
#include "world/sound/SoundManager.h"

namespace game {

using AlertType = GUI_AlertBgScreen::AlertType;

struct AlertKind {
    UserBattle list;
    AlertType type;
};
static constexpr AlertKind kKinds[] = {
    // the first list with a march decides
    {UserBattle::AttackToMe, AlertType::ENEMY},     {UserBattle::AttackToGuildBuilding, AlertType::ENEMY},
    {UserBattle::InvaderEvent, AlertType::INVADER}, {UserBattle::RallyJoinToMe, AlertType::ALLY},
    {UserBattle::SupportToMe, AlertType::ALLY},
};

AlertType GUI_AlertBgScreen::CheckAlertType() {
    const auto isHeard = [](const FieldTaskContainer::Task& march) {
        const auto* const option = FTLocalOptions::Get(march->MyObjID.DatabaseID());
        // A march without stored options counts as not muted.
        return !option || option->AlarmMute == 0;
    };
    for (const auto& [list, type] : kKinds) {
        if (std::ranges::any_of(Util::GetUserBattleList(list), isHeard)) return type;
    }
    return AlertType::NONE;
}

void GUI_AlertBgScreen::CheckOpenAlertScreen() {
    if (CheckAlertType() != AlertType::NONE) {
        // Closing needs an existing scene; without one, there is nothing to do.
        Open<GUI_AlertBgScreen>();
    } else if (GUIScene* const scene = GUIScene::Instance()) {
        scene->CloseDisplay<GUI_AlertBgScreen>();
    }
}

void GUI_AlertBgScreen::OnBuilt() {
    Draws(&GUI_AlertBgScreen::ShowAlert, {ID::DATA_BASE_INFO_FIELDTASK});
}
void GUI_AlertBgScreen::OnOpened(const Param&) {
    // CheckOpenAlertScreen can close the window while m_shown still holds a threat; without this
    // reset, the same threat after reopening wouldn't count as new.
    m_shown = AlertType::NONE;
}

void GUI_AlertBgScreen::ShowAlert() {
    constexpr int kSeconds = 10;  // between two alarms, whatever they are about
    const AlertType before = std::exchange(m_shown, CheckAlertType());
    if (m_shown == AlertType::NONE) return Close();
    sprAlert->setColorNoAlpha(m_shown == AlertType::ENEMY     ? Util::MakeRGBToColor(0xFF0000)
                              : m_shown == AlertType::INVADER ? Util::MakeRGBToColor(0xFF7F00)
                                                              : Util::MakeRGBToColor(0x28A2FF));
    // A change from INVADER to ENEMY counts as new too. An alarm held back by the interval isn't
    // made up for on the next refresh, since m_shown has already changed.
    const bool isAlarm = m_shown != before && m_shown != AlertType::ALLY;
    if (!isAlarm || !SoundManager::CanPlayIntervalSound(Defines::SFX_BATTLE_ATTACK_ALARM, kSeconds)) return;
    SoundManager::RefreshIntervalSound(Defines::SFX_BATTLE_ATTACK_ALARM);
    SoundManager::Play_SFX(Defines::SFX_BATTLE_ATTACK_ALARM);
}

static const Named<GUI_AlertBgScreen> s_named;

}  // namespace game
