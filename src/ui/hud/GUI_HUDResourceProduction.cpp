/*
 * Shows either the produced value with a plus sign or the icon of a resource. A default
 * EnumResourcePoint stands for no resource, and then the number is shown.
 */
#include "ui/hud/GUI_HUDResourceProduction.h"

#include "data/shown/ContentLook.h"
#include "engine/Named.h"

namespace game {

void GUI_HUDResourceProduction::OnBuilt() {
    TakeParam(m_param);
    Draws(&GUI_HUDResourceProduction::ShowAll);
}
void GUI_HUDResourceProduction::ShowAll() {
    const bool isPicture = m_param.resource != EnumResourcePoint();
    Show(m_lblNum, !isPicture);
    Show(m_sprResource, isPicture);
    m_lblNum->text = "+" + std::to_string(m_param.value);
    if (isPicture) Util::SetIcon(m_sprResource, ObjID(EnumCategory::Resource, m_param.resource));
}

static const Named<GUI_HUDResourceProduction> s_named;

}  // namespace game
