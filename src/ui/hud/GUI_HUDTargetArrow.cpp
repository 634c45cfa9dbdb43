/*
 * Checks its march in the loop and closes once the march is gone or no longer in battle.
 */
#include "ui/hud/GUI_HUDTargetArrow.h"

#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/FieldTaskContainer.h"

namespace game {

void GUI_HUDTargetArrow::OnLoop() {
    const auto march = Field::FieldTaskContainer().GetData(m_param.fieldTaskID);
    if (!march || !march->IsRunningBattle()) Close();
}

static const Named<GUI_HUDTargetArrow> s_named;

}  // namespace game
