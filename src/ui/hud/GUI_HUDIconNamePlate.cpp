/*
 * Places a name beside its icon and ties a time plate to the same object. Opening passes the
 * city's siege state to KeepHUD, and closing closes the time plate. Each loop checks the camera
 * first and then does the work of the base class.
 */
#include "ui/hud/GUI_HUDIconNamePlate.h"

#include "engine/Named.h"
#include "model/field/FODCity.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "ui/hud/GUI_HUDTimeCountPlate.h"
#include "ui/system/WorldGUIManager.h"
#include "world/IWorldObjUI.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/SeamlessManager.h"

namespace game {

void GUI_HUDIconNamePlate::OnOpened(const Param&) {
    const auto city = Field::FieldObjectContainer().GetData<FODCity>(OwnerObjID());
    GUIScene::WorldGUIManager()->KeepHUD<GUI_HUDTimeCountPlate>(WorldObject(), city && city->HasSiegeWar(),
                                                                {.isOverIcon = true});
}
void GUI_HUDIconNamePlate::OnClosed(bool) {
    GUIScene::WorldGUIManager()->CloseHUD<GUI_HUDTimeCountPlate>(WorldObject());
}
void GUI_HUDIconNamePlate::OnLoop() {
    // Without the seamless camera the plate closes and skips the base loop.
    if (!dynamic_cast<const CamComponent_Seamless*>(GameCameraController::CurCamComponet())) return Close();
    GUI_HUDNamePlate::OnLoop();
}
Vec3 GUI_HUDIconNamePlate::Spot() const {
    // At half of ZoomMax this is 0.6 + 0.5 * 5.4 = 3.3. The clamp keeps it between 0.6 and 6.
    const float aside = lerp(0.6f, 6.f, clamp01(GameCameraController::Zoom().target / SeamlessManager::ZoomMax));
    const Vec3 icon = WorldObject()->MovingPlace();
    return {icon.x - aside, 0, icon.z - aside};
}

static const Named<GUI_HUDIconNamePlate> s_named;

}  // namespace game
