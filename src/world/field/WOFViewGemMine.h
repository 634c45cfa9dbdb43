// A gem mine on the field map, and the effects of its harvest.
#pragma once
#include "model/field/FODGemMine.h"
#include "world/field/WOViewField.h"

namespace game {

class WOFViewGemMine final : public WOViewField {
public:
    Link<SceneObject> trFXRootHarvest{"trFXRootHarvest"};  // place of the harvest effect; none: the middle

    void awake() override;
    void OnGameEvent(std::string_view eventID, const EventParam& param) override;

protected:
    int MenuType() const override { return 1; }
    std::span<const eWorldObjectOrder> Orders() const override;
    void PlayClickSound() const override;
    void ShowPlates(WorldPlates& plates, bool isOnScreen) override;
};

}  // namespace game
