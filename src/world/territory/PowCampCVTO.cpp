/*
 * Turns the camp's product order into the prison camp's, and offers a harvest notice with the
 * current rate.
 */
#include "engine/Named.h"
#include "model/base/BuildingObj.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

// What captured heroes earn can be taken in their camp's window.
class PowCampCVTO final : public BuildingCVTO {
    void AddNotice(HUDNoticeInfo& notice) const override {
        const auto camp = Building();
        // The priority is tested first, so the camp is asked only when a harvest notice could
        // still be taken.
        if (notice.Takes(HUDNoticePriority::Harvesting) && camp && camp->CanShowHarvestIcon()) {
            notice.Offer({.priority = HUDNoticePriority::Harvesting, .harvestRate = camp->GetHarvestRate()});
        }
    }
    void OnOrder(eWorldObjectOrder order) override {
        using enum eWorldObjectOrder;
        BuildingCVTO::OnOrder(order == AssignProduct ? PrisionCamp : order);
    }
};

static const Named<PowCampCVTO> s_named;

}  // namespace game
