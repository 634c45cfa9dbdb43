// The edge of the field map that grows: the view keeps off it, and a frame shows where it is.
#pragma once
#include <optional>

#include "core/FieldCell.h"
#include "engine/Bound.h"
#include "world/field/FieldGlobalAreaScale.h"

namespace game {

class LimitRegionController final : public Component {
public:
    Bound<FieldGlobalAreaScale> AreaScale{""};
    Bound<SceneObject> WarrningLine{"WarrningLine"};  // while it may still grow

    static std::optional<FieldCell> CloseLimitRegionPosition();  // its place nearest to the view

    void onEnable() override;

private:
    void Refresh();
};

}  // namespace game
