/*
 * Shows the icon of a resource building's goods and a bar for how far the harvest has come. A
 * touch gives the building the AssignProduct order.
 */
#include "ui/hud/GUI_HUDResource.h"

#include "engine/Named.h"

namespace game {

static constexpr std::pair<eBuildingKind, std::string_view> kIcons[] = {
    {eBuildingKind::POWCAMP, "Item_icon_dollar_01"}, {eBuildingKind::BANK, "Item_icon_dollar_01"},
    {eBuildingKind::FARM, "Item_icon_food_01"},      {eBuildingKind::OILREFINERY, "Item_icon_oil_01"},
    {eBuildingKind::IRONWORKS, "Item_icon_iron_01"}, {eBuildingKind::RESOURCE_STORAGE, "icon_Tech_03"},
};

void GUI_HUDResource::OnBuilt() {
    using Me = GUI_HUDResource;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(m_btnAction, &Me::OnClick);
}
void GUI_HUDResource::ShowAll() {
    for (const auto& [kind, icon] : kIcons) {
        // A building kind that isn't in the list leaves the sprite as it was.
        if (kind == m_param.buildingKind) spr_resourceIcon->spriteName = std::string(icon);
    }
    // POWCAMP ignores harvestRate and sets the bar to 1.
    progress_resource->value = m_param.buildingKind == eBuildingKind::POWCAMP ? 1 : m_param.harvestRate;
}

static const Named<GUI_HUDResource> s_named;

}  // namespace game
