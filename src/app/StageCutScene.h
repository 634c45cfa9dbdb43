// Plays one large cutscene in a scene of its own. CutSceneManager enters and leaves this stage.
#pragma once
#include "app/Stage.h"

namespace game {

class StageCutScene final : public Stage {
public:
    StageCutScene()
        : Stage({.IsInGame = true, .IsSupportedReconnection = true, .IsSupportedResetMemoryOnExit = true}) {}
    Routine OnEnter(Param customData) override;  // customData: the cutscene's name
    void OnExit() override;
};

}  // namespace game
