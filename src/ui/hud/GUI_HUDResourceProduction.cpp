#include "ui/hud/GUI_HUDResourceProduction.h"

#include "data/shown/ContentLook.h"
#include "engine/Named.h"

namespace game {

void GUI_HUDResourceProduction::OnRefreshed(const Param& param, bool) {
    const PARAM* const produced = param.As<PARAM>();
    if (!produced) return;
    const bool isPicture = produced->resource != EnumResourcePoint();
    Show(m_lblNum, !isPicture);
    Show(m_sprResource, isPicture);
    m_lblNum->text = "+" + std::to_string(produced->value);
    if (isPicture) Util::SetIcon(m_sprResource, ObjID(EnumCategory::Resource, produced->resource));
}

static const Named<GUI_HUDResourceProduction> s_named;

}  // namespace game
