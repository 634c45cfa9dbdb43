// Reboots the client: clears everything that belongs to the player and his server, then runs the works of the start
// again.
#pragma once
#include "app/Stage.h"

namespace game {

class StageCleanup final : public Stage {
public:
    StageCleanup() : Stage({.IsSupportedResetMemoryOnExit = true}) {}
    Routine OnEnter(Param customData) override;
};

}  // namespace game
