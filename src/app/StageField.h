// The field map, which all players of a server share.
//     StageManager::ChangeStage(StageType::StageField, StageField::EnterInfomation{.cell = {x, y}});
#pragma once
#include "app/Stage.h"
#include "core/FieldCell.h"
#include "core/ObjID.h"
#include "engine/SceneObject.h"

namespace game {

class StageField : public Stage {
public:
    struct EnterInfomation {  // without it, the map opens at the player's base
        FieldCell cell;
        Callable<void()> onVoidPostEnter = {};  // called when the map is ready, but still covered
    };

    StageField() : Stage({.IsInGame = true, .IsSupportedReconnection = true}) {}
    Routine OnEnter(Param customData) override;
    void OnUpdate() override;
    void OnExit() override;
    void OnResetAfterExit() override;

protected:
    explicit StageField(Traits traits) : Stage(traits) {}

private:
    void InitCamera(FieldCell cell);
    void InitField(FieldCell cell);
    Routine InitUI();

    Ref<SceneObject> m_root;
    int m_frames = 0;
};

}  // namespace game
