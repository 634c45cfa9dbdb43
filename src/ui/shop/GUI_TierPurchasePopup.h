// Sells tiers of the season's pass.
#pragma once
#include "ui/shop/PassPurchasePopup.h"

namespace game {

class GUI_TierPurchasePopup final : public PassPurchasePopup {
public:
    GUI_TierPurchasePopup() : PassPurchasePopup(1) {}

protected:
    void OnOpened(const Param& param) override;
    Plan MakePlan() const override;
    std::string TextOf(std::int64_t tier) const override;
    bool Buy(std::int64_t tiers) override;
};

}  // namespace game
