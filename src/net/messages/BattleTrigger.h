// A battle trigger holds its conditions and actions as messages of their own, each beside the number of its kind.
//     request::INFO_COMBAT_TRIGGER_DATA{
//         .ID = 7,
//         .Conditions = {TriggerCondition(request::INFO_COMBAT_TRIGGER_CONDITION_LPFULL_DATA{})},
//         .Actions = {TriggerAction(request::INFO_COMBAT_TRIGGER_ACTION_HOLD_DATA{.TargetID = squad, .IsSet = true})}}
#pragma once
#include "core/Enums.h"
#include "net/request/INFO_COMBAT.h"

namespace game {

// Maps a condition's record type to the number of its kind. This general template is declared
// without a definition, so a record that has no CONDITION line below fails to link instead of
// being sent with a wrong number.
template <class Record>
extern const EnumTriggerCondition kTriggerCondition;
// The same map for actions, filled by the ACTION lines.
template <class Record>
extern const EnumTriggerAction kTriggerAction;

// Kind and record are separate parameters because their names can differ: CONDITION(LP_FULL,
// LPFULL) gives INFO_COMBAT_TRIGGER_CONDITION_LPFULL_DATA the value CONDITION_LP_FULL. The
// specializations are inline, so several source files can include them without duplicate
// definitions.
#define CONDITION(kind, record)                                                                       \
    template <>                                                                                       \
    inline constexpr auto kTriggerCondition<request::INFO_COMBAT_TRIGGER_CONDITION_##record##_DATA> = \
        EnumTriggerCondition::CONDITION_##kind;
CONDITION(EXIST, EXIST)
CONDITION(DESTROY, DESTROY)
CONDITION(DESTROY_COUNT, DESTROY_COUNT)
CONDITION(ARRIVAL, ARRIVAL)
CONDITION(ATTACK_COUNT, ATTACK_COUNT)
CONDITION(HEALTH, HEALTH)
CONDITION(BUFF_COUNT, BUFF_COUNT)
CONDITION(FLAG_CHECK, FLAG_CHECK)
CONDITION(LP_FULL, LPFULL)
CONDITION(TIME, TIME)
CONDITION(DISTANCE, DISTANCE)
CONDITION(STAGE, STAGE)
#undef CONDITION

#define ACTION(kind, record)                                                                    \
    template <>                                                                                 \
    inline constexpr auto kTriggerAction<request::INFO_COMBAT_TRIGGER_ACTION_##record##_DATA> = \
        EnumTriggerAction::ACTION_##kind;
ACTION(CREATE, CREATE)
ACTION(DESTROY, DESTROY)
ACTION(MOVE, MOVE)
ACTION(USE_SKILL, SKILL)
ACTION(BUFF_SET, BUFF)
ACTION(UNIT_HOLD_SET, HOLD)
ACTION(CONTROL_SET, CONTROL)
ACTION(GAMEOVER_SET, GAMEOVER)
ACTION(TRIGGER_REMOVE, REMOVE_TRIGGER)
ACTION(FLAG_SET, FLAG)
ACTION(AUTOMOVE_SET, AUTOMOVE)
ACTION(LP_SET, LP_CHARGE)
ACTION(COLLISION_SET, COLLISION)
ACTION(SCRIPT_ORDER, SCRIPT)
ACTION(UNIT_FLAG_SET, UNIT_FLAG)
ACTION(ROTATION_SET, ROTATION)
ACTION(BASEORDER_SET, BASEORDER)
#undef ACTION

template <class Record>
request::INFO_COMBAT_TRIGGER_CONDITION_DATA TriggerCondition(const Record& record) {
    // Number and bytes both come from Record, so they can't disagree. The bytes have lost their
    // C++ type, which leaves the number to tell what they hold.
    return {.ConditoinType = static_cast<std::int32_t>(kTriggerCondition<Record>), .DataBuffer = ToBytes(record)};
}
template <class Record>
request::INFO_COMBAT_TRIGGER_ACTION_DATA TriggerAction(const Record& record) {
    // A record of type INFO_COMBAT_TRIGGER_ACTION_HOLD_DATA, for example, gets the number of
    // ACTION_UNIT_HOLD_SET.
    return {.ActionType = static_cast<std::int32_t>(kTriggerAction<Record>), .DataBuffer = ToBytes(record)};
}

}  // namespace game
