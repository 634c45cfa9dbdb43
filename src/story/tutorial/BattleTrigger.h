// The conditions that a tutorial tells the battle library to watch for, and the actions that the library takes then.
// Each is an object below the tutorial step, with a type, targets and numbers. What targets and numbers mean depends on
// the type.
//     {"components": ["TriggerAction"], "settings": {"m_eAction": "ACTION_UNIT_HOLD_SET",
//                                                    "m_TargetInfos": [1005000000000000001], "m_Values": [0, 0, 1]}}
#pragma once
#include <vector>

#include "core/ObjID.h"
#include "engine/Bound.h"
#include "net/request/BT_BATTLE.h"

namespace game {

// Reads a content id, or a list of the id's three words.
bool readSetting(ObjID& id, std::string_view text);

struct TriggerPart : engine::Component {
    engine::Setting<std::vector<ObjID>> m_TargetInfos{"m_TargetInfos"};
    engine::Setting<std::vector<std::int64_t>> m_Values{"m_Values"};

    // Past the end, GetTarget returns an empty id and GetValue 0.
    ObjID GetTarget(std::size_t index) const {
        return index < m_TargetInfos->size() ? m_TargetInfos->at(index) : ObjID();
    }
    std::int64_t GetValue(std::size_t index) const { return index < m_Values->size() ? m_Values->at(index) : 0; }
};
struct TriggerCondition final : TriggerPart {
    engine::Setting<EnumTriggerCondition> m_eCondition{"m_eCondition"};
    request::INFO_COMBAT_TRIGGER_CONDITION_DATA Record() const;
};
struct TriggerAction final : TriggerPart {
    engine::Setting<EnumTriggerAction> m_eAction{"m_eAction"};
    request::INFO_COMBAT_TRIGGER_ACTION_DATA Record() const;
};

}  // namespace game
