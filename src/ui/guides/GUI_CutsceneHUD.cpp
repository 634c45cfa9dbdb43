/*
 * Keeps a text over a place in the cutscene's world. The window opens hidden; Show fills and
 * reveals it, and SetHUDPosition has to be repeated while the place or camera moves.
 */
#include "ui/guides/GUI_CutsceneHUD.h"

#include "core/scene/TransformExtensionMethods.h"
#include "data/shown/LocalizedText.h"
#include "engine/Camera.h"
#include "engine/Named.h"
#include "story/cutscenes/CutSceneManager.h"
#include "ui/system/GUIScene.h"
#include "ui/system/GUIWorkspace.h"
#include "world/camera/GameCameraController.h"

namespace game {

void GUI_CutsceneHUD::Show(std::string_view textKey) {
    Root->setActive(true);
    lbl_SubName->text = Util::Text(textKey);
}
void GUI_CutsceneHUD::SetHUDPosition(const SceneObject& place, Vec2 offset) {
    const SceneObject* const filming = CutSceneManager::CAMERA_OBJECT;
    const Camera* const own = filming ? GetComponentRecursive<Camera>(*filming) : nullptr;
    // The offset is added before the conversion, so it is measured in the scene's units, not the
    // window's.
    const Vec3 at = GUIWorkspace::PlaceOf(place.position() + Vec3(offset, 0), own);
    Root->setPosition({at.x, at.y, 0});
}

static const Named<GUI_CutsceneHUD> s_named;

}  // namespace game
