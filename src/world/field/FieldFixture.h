// A rock or tree of the field map. It makes way for what is built on it.
#pragma once
#include "engine/SceneObject.h"

namespace game {

class FieldFixture final : public Component {
public:
    Setting<bool> justDeploy{"justDeploy", true};
    Setting<int> xSize{"xSize", 1}, ySize{"ySize", 1};  // cells

    int Size() const { return std::max<int>(xSize, ySize); }
    void onEnable() override;

private:
    Routine MakeWay();
    float Radius() const;
};

}  // namespace game
