/*
 * Turns the current width of the edge region into a frame and into bounds for the field's camera,
 * when enabled and then each second. CloseLimitRegionPosition doesn't depend on that cycle: it
 * reads the region and the camera anew.
 */
#include "world/field/LimitRegionController.h"

#include <cmath>

#include "engine/Timer.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"

namespace game {

void LimitRegionController::onEnable() {
    constexpr double kInterval = 1;
    Refresh();
    every(kInterval, [this] { Refresh(); });
}
void LimitRegionController::Refresh() {
    constexpr float kLowest = -10, kHighest = 1034;  // a little beyond the map
    const auto edge = Field::LockRegionManager().GetEdgeLimitRegion();
    // Without an edge region the width is 0, the line is hidden and the view may range from -10 to
    // 1034. A width of 100 narrows that to 90 to 934.
    const auto width = static_cast<float>(edge ? edge->CurrSize() : 0);
    AreaScale->SetRescale(width);
    WarrningLine->setActive(edge && !edge->IsMaximum());
    auto& view = GameCameraController::Find<CamComponent_Seamless>();
    view.BoundMin = {kLowest + width, 0, kLowest + width};
    view.BoundMax = {kHighest - width, 0, kHighest - width};
}

std::optional<FieldCell> LimitRegionController::CloseLimitRegionPosition() {
    const auto edge = Field::LockRegionManager().GetEdgeLimitRegion();
    if (!edge) return {};
    const Vec3 ground = GameCameraController::CamGroundPosition();
    const FieldCell view{static_cast<int>(std::ceil(ground.x)), static_cast<int>(std::ceil(ground.z))};
    const int width = edge->CurrSize(), beyond = FieldCell::kMapSize - width;
    const auto nearer = [&](int to) { return std::abs(width - to) < std::abs(beyond - to) ? width : beyond; };
    const int x = nearer(view.x), y = nearer(view.y);
    // Only the coordinate with the shorter way moves. With width 100 and `beyond` 900, a view at
    // (130, 400) has 30 cells to x = 100 and 300 to y = 100, so the result is (100, 400).
    return std::abs(x - view.x) < std::abs(y - view.y) ? FieldCell{x, view.y} : FieldCell{view.x, y};
}

}  // namespace game
