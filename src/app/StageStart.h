// The title screen, while the works of StartCoWorker bring the client up.
#pragma once
#include "app/Stage.h"

namespace game {

class StageStart final : public Stage {
public:
    StageStart() : Stage({}) {}
    Routine OnEnter(Param customData) override;
};

}  // namespace game
