#include "ui/hud/GUI_HUDTimeCountPlate.h"

#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "engine/Named.h"
#include "pending/NotBuilt.h"

namespace game {

void GUI_HUDTimeCountPlate::OnBuilt() {
    TakeParam(m_param);
    Every(1s, &GUI_HUDTimeCountPlate::Count);
}
float GUI_HUDTimeCountPlate::ScaleAt(const WorldUIScale& zoom) const {
    return m_param.isOverIcon ? FieldScale(0.04f, 0.3f) : BillboardDisplay::ScaleAt(zoom);
}
void GUI_HUDTimeCountPlate::Count() {
    NotBuilt("Util::IsDuringSiegeWar, GetSiegeWarRemainGameTime, GetNextSiegeWarRealTime");
    const bool isRunning = false;
    const TimeSpan left{};
    m_lblTitle->text = Util::Text(isRunning ? "FIELD_CITY_END_TIME" : "FIELD_CITY_DELAY_TIME");
    m_lblCount->text = Util::TimeSpanToDigitalString(std::max(left, TimeSpan()));
}

static const Named<GUI_HUDTimeCountPlate> s_named;

}  // namespace game
