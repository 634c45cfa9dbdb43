// The plate with a building's level, which also says whether the player could raise it now.
#pragma once
#include "engine/Bound.h"
#include "engine/Renderer.h"

namespace game {

struct DISPATCH_HIDE_BUILDING_LV;

class InstancingBuildingLevels final : public engine::Component {
public:
    engine::Link<engine::Renderer> _renderer{"_renderer"};
    engine::Link<engine::SceneObject> backGround{"backGround"};
    engine::Setting<int> buildingKind{"buildingKind"};  // 0: whatever stands at the place
    engine::Setting<int> buildingPosition{"buildingPosition"};

    void Refresh();
    void awake() override;
    void onEnable() override { Refresh(); }

private:
    void OnHide(const DISPATCH_HIDE_BUILDING_LV& event);
    bool m_isHidden = false;
};

}  // namespace game
