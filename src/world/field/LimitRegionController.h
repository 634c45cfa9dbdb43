// The edge of the field map that grows: the view keeps off it, and a frame shows where it is.
#pragma once
#include "engine/Bound.h"
#include "world/field/FieldGlobalAreaScale.h"

namespace game {

class LimitRegionController final : public Component {
public:
    Bound<FieldGlobalAreaScale> AreaScale{""};
    Bound<SceneObject> WarrningLine{"WarrningLine"};  // while it may still grow

    void onEnable() override;

private:
    void Refresh();
};

}  // namespace game
