// Scripts for units while a tutorial's battle is staged: a unit fires, or turns its head. Each script is an object
// below a tutorial step.
#pragma once
#include "engine/Bound.h"
#include "story/tutorial/BattleTrigger.h"

namespace game {
class BattleObject;

struct BattleScript : engine::Component {
    engine::Setting<ObjID> m_UnitID{"m_UnitID"};
    engine::Setting<int> m_Repeat{"m_Repeat"};  // below 1: forever
    virtual engine::Routine Play() = 0;
    void onDestroy() override;  // the tutorial is over, and the unit goes back into the fight

    static bool IsHeadHeld(const ObjID& unit);  // the unit is aiming
};

}  // namespace game
