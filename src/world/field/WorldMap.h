// The overview map of the whole field: a small tilted plane. A tap on it says where the view of the field goes next.
#pragma once
#include "engine/Bound.h"

namespace game {
using namespace engine;

class WorldMap final : public Component {
public:
    Bound<SceneObject> mapCollider{"mapCollider"};  // the plane
    Bound<SceneObject> viewBox{"viewBox"};          // marks the place that the view looks at
    Link<SceneObject> MyCityIcon{"MyCityIcon"};     // marks the player's base
    Vec3 TransformToFieldMap(Vec3 place) const;     // from a place on the field to the plane
    Vec3 TransformToField(Vec3 point) const;        // and back

    void start() override;
    void OnEnter();  // takes over the view
    void OnExit();   // gives it back to the field, and ends

private:
    Vec3 m_return{0, 0, 0};  // where the view of the field continues
};

}  // namespace game
