// A rock or tree of the field map. It makes way for what is built on it.
#pragma once
#include "engine/SceneObject.h"
#include "model/field/FieldMapData.h"

namespace game {

class FieldFixture final : public Component {
public:
    Setting<bool> justDeploy{"justDeploy", true};
    Setting<int> xSize{"xSize", 1}, ySize{"ySize", 1};  // cells

    Setting<std::vector<int>> useCell{"useCell"};  // row by row: 0 for free ground, or a flag of FMCell

    FMCell GetFMCell(FieldCell cell) const;  // of its own ground, for map tools
    int Size() const { return std::max<int>(xSize, ySize); }
    void onEnable() override;

private:
    Routine MakeWay();
    float Radius() const;
};

}  // namespace game
