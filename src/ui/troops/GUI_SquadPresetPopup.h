// Asks under which number to save the player's line-up of squads.
//     Open<GUI_SquadPresetPopup>({{this, &GUI_X::SavePreset}});  // void SavePreset(int preset)
#pragma once
#include "engine/Bound.h"
#include "model/troops/SquadPresets.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SquadPresetPopup final : public PopupDisplay {
public:
    struct PARAM {
        Callable<void(int preset)> chosen;
    };
    struct PresetObject {
        Bound<Button> btn_Preset{"btn_Preset"};
        Bound<SceneObject> go_SetOn{"go_SetOn"}, go_NotSet{"go_NotSet"};
    };
    BoundGroups<PresetObject> PresetObjects{"PresetObjects", Util::CONST_PRESET_MAX};

protected:
    void OnBuilt() override;

private:
    void ShowAll();
    void OnClickPreset(int preset);
    PARAM m_param;
};

}  // namespace game
