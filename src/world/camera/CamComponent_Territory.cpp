/*
 * Hands taps in the home base to the object under them and keeps the mission guide informed.
 * One-finger drags at the territory stage queue the event that shows the name plates, and the end
 * of the drag queues the one that hides them. MoveCamera only scales the drag and leaves the rest
 * to the base class.
 */
#include "world/camera/CamComponent_Territory.h"

#include "core/GameFlow.h"
#include "core/Windows.h"
#include "core/content/Defines.h"
#include "core/events/GameEventHandler.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "events/ClientEvents.h"
#include "model/missions/MissionGuideManager.h"
#include "world/WorldPlates.h"
#include "world/territory/WTerritoryObjContainer.h"

namespace game {

bool CamComponent_Territory::OnClick(const Ray& ray, unsigned layers) {
    if (WTerritoryObjContainer::IsRemovingBomb) return false;
    const RayHit hit = castRay(ray, 2000, layers);
    if (!hit) return false;
    // Held as a Ref because the object may be destroyed by its own OnClick; the check after the
    // message relies on that.
    const Ref<SceneObject> clicked = hit.object();
    const bool expected = MissionGuideManager::CheckNowClickButton(*clicked);  // the tap may change the guide's step
    clicked->send("OnClick", hit);
    if (!clicked) return true;
    if (clicked->tag == Defines::TAG_PlateCollition) Windows::BringMainMenuBack();
    if (!expected) MissionGuideManager::InvokeCheckNextStep(*clicked);
    return true;
}

void CamComponent_Territory::OnDrag(bool isMultiTouch, Vec2 pixels) {
    // Moves of up to 0.1 pixels don't count as a drag.
    if (isMultiTouch || length(pixels) <= 0.1f || !GameFlow::IsAt(StageType::StageTerritory)) return;
    if (WorldPlates* const plates = WorldPlates::Instance()) plates->CloseTerritoryObjectMenu();
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_TERRITORY_NAMEPLATE_SHOW);
}
void CamComponent_Territory::OnDragEnd(bool isMultiTouch) {
    if (isMultiTouch || !GameFlow::IsAt(StageType::StageTerritory)) return;
    GameEventHandler::Instance().AddUpdatedEvent(GameEvent::ID::UPDATE_TERRITORY_NAMEPLATE_HIDE);
}

Vec3 CamComponent_Territory::MoveCamera(Vec2 pixels) const {
    // The constant counts ten-thousandths: 5000 gives 0.5, so a drag of 10 pixels moves the view
    // like one of 5.
    return CamComponent::MoveCamera(pixels * (static_cast<float>(COMMON_CONST_INFO::TERRITORY_DRAG_SPEED) * 0.0001f));
}

}  // namespace game
