// Runs one battle, from loading the map's scene to the result.
//     StageManager::ChangeStage(StageType::StageBattle, StageBattle::EnterInfomation{.PlayerDBID = User::UserID(), …});
// If the battle can't be fought here, the previous stage comes back, and the log says why.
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
