#include "engine/Named.h"
#include "world/territory/BuildingCVTO.h"

namespace game {

// A forge, whichever building it stands for.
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
