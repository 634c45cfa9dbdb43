/*
 * Counts down over a city once a second, to the end of a siege war while one is running and
 * otherwise to the start of the next. It closes when the city is no longer among the field
 * objects.
 */
#include "ui/hud/GUI_HUDTimeCountPlate.h"

#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "model/field/Cities.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"

namespace game {

void GUI_HUDTimeCountPlate::OnBuilt() {
    TakeParam(m_param);
    Every(1s, &GUI_HUDTimeCountPlate::Count);
}
float GUI_HUDTimeCountPlate::ScaleAt(const WorldUIScale& zoom) const {
    return m_param.isOverIcon ? FieldScale(0.04f, 0.3f) : BillboardDisplay::ScaleAt(zoom);
}
void GUI_HUDTimeCountPlate::Count() {
    const auto city = Field::FieldObjectContainer().GetData<FODCity>(OwnerObjID());
    if (!city) return Close();
    const bool isRunning = city->IsDuringSiegeWar();
    const TimeSpan left =
        isRunning ? Util::GetSiegeWarRemainGameTime(*city) : Util::GetNextSiegeWarRemainRealTime(*city);
    m_lblTitle->text = Util::Text(isRunning ? "FIELD_CITY_END_TIME" : "FIELD_CITY_DELAY_TIME");
    // The time can run out before the city changes its state; the plate then stays at zero instead
    // of going negative.
    m_lblCount->text = Util::TimeSpanToDigitalString(std::max(left, TimeSpan()));
}

static const Named<GUI_HUDTimeCountPlate> s_named;

}  // namespace game
