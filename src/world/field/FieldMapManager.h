// Shows the field map's rocks and trees around the camera, and knows where nobody may build.
#pragma once
#include "engine/SceneObject.h"
#include "model/field/FieldMapData.h"

namespace game {

class FieldMapManager final : public Component {
public:
    game::FieldMapData FieldMapData;

    void awake() override { FieldMapData.LoadFieldMap(); }
    // In each frame: those in so many sectors around this one. One that is far away goes at a time.
    void UpdateEyeSight(engine::Vec3 camera, int sectors);
    void ClearDecorator();  // shows none

private:
    void RemoveDistant(engine::Vec3 camera, int sectors);

    std::map<int, Ref<SceneObject>> m_shown;  // by instance
    FieldCell m_sector{-1, -1};
};

}  // namespace game
