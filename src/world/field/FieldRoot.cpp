/*
 * Builds the scene of the field map and routes touches on it. awake creates the touchable ground,
 * the visible ground and child objects for the various views, and ties the camera's zoom to
 * SeamlessManager::RefreshLOD. update then decides in each frame whether the map's fixtures are
 * cleared or kept up around the camera. Touches on the ground arrive in FieldGround, while
 * FieldClickTransmitter passes them up from a collider inside a model.
 */
#include "world/field/FieldRoot.h"

#include "core/content/Defines.h"
#include "data/assets/MakeModel.h"
#include "engine/Collider.h"
#include "engine/Named.h"
#include "model/field/Field.h"
#include "world/WorldObjectManager.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldPawnViews.h"
#include "world/field/FieldTaskViews.h"
#include "world/field/GuildAreaBorders.h"
#include "world/field/LimitRegionController.h"
#include "world/field/LockRegionController.h"
#include "world/field/RegionGhosts.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewCellCluster.h"

namespace game {

// Takes touches on free ground.
class FieldGround final : public Component {
public:
    static void describe(Class<FieldGround>& c) { c.message<&FieldGround::OnClick>("OnClick"); }
    void OnClick(const RayHit& hit) {
        // The area is hidden at whatever zoom; without models, a touch then only takes the cell
        // cluster away and opens no new one.
        WFieldObjContainer::HideArea();
        if (!SeamlessManager::ShowsModels()) return WOFViewCellCluster::Remove();
        // The hit point is cut down to its cell: (12.7, 30.2) becomes cell 12, 30.
        WOFViewCellCluster::Create(
            {WorldObjectManager::isSawMyServer() ? WOFViewCellCluster::MOVE : WOFViewCellCluster::MOVE_SERVER},
            {static_cast<int>(hit.point.x), static_cast<int>(hit.point.z)});
    }
};

// On a part of a template that has a collider of its own: hands touches on to the parent.
class FieldClickTransmitter final : public Component {
public:
    static void describe(Class<FieldClickTransmitter>& c) { c.message<&FieldClickTransmitter::OnClick>("OnClick"); }
    void OnClick(const RayHit& hit) {
        // Only the direct parent gets the message, so the object that handles OnClick must sit
        // right above this one, unless the parent hands it on too.
        if (SceneObject* const whole = object().parent()) whole->send("OnClick", hit);
    }
};
static const Named<FieldClickTransmitter> s_transmitter;

void FieldRoot::awake() {
    s_instance = *this;
    auto& ground = *new SceneObject("ground", &object());
    ground.layer = Defines::LAYER_Ground;
    ground.tag = Defines::TAG_PlateCollition;
    ground.add<GroundCollider>();
    ground.add<FieldGround>();
    // A separate object from the touchable ground, so ShowGround hides the model while the
    // collider stays active.
    m_ground = MakeModel(GamePath::eAssetType::FIELD, FieldMapData::PlaneName(), object());
    (new SceneObject("objects", &object()))->add<WFieldObjContainer>();
    (new SceneObject("marches", &object()))->add<FieldTaskViews>();
    (new SceneObject("pawns", &object()))->add<FieldPawnViews>();
    (new SceneObject("borders", &object()))->add<GuildAreaBorders>();
    (new SceneObject("regions", &object()))->add<LockRegionController>();
    (new SceneObject("edge", &object()))->add<LimitRegionController>();
    (new SceneObject("ghosts", &object()))->add<RegionGhosts>();
    CamComponent_Seamless::onCurZoom.add({*this, [](float zoom) { SeamlessManager::RefreshLOD(zoom); }});
}
void FieldRoot::update() {
    constexpr int kFarAway = 2;
    // With another kind of camera the fixtures stay as they are.
    if (!dynamic_cast<CamComponent_Seamless*>(GameCameraController::CurCamComponet())) return;
    if (SeamlessManager::ObjectShowLevel() >= kFarAway || !Field::Instance().IsEyesightOn())
        return Map->ClearDecorator();
    // One sector to each side makes 3 x 3 = 9 sectors, two make 25; the wider square goes with the
    // zoom at which models aren't shown.
    Map->UpdateEyeSight(GameCameraController::CamGroundPosition(), SeamlessManager::ShowsModels() ? 1 : 2);
}

}  // namespace game
