// Moves the view close to a building while the building's window is open, and back again. It sits on a mark inside the
// building's view, "DM_Cam" or "DM_Cam_Upgrade":
//     mark->get<CameraObjectController>()->ZoomIn();
#pragma once
#include "engine/Bound.h"
#include "engine/Curve.h"
#include "engine/Tween.h"

namespace game {

class CameraObjectController final : public engine::Component {
public:
    engine::Setting<float> ZoomInTime{"ZoomInTime", 1.4f}, ZoomOutTime{"ZoomOutTime", 1.5f};  // seconds

    engine::Setting<bool> USE_DT{"USE_DT"};  // true: moves along the curves below, in their own times
    engine::Setting<engine::Curve> ZoomInCurve{"ZoomInCurve"}, ZoomOutCurve{"ZoomOutCurve"};
    engine::Setting<float> CurveInTime{"_ZoomInTime", 1.4f}, CurveOutTime{"_ZoomOutTime", 1.5f};

    void ZoomIn() { ZoomIn(object().position(), object().rotation()); }
    void ZoomIn(engine::Vec3 position, const engine::Quat& rotation);
    void ZoomOut();  // to the view's target zoom and rotation
    void Cancel();   // stops the turn and the move aside; the zoom still reaches its target
    void onDisable() override { Cancel(); }

private:
    void Glide(bool isIn, engine::Vec3 aside, const engine::Quat& rotation);  // aside: from the middle of the view
    engine::Tween m_tween;
};

}  // namespace game
