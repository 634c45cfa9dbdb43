/*
 * Labels cities, mines and the IsleUser and IsleOutpost objects, and closes itself over anything
 * else. ShowAll fills both labels from the owner's field data, while OnLoop watches the camera and
 * ends the plate once icons are no longer shown.
 */
#include "ui/hud/GUI_HUD_Field_NamePlate.h"

#include "engine/Named.h"
#include "model/field/FieldObjectUIData.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"

namespace game {

void GUI_HUD_Field_NamePlate::OnBuilt() {
    Draws(&GUI_HUD_Field_NamePlate::ShowAll);
}
void GUI_HUD_Field_NamePlate::OnLoop() {  // closes when models replace the icons, as they have other plates
    const auto* const view = dynamic_cast<const CamComponent_Seamless*>(GameCameraController::CurCamComponet());
    // The cast gives null for a missing camera component as well as for one of another type, and
    // either closes the plate.
    if (!view || !view->ShowsIcons) Close();
}
void GUI_HUD_Field_NamePlate::ShowAll() {
    const EnumCategory category = OwnerObjID().Category();
    const bool isCity = category == EnumCategory::City, isMine = category == EnumCategory::Mine;
    if (!isCity && !isMine && category != EnumCategory::IsleUser && category != EnumCategory::IsleOutpost) {
        return Close();
    }
    const auto info =
        Util::MakeFieldObjectUIData_FieldObject(OwnerObjID(), Util::FieldObjectInfoForUI::UIType::UI_NameTag);
    const TagLook look{EnumNameTagType::Field, info.TagTarget};  // the colours show whose it is
    // Without valid data both labels are hidden, but the plate stays open.
    Show(m_lblName, info.IsValid && !isMine);
    Show(m_lblLevel, info.IsValid && !isCity);
    m_lblName->text = Util::MakeNameTagText("", info.GuildNick, info.Name, look);
    m_lblLevel->text = Util::MakeTextLevelTagOnly(std::to_string(info.Level), look);
}
float GUI_HUD_Field_NamePlate::ScaleAt(const WorldUIScale&) const {
    const EnumCategory category = OwnerObjID().Category();
    const bool isLarge = category == EnumCategory::City || category == EnumCategory::GuildBuilding;
    // Cities pass 0.6 here, bases and mines 0.2.
    return FieldScale(0.01f, 0.3f, isLarge ? 0.6f : 0.2f);
}

static const Named<GUI_HUD_Field_NamePlate> s_named;

}  // namespace game
