// The simplest view on the field map: a name over the object, and a menu with information. A template can bring this
// view, which then shows any object that has the template.
#pragma once
#include "world/field/WOViewField.h"

namespace game {

class WOFViewSample final : public WOViewField {
public:
    void OnClick() override;
    void OnOrder(eWorldObjectOrder order) override;
};

}  // namespace game
