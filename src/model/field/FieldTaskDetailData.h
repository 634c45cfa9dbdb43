// The details of a march, which the server sends on request: who sent the march, and which squads. For a rally, there
// is one of these for each member.
#pragma once
#include <cstdint>
#include <string>

#include "model/field/FieldTaskObj.h"
#include "model/troops/SquadData.h"

namespace game {
namespace proto {
struct INFO_FIELD_TASK_DETAIL;
}

struct FieldTaskDetailData {
    explicit FieldTaskDetailData(const proto::INFO_FIELD_TASK_DETAIL& member);

    std::int64_t UserID = 0;
    std::string Name;
    std::int32_t Level = 0;
    std::int32_t Rank = 0;  // the commander's
    std::uint64_t ImageID = 0;
    std::int64_t BattlePower = 0;
    std::int32_t Capacity = 0;
    std::int32_t RallyCombatOrder = 0;
    FieldTaskObj FieldTask;
    SquadDatas Squads;
};

}  // namespace game
