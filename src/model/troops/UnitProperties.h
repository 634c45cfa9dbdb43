// What a server's record of units tells beside their number.
//     unit.deadCount = UnitProperties::Of(record.Properties()).DeadUnit;
#pragma once
#include "core/text/JsonRecord.h"

namespace game {

struct UnitProperties {
    std::int32_t PreDeadUnit = 0, DeadUnit = 0, InjuryUnit = 0;  // losses in all, and two parts of them
    std::int32_t UnitEnhanceCount = 0;
    std::int64_t SquadID = 0;  // 0: they are in none
    JSON_RECORD(PreDeadUnit, DeadUnit, InjuryUnit, UnitEnhanceCount, SquadID)

    static UnitProperties Of(std::string_view text) {
        return Util::JsonToObject<UnitProperties>(text).value_or(UnitProperties());
    }
};

}  // namespace game
