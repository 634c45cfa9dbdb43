// Countdowns on the field map, at the closed region that opens next and at the edge that closes in. Each is a plate
// that shows while the player looks there.
#pragma once
#include <optional>

#include "core/FieldCell.h"
#include "world/IWorldObjUI.h"

namespace game {
using namespace engine;

class WOFViewGhostIsle final : public IWorldObjUI {  // an invisible object that only carries the plate
public:
    bool IsEdge = false;  // true: at the edge of the map; false: at a closed region
    ObjID OID() const override;
    void Follow(std::optional<FieldCell> place);  // none: there is no such region
};

class RegionGhosts final : public Component {
public:
    void onEnable() override;

private:
    WOFViewGhostIsle& Make(bool isEdge);
    void Follow();

    Ref<WOFViewGhostIsle> m_opening, m_edge;
};

}  // namespace game
