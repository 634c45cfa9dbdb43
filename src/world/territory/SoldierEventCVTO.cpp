#include "engine/Named.h"
#include "pending/NotBuilt.h"
#include "world/SoundManager.h"
#include "world/territory/WOViewTerritory.h"

namespace game {

// The place where soldiers wait by the barrack: a touch hurries them.
class SoldierEventCVTO final : public WOViewTerritory {
    ObjID OID() const override { return {}; }
    void OnClick() override {
        SoundManager::Play_SFX("sfx_ui_button_click");
        NotBuilt("TerritoryUnitManager::TabToUnitAction");
    }
};

static const Named<SoldierEventCVTO> s_named;

}  // namespace game
