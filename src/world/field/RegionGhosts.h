// Where the field map grows or shrinks next: while the player looks there, a plate counts the time.
#pragma once
#include <optional>

#include "core/FieldCell.h"
#include "world/IWorldObjUI.h"

namespace game {
using namespace engine;

class WOFViewGhostIsle final : public IWorldObjUI {  // nothing but a place for the plate
public:
    bool IsEdge = false;  // of the map, else of a region that is closed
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
