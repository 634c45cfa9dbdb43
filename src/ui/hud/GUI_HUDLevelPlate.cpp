/*
 * Shows the level of the building that owns the plate, draws it again on DATA_BASE_INFO_BUILDING,
 * and closes if the container has no such building.
 */
#include "ui/hud/GUI_HUDLevelPlate.h"

#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"

namespace game {

void GUI_HUDLevelPlate::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HUDLevelPlate::ShowAll, {ID::DATA_BASE_INFO_BUILDING});
}
void GUI_HUDLevelPlate::ShowAll() {
    const auto building = User::BuildingContainer().GetData(OwnerObjID());
    if (!building) return Close();
    const auto* const row = building->GetDefaultQDT();
    // With levels from 1 to 1 there is nothing to tell apart, so the number and its background are
    // hidden.
    const bool hasLevels = row && row->StartLevel < row->MaxLevel;
    Show(m_lblLevel, hasLevels);
    Show(m_sprLevelBG, hasLevels);
    Show(m_sprUpgrade, m_param.showUpgrade);
    m_lblLevel->text = std::to_string(building->BuildingLevel);
}

static const Named<GUI_HUDLevelPlate> s_named;

}  // namespace game
