// The view of the flat map of the whole field. The map has no depth, so the zoom is how much of it is shown.
#pragma once
#include "world/camera/CamComponent.h"

namespace game {

class CamComponent_WorldMap final : public CamComponent {
public:
    Event<void(Vec3 place)> onChoose;  // the player has tapped the map at this place
    bool UpScrollDown() const { return m_isScrolledDown; }
    void ScrollDownMap(bool down);  // to make room above it

    void OnEnter() override;
    bool OnClick(const Ray& ray, unsigned layers) override;
    void UpdateZoom(float zoom) override;
    void StartZoom(float) override {}
    Vec3 MoveCamera(Vec2 pixels) const override;
    Vec3 Inside(Vec3 position) const override;
    void awake() override;

private:
    bool m_isScrolledDown = false;
};

}  // namespace game
