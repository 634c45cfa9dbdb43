// A spot on the field map that moves the view to itself when it is touched, and then disappears. The farther away the
// view, the larger the spot.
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
