// Waits behind the title screen for the game server and the player's data, then leads to the home base.
#pragma once
#include "app/Stage.h"

namespace game {

class StageEnterGame final : public Stage {
public:
    StageEnterGame() : Stage({.IsSupportedReconnection = true}) {}
    Routine OnEnter(Param customData) override;
    void OnExit() override;
    void OnResetAfterExit() override;
};

}  // namespace game
