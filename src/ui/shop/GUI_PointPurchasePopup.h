// Sells points for the pass of a challenge, one gem each.
//     Open<GUI_PointPurchasePopup>({.EventID = event});
#pragma once
#include "ui/shop/PassPurchasePopup.h"

namespace game {

class GUI_PointPurchasePopup final : public PassPurchasePopup {
public:
    struct PARAM {
        ObjID EventID;
    };
    GUI_PointPurchasePopup() : PassPurchasePopup(100) {}

protected:
    void OnBuilt() override;
    Plan MakePlan() const override;
    bool Buy(std::int64_t points) override;

private:
    PARAM m_param;
};

}  // namespace game
