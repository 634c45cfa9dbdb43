// One battle, from its map's scene to the result.
//     StageManager::ChangeStage(StageType::StageBattle, StageBattle::EnterInfomation{.PlayerDBID = User::UserID(), …});
// What can't be fought here leads back to the stage before, and the log says why.
#pragma once
#include "app/Stage.h"
#include "world/battle/BattleEntry.h"
#include "world/battle/IntroCamera.h"

namespace game {

class StageBattle final : public Stage {
public:
    using EnterInfomation = BattleEntry;

    StageBattle() : Stage({.IsInGame = true, .IsSupportedReconnection = true, .IsSupportedResetMemoryOnExit = true}) {}
    Routine OnEnter(Param customData) override;
    void OnExit() override;
    void OnResetAfterExit() override;

private:
    Routine AfterBeginCurScene();
    Routine SetBattleStateUpdate();
    static Routine PlayIntroCamera(bool skipToLastPosition);
    static void CombatReadyDone();
};

}  // namespace game
