// The name over a building of the home base. It shows while the player drags the camera, and at once when he taps a
// building of its kind.
#pragma once
#include "engine/Animator.h"
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"

namespace game {

class GUI_HUDTerritoryNamePlate final : public BillboardDisplay {
public:
    using PARAM = Plate::BuildingName;
    Bound<SceneObject> obj_name{"obj_name"};
    Bound<Label> m_lblName{"obj_name/m_lblName"};
    Bound<Animator> anim_nameFadeInOut{"obj_name"};

    bool ShowName() const { return obj_name->active(); }

protected:
    void OnBuilt() override;
    void OnRefreshed(const Param& param, bool opening) override;

private:
    void ShowAll();
    void ShowNameImmediate(bool show);
    void FadeIn();
    void FadeOut();
    Routine Hide();
    RoutineHandle m_hiding;
    bool m_isFading = false;  // the name is fading out
};

}  // namespace game
