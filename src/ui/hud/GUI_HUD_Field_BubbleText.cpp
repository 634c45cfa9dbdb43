/*
 * Counts down each second to the opening of a region or to the reduction of the territory,
 * depending on the parameter's type. The bubble closes when the region manager has no such region.
 */
#include "ui/hud/GUI_HUD_Field_BubbleText.h"

#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "model/field/LockRegionManager.h"

namespace game {

void GUI_HUD_Field_BubbleText::OnBuilt() {
    TakeParam(m_param);
    Every(1s, &GUI_HUD_Field_BubbleText::Count);
}
void GUI_HUD_Field_BubbleText::Count() {
    const bool grows = m_param.eType == BubleTextType::Buble_UnLockRegion;
    const auto opening = grows ? Field::LockRegionManager().GetMinmumRemainTime_UnLockRegionData() : nullptr;
    const auto edge = grows ? nullptr : Field::LockRegionManager().GetEdgeLimitRegion();
    // Only one of the two is looked up, so past this line edge is set whenever opening is not.
    if (!opening && !edge) return Close();
    const TimeSpan left = opening ? opening->DiffFromNowTIme() : edge->CalcRemainTime();
    m_lblTitle->text = Util::Text(grows ? "COMMON_UI_TERRITORY_EXPAND_01" : "COMMON_UI_TERRITORY_REDUCE");
    // The moment may already have passed, so the time is held at zero.
    m_lblCount->text = Util::TimeSpanToDigitalString(std::max(left, TimeSpan()));
}

static const Named<GUI_HUD_Field_BubbleText> s_named;

}  // namespace game
