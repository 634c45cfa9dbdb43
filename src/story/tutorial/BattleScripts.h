// What a unit does while a tutorial's battle is staged: it fires, or turns its head. The two are objects below a step.
#pragma once
#include "engine/Bound.h"
#include "story/tutorial/BattleTrigger.h"

namespace game {
class BattleObject;

struct BattleScript : engine::Component {
    engine::Setting<ObjID> m_UnitID{"m_UnitID"};
    engine::Setting<int> m_Repeat{"m_Repeat"};  // below 1: without end
    virtual engine::Routine Play() = 0;

    static bool IsHeadHeld(const ObjID& unit);  // it aims
};

}  // namespace game
