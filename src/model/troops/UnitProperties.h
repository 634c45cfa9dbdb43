// The properties in a server's record of units: losses, enhancement and squad.
//     unit.deadCount = UnitProperties::Of(record.Properties()).DeadUnit;
#pragma once
#include "core/text/JsonRecord.h"

namespace game {

struct UnitProperties {
    std::int32_t PreDeadUnit = 0, DeadUnit = 0, InjuryUnit = 0;  // all losses; of these, the dead and the injured
    std::int32_t UnitEnhanceCount = 0;
    std::int64_t SquadID = 0;  // 0: not in a squad
    JSON_RECORD(PreDeadUnit, DeadUnit, InjuryUnit, UnitEnhanceCount, SquadID)

    static UnitProperties Of(std::string_view text) {
        return Util::JsonToObject<UnitProperties>(text).value_or(UnitProperties());
    }
};

}  // namespace game
