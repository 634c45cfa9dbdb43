// The least that a view of the field map does: a name over it, and a menu that tells about it. A model whose template
// brings it is shown by it, whatever stands there.
#pragma once
#include "world/field/WOViewField.h"

namespace game {

class WOFViewSample final : public WOViewField {
public:
    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;
};

}  // namespace game
