// The plate with a building's level, which also says whether the player could raise it now.
#pragma once
#include "engine/Bound.h"
#include "engine/Renderer.h"
#include "events/PlayEvents.h"

namespace game {

class InstancingBuildingLevels final : public engine::Component {
public:
    engine::Link<engine::Renderer> _renderer{"_renderer"};
    engine::Link<engine::SceneObject> backGround{"backGround"};
    engine::Setting<int> buildingKind{"buildingKind"};  // 0: the building at buildingPosition
    engine::Setting<int> buildingPosition{"buildingPosition"};

    void awake() override;
    void onEnable() override { ShowUnlessTaught(); }

private:
    void OnHide(const DISPATCH_HIDE_BUILDING_LV& event) { Show(event.IsShow); }
    void Refresh() { Show(true); }
    void ShowUnlessTaught();        // no number during the first tutorials, which show it when they need it
    void Show(bool isNumberShown);  // until the next event
};

}  // namespace game
