// Where the field map grows or shrinks next: while the player looks there, a plate counts the time.
#pragma once
#include <optional>

#include "core/FieldCell.h"
#include "ui/hud/GUI_HUD_Field_BubbleText.h"
#include "world/IWorldObjUI.h"

namespace game {
using namespace engine;

class WOFViewGhostIsle final : public IWorldObjUI {  // nothing but a place for the plate
public:
    GUI_HUD_Field_BubbleText::BubleTextType Kind{};
    ObjID OID() const override;
    void Follow(std::optional<FieldCell> place);  // none: there is no such region
};

class RegionGhosts final : public Component {
public:
    void onEnable() override;

private:
    WOFViewGhostIsle& Make(GUI_HUD_Field_BubbleText::BubleTextType kind);
    void Follow();

    Ref<WOFViewGhostIsle> m_opening, m_edge;
};

}  // namespace game
