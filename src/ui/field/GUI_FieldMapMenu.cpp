/*
 * Shows the menu's buttons only on the field stage and while SeamlessManager shows no models.
 * CheckEnable makes that decision, both when the menu is drawn and when the show level changes.
 * The icon switches keep no state here: they read and write the icon set held by SeamlessManager.
 */
#include "ui/field/GUI_FieldMapMenu.h"

#include "core/GameFlow.h"
#include "engine/Named.h"
#include "events/ClientEvents.h"
#include "ui/controls/Controls.h"
#include "ui/system/GUIScene.h"
#include "world/earth/EarthMap.h"
#include "world/field/SeamlessManager.h"

namespace game {

void GUI_FieldMapMenu::OnBuilt() {
    using Me = GUI_FieldMapMenu;
    Draws(&Me::ShowSwitches);
    Draws(&Me::CheckEnable);
    BindControlEvent(m_btnMapMenu, &Me::OnClickMapMenu);
    BindControlEvent(m_btnServerList, &Me::OnClickServerList);
    BindControlEvent(m_btnCityMenu, &Me::OnClickCityMenu);
    BindControlEvent(m_btnGuildAlliance, &Me::OnClickAlliance);
    BindControlEvent(m_btnGuildTower, &Me::OnClickTower);
    SeamlessManager::ShowLevelChanged.add({this, &Me::OnShowLevelChanged});
}
void GUI_FieldMapMenu::OnOpened(const Param&) {
    // The switches start folded away at each opening; only a touch on m_btnMapMenu unfolds them.
    Show(m_RootMenuInfo, false);
}

void GUI_FieldMapMenu::CheckEnable() {
    const bool isFar = GameFlow::IsAt(StageType::StageField) && !SeamlessManager::ShowsModels();
    Show(m_RootMapMenu, isFar);
    Show(m_RootServerList, isFar);
    Show(m_RootCityMenu, isFar);
    // Zooming in folds the switches too, and zooming out again leaves them folded.
    if (!isFar) Show(m_RootMenuInfo, false);
}
void GUI_FieldMapMenu::OnShowLevelChanged(const ZoomParam&) {
    // The subscription is made once in OnBuilt, so a change may arrive while the menu isn't open.
    if (IsOpened()) CheckEnable();
}

void GUI_FieldMapMenu::ShowSwitches() {
    Show(m_spriteAlliance, SeamlessManager::ActiveIcons().bGuild_Alliance);
    Show(m_spriteGuildTower, SeamlessManager::ActiveIcons().bGuild_Tower);
}
void GUI_FieldMapMenu::OnClickAlliance() {
    // A copy of the whole set is changed and handed back, so the other icons keep their setting.
    auto icons = SeamlessManager::ActiveIcons();
    icons.bGuild_Alliance = !icons.bGuild_Alliance;
    SeamlessManager::SetActiveIcons(icons);
    ShowSwitches();
}
void GUI_FieldMapMenu::OnClickTower() {
    auto icons = SeamlessManager::ActiveIcons();
    icons.bGuild_Tower = !icons.bGuild_Tower;
    SeamlessManager::SetActiveIcons(icons);
    ShowSwitches();
}

void GUI_FieldMapMenu::OnClickMapMenu() {
    Show(m_RootMenuInfo, !m_RootMenuInfo->activeSelf());
}
void GUI_FieldMapMenu::OnClickServerList() {
    EarthMap::Open();
}
void GUI_FieldMapMenu::OnClickCityMenu() {
    GuiScene()->OpenDisplay("GUI_CityListWindow");
}

static const Named<GUI_FieldMapMenu> s_named;

}  // namespace game
