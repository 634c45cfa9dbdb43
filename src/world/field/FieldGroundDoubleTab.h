// A spot on the field map that leads the view to itself, once. The farther away the view, the larger it is.
#pragma once
#include "engine/Bound.h"

namespace game {
using namespace engine;

class FieldGroundDoubleTab final : public Component {
public:
    static void describe(Class<FieldGroundDoubleTab>& c);
    Setting<float> ColliderSize{"ColliderSize", 10};

    void start() override;
    void OnClick();
};

}  // namespace game
