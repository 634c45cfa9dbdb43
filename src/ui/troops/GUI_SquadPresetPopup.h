// Under which number the player keeps his line-up of squads.
//     Open<GUI_SquadPresetPopup>({[this](int preset) { … }});
#pragma once
#include <functional>

#include "engine/Bound.h"
#include "model/troops/SquadPresets.h"
#include "ui/system/PopupDisplay.h"

namespace game {

class GUI_SquadPresetPopup final : public PopupDisplay {
public:
    struct PARAM {
        std::function<void(int preset)> chosen;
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
