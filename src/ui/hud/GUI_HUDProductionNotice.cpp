/*
 * Shows a name and a count, and raises the count as more units are finished. OnUnitsAssigned looks
 * up its own category and kind in the event and ignores events without them.
 */
#include "ui/hud/GUI_HUDProductionNotice.h"

#include "engine/Named.h"
#include "events/PlayEvents.h"

namespace game {

void GUI_HUDProductionNotice::OnBuilt() {
    using Me = GUI_HUDProductionNotice;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    ReceiveGameEvent(&Me::OnUnitsAssigned);
}
void GUI_HUDProductionNotice::ShowAll() {
    m_lblName->text = m_param.Name;
    m_lblCount->text = std::to_string(m_param.Count);
}
void GUI_HUDProductionNotice::OnUnitsAssigned(const UNIT_ASSIGN_DIRECT& finished) {
    const auto mine = finished.AssignPacks.find({m_param.Category, static_cast<std::uint64_t>(m_param.KIND)});
    if (mine == finished.AssignPacks.end()) return;
    // With 5 shown, a step from 10 to 13 gives 8. The sum is kept in m_param, so ShowAll draws it
    // too.
    m_param.Count += mine->second.curCount - mine->second.prevCount;
    m_lblCount->text = std::to_string(m_param.Count);
}

static const Named<GUI_HUDProductionNotice> s_named;

}  // namespace game
