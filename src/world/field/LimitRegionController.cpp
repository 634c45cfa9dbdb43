#include "world/field/LimitRegionController.h"

#include "engine/Timer.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"
#include "world/GameCameraController.h"
#include "world/camera/CamComponent_Seamless.h"

namespace game {

void LimitRegionController::onEnable() {
    constexpr double kInterval = 1;
    Refresh();
    every(kInterval, [this] { Refresh(); });
}
void LimitRegionController::Refresh() {
    constexpr float kLowest = -10, kHighest = 1034;  // a little beyond the map
    const auto edge = Field::LockRegionManager().GetEdgeLimitRegion();
    const auto width = static_cast<float>(edge ? edge->CurrSize() : 0);
    AreaScale->SetRescale(width);
    WarrningLine->setActive(edge && !edge->IsMaximum());
    auto& view = GameCameraController::Find<CamComponent_Seamless>();
    view.BoundMin = {kLowest + width, 0, kLowest + width};
    view.BoundMax = {kHighest - width, 0, kHighest - width};
}

}  // namespace game
