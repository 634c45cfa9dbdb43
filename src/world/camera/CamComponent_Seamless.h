// The view of the field map. From far away the map shows icons instead of models: SeamlessManager hears of each new
// zoom, decides that, and sets ShowsIcons.
#pragma once
#include "world/camera/CamComponent.h"

namespace game {

class CamComponent_Seamless final : public CamComponent {
public:
    static inline Event<void(float zoom)> onCurZoom;  // whenever the zoom has changed
    bool ShowsIcons = false;
    float ZoomSpeed = 1;  // the farther away, the quicker
    float CurZoom() const { return CurrentZoom(); }

    bool OnClick(const Ray& ray, unsigned layers) override;
    bool OnDoubleClick(const Ray& ray, unsigned layers) override;
    bool OnPress(bool isPressed, const Ray& ray, unsigned layers) override;
    void OnDrag(bool isMultiTouch, Vec2 pixels) override;
    float ZoomAmount() const override { return Tuning.zoomAmount * ZoomSpeed; }
    void UpdateZoom(float zoom) override;

private:
    Ref<SceneObject> m_pressed, m_clicked;
    Vec3 m_clickedPoint{0, 0, 0};
    double m_clickTime = 0;
    float m_reportedZoom = 0;
};

}  // namespace game
