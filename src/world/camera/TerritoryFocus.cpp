/*
 * Works out where to look for an object of the home base and moves the camera there, either at
 * once or by giving it a target position. Requests by id are sorted by category, resolved to a
 * scene object and mostly end in Focus, which makes the move or sends the click. A guided visit to
 * a producing building takes another path: a routine that waits until the game flow has entered
 * before it chooses. A lookup that finds nothing ends in no move.
 */
#include "world/camera/TerritoryFocus.h"

#include "core/Enums.h"
#include "core/GameFlow.h"
#include "core/scene/TransformExtensionMethods.h"
#include "engine/Camera.h"
#include "engine/Collider.h"
#include "events/ClientEvents.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/DistrictContainer.h"
#include "model/missions/MissionGuideManager.h"
#include "model/missions/MissionGuideStep.h"
#include "model/missions/MissionWays.h"
#include "world/IWorldObjUI.h"
#include "world/WorldObjectManager.h"
#include "world/WorldPlates.h"
#include "world/camera/CamComponent.h"
#include "world/camera/CameraMathHelper.h"
#include "world/camera/GameCameraController.h"
#include "world/territory/EmptyTerritoryCVTO.h"

namespace game {

// The place to look at

Vec3 Util::GetBuildingFocusPosition(const SceneObject& target) {
    // A child with this name takes precedence over the box. The cast only satisfies the search
    // function's parameter; the child is just read here.
    if (const auto* const focus = FindChildRecursive(const_cast<SceneObject*>(&target), "DM_Cam_Focus")) {
        return focus->position();
    }
    const auto* const box = target.get<BoxCollider>();
    // The box's centre is added as a plain offset: position (10, 0, 10) with centre (2, 1, 2)
    // gives (12, 1, 12). Without a box the object's own position is used.
    return target.position() + (box ? box->center : Vec3(0));
}
Vec3 Util::GetCalculatedFocusPosition(Vec3 position) {
    const Camera* const camera = GameCameraController::GetCamera();
    // Without a camera, or outside the territory stage, the result is the zero vector.
    // SetTargetBuilding tests the stage before it gets this far.
    if (!camera || !GameFlow::IsAt(StageType::StageTerritory)) return Vec3(0);
    return CameraMathHelper::CalcGroundPos(camera->object().forward(), position);
}
void Util::SetTargetPosTerritoryBuildingFocus(const SceneObject& target, Callable<void()> onEnd) {
    GameCameraController::SetTargetPos(GetCalculatedFocusPosition(GetBuildingFocusPosition(target)),
                                       {.onEnd = std::move(onEnd)});
}

// Moves

static void Focus(SceneObject* object, const TerritoryFocus& focus) {
    // Callers pass on the result of a lookup untested, so null has to end here. Without
    // setTargetPos the view jumps, and showHUD adds a click. With setTargetPos it gets a target
    // only if showHUD is off, since otherwise the click does the moving.
    if (!object) return;
    GameCameraController::ClearTargeting();
    if (!focus.setTargetPos) {
        GameCameraController::SetPosition(Util::GetBuildingFocusPosition(*object), HeightCorrection::CALCULATE);
    } else if (!focus.showHUD) {
        Util::SetTargetPosTerritoryBuildingFocus(*object);
    }
    if (focus.showHUD) object->send("OnClick");  // the click also moves the view there
}
static SceneObject* ViewOf(const ObjID& id) {
    const IWorldObjUI* const view = WorldObjectManager::FindWorldObject(id);
    return view ? &view->object() : nullptr;
}

// Null if there are no plates at all or none for this building; callers then stay with the
// building itself.
static const SceneObject* WorkPlateOf(const ObjID& building) {
    const WorldPlates* const plates = WorldPlates::Instance();
    const auto* const plate = plates ? plates->Find<Plate::Work>(building) : nullptr;
    return plate ? &plate->object() : nullptr;
}

// While a building makes units, the guide may point at the plate that shows them instead of at the menu. The guide that
// leads there begins after this call, or on arrival at home.
static Routine FocusWithGuide(SceneObject& view, ObjID building) {
    // The id comes by value because the caller's variable is gone when the routine resumes. The
    // view is the object that the routine runs on.
    GameCameraController::ClearTargeting();
    co_await nextFrame();
    co_await until(&GameFlow::HasEntered);
    // Read after both waits, so that it is the step current at that moment and not the one at the
    // time of the call. Only a HUD step leads to the plate; any other step, or none, gets the
    // ordinary click.
    const MissionGuideStep* const step = MissionGuideManager::CurrentStep();
    if (!step || step->type != MissionGuideStep::Type::HUD) {
        view.send("OnClick");
        co_return;
    }
    const SceneObject* const plate = WorkPlateOf(building);
    GameCameraController::SetTargetPos(plate ? plate->position() : Util::GetBuildingFocusPosition(view),
                                       {.height = HeightCorrection::CALCULATE});
}

void Util::MoveToTerritoryObjectPosition(const ObjID& target, const TerritoryFocus& focus) {
    // The category decides what KIND means: a building kind, a district or a position. Only
    // buildings receive the whole focus; the other two take just setTargetPos and never open a
    // menu.
    switch (target.Category()) {
        case EnumCategory::Building:
            return MovToTerritoryBuildingPosition(static_cast<eBuildingKind>(target.KIND()), focus);
        case EnumCategory::District:
            return MoveToTerritoryDistrictPosition(static_cast<int>(target.KIND()), focus.setTargetPos);
        case EnumCategory::Position:
            return MoveToTerritoryEmptyPosition(static_cast<std::int64_t>(target.KIND()), focus.setTargetPos);
        default:
            return;
    }
}
void Util::MovToTerritoryBuildingPosition(eBuildingKind kind, const TerritoryFocus& focus) {
    const auto building = User::BuildingContainer().GetBuildingHighest(kind);
    TerritoryFocus wanted = focus;
    // A locked building gets no click, whatever the caller asked for. This also rules out the
    // guided routine below, which may click.
    if (building && building->BuildingStatus == eBuildingStatus::Locked) wanted.showHUD = false;
    if (!building && DistrictContainer::StandsOnPlot(kind)) {  // the player can build one on a free plot
        const EmptyTerritoryCVTO* const free = EmptyTerritoryCVTO::GetFrontEmptyKind();
        // With no free plot either, Focus gets null and the view stays where it is.
        return Focus(free ? &free->object() : nullptr, wanted);
    }
    // Without a building of the player's own, the id is made from the kind, so an object shown
    // under that id can still be found.
    const ObjID id = building ? building->MyObjID : BuildingContainer::IDOf(kind);
    // The routine replaces the move by click, so it applies only where Focus would have done just
    // that.
    const bool isGuided = focus.showGuide && wanted.showHUD && wanted.setTargetPos;
    IWorldObjUI* const view = WorldObjectManager::FindWorldObject(id);
    if (isGuided && view && IsBuildingProducing(static_cast<std::uint64_t>(kind))) {
        // The routine moves the view later. Going on to Focus would send the click at once, before
        // the guide step is known.
        view->run(FocusWithGuide(view->object(), id));
        return;
    }
    Focus(ViewOf(id), wanted);
    // Reached by jumps as well as by targets, but only a guided jump to a producing building goes
    // on. Its second SetPosition replaces the one from Focus; without a plate the view stays on
    // the building.
    if (!focus.showGuide || wanted.setTargetPos || !IsBuildingProducing(static_cast<std::uint64_t>(kind))) return;
    const SceneObject* const plate = WorkPlateOf(id);  // where the guide points next
    if (plate) GameCameraController::SetPosition(plate->position(), HeightCorrection::CALCULATE);
}
void Util::MovToTerritoryBuildingPosition(eBuildingKind kind, std::int32_t position) {
    Focus(ViewOf(BuildingContainer::IDOf(kind, position)), {.showHUD = false, .setTargetPos = false});
}
void Util::MoveToTerritoryDistrictPosition(int kind, bool setTargetPos) {
    Focus(ViewOf(ObjID(EnumCategory::District, kind)), {.showHUD = false, .setTargetPos = setTargetPos});
}
void Util::MoveToTerritoryEmptyPosition(std::int64_t kind, bool setTargetPos) {
    // Kind 0 prefers the front free plot. If none is free, the id with kind 0 is looked up like
    // any other.
    const EmptyTerritoryCVTO* const free = kind == 0 ? EmptyTerritoryCVTO::GetFrontEmptyKind() : nullptr;
    Focus(free ? &free->object() : ViewOf(ObjID(EnumCategory::Position, kind)),
          {.showHUD = false, .setTargetPos = setTargetPos});
}
void Util::MoveToTerritoryGameObjectPosition(SceneObject* object, bool setTargetPos) {
    Focus(object, {.showHUD = false, .setTargetPos = setTargetPos});
}
void Util::MoveToReserveTarget() {
    if (GameCameraController::ReservedTarget.id.IsEmpty()) return;
    // The reservation is emptied before the move, so it is used once, and one made during the move
    // isn't wiped afterwards.
    const ReservedCameraTarget target = std::exchange(GameCameraController::ReservedTarget, {});
    MoveToTerritoryObjectPosition(target.id, {target.showHUD, target.setTargetPos, target.showGuide});
}

void GameCameraController::SetTargetBuilding(eBuildingKind kind, std::int32_t position, bool resetRotation) {
    CamComponent* const view = CurCamComponet();
    const auto building = User::BuildingContainer().FindBuilding(kind, position);
    // The building has to belong to the player and the stage has to be the territory; otherwise
    // neither position, rotation nor zoom changes.
    if (!view || !building || !GameFlow::IsAt(StageType::StageTerritory)) return;
    const SceneObject* const object = ViewOf(building->MyObjID);
    if (!object) return;
    Util::SetTargetPosTerritoryBuildingFocus(*object);
    // Without the reset, the view's target rotation and zoom stay as the player left them.
    if (!resetRotation) return;
    view->TargetRotation = view->StartRotation;
    SetTargetZoom(view->Tuning.stageStartToZoom);
}

}  // namespace game
