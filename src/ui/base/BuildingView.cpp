#include "ui/base/BuildingView.h"

#include "core/scene/TransformExtensionMethods.h"
#include "engine/Camera.h"
#include "ui/hud/GUI_HUDTerritoryNamePlate.h"
#include "ui/system/GUIScene.h"
#include "ui/system/WorldGUIManager.h"
#include "world/WorldObjectManager.h"
#include "world/camera/CamComponent.h"
#include "world/camera/CameraObjectController.h"
#include "world/camera/GameCameraController.h"
#include "world/modes/SniperViewManager.h"

namespace game {

static CameraObjectController* MarkIn(IWorldObjUI* building, std::string_view mark) {
    SceneObject* const at = building ? FindChildRecursive(&building->object(), mark) : nullptr;
    return at ? &at->getOrAdd<CameraObjectController>() : nullptr;
}

void BuildingView::Enter(const GUIDisplay& window, const ObjID& building, std::string_view mark, Unmarked unmarked) {
    constexpr float kZoom = 350;
    if (m_building.IsEmpty()) {
        GUIScene::Instance()->HideHUDGroup(window.PrefabID());
        SniperViewManager::Tween_CloseSinperHeadup();
        const Camera* const camera = GameCameraController::GetCamera(CameraLayerType::C1);
        if (camera) m_before = Before{GameCameraController::Zoom().target, camera->object().rotation()};
    }
    if (auto* const last = MarkIn(WorldObjectManager::FindWorldObject(m_building), m_mark)) last->Cancel();
    m_building = building;
    m_mark = mark;
    IWorldObjUI* const object = WorldObjectManager::FindWorldObject(building);
    if (auto* const controller = MarkIn(object, mark)) return controller->ZoomIn();
    const auto* const plate = object && unmarked == Unmarked::GoesToPlate
                                  ? GUIScene::WorldGUIManager()->FindHUD<GUI_HUDTerritoryNamePlate>(object)
                                  : nullptr;
    if (!plate) return;
    GameCameraController::SetTargetZoom(kZoom);
    GameCameraController::SetTargetPos(plate->object().position(), {.height = HeightCorrection::CALCULATE});
}

void BuildingView::Leave(const GUIDisplay& window) {
    if (m_building.IsEmpty()) return;
    CamComponent* const view = GameCameraController::CurCamComponet();
    if (view && m_before) {
        GameCameraController::SetTargetZoom(m_before->zoom);
        view->TargetRotation = m_before->rotation;
    } else if (view) {
        GameCameraController::SetTargetBuilding(static_cast<eBuildingKind>(m_building.KIND()),
                                                static_cast<std::int32_t>(m_building.DatabaseID()), true);
    }
    if (auto* const controller = MarkIn(WorldObjectManager::FindWorldObject(m_building), m_mark)) controller->ZoomOut();
    GUIScene::Instance()->ShowHUDGroup(window.PrefabID());
    SniperViewManager::Tween_OpenSniperHeadup();
    m_building = {};
    m_before.reset();
}

}  // namespace game
