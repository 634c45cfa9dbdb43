/*
 * Shows a building's name and takes it away again with a delay. Two game events drive FadeIn and
 * FadeOut, and FadeOut leaves the waiting, the animation and the switching off to the Hide
 * routine. m_isFading marks the animation part of Hide, so FadeIn can tell a name that stands from
 * one that is half gone. A refresh with a parameter sets the name at once instead.
 */
#include "ui/hud/GUI_HUDTerritoryNamePlate.h"

#include "core/EnumNames.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "engine/Named.h"
#include "events/GameEvent.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"

namespace game {

void GUI_HUDTerritoryNamePlate::OnBuilt() {
    using Me = GUI_HUDTerritoryNamePlate;
    Draws(&Me::ShowAll);
    RefreshOn({ID::UPDATE_TERRITORY_NAMEPLATE_SHOW}, &Me::FadeIn);
    RefreshOn({ID::UPDATE_TERRITORY_NAMEPLATE_HIDE}, &Me::FadeOut);  // last, since a flick raises both in one frame
    obj_name->setActive(false);
}

void GUI_HUDTerritoryNamePlate::ShowAll() {
    if (OwnerObjID().Category() != EnumCategory::Building) return;
    const auto building = User::BuildingContainer().GetData(OwnerObjID());
    if (building) {
        const auto* const row = building->GetDefaultQDT();
        m_lblName->text = row ? Util::Text(row->Name) : EnumText(building->BuildingKind());
    }
    // An owner that has no building any more hides the whole display, and Show is called only when
    // that state changes.
    if (CanShow() != (building != nullptr)) Show(building != nullptr);
}

void GUI_HUDTerritoryNamePlate::OnRefreshed(const Param& param, bool) {
    if (const auto* const said = param.As<PARAM>()) ShowNameImmediate(said->isShown);
}
void GUI_HUDTerritoryNamePlate::ShowNameImmediate(bool show) {
    m_hiding.stop();
    m_isFading = false;
    obj_name->setActive(show);
}
void GUI_HUDTerritoryNamePlate::FadeIn() {
    m_hiding.stop();
    if (!IsVisibleCondition()) return ShowNameImmediate(false);
    // A name that stands needs no animation. One that is fading out clears the flag here and is
    // brought back.
    if (ShowName() && !std::exchange(m_isFading, false)) return;
    obj_name->setActive(true);
    // The clip names run the other way round: the one ending in "out" brings the name in, and Hide
    // plays "in" to remove it.
    anim_nameFadeInOut->crossFade("gui_hudnameplate_name_out", 0.2f);
}
void GUI_HUDTerritoryNamePlate::FadeOut() {
    if (!IsVisibleCondition()) return ShowNameImmediate(false);
    if (!ShowName()) return;
    // Each hide event starts the three seconds anew.
    m_hiding.stop();
    m_hiding = run(Hide());
}
Routine GUI_HUDTerritoryNamePlate::Hide() {
    co_await seconds(3);
    m_isFading = true;
    co_await Play(anim_nameFadeInOut, "gui_hudnameplate_name_in");
    m_isFading = false;
    obj_name->setActive(false);
}

static const Named<GUI_HUDTerritoryNamePlate> s_named;

}  // namespace game
