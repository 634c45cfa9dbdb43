// The flat map of the whole field: a small tilted plane, which is tapped to say where the view of the field goes next.
#pragma once
#include "engine/Bound.h"

namespace game {
using namespace engine;

class WorldMap final : public Component {
public:
    Bound<SceneObject> mapCollider{"mapCollider"};  // the plane
    Bound<SceneObject> viewBox{"viewBox"};          // marks what is looked at
    Link<SceneObject> MyCityIcon{"MyCityIcon"};     // marks the player's base
    Vec3 TransformToFieldMap(Vec3 place) const;     // of a place on the field
    Vec3 TransformToField(Vec3 point) const;        // and back

    void start() override;
    void OnEnter();  // takes the view
    void OnExit();   // gives it back to the field, and ends

private:
    Vec3 m_return{0, 0, 0};  // where the field is seen again
};

}  // namespace game
