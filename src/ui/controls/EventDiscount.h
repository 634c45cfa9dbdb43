// Shows by how much running events reduce a price, a time, or both.
//     BoundGroup<EventDiscount> discount{"discount"};
//     discount->Show(target, priceEffect, timeEffect, "SPR_ACCELERATION_CASH");
#pragma once
#include <string_view>

#include "engine/Bound.h"
#include "engine/Widgets.h"

namespace game {

struct EventDiscount {
    engine::Bound<engine::Label> lblValue{"lblValue"};
    engine::Bound<engine::Sprite> sprIcon{"sprIcon"};
    engine::Bound<engine::SceneObject> goBoth{"goBoth"};
    engine::Bound<engine::Label> lblConsume{"goBoth/lblConsume"}, lblTime{"goBoth/lblTime"};

    void Show(std::uint64_t target, std::uint64_t priceEffect, std::uint64_t timeEffect,
              std::string_view priceIcon) const;
};

}  // namespace game
