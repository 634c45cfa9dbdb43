#include "world/field/FieldRoot.h"

#include "core/content/Defines.h"
#include "engine/Collider.h"
#include "pending/NotBuilt.h"
#include "world/GameCameraController.h"
#include "world/WOFViewCellCluster.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"

namespace game {

// A touch on free ground.
class FieldGround final : public Component {
public:
    static void describe(Class<FieldGround>& c) { c.message<&FieldGround::OnClick>("OnClick"); }
    void OnClick() {
        WFieldObjContainer::HideArea();
        if (!SeamlessManager::ShowsModels()) return WOFViewCellCluster::Remove();
        NotBuilt("WOFViewCellCluster::Create");  // there, to move the base or to build
    }
};

void FieldRoot::awake() {
    s_instance = *this;
    auto& ground = *new SceneObject("ground", &object());
    ground.layer = Defines::LAYER_Ground;
    ground.add<GroundCollider>();
    ground.add<FieldGround>();
    (new SceneObject("objects", &object()))->add<WFieldObjContainer>();
    CamComponent_Seamless::onCurZoom.add({*this, [](float zoom) { SeamlessManager::RefreshLOD(zoom); }});
}
void FieldRoot::update() {
    Map->UpdateEyeSight(GameCameraController::CamGroundPosition(), SeamlessManager::ShowsModels() ? 1 : 2);
}

}  // namespace game
