// Shows the title screen while the works of StartCoWorker prepare the client.
#pragma once
#include "app/Stage.h"

namespace game {

class StageStart final : public Stage {
public:
    StageStart() : Stage({}) {}
    Routine OnEnter(Param customData) override;
};

}  // namespace game
