// The view of the globe with the servers. The view itself stays still, and tells the globe how strongly to turn.
#pragma once
#include "world/camera/CamComponent.h"

namespace game {

class CameraComponent_Earth final : public CamComponent {
public:
    Event<void(float strength, Vec2 pixels)> onTurn;
    Event<void(float strength, float speed)> onSwipe;  // the globe keeps spinning; speed: pixels per millisecond
    Ref<SceneObject> WorldMapEarth;
    float Strength() const;  // the farther away, the stronger

    void OnDrag(bool, Vec2 pixels) override { onTurn(Strength(), pixels); }
    void OnDragEnd(bool isMultiTouch) override;
    bool OnPress(bool isPressed, const Ray& ray, unsigned layers) override;
    Vec3 MoveCamera(Vec2) const override { return Vec3(0); }

private:
    Vec2 m_pressPoint{0, 0};
    double m_pressTime = 0;
};

}  // namespace game
