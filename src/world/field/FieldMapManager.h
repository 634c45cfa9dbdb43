// Shows the field map's rocks and trees around the camera, and knows where nobody may build.
#pragma once
#include "engine/SceneObject.h"
#include "model/field/FieldMapData.h"

namespace game {

class FieldMapManager final : public Component {
public:
    game::FieldMapData FieldMapData;

    void awake() override { FieldMapData.LoadFieldMap(); }
    // Called in each frame. Shows the rocks and trees in the camera's sector and in `sectors` more to each side, and
    // removes one that is far away.
    void UpdateEyeSight(engine::Vec3 camera, int sectors);
    void ClearDecorator();  // removes all rocks and trees

private:
    void RemoveDistant(engine::Vec3 camera, int sectors);

    std::map<int, Ref<SceneObject>> m_shown;  // by instance
    FieldCell m_sector{-1, -1};
};

}  // namespace game
