// Menu of the field map while it is zoomed out so far that it shows icons: other servers, the cities, and switches for
// the icons of the player's guild.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

struct ZoomParam;

class GUI_FieldMapMenu final : public WindowDisplay {
public:
    Bound<SceneObject> m_RootMenuInfo{"m_RootMenuInfo"};  // switches for the icons
    Bound<SceneObject> m_RootMapMenu{"m_RootMapMenu"}, m_RootServerList{"m_RootServerList"};
    Bound<SceneObject> m_RootCityMenu{"m_RootCityMenu"};
    Bound<Button> m_btnMapMenu{"m_RootMapMenu/m_btnMapMenu"}, m_btnServerList{"m_RootServerList/m_btnServerList"};
    Bound<Button> m_btnCityMenu{"m_RootCityMenu/m_btnCityMenu"};
    Bound<Button> m_btnGuildAlliance{"m_RootMenuInfo/m_btnGuildAlliance"};
    Bound<Button> m_btnGuildTower{"m_RootMenuInfo/m_btnGuildTower"};
    Bound<Sprite> m_spriteAlliance{"m_RootMenuInfo/m_btnGuildAlliance/m_spriteAlliance"};
    Bound<Sprite> m_spriteGuildTower{"m_RootMenuInfo/m_btnGuildTower/m_spriteGuildTower"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void CheckEnable();
    void OnShowLevelChanged(const ZoomParam& zoom);
    void ShowSwitches();
    void OnClickMapMenu();
    void OnClickServerList();
    void OnClickCityMenu();
    void OnClickAlliance();
    void OnClickTower();
};

}  // namespace game
