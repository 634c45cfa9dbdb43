// The view of the home base: a tap goes to the building under it, a drag shows the name plates.
#pragma once
#include "world/camera/CamComponent.h"

namespace game {

class CamComponent_Territory final : public CamComponent {
public:
    Vec3 startPos{512, 0, 512};
    Vec3 StartPos() const override { return startPos; }
    bool OnClick(const Ray& ray, unsigned layers) override;
    void OnDrag(bool isMultiTouch, Vec2 pixels) override;
    void OnDragEnd(bool isMultiTouch) override;
    Vec3 MoveCamera(Vec2 pixels) const override;
};

}  // namespace game
