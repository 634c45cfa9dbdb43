// The closed strip along the edges of the field map, which grows with time: keeps the view out of it, and shows a frame
// where it ends.
#pragma once
#include <optional>

#include "core/FieldCell.h"
#include "engine/Bound.h"
#include "world/field/FieldGlobalAreaScale.h"

namespace game {

class LimitRegionController final : public Component {
public:
    Bound<FieldGlobalAreaScale> AreaScale{""};
    Bound<SceneObject> WarrningLine{"WarrningLine"};  // shown while the strip may still grow

    static std::optional<FieldCell> CloseLimitRegionPosition();  // the place on the strip's border nearest to the view

    void onEnable() override;

private:
    void Refresh();
};

}  // namespace game
