#include "engine/Named.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

// A forge. It has this look whatever its building kind is.
class ForgeCVTO final : public BuildingCVTO {
    const BuildingLook& Look() const override {
        static const BuildingLook forge{.menu = {eWorldObjectOrder::UpgradeBuilding, eWorldObjectOrder::ProductMissile},
                                        .isCollected = true,
                                        .isSilent = true};
        return forge;
    }
};

static const Named<ForgeCVTO> s_named;

}  // namespace game
