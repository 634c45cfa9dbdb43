// Points to the player's base while it is outside the visible part of the field map. A touch moves the map back there.
#pragma once
#include "ui/system/WindowDisplay.h"

namespace game {

class GUI_FieldDirectionIndicator final : public WindowDisplay {
public:
    Bound<SceneObject> parent{"parent"};
    Bound<Button> btn_GotoBase{"parent/btn_GotoBase"};
    Bound<Label> lbl_Distance{"parent/lbl_Distance"};  // in cells
    Bound<Sprite> spr_Arrow{"parent/spr_Arrow"};
    Setting<float> pivotOffset{"pivotOffset", 1};  // from the base's cell to its middle

    void fixedUpdate() override;

protected:
    void OnBuilt() override;

private:
    void OnClickGotoBase();
};

}  // namespace game
