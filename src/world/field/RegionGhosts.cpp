/*
 * Moves two invisible objects once a second, one to the closed region that opens next and one to
 * the edge of the limit region, and tells WorldPlates whether to keep a plate on each. Follow gets
 * the places from the two region controllers; a missing place takes the plate away.
 */
#include "world/field/RegionGhosts.h"

#include "core/Enums.h"
#include "data/assets/MakeModel.h"
#include "engine/Camera.h"
#include "engine/Timer.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"
#include "world/WorldPlates.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/LimitRegionController.h"
#include "world/field/LockRegionController.h"

namespace game {
using enum Plate::RegionChange::BubleTextType;

static bool IsInMiddle(Vec3 place) {
    constexpr float kEdge = 0.2f;
    const Camera* const camera = GameCameraController::GetCurrentCamera();
    if (!camera || !dynamic_cast<CamComponent_Seamless*>(GameCameraController::CurCamComponet())) return false;
    const Vec3 at = camera->worldToViewport(place);
    // Viewport coordinates run from 0 to 1 across the view, so a place at (0.5, 0.75) is in the
    // middle and one at (0.5, 0.85) isn't.
    return at.z > 0 && kEdge < at.x && at.x < 1 - kEdge && kEdge < at.y && at.y < 1 - kEdge;
}

ObjID WOFViewGhostIsle::OID() const {
    return ObjID(EnumCategory::GhostIsle, 2, IsEdge ? 3 : 2);
}
void WOFViewGhostIsle::Follow(std::optional<FieldCell> place) {
    // Without a place the object stays where it was, but Keep is still called, with false.
    if (place) object().setPosition({place->x, 0, place->y});
    if (WorldPlates* const plates = WorldPlates::Instance()) {
        plates->Keep(this, place && IsInMiddle(object().position()),
                     Plate::RegionChange{IsEdge ? Buble_LimitRegion : Buble_UnLockRegion});
    }
}

void RegionGhosts::onEnable() {
    constexpr double kInterval = 1;
    // Both ghosts must exist before Follow runs, as it uses them unchecked. Enabling the component
    // again reuses them.
    if (!m_opening) m_opening = Make(false);
    if (!m_edge) m_edge = Make(true);
    every(kInterval, [this] { Follow(); });
}
WOFViewGhostIsle& RegionGhosts::Make(bool isEdge) {
    auto& ghost = MakeModel(GamePath::eAssetType::FIELD, "fovc_etc_ghostisle", object()).getOrAdd<WOFViewGhostIsle>();
    ghost.IsEdge = isEdge;
    return ghost;
}
void RegionGhosts::Follow() {
    const auto edge = Field::LockRegionManager().GetEdgeLimitRegion();
    const bool isGrowing = edge && !edge->IsMaximum();
    m_opening->Follow(LockRegionController::CloseUnlockRegionPosition());
    m_edge->Follow(isGrowing ? LimitRegionController::CloseLimitRegionPosition() : std::nullopt);
}

}  // namespace game
