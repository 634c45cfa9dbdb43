// The view of the guild-alliance map. It tells its stage where it moves, and the stage sets how strongly a finger moves
// it: in three steps (`depth`), from near to far.
#pragma once
#include "world/camera/CamComponent.h"

namespace game {

class CameraComponent_GuildAlliance final : public CamComponent {
public:
    CameraComponent_GuildAlliance() {
        CamRotation = {90, 0, 0};  // straight down
        Tuning.zoomMin = 75;
        Tuning.zoomMax = 150;
        SetStartZoom(300);
    }
    Event<void(float zoom)> OnZoomCB;
    Event<void(Vec3 place)> OnDragCB, OnDragEndCB;  // place: of the cameras
    Event<void()> OnClickCB;
    float CurZoom() const { return CurrentZoom(); }
    void SetStartZoom(float zoom) { Tuning.stageStartFromZoom = Tuning.stageStartToZoom = zoom; }
    void SetDragPower(int depth);
    void SetZoomPower(int depth);

    void OnEnter() override;
    void OnExit() override;
    bool OnClick(const Ray& ray, unsigned layers) override;
    bool OnDoubleClick(const Ray&, unsigned) override { return true; }
    void OnDrag(bool, Vec2) override { OnDragCB(object().position()); }
    void OnDragEnd(bool) override { OnDragEndCB(object().position()); }
    void UpdateZoom(float zoom) override;

private:
    float m_reportedZoom = 0;
};

}  // namespace game
