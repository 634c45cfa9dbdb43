// One large cutscene, in a scene of its own. CutSceneManager leads here and back.
#pragma once
#include "app/Stage.h"

namespace game {

class StageCutScene final : public Stage {
public:
    StageCutScene()
        : Stage({.IsInGame = true, .IsSupportedReconnection = true, .IsSupportedResetMemoryOnExit = true}) {}
    Routine OnEnter(Param customData) override;  // the name of the cutscene
    void OnExit() override;
};

}  // namespace game
