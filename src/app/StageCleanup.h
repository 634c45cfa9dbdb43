// A reboot: everything of the player and his server goes, then the works of the start run again.
#pragma once
#include "app/Stage.h"

namespace game {

class StageCleanup final : public Stage {
public:
    StageCleanup() : Stage({.IsSupportedResetMemoryOnExit = true}) {}
    Routine OnEnter(Param customData) override;
};

}  // namespace game
